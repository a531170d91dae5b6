#include "framework/guide/Character.h"

#include "framework/state/GameInfo.h"

namespace game {

Character& Character::instance() {
    Value& guide = GameInfo::Instance().Globals()["Character"];  // lives as long as the shared state
    if (guide.missing()) guide = std::make_shared<Character>();
    return *guide.as<Character>();
}

}  // namespace game
