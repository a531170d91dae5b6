#pragma once

#include <sstream>

#include "framework/screens/scenes/GameBase.h"
#include "racing/GameScore.h"
#include "racing/race/PlayScene.h"
#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace support {

/// Does what a test tells it, and writes down what it was asked for.
struct RaceAds : game::NoAds {
    bool ShowInterstitialAd() override {
        ++interstitials;
        return false;
    }
    bool ShowRewardedVideo(engine::Scope& scope, std::function<void()> onReward, std::function<void()>,
                           std::function<void()>) override {
        rewarded.dropAll();
        rewarded.listen(scope, std::move(onReward));
        return hasVideo;
    }
    bool HasRewardedVideo(bool) const override { return hasVideo; }
    void ShowBannerAd(bool) override { isBannerShown = true; }
    void HideBannerAd() override { isBannerShown = false; }
    unsigned BannerHeight() const override { return 50; }

    int interstitials = 0;
    bool hasVideo = true, isBannerShown = false;
    engine::Notice<> rewarded;
};

/// Two screens: the levels, and the race of the tests' app on a phone of 768 x 1280.
class RaceGame : public game::GameBase {
public:
    enum Slot : unsigned { levels, race };
    RaceGame(const engine::Xml& dataXml, game::GameInfo& info) : GameBase(dataXml, info, {.size = 2}) {}

protected:
    std::unique_ptr<game::Scene> Instantiate_Scene(const engine::Xml& dataXml, unsigned slot) override;
    unsigned NextSceneIndex(unsigned slot) override { return slot == levels ? race : levels; }
    unsigned PlaySceneIndex() override { return race; }
};

class RaceApp : public TestApp {
public:
    explicit RaceApp(const Change& change = {}, engine::Device device = {.manufacturer = "android"});
    ~RaceApp() { game.reset(); }

    void enter(int level = 0);  // from the levels
    void drive();               // and play pressed, and the car on the road
    void crash();
    void rounds(int count) { player.rounds(count); }
    void tap(const std::string& name) {  // dialogs take a moment to come
        player.waitFor(name, 1);
        player.tap(name);
    }
    void tapRoad() { player.tap(engine::Point{384, 1180}); }
    void giveCoins(int count);
    /// Beside the road it meets nobody.
    void driveBesideTheRoad() { car().setX(-1000); }

    game::PlayScene& scene() const { return static_cast<game::PlayScene&>(*game->Scenes().at(1)); }
    game::DashwayPlayScene& race() const { return scene().race(); }
    engine::DisplayObject& car() const { return *race().car().holder(); }
    bool isAt(unsigned slot) const {
        return !game->IsMovePending() && game->CurrentScene() && game->CurrentScene()->sceneId() == slot;
    }
    std::vector<std::string> events();                 // of the race, since the last call: "parameter=value"
    std::string shown(const std::string& name) const;  // what a number on the screen says

    RaceAds* ads = nullptr;
    std::ostringstream out;
    tools::Player player{loop, out};
    std::unique_ptr<RaceGame> game;
    game::GameScore score = game::GameScore::Instance();
};

}  // namespace support
