#pragma once

#include <string>

namespace game {

/// Hears which level was chosen.
class ExtendedGameInfo {
public:
    virtual ~ExtendedGameInfo() = default;
    virtual unsigned id() const = 0;
    virtual void LevelSelected(const std::string& challengeId, unsigned levelId) = 0;
};

}  // namespace game
