#include "Fault.h"

#include <algorithm>
#include <cctype>

namespace bake {
namespace {

/// As a word: "jeep" is one in "jeep.svg" and "jeep_2", but not in "jeeps".
bool names(const std::string& reason, const std::string& value) {
    if (value.empty()) return false;
    auto isEdge = [](char c) { return !std::isalnum(static_cast<unsigned char>(c)); };
    for (size_t at = reason.find(value); at != std::string::npos; at = reason.find(value, at + 1))
        if ((at == 0 || isEdge(reason[at - 1])) && isEdge(reason[at + value.size()])) return true;
    return false;
}

std::string placeOf(const Where& where, const std::string& reason) {
    for (auto& [value, place] : where.values)
        if (names(reason, value)) return place;
    return where.text();
}

}  // namespace

int lineAt(const std::string& text, std::size_t offset) {
    auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(offset, text.size()));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

Fault::Fault(const Where& where, const std::string& why)
    : place(placeOf(where, why)), reason(why), text(place + ": " + reason) {}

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
        std::string all;
        for (auto& reason : reasons) all += (all.empty() ? ": " : "; ") + reason;
        result.push_back(place + all);
    }
    return result;
}

}  // namespace bake
