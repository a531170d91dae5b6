#pragma once

#include <memory>
#include <vector>

#include "framework/app/start/GameRoot.h"

namespace game {

enum class Orientation { portait, landscape };

/// Sets the screen up for the app and starts it.
class GameLoader {
public:
    GameLoader(AppInput appInput, unsigned appId, std::vector<unsigned> appsWeights,
               Orientation orientation = Orientation::portait,
               AppDevelopers appDeveloper = AppDevelopers::VELNOR);

    GameRoot& root() const { return *root_; }

private:
    std::unique_ptr<GameRoot> root_;
};

}  // namespace game
