#pragma once

#include <sstream>

#include "framework/screens/scenes/AdScene.h"
#include "framework/screens/scenes/GameBase.h"
#include "tests/support/Events.h"
#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace support {

/// Has videos when it is told so, and pays when it is told so.
struct ChoiceAds : game::NoAds {
    bool ShowRewardedVideo(engine::Scope& scope, std::function<void()> onReward, std::function<void()>,
                           std::function<void()>) override {
        if (!hasVideo) return false;
        rewarded.listen(scope, std::move(onReward));
        return true;
    }
    bool HasRewardedVideo(bool) const override { return hasVideo; }
    void BlockInterstitialAd() override { isBlocked = true; }
    void UnblockInterstitialAd() override { isBlocked = false; }

    bool hasVideo = false, isBlocked = false;
    engine::Notice<> rewarded;
};

/// Three screens: a plain one, one to choose on, and where the choice leads.
class ChoiceGame : public game::GameBase {
public:
    enum Slot : unsigned { before, choice, after };
    using Make = std::function<std::unique_ptr<game::Scene>(game::GameBase& game, game::GameInfo& info)>;

    ChoiceGame(const engine::Xml& dataXml, game::GameInfo& info, Make make)
        : GameBase(dataXml, info, {.size = 3}), make_(std::move(make)) {}

    int moves = 0;

protected:
    std::unique_ptr<game::Scene> Instantiate_Scene(const engine::Xml&, unsigned slot) override {
        if (slot == choice) return make_(*this, gameInfo());
        return game::CreateScene<game::AdScene>(slot, engine::Xml::make("plain"), *this, gameInfo());
    }
    unsigned NextSceneIndex(unsigned slot) override {
        ++moves;
        return slot + 1;
    }
    unsigned PlaySceneIndex() override { return choice; }

private:
    Make make_;
};

/// The tests' app with a scene of class S, made from an element; it starts on the screen before.
template <class S>
class ChoiceApp : public TestApp {
public:
    explicit ChoiceApp(std::string_view element, engine::Device device = {.manufacturer = "android"},
                       const Change& change = {})
        : TestApp(std::move(device), change, inputWithAds()) {
        const engine::Xml xml = engine::Xml::parse(element);
        game = std::make_unique<ChoiceGame>(data, *info, [xml](game::GameBase& base, game::GameInfo& shared) {
            return game::CreateScene<S>(ChoiceGame::choice, xml, base, shared);
        });
        if (!waitFor([this] { return game->IsGameReady(); })) throw engine::Error("The game does not start");
        game->ActivateStartScene();
        run(0.5);
    }
    ~ChoiceApp() { game.reset(); }

    S& scene() const { return static_cast<S&>(*game->Scenes().at(ChoiceGame::choice)); }
    ChoiceAds& ads() const { return static_cast<ChoiceAds&>(*info->adWrapper()); }
    void enter() {
        game->LoadNextScene();
        arrive(ChoiceGame::choice);
    }
    void arrive(unsigned slot) {
        const bool arrived = waitFor(
            [this, slot] { return !game->IsMovePending() && game->CurrentScene()->sceneId() == slot; });
        if (!arrived) throw engine::Error("Not in scene " + std::to_string(slot));
    }
    void goBack() {
        game->LoadPreviousScene();
        arrive(ChoiceGame::before);
    }
    engine::DisplayPtr shown(const std::string& name) const { return player.find(name); }
    std::string events() { return takeEvents(loop); }

    std::ostringstream out;
    tools::Player player{loop, out};
    std::unique_ptr<ChoiceGame> game;

private:
    static game::AppInput inputWithAds() {
        game::AppInput with;
        with.adWrapperClass = [](const auto&, auto&, auto&) { return std::make_unique<ChoiceAds>(); };
        return with;
    }
};

}  // namespace support
