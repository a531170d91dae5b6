/*
 * Publishes the hub of shared services through one pointer and drives its loading. Load passes the
 * parents' gate if the game has one; Loaded then sets the global flag, tells the stage and at last
 * whoever waits. The constructor sets the pointer and the destructor clears it, so instance() can
 * give null.
 */
#include "framework/game/GameUtils.h"

namespace game {

namespace {

GameUtils* theServices = nullptr;

}  // namespace

GameUtils* GameUtils::instance() { return theServices; }

GameUtils::GameUtils(const Xml& xml, GameInfo& gameInfo, GameBase& /*game*/) : gameInfo_(gameInfo) {
    theServices = this;
    gameInfo_.Globals()[GlobalVariables::GAME_UTILS_LOADED] = false;
    if (const Xml prompt = xml.child("in_app_rate")) RateWrapper::instance().Init(prompt);
}

GameUtils::~GameUtils() { theServices = nullptr; }

void GameUtils::Load(Scope& scope, std::function<void()> onLoadComplete) {
    loaded_.Keep(scope, std::move(onLoadComplete));
    if (gameInfo_.Globals()[GlobalVariables::GAME_UTILS_LOADED].toBool()) return loaded_.Tell();
    ParentsControl* gate = gameInfo_.parentsControl();
    if (!gate) return Loaded();
    gate->Load(loading_.anew(), [this] { Loaded(); });
}

void GameUtils::Loaded() {
    // Set before anyone is told, so that a Load called from a listener takes the short way out.
    gameInfo_.Globals()[GlobalVariables::GAME_UTILS_LOADED] = true;
    gameInfo_.gameStage().send("gameutils_load_complete");
    loaded_.Tell();
}

void GameUtils::LoadGlobalSounds(Scope& /*scope*/, std::function<void()> onComplete) {
    if (onComplete) onComplete();  // it has no sounds of its own yet
}

bool GameUtils::CheckAndPlayBonus(Scope& /*scope*/, std::function<void()> onComplete,
                                  const std::string& /*sceneId*/) {
    // This has already run when the caller sees false, so going on again on that result would do
    // it twice.
    onComplete();
    return false;
}

}  // namespace game
