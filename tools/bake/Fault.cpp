#include "Fault.h"

#include <algorithm>

namespace bake {

int lineAt(const std::string& text, std::size_t offset) {
    auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(offset, text.size()));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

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
