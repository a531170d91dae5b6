#include "Fault.h"

#include <algorithm>

namespace bake {

void Faults::add(const std::string& message) {
    std::lock_guard lock(mutex_);
    messages_.push_back(message);
}

bool Faults::none() const {
    std::lock_guard lock(mutex_);
    return messages_.empty();
}

std::vector<std::string> Faults::sorted() const {
    std::lock_guard lock(mutex_);
    auto result = messages_;
    std::sort(result.begin(), result.end());
    result.erase(std::unique(result.begin(), result.end()), result.end());
    return result;
}

}  // namespace bake
