#include "activities/whack_levels/LevelsManager.h"

namespace game::whack_levels {

namespace {

constexpr const char *CURRENT_LEVEL = "currLevel", *STARS = "levelToStars";

Store& StoredLevels() { return Loop::current().stores().named("MOLE_LEVELS_DATA"); }

}  // namespace

LevelsManager::LevelsManager(const Xml& xml) : cols_(std::max(1, xml.whole("cols"))) {
    for (const Xml& element : xml.children("level")) {
        Level level{GetNumLevels(), element.number("time"), {}};
        for (int kind = 0; kind < MOLE_KINDS; ++kind)
            level.moles[kind] = std::max(0, element.whole("mole_" + std::to_string(kind + 1)));
        if (Total(level.moles) == 0 || level.time <= 0)
            throw Error("level " + std::to_string(level.num + 1) + " of levels has no moles or no time");
        levels_.push_back(level);
    }
    if (levels_.empty()) throw Error("levels has no level");
}

const Level& LevelsManager::GetCurrentLevel() const {
    return levels_[std::clamp<std::int64_t>(StoredLevels().get(CURRENT_LEVEL).toWhole(), 0,
                                            GetNumLevels() - 1)];
}

int LevelsManager::numStars(int level) const {
    return static_cast<int>(StoredLevels().get(STARS)[level].toWhole());
}

void LevelsManager::Won(int level, int numStar) {
    Store& store = StoredLevels();
    if (!store.get(STARS).isMap()) store.set(STARS, Value::map());
    store.get(STARS).set(level, std::max(numStar, numStars(level)));
    if (level == GetCurrentLevel().num) store.set(CURRENT_LEVEL, std::min(level + 1, GetNumLevels() - 1));
    store.flush();
}

}  // namespace game::whack_levels
