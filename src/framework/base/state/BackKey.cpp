#include "framework/base/state/BackKey.h"

namespace game {

void BackKey::Take(Scope& scope, std::function<void()> onPress) {
    owners_.push_back(std::make_shared<Notice<>>());
    owners_.back()->listen(scope, std::move(onPress));
}

bool BackKey::Press() {
    std::erase_if(owners_, [](const auto& owner) { return !owner->heard(); });
    if (owners_.empty()) return false;
    const auto last = owners_.back();  // it may open something else
    last->tell();
    return true;
}

}  // namespace game
