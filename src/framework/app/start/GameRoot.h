#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/Common.h"
#include "framework/app/splash/ISplashScreen.h"
#include "framework/app/start/AppDevelopers.h"
#include "framework/features/info/AppInput.h"
#include "framework/stage/debug/DebugUtils.h"

namespace game {

/// Starts the app: the splash, data.xml, the shared state and the game, and the first scene when all are
/// ready. Hands the device's notices on to the game from then on.
class GameRoot {
public:
    GameRoot(AppInput appInput, unsigned appId, std::vector<unsigned> appsWeights,
             AppDevelopers appDeveloper);
    ~GameRoot();

    static void KeepDeviceAwake();  // for apps that are only watched

    AppDevelopers appDeveloper() const { return appDeveloper_; }
    GameBase* game() const { return game_.get(); }  // none until data.xml is read

private:
    std::unique_ptr<ISplashScreen> MakeSplash();
    void LoadDataXml();
    void MakeGame(const std::string& dataXml);
    static void OrEnd(const std::function<void()>& start);
    void Tick();
    bool IsWelcomeAdOver();
    void FinishSplash();
    void HearKey(Key& key);

    static constexpr unsigned WELCOME_AD_COUNTER_MAX = 6;

    AppInput appInput_;
    unsigned appId_;
    std::vector<unsigned> appsWeights_;
    AppDevelopers appDeveloper_;

    std::unique_ptr<GameInfo> gameInfo_;
    std::shared_ptr<GameBase> game_;
    std::unique_ptr<ISplashScreen> splash_;
    bool dataRequested_ = false;
    double initialFrameRate_ = 0;
    unsigned welcomeAdTries_ = 0;
    DebugUtils inspector_;
    Timer readiness_{150};
    Scope life_{nullptr};
    Scope starting_{&life_};
};

}  // namespace game
