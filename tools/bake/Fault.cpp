#include "Fault.h"

#include <algorithm>
#include <cctype>

namespace bake {
namespace {

bool names(const std::string& reason, const std::string& word) {
    auto isPart = [&](size_t at) {
        return at < reason.size() && std::isalnum(static_cast<unsigned char>(reason[at]));
    };
    size_t at = reason.find(word);
    while (at != std::string::npos && (isPart(at - 1) || isPart(at + word.size())))
        at = reason.find(word, at + 1);
    return !word.empty() && at != std::string::npos;
}

std::string placeOf(const Where& where, const std::string& reason) {
    for (auto& [word, place] : where.taken)
        if (names(reason, word)) return place;
    return where.text();
}

}  // namespace

int lineAt(const std::string& text, std::size_t offset) {
    auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(offset, text.size()));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

Fault::Fault(const Where& where, const std::string& why)
    : std::runtime_error(placeOf(where, why) + ": " + why), place(placeOf(where, why)), reason(why) {}

void Faults::add(const Fault& fault) {
    std::lock_guard lock(mutex_);
    reasons_[fault.place].insert(fault.reason);
}

bool Faults::none() const {
    std::lock_guard lock(mutex_);
    return reasons_.empty();
}

std::vector<std::string> Faults::sorted() const {
    std::lock_guard lock(mutex_);
    std::vector<std::string> result;
    for (auto& [place, reasons] : reasons_) {
        result.push_back(place + ":");
        for (auto& reason : reasons) result.back() += (reason == *reasons.begin() ? " " : "; ") + reason;
    }
    return result;
}

}  // namespace bake
