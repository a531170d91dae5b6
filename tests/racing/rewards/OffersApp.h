/*
 * Gives the tests of rewarded offers a started app to drive. The constructor lets one second pass
 * and loads a rewarded video; a test then opens an offer through hub(), hands it count() as the
 * callback and ends the video with endVideo(). After that, loadVideo() gets the next one ready.
 */
#pragma once

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/hub/GameUtils.h"
#include "tests/support/RealApp.h"

namespace support {

/// The app on its start screen, whose counter shows 100 coins, with the real shop and offers.
struct OffersApp : RealApp {
    explicit OffersApp(const Setup& setup = {}) : RealApp("", setup) {
        play({"seconds 1"});
        loadVideo();
    }

    static game::GameUtils& hub() { return *game::GameUtils::instance(); }
    static unsigned coins() { return game::CoinsCounterState::Instance()->Value(); }
    auto count() {
        return [this] { ++calls; };
    }
    // Climbs from the object to the root and stops at the first invisible ancestor, so a visible
    // button in a hidden popup counts as not shown. An unknown name gives false.
    bool shows(const std::string& name) const {
        const engine::DisplayObject* object = shown(name).get();
        while (object && object->visible() && object->parent()) object = object->parent();
        return object && object->visible();
    }
    bool hears(const std::string& file) {
        return std::ranges::any_of(loop.sounds().playing(), [&file](const auto& sound) {
            return sound.first.find(file) != std::string::npos;
        });
    }
    void loadVideo() {
        game::GameInfo::gloablGameInfo().LoadRewardedVideo();
        play({"seconds 0.1"});
    }
    void endVideo(bool rewarded) {
        player.command(rewarded ? "ads reward" : "ads close");
        // A reward can leave the ad on the screen, so it is closed here as well.
        if (loop.adStandIn()->onScreen()) player.command("ads close");
        player.rounds(1);
    }

    int calls = 0;
    engine::Scope caller{nullptr};
};

}  // namespace support
