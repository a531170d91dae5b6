/*
 * Sets the stage for the coin and price tests: an app that has started, a counter on a layer, and
 * shortcuts for reading balances, playing videos and taking events.
 */
#pragma once

#include "framework/features/coins/CoinsCounter.h"
#include "tests/framework/features/hub/HubApp.h"
#include "tests/support/Events.h"

namespace support {

/// The tests' app on its first screen, with a layer that holds a counter of 40 coins at (500, 20).
struct CoinsApp : HubApp {
    explicit CoinsApp(engine::Device device = {.manufacturer = "android"}, const Change& change = {})
        : HubApp(change, std::move(device)) {
        start();
        loop.stage().addChild(layer);
        counter = game::CoinsCounter::create();
        counter->setPlace(500, 20);
        layer->addChild(counter);
        // Drops the events of the start, so that a test sees just its own.
        events();
    }

    // Reads the saved balance and not the digits, which may lag behind it.
    static unsigned stored() {
        const engine::Store& store =
            engine::Loop::current().stores().named("ActivitiesCoinsCounter_CoinsCounter");
        return static_cast<unsigned>(store.get("value").toWhole());
    }
    bool shows(const std::string& name) const {
        const engine::DisplayPtr object = player.find(name);
        return object && object->visible();
    }
    void loadVideo() {
        info->adWrapper()->LoadRewardedVideo();
        run(0.1);
    }
    void endVideo(bool rewarded) {
        player.command(rewarded ? "ads reward" : "ads close");
        // A rewarded video can still be on screen and has to be closed; the round after it lets
        // the answers arrive.
        if (loop.adStandIn()->onScreen()) player.command("ads close");
        player.rounds(1);
    }
    std::string events() { return takeEvents(loop); }

    engine::ContainerPtr layer = std::make_shared<engine::Container>();
    game::CoinsCounterPtr counter;
};

}  // namespace support
