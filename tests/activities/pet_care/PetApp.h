/*
 * Drives the pet's room, bath and dressing by touches, on top of RealApp. The bath steps build on
 * each other: after the tub, each begins with the go button that the step before brings up, so
 * they must run in the order that bathe uses. Results are read from the live bars, the pet and its
 * stored record.
 */
#pragma once

#include "activities/pet_care/AnimalStatusManager.h"
#include "activities/pet_care/Pet.h"
#include "engine/effects/FillBar.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "tests/support/RealApp.h"

namespace game::pet_care {

/// The app in the pet's room.
struct PetApp : support::RealApp {
    explicit PetApp(const Setup& setup = {}) : RealApp("animal_wash", setup) {}

    // The cast to a reference throws if the name belongs to something other than a Pet.
    Pet& pet() { return dynamic_cast<Pet&>(*player.waitFor("sheep", 0)); }
    static AnimalStatus record() { return AnimalStatusManager::getInstance().Of("sheep"); }
    static unsigned coins() { return CoinsCounterState::Instance()->Value(); }
    double bar(const char* name = "progress_bar") {
        return dynamic_cast<FillBar&>(*player.waitFor(name, 0)).value();
    }
    Rect placeOf(const std::string& name) { return player.waitFor(name, 0)->boundsIn(loop.stage()); }

    /// Past any ad, and until it takes touches.
    void reach(const char* scene) {
        // A failed assertion leaves only this helper, and the test itself goes on.
        ASSERT_TRUE(waitFor([&] { return shown(scene) && !loop.away(); })) << scene;
        player.seconds(0.6);
    }
    void enter(const char* button, const char* scene) {
        player.tap(button);
        reach(scene);
    }
    void backAndOk() { play({"tap back_btn", "wait ok", "seconds .8", "tap ok"}); }

    void pickUp(const std::string& name) { player.press(placeOf(name).centre()); }
    /// With the finger that is down, to and fro around that height of the pet.
    void sweep(double height, int moves, double reach = 0.3) {
        const Rect wool = placeOf("sheep");
        for (int i = 0; i < moves; ++i) {
            // i % 3 - 1 runs through -1, 0 and 1, so a reach of 0.3 touches 0.2, 0.5 and 0.8 of
            // the width.
            const double across = 0.5 + reach * (i % 3 - 1);
            player.move({wool.x + across * wool.width, wool.y + height * wool.height});
        }
    }

    // The bath, a step each, up to the go button.
    void chooseTub() { play({"tap pick_bathtub_02"}); }
    void soap() {
        play({"tap go_btn", "tap pick_soap_02"});
        pickUp("tool");
        // Three rows of 63 moves make 189, spread over the height of the pet.
        for (const double height : {0.2, 0.42, 0.62}) sweep(height, 63, 0.24);
        player.lift();
    }
    void shower() {
        play({"tap go_btn"});
        pickUp("shower_head");
        sweep(0.1, 150, 0.1);
        play({"lift", "seconds 1.1"});
    }
    void dry() {
        play({"tap go_btn", "tap pick_hairdryer_1"});
        pickUp("tool");
        // Just enough: after 275 moves the go button has not come yet.
        sweep(0.4, 276);
        player.lift();
    }
    // Has to start in the room, and ends in the dressing.
    void bathe() {
        enter("bath_button", "pet_bath");
        chooseTub(), soap(), shower(), dry();
        enter("go_btn", "pet_dressing");
    }
};

}  // namespace game::pet_care
