#pragma once

#include <functional>
#include <string>

#include "framework/state/GameInfo.h"
#include "framework/utils/Completion.h"

namespace game {

class AnimationActivities;
class GameBase;

/// The hub of the services that scenes and activities share. It grows with what the app offers.
class GameUtils {
public:
    GameUtils(const Xml& xml, GameInfo& gameInfo, GameBase& game);
    GameUtils(const GameUtils&) = delete;
    GameUtils& operator=(const GameUtils&) = delete;
    ~GameUtils();

    static GameUtils* instance();  // none before the game has built it

    /// `globals` "GameUtilsLoaded" is true from its end on, which the stage hears as
    /// "gameutils_load_complete".
    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void LoadGlobalSounds(Scope& scope, std::function<void()> onComplete = nullptr);

    // Over everything while something long loads; the app has no picture for it yet.
    void AddLoadingAnimation() {}
    void RemoveLoadingAnimation() {}

    AtlasPtr CoinsAtlas() { return nullptr; }
    bool ShowRateUsDialog() { return false; }

    // Bonus games between levels: none yet, and who asks for one goes on at once.
    void ResetBonusParams(int /*minLevels*/ = 3, int /*maxLevels*/ = 5,
                          const std::string& /*sceneId*/ = "global") {}
    AnimationActivities* FeedbackAnimationActivities() const { return nullptr; }
    bool CheckAndPlayBonus(Scope& scope, std::function<void()> onComplete,
                           const std::string& sceneId = "global");
    bool CheckNeedForBonus(const std::string& /*sceneId*/ = "global") const { return false; }
    void StopActivity() {}

private:
    void Loaded();

    GameInfo& gameInfo_;
    Completion<> loaded_;
    Scope loading_{nullptr};
};

}  // namespace game
