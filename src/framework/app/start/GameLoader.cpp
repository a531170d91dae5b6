/*
 * Gives the loop its frame rate and the stage its orientation, then builds the GameRoot, which
 * makes the splash on that stage and so comes last.
 */
#include "framework/app/start/GameLoader.h"

namespace game {

GameLoader::GameLoader(AppInput appInput, unsigned appId, std::vector<unsigned> appsWeights,
                       Orientation orientation, AppDevelopers appDeveloper) {
    Loop& loop = Loop::current();
    // A frame rate of 0 counts as not given.
    loop.setFrameRate(appInput.frameRate ? appInput.frameRate : 60);
    const auto [shorter, longer] = std::minmax({loop.stage().stageWidth(), loop.stage().stageHeight()});
    if (orientation == Orientation::portait)
        loop.stage().resize(shorter, longer);
    else
        loop.stage().resize(longer, shorter);
    root_ = std::make_unique<GameRoot>(std::move(appInput), appId, std::move(appsWeights), appDeveloper);
}

}  // namespace game
