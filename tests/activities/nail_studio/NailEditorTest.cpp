/*
 * Covers the nail editor from its arithmetic to its touch handling. Two tests call MeasureStrip
 * and StampsBetween directly; the others drive the app through Studio, whose enterColouring files
 * all the nails before it opens the colouring. Results are read back from the Finger and from its
 * layer rendered to a bitmap, so what is kept is checked along with what is shown.
 */
#include "activities/nail_studio/NailEditor.h"

#include <cmath>

#include "tests/activities/nail_studio/Studio.h"

namespace game::nail_studio {
namespace {

constexpr unsigned PINK = 0xff4f9a;

TEST(NailStrips, APageShowsItsItemsAndHalfOfTheNext) {
    // Six and a half items with their six gaps fill 95% of the stage's width: 6.5 * 76.8 + 6 *
    // 38.4 = 729.6. Exactly six fill the page of 90%: 6 * 83.2 + 5 * 38.4 = 691.2. On the square
    // stage the height caps the width at 135 / 2.2, and the gaps take up the rest.
    const struct {
        Point stage;
        std::size_t items;
        double width, gap, page;
    } cases[] = {
        {{768, 1280}, 7, 76.8, 38.4, 691.2},
        {{768, 1280}, 6, 83.2, 38.4, 691.2},
        {{1000, 1000}, 7, 135 / 2.2, (950 - 6.5 * 135 / 2.2) / 6, 900},  // too tall for the strip
    };
    for (const auto& given : cases) {
        const StripMeasures found = MeasureStrip(given.stage, std::vector(given.items, 2.2), 6);
        EXPECT_NEAR(found.itemWidth, given.width, 1e-6);
        EXPECT_NEAR(found.layout.gap, given.gap, 1e-6);
        EXPECT_NEAR(found.layout.pageWidth, given.page, 1e-6);
    }
}

TEST(NailBrush, StampsJoinAStrokeInEveryDirectionAndNeverPassItsEnd) {
    EXPECT_TRUE(StampsBetween({0, 0}, {22, 0}, 45).empty());
    for (const Point to : {Point{100, 0}, Point{0, -100}, Point{-60, 5}}) {
        std::vector<Point> stamps = StampsBetween({0, 0}, to, 45);
        // The end is added so that the step from the last stamp to it is measured too.
        stamps.push_back(to);
        Point before;
        for (const Point& stamp : stamps) {
            // The widest step allowed is 0.3 of 45; the tiny extra absorbs rounding.
            EXPECT_LE(std::hypot(stamp.x - before.x, stamp.y - before.y), 13.5 + 1e-9);
            EXPECT_LE(std::hypot(stamp.x, stamp.y), std::hypot(to.x, to.y));
            before = stamp;
        }
    }
}

TEST(NailEditor, ANailIsFiledInThreeStagesPaysAndGetsItsShape) {
    Studio app;
    app.enter();
    app.play({"tap nail_3"});
    app.reach("nail_file");
    const unsigned coins = CoinsCounterState::Instance()->Value();
    EXPECT_TRUE(app.shown("radar_3"));

    // Moves at 0.7 of the nail's height do not count: the next 34 bring the first stage to 34 of
    // 35. With 70 more it is 104 and still not sharp; the 105th ends the third stage.
    app.rasp(10, 0.7);
    app.rasp(34);
    EXPECT_NEAR(app.shown("nail_broken_3_2")->alpha(), 34.0 / 35, 1e-9);
    EXPECT_NEAR(app.shown("nail_broken_3_1")->alpha(), 1.0 / 35, 1e-9);
    app.rasp(70);
    EXPECT_FALSE(app.finger(3).IsSharp());
    EXPECT_FALSE(app.offers("next"));
    app.rasp(1);
    EXPECT_TRUE(app.finger(3).IsSharp());
    app.play({"seconds 1.8"});
    EXPECT_FALSE(app.offers("next"));
    app.play({"seconds 0.3"});
    EXPECT_TRUE(app.offers("next"));
    EXPECT_EQ(app.place("shapes").x, 0);

    app.play({"tap nail_sharp_2"});
    EXPECT_EQ(app.finger(3).nailIndex, 2u);
    app.play({"drag nail_sharp_4 nail"});
    EXPECT_EQ(app.finger(3).nailIndex, 4u);
    app.play({"drag 700,1080 100,1080", "seconds 1", "drag nail_sharp_7 nail"});  // it has a price
    EXPECT_EQ(app.finger(3).nailIndex, 4u);

    app.play({"tap next"});
    EXPECT_TRUE(app.shown("radar_4"));
    EXPECT_FALSE(app.offers("next") || app.offers("shapes"));
    app.play({"tap back_btn"});
    EXPECT_TRUE(app.offers("nail_type"));
    // If coins had been lost, the unsigned difference would wrap and break the upper bound.
    const unsigned paid = CoinsCounterState::Instance()->Value() - coins;
    EXPECT_TRUE(paid >= 1 && paid <= 3) << paid;
}

TEST(NailEditor, PaintStaysWithinTheNailAndOutlivesTheGraphics) {
    Studio app(Screen::invisible);
    app.enterColouring();
    const auto paint = [&] { return pictureOf(*app.finger(1).ContnentSprite); };
    const Rect nail = app.place("nail");
    const Point middle{nail.width / 2, nail.height / 2};

    app.play({"press 60 700 1"});  // a palm
    app.stroke({0, 0.03}, {0.9, 0.03});
    app.stroke({0.1, 0.5}, {0.9, 0.5});
    app.play({"lift 1"});
    EXPECT_TRUE(looksLike(paint(), middle, PINK));
    EXPECT_EQ(paint()->pixel(20, 17) >> 24, 0u);  // beside the round tip

    app.play({"back", "seconds 1"});
    // At 0.2 of the height only this stroke could leave paint, as the others lay at 0.03 and 0.5.
    app.stroke({0.5, 0.05}, {0.5, 0.2});  // on the exit dialog
    EXPECT_EQ(paint()->pixel(int(middle.x), int(0.2 * nail.height)) >> 24, 0u);
    app.play({"tap cancel", "seconds 1", "leave"});
    // With the graphics lost while the app is away, the paint has to come back from what the app
    // itself keeps.
    app.loop.loseGraphics();
    app.play({"return"});
    app.reach("btn_color");
    EXPECT_TRUE(looksLike(paint(), middle, PINK));

    app.play({"tap back_btn", "tap nail_1"});
    app.reach("btn_color");
    EXPECT_TRUE(looksLike(paint(), middle, PINK));
    app.choose("btn_color", "remover");
    app.stroke({0.5, 0.3}, {0.5, 0.7});
    EXPECT_EQ(paint()->pixel(int(middle.x), int(middle.y)) >> 24, 0u);
}

TEST(NailEditor, StickersLieOnTopAndMoveUnderEveryToolButTheBrush) {
    Studio app;
    app.enterColouring();
    // The pile of stickers is the last child. It is dropped from a copy of the list and its
    // stickers are named instead, so a result reads from back to front with a space after each
    // name.
    const auto layers = [&] {
        const NailLayer& nail = *app.finger(1).ContnentSprite;
        std::vector<DisplayPtr> all = nail.children();
        all.pop_back();  // the pile of stickers
        std::string names;
        for (const DisplayPtr& layer : all) names += layer->name + " ";
        for (const DisplayPtr& sticker : nail.stickers()) names += sticker->name + " ";
        return names;
    };
    app.choose("btn_sticker", "sticker_02");
    app.choose("btn_pattern", "pattern_1");
    app.play({"drag pattern_2 nail"});
    EXPECT_EQ(layers(), "render finger_pattern_2 shine placed_sticker_02 ");

    app.play({"drag placed_sticker_02 384,600"});
    const Rect moved = app.place("placed_sticker_02");
    EXPECT_NEAR(moved.centre().y, 600, 1);
    app.play({"drag placed_sticker_02 100,800"});  // beside the nail
    EXPECT_NEAR(app.place("placed_sticker_02").x, moved.x, 1e-6);

    const Point next = app.place("next").centre();
    for (int half = 0; half < 2; ++half) app.player.tap(next), app.player.rounds(6);
    EXPECT_TRUE(app.shown("radar_2")) << "a double tap is one step";
    // Four steps from nail 2 lead round to nail 1. There the brush is in hand, and a drag must
    // leave the sticker alone.
    app.play(
        {"tap btn_color", "tap next", "tap next", "tap next", "tap next", "drag placed_sticker_02 384,300"});
    EXPECT_NEAR(app.place("placed_sticker_02").y, moved.y, 1e-6);

    app.choose("btn_pattern", "remove_pattern_0");
    app.play({"press 384 600 1", "move 100 800 1", "tap next", "lift 1"});  // it goes back to its own nail
    EXPECT_EQ(layers(), "render shine placed_sticker_02 ");
    // The step above led to nail 2, so four more are needed to get back. The drop at 130,260 then
    // removes the sticker for good.
    app.play({"tap next", "tap next", "tap next", "tap next", "drag placed_sticker_02 130,260"});
    EXPECT_EQ(layers(), "render shine ");
    EXPECT_FALSE(app.shown("trash"));
    EXPECT_TRUE(app.finger(1).IsDecorated());
}

}  // namespace
}  // namespace game::nail_studio
