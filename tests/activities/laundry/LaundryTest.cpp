#include "activities/laundry/BuiltInLayouts.h"
#include "activities/laundry/Rules.h"
#include "engine/host/Words.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/activities/laundry/LaundryApp.h"
#include "tests/support/HarmedContent.h"

namespace game::laundry {
namespace {

using Things = LaundryApp::Things;

constexpr unsigned OWN_COLOUR = 0xffffff;

Point PlaceOf(const DisplayPtr& thing) { return {thing->x(), thing->y()}; }

/// Of the heap's white garments only that one is left.
void KeepWhite(const Xml& entry, const std::string& kept) {
    const std::vector<Xml> objects = LayoutOf(entry, "dividing_scene").children();
    const Xml heap = entry.add("dividing_scene");
    for (const Xml& object : objects) {
        const std::string name = object.attribute("name");
        if (!name.starts_with("cl_") || name == kept) heap.add(object);
    }
}

Things OfKind(Things garments, Kind kind) {
    std::erase_if(garments, [kind](const ImagePtr& garment) { return LaundryApp::kindOf(garment) != kind; });
    return garments;
}

TEST(LaundryRules, AGarmentTakesTheFirstFreeHookOfWhichItCoversMoreThanATenth) {
    Hooks hooks;
    hooks.Add({0, 0, 40, 100});
    hooks.Add({100, 0, 40, 100});
    EXPECT_FALSE(hooks.Take({0, 90, 200, 200}));
    EXPECT_EQ(hooks.Take({0, 89, 200, 200}), 0u);
    EXPECT_FALSE(hooks.Take({0, 0, 50, 200}));
    EXPECT_EQ(hooks.Take({0, 0, 200, 200}), 1u);
}

TEST(LaundryRules, ACheckBesideTheGarmentIsLostAndEveryFourthSteams) {
    Wrinkles wrinkles;
    int moves = 0, puffs = 0;
    while (!wrinkles.areGone()) {
        EXPECT_GT(wrinkles.left(), 0);
        puffs += wrinkles.Move(++moves != 5) == Wrinkles::Stroke::steams;
    }
    EXPECT_EQ(moves, 205);
    EXPECT_EQ(puffs, 10);
}

TEST(Laundry, TheColouredWashEndsInTheResultOnADesktop) {
    LaundryApp app;
    const unsigned before = app.balance();
    const std::size_t count = OfKind(app.all("_dirty_"), Kind::color).size();
    app.toBoard(Kind::color);
    CoinsCounter::OnStage()->Increase(100);  // for a video

    // The one that is carried comes first, then the basket's order.
    const Things basket = app.all("_ironed_");
    std::vector<std::string> order = {basket[0]->name};
    for (std::size_t i = basket.size() - 1; i > 0; --i) order.push_back(basket[i]->name);
    app.player.press(app.middle(basket[0]), 1);
    app.player.rounds(1);
    app.player.move({80, 450}, 1);  // the board's nose
    app.player.rounds(1);
    app.carry(basket[1], {80, 450});
    EXPECT_FALSE(app.shown("hint_hand")) << "the other hand still carries one";
    app.player.lift(1);
    app.play({"rounds 5"});
    ASSERT_FALSE(app.shown("iron"));
    app.layOnBoard();
    EXPECT_EQ(app.ironAll(), order);

    ASSERT_TRUE(app.shown("closet") && app.shown("clothes banner"));
    EXPECT_TRUE(app.all("_closet_").empty());
    app.carry(app.all("_ironed_").back(), {384, 950});  // no hanger there
    EXPECT_EQ(app.all("_ironed_").size(), count);
    app.putAway();
    EXPECT_EQ(app.all("_closet_").size(), count);

    app.play({"seconds 1.8"});
    EXPECT_FALSE(app.shown("result"));
    app.play({"wait result 0.3", "seconds 1"});
    const unsigned earned = app.balance() - before - 100;
    EXPECT_GE(earned, count);
    EXPECT_LE(earned, 7 * count);
    EXPECT_EQ(std::dynamic_pointer_cast<NumberSprite>(app.shown("coins_count"))->text(),
              std::to_string(earned));
    app.play({"tap done"});
    EXPECT_TRUE(app.comesBackToGames());
}

TEST(Laundry, NoHandPointsWhileTheChildCarriesWhatItPointsAt) {
    LaundryApp app;
    const auto carriesAlone = [&app](const DisplayPtr& thing) {
        const Point from = app.middle(thing);
        app.player.press(from);
        app.player.rounds(2);
        for (int step = 1; step <= 10; ++step)
            app.player.move({from.x, from.y - 30.0 * step}), app.player.rounds(1);
        bool isAlone = true;
        for (int look = 0; look < 20; ++look) app.player.seconds(0.1), isAlone &= !app.shown("hint_hand");
        app.player.lift();
        app.player.rounds(2);
        return isAlone;
    };
    app.sort();
    app.choose(Kind::white);
    app.player.seconds(0.9);
    EXPECT_TRUE(carriesAlone(app.all("_dirty_").at(0)));
    app.loadMachine();
    app.pour(Kind::white);
    app.play({"seconds 1.4", "tap btn_on", "seconds 5", "wait hanger_1", "seconds 0.5"});
    EXPECT_TRUE(carriesAlone(app.all("_clean_").at(0)));
}

TEST(Laundry, TheWhiteWashEndsInTheHubsOfferOnAPhoneButNotOverTheExitQuestion) {
    LaundryApp app({.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    app.toBoard(Kind::white);
    app.layOnBoard();
    app.ironAll();
    app.putAwayOne();
    EXPECT_EQ(app.events("activity_completion"), 0);
    app.putAway();
    EXPECT_EQ(app.events("activity_completion"), 1);
    EXPECT_EQ(app.events("washer_started"), 6);
    EXPECT_EQ(app.events("washer_drying_phase"), 5);

    app.play({"tap btn_home", "seconds 3", "tap cancel", "seconds 1"});
    EXPECT_FALSE(app.shown("dialog_ground"));
    app.play({"wait dialog_ground 1.5"});
    EXPECT_FALSE(app.shown("result"));
    app.leave();
    EXPECT_EQ(app.events("activity_completion"), 1);
}

TEST(Laundry, WithoutTheHubsOfferItsOwnResultPaysForAVideo) {
    LaundryApp app(
        {.changeEntry = [](const Xml& entry) { KeepWhite(entry, "cl_dirty_3"); },
         .change =
             [](const Xml& data) { data.child("game_utils").child("watch_video_feedback_popup").remove(); }});
    app.toBoard(Kind::white);
    app.layOnBoard();
    app.ironAll();
    app.putAway();
    app.play({"wait result 3", "seconds 1"});
    const unsigned before = app.balance();
    app.play({"tap plus", "rounds 2", "ads reward", "ads close", "seconds 4"});
    EXPECT_GE(app.balance(), before + 10);
    app.play({"tap exit"});
    EXPECT_TRUE(app.comesBackToGames());
}

TEST(Laundry, AResultThatCannotLoadLeadsBackToTheCards) {
    const support::HarmedContent content(engine::builtContent());
    content.harm("backgrounds/done.png", support::HarmedContent::missing);
    LaundryApp app({.device = {.manufacturer = "linux", .application = content.folder()},
                    .changeEntry = [](const Xml& entry) { KeepWhite(entry, "cl_dirty_3"); }});
    app.toBoard(Kind::white);
    app.layOnBoard();
    app.ironAll();
    app.putAway();
    EXPECT_TRUE(app.comesBackToGames(4));
    EXPECT_FALSE(app.takeErrors().empty());
}

TEST(Laundry, AGarmentIsSortedByItsColourAndTwoWrongOnesGoBackToTheirOwnPlaces) {
    LaundryApp app;
    const Things heap = app.all("_dirty_");
    for (const Kind kind : {Kind::white, Kind::color}) {
        EXPECT_GE(OfKind(heap, kind).size(), 5u);
        EXPECT_LE(OfKind(heap, kind).size(), 8u);
    }

    const Point starts[] = {PlaceOf(heap[0]), PlaceOf(heap[1])};
    for (int finger : {0, 1}) {
        const bool isWhite = app.kindOf(heap[finger]) == Kind::white;
        app.player.press(starts[finger], finger);
        app.player.rounds(1);
        app.player.move({isWhite ? 150.0 : 620.0, 1050}, finger);
        app.player.rounds(1);
        EXPECT_EQ(app.middle("point_arrow").x > 384, isWhite);
        EXPECT_EQ(heap[finger]->tint(), OWN_COLOUR);
    }
    app.play({"lift 1", "rounds 1"});
    EXPECT_EQ(app.all("point_arrow").size(), 1u);
    EXPECT_EQ(app.middle("point_arrow").x > 384, app.kindOf(heap[0]) == Kind::white);
    app.play({"lift 0", "seconds 0.3"});
    EXPECT_TRUE(app.all("point_arrow").empty());
    for (int finger : {0, 1}) {
        EXPECT_EQ(PlaceOf(heap[finger]), starts[finger]);
        EXPECT_NE(heap[finger]->tint(), OWN_COLOUR);
    }

    app.carry(heap[0], {384, 1050});  // it touches both baskets
    app.player.seconds(0.3);
    EXPECT_TRUE(heap[0]->within(*app.shown(KindName(app.kindOf(heap[0])) + "_basket")));
    app.choose(Kind::white);
    EXPECT_FALSE(app.shown("machine_up"));
}

TEST(Laundry, FromTheHeapAFingerTakesTheGarmentThatItSees) {
    LaundryApp app;
    const Point onRedShirt{136, 720};  // and in the clear corner of white trousers that lie over it
    const Things heap = app.all("_dirty_");
    const auto over = std::ranges::find_if(heap, [&](const ImagePtr& garment) {
        return garment->boundsIn(app.loop.stage()).contains(onRedShirt);
    });
    ASSERT_EQ(app.kindOf(*over), Kind::white);
    EXPECT_EQ(app.kindOf(app.loop.stage().under(onRedShirt)), Kind::color);
}

TEST(Laundry, TheMachineTakesItsStepsInOrderAndLeavesNothingBehind) {
    LaundryApp app;
    const Things heap = app.all("_dirty_");
    const Kind kind = app.kindOf(heap.back());
    const std::size_t count = OfKind(heap, kind).size();
    app.sort();
    ASSERT_FALSE(heap.back()->within(*app.shown(KindName(kind) + "_basket")));  // it still slides
    app.choose(kind);
    app.play({"seconds 0.9"});
    const Point inBasket = app.middle(heap.back());
    app.carry(heap.back(), {100, 300});
    EXPECT_EQ(app.middle(heap.back()), inBasket);
    app.loadMachine();
    EXPECT_TRUE(app.shown("machine_down")->bounds().contains(app.middle(heap.back())));

    const DisplayPtr bottle = app.shown(KindName(kind) + "_detergent_open");
    const DisplayPtr cap = app.shown(KindName(kind) + "_detergent_cover");
    const Point bottlePlace = PlaceOf(bottle), capPlace = PlaceOf(cap);
    app.player.drag(app.middle(bottle), Point{100, 700}, 1.2);
    EXPECT_EQ(PlaceOf(bottle), bottlePlace);
    EXPECT_EQ(PlaceOf(cap), capPlace);
    EXPECT_TRUE(cap->visible());
    EXPECT_FALSE(app.shown("drawer"));

    app.pour(kind);
    EXPECT_TRUE(app.shown("drawer"));
    app.player.tap(app.middle("btn_on"));
    app.play({"seconds 1.4", "tap btn_on", "seconds 5"});
    EXPECT_FALSE(app.shown("hanger_1"));
    app.play({"wait hanger_1 0.3"});
    EXPECT_EQ(app.all("_clean_").size(), count);
    for (const char* part : {"machine", "timer", "detergent", "_dirty_"})
        EXPECT_TRUE(app.all(part).empty()) << part;
}

TEST(Laundry, TheMachineHumsAsLongAsItWashesAndWaitsBehindTheExitQuestion) {
    LaundryApp app;
    const auto hums = [&app] {
        return std::ranges::any_of(app.loop.sounds().playing(),
                                   [](const auto& sound) { return sound.first.ends_with("machine.mp3"); });
    };
    app.sort(), app.choose(Kind::white), app.loadMachine();
    app.play({"seconds 1.5"});
    EXPECT_LT(app.middle("hint_hand").x, app.drawer().x) << "it comes from the detergent";
    app.pour(Kind::white);
    app.play({"seconds 1.4", "tap btn_on", "seconds 0.5"});
    ASSERT_TRUE(hums());
    app.play({"tap btn_home", "wait ok", "seconds 9"});
    EXPECT_FALSE(hums());
    app.play({"tap cancel", "seconds 4"});
    EXPECT_TRUE(hums());
    EXPECT_FALSE(app.shown("hanger_1"));
    app.play({"tap btn_home", "wait ok", "seconds 0.8", "tap ok"});
    ASSERT_TRUE(app.comesBackToGames(1));
    EXPECT_FALSE(hums());
}

TEST(Laundry, DryClothesWaitForTheLastToHangAndFlyingCoinsArePaidOnLeaving) {
    LaundryApp app;
    const unsigned before = app.balance();
    app.toGarden(Kind::white);
    const Things garments = app.all("_clean_");
    const std::size_t last = garments.size() - 1;
    app.loop.dice = [] { return 0.99; };  // two coins for each

    // Two misses at once leave no garment grey.
    for (int finger : {0, 1}) {
        app.player.press(app.middle(garments[finger]), finger);
        app.player.rounds(1);
        app.player.move({100.0 + 500 * finger, 800}, finger);
        app.player.rounds(1);
    }
    for (int finger : {1, 0}) {
        EXPECT_FALSE(app.shown("hint_hand")) << "a hand that points would pull at one that carries";
        app.player.lift(finger), app.player.seconds(0.3);
    }
    EXPECT_GT(app.middle("hint_hand").y, 900) << "it comes from the basket";
    app.hang(garments, 0, last);
    app.player.seconds(6.1);
    EXPECT_EQ(app.all("check").size(), last);
    for (std::size_t i = 0; i < last; ++i) EXPECT_EQ(garments[i]->tint(), OWN_COLOUR);

    const Point basket = app.middle("white_basket_down"), onPeg = PlaceOf(garments[0]);
    EXPECT_EQ(onPeg.x, app.middle("hanger_1").x);
    app.carry(garments[0], basket);
    EXPECT_EQ(PlaceOf(garments[0]), onPeg);
    app.hang(garments, last, last + 1);
    app.carry(garments[last], basket);  // still wet
    app.carry(garments[0], basket);
    app.player.seconds(0.25);
    EXPECT_EQ(app.all("check").size(), last - 1);

    const unsigned earned = 2 * static_cast<unsigned>(garments.size() + 1);
    ASSERT_LT(app.balance(), before + earned);
    GameBase::CurrentGame().LoadPreviousScene();
    ASSERT_TRUE(app.comesBackToGames());
    app.player.seconds(2);
    EXPECT_EQ(app.balance(), before + earned);
}

TEST(Laundry, TheHandTakesADryGarmentWhereTheChildCan) {
    LaundryApp app;
    app.toGarden(Kind::white);
    const Things garments = app.all("_clean_");
    app.hang(garments, 0, garments.size());
    const Rect hand = app.player.waitFor("hint_hand", 7)->bounds();
    const Point fingertip{hand.centre().x, hand.y};
    EXPECT_TRUE(std::ranges::any_of(
        garments, [&](const ImagePtr& garment) { return garment->bounds().contains(fingertip); }));
}

TEST(Laundry, TheHomeButtonLeavesFromEveryPhaseAndTheNextPlayHasAFreshHeap) {
    const std::function<void(LaundryApp&)> WAYS[] = {
        [](LaundryApp& app) { app.sort(); },
        [](LaundryApp& app) {
            app.sort(), app.choose(Kind::white), app.loadMachine(), app.pour(Kind::white);
        },
        [](LaundryApp& app) { app.toGarden(Kind::color); },
        [](LaundryApp& app) { app.toBoard(Kind::white); },
        [](LaundryApp& app) { app.toBoard(Kind::white), app.layOnBoard(); },
        [](LaundryApp& app) { app.toBoard(Kind::white), app.layOnBoard(), app.ironAll(), app.putAway(); },
    };
    LaundryApp app;
    for (const auto& way : WAYS) {
        way(app);
        app.play({"tap btn_home", "wait ok", "seconds 0.8", "tap ok"});
        ASSERT_TRUE(app.comesBackToGames());
        app.open("new_washer");
        app.player.seconds(1.4);
        EXPECT_GE(app.all("_dirty_").size(), 10u);
        EXPECT_FALSE(app.shown("result"));
    }
}

TEST(Laundry, WithoutADrawerThatOpensItIsNamedAndTheChildIsBackAtTheCards) {
    const support::HarmedContent content(engine::builtContent());
    content.rename("activities/washer/stage_1/stage_1.xml", "name=\"box_", "name=\"-");
    LaundryApp app({.device = {.manufacturer = "ios", .application = content.folder()}});
    app.sort();
    app.choose(Kind::white);
    app.loadMachine();
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_EQ(app.takeErrors(),
              std::vector<std::string>{"The sheet activities/washer/stage_1/stage_1 has no pictures box*"});
}

TEST(Laundry, AReplacingLayoutWithTooFewGarmentsIsNamedAndTheChildIsBackAtTheCards) {
    support::RealApp app("", {.change = [](const Xml& data) {
                             for (const Xml& scene : data.child("scenes").children()) {
                                 for (const Xml& entry : scene.child("animation_activities").children()) {
                                     if (entry.attribute("id") != "new_washer") continue;
                                     KeepWhite(entry, "");
                                 }
                             }
                         }});
    EXPECT_THROW(app.open("new_washer"), Error);
    EXPECT_TRUE(app.comesBackToGames());
    const std::vector<std::string> errors = app.takeErrors();
    ASSERT_FALSE(errors.empty());
    EXPECT_NE(errors[0].find("<dividing_scene>"), std::string::npos) << errors[0];
}

}  // namespace
}  // namespace game::laundry
