#pragma once

#include "activities/dishes/WashingDishes.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "tests/support/RealApp.h"

namespace game::dishes {

/// The app in the dishes game, and what a child does there.
struct Kitchen : support::RealApp {
    explicit Kitchen(const char* device = "linux") : Kitchen(Setup{.device = {.manufacturer = device}}) {}
    explicit Kitchen(const Setup& setup) : RealApp("washing_dishes", setup) {}
    using RealApp::RealApp;

    const Tally& tally() const { return game<WashingDishes>().tally(); }
    static unsigned balance() { return CoinsCounterState::Instance()->Value(); }
    auto lives() { return loop.stores().named("washing_dishes_LivesControl").get("currentValue").toWhole(); }
    Rect place(const std::string& name) { return shown(name)->boundsIn(loop.stage()); }
    std::string number(const std::string& field) const {
        return dynamic_cast<NumberSprite&>(*shown(field)).text();
    }
    bool isSounding(const std::string& file) {
        out.str("");
        play({"sounds"});
        return out.str().find(file) != std::string::npos;
    }

    void choose(const std::string& choice) {
        play({"tap 400 1000", "seconds 0.5", "tap " + choice, "seconds 1.1"});
    }

    // At the sink. A dish is touched by its picture "dirty", also when that has faded.
    void rub(int moves) {
        const Point dish = place("clean").centre();
        for (int i = 0; i < moves; ++i) player.move({dish.x + (++strokes % 2 ? 10 : -10), dish.y});
    }
    void scrub() {
        player.press(place("spong").centre());
        rub(180);
        player.lift();
    }
    void rinse() { play({"tap tap_handle", "wait tap_handle", "tap tap_handle", "seconds 1.1"}); }
    void wash() { scrub(), rinse(); }
    void handOver() { play({"drag dirty right_hand 0.1", "seconds 2.1"}); }
    void dropClean() { play({"tap dirty", "seconds 2.1"}); }

    // At the machine.
    Container& brought() const { return dynamic_cast<Container&>(*shown("brought_dish")); }
    std::string broughtName() const { return brought().children().back()->name; }
    DisplayPtr inRack(const std::string& name) const {
        for (const DisplayPtr& child : shown("dishes_1")->parent()->children())
            if (child->name == name) return child;
        return nullptr;
    }
    /// The dish hangs from the finger by its lower right corner.
    void carryTo(const std::string& silhouette) {
        const Rect target = inRack(silhouette)->boundsIn(loop.stage());
        player.drag("brought_dish", Point{target.right(), target.bottom()}, 0.1);
    }
    void load() { carryTo(broughtName()), player.seconds(2.2); }
    void dropBrought() { player.drag("brought_dish", Point{60, 300}, 0.1), player.seconds(2.2); }

    /// False: a finger can reach none.
    bool popBubble() {
        for (const DisplayPtr& child : dynamic_cast<Container&>(*shown("coin_bubbles")).children()) {
            const auto bubble = std::dynamic_pointer_cast<Container>(child);
            if (!bubble || bubble->children().size() < 2) continue;
            const Point middle = bubble->children().back()->boundsIn(loop.stage()).centre();
            if (middle.y > 0.9 * loop.stage().stageHeight()) continue;
            player.tap(middle);
            return true;
        }
        return false;
    }
    void popBubbles() {
        for (int look = 0; look < 400 && shown("coin_bubbles"); ++look) popBubble(), player.seconds(0.1);
    }

    /// From the story up to the result.
    void washAllByHand() {
        choose("hand_wash");
        const unsigned dishes = dynamic_cast<ProgressBar&>(*shown("progress_bar")).maxValue();
        for (unsigned dish = 0; dish < dishes; ++dish) wash(), handOver();
        popBubbles();
        player.seconds(2);
    }

    int strokes = 0;
};

}  // namespace game::dishes
