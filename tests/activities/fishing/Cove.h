/*
 * Sets up a single fishing level without the map around it, so that tests can place fish by hand
 * and catch them on purpose. The constructor loads the pictures, ties the level's clock to the
 * stage's frames and then opens the page; the destructor closes the page before it unloads what
 * the page draws with. Fish come from the same pool that the page uses, and won and left count its
 * calls back.
 */
#pragma once

#include "activities/fishing/LevelPage.h"
#include "tests/support/RealApp.h"

namespace game::fishing {

inline std::string DigitsOf(const support::RealApp& app, std::string_view name) {
    const auto number = std::dynamic_pointer_cast<NumberSprite>(app.shown(name));
    // "nothing" stands both for a name that is not shown and for one that is no number, so a
    // comparison with digits simply fails.
    return number ? number->text() : "nothing";
}

inline double TimeLeft(const support::RealApp& app) {
    // The bar is found by its type among the siblings of the deer, which must therefore be on the
    // stage.
    for (const DisplayPtr& one : app.shown("deer")->parent()->children())
        if (const auto* bar = dynamic_cast<const CountdownBar*>(one.get())) return bar->GetRemainingTime();
    throw Error("There is no time bar");
}

/// One level's page over the app's start screen, with fish that the test can hold still and put in place.
class Cove : public support::RealApp {
public:
    explicit Cove(int level, const Device& device = {.manufacturer = "android"})
        : RealApp("", {.device = device}) {
        needs_.Load(life_, nullptr);
        // The page is built from these pictures, so it has to wait until they are loaded.
        waitFor([this] { return needs_.isLoaded(); });
        loop.stage().frame.listen(life_, [this](double seconds) { clock_.advance(seconds); });
        // A tap that the page lets through must not reach the start screen's buttons.
        loop.stage().addChild(std::make_shared<Quad>(device.stageWidth, device.stageHeight));
        page_.emplace(kit, clock_, pool, loop.stage(), level,
                      LevelPage::Handlers{[this] { ++won; }, [this](bool) { ++left; }});
    }
    ~Cove() {
        page_->Close();
        needs_.Unload();
    }

    /// All fish stand still, out of reach.
    void Empty() {
        for (const FishPtr& fish : pool.fishes()) Hold(*fish, {-500, 0});
    }
    void Hold(const Fish& fish, Point place) {
        // Without this the running swim would move the fish away again in the next frame.
        clock_.removeTweens(*fish.dbs);
        fish.dbs->setPlace(place.x, place.y);
    }
    FishPtr Put(int kind, Point place) {
        // The kind alone decides the type; the pool appends the new fish, which is why the last
        // one is taken below.
        pool.PutFish(STAR_FISH.has(kind) ? FishType::STAR : FishType::STANDARDGROUNDFISH, {kind});
        Hold(*pool.fishes().back(), place);
        return pool.fishes().back();
    }
    /// Until a fish of that kind has been reeled in and counted.
    FishPtr Land(int kind) {
        constexpr Point PLACE = {440, 800};
        // Moves the others away first, so that the hook cannot take one of them instead.
        Empty();
        const FishPtr fish = Put(kind, PLACE);
        // Taps at every check until the fish has left the water, as a single tap may miss it.
        waitFor([&] { return player.tap(PLACE), !fish->isInWater; });
        waitFor([&] { return Hook().y < 460; });
        const double turn = fish->dbs->rotation();
        // The turn of the fish after the hook has come up marks the end of the catch.
        waitFor([&] { return fish->dbs->rotation() != turn; });
        return fish;
    }

    Point Hook() const { return shown("rod_end")->toGlobal({0, 0}); }
    // The time left must be more than the given seconds, as the difference is played forward.
    void WaitUntilLeft(double seconds) { player.seconds(TimeLeft(*this) - seconds); }

private:
    // The order of the members matters: kit is built from needs_, and pool from kit and clock_, so
    // each must be declared before the one that uses it.
    Needs needs_;
    AnimationJuggler clock_;

public:
    const Kit kit{needs_, Entry(dataXml())};
    FishesPool pool{kit, clock_};
    int won = 0, left = 0;

private:
    // Searches the whole tree depth first and gives an empty Xml when no entry matches.
    static Xml Entry(const Xml& within) {
        if (within.name() == "animation_activity" && within.attribute("id") == "new_fisher") return within;
        for (const Xml& child : within.children())
            if (const Xml found = Entry(child)) return found;
        return {};
    }

    std::optional<LevelPage> page_;
    // Declared last and so destroyed first, before the clock that its frame listener advances.
    Scope life_{nullptr};
};

}  // namespace game::fishing
