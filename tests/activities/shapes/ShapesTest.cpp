#include <gtest/gtest.h>

#include <set>

#include "activities/shapes/Puzzle.h"
#include "tests/activities/common/EvenRun.h"

namespace game::shapes {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr const char* CARD = "colors_and_shapes_activity";

std::string Cell(unsigned cell) { return "cell_" + std::to_string(cell); }
std::string Shape(unsigned cell) { return "shape_" + std::to_string(cell); }

Rect OnStage(RealApp& app, const std::string& name) { return app.shown(name)->boundsIn(app.loop.stage()); }

/// The cell of the shape that lies on the turtle's paper, or NONE.
unsigned Asked(RealApp& app) {
    for (unsigned cell = 0; cell < CELLS; ++cell)
        if (app.shown(Shape(cell)) &&
            OnStage(app, "turtle_paper").contains(OnStage(app, Shape(cell)).centre()))
            return cell;
    return NONE;
}

void AwaitFirstShape(RealApp& app) {
    ASSERT_TRUE(app.waitFor([&] { return Asked(app) != NONE; }, 7));
}

TEST(Shapes, NoShapeColourOrCellComesTwice) {
    Loop loop({});
    const auto different = [](const std::vector<unsigned>& list) {
        return std::set(list.begin(), list.end());
    };
    for (int draw = 0; draw < 50; ++draw) {
        const Puzzle puzzle = DrawPuzzle(6, 3);
        EXPECT_EQ(different(puzzle.families).size(), 3u);
        EXPECT_EQ(different(puzzle.colours), (std::set<unsigned>{0, 1, 2}));
        EXPECT_EQ(different(puzzle.showOrder), (std::set<unsigned>{0, 1, 2, 3, 4, 5, 6, 7, 8}));
    }
}

TEST(Shapes, ADropNeedsMoreThanTwoThirdsOfTheCellEachWay) {
    const std::pair<Point, bool> CASES[] = {{{-15, -15}, true}, {{39, 39}, true},  {{40, 0}, false},
                                            {{0, 40}, false},   {{-70, 0}, false}, {{300, 300}, false}};
    for (const auto& [at, covers] : CASES)
        EXPECT_EQ(Covers({at.x, at.y, 150, 150}, {0, 0, 120, 120}), covers) << at.x << "," << at.y;
}

TEST(Shapes, TwoCellsSolveThemselvesAndAChildFillsTheOtherSeven) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    AwaitFirstShape(app);
    const Rect board = OnStage(app, "board");
    EXPECT_NEAR(board.centre().x, 540, 0.01);
    EXPECT_NEAR(board.y - 130 * 1080 / 768.0, OnStage(app, "turtle_paper").y - board.bottom(), 0.01);

    int asked = 0;
    for (unsigned cell = Asked(app); cell != NONE && asked < 9; cell = Asked(app), ++asked)
        app.player.drag(Shape(cell), Cell(cell), 0.1);
    EXPECT_EQ(asked, 7);
    const ChannelPtr praise = app.loop.sounds().playing().back().second;
    const double underTheName = praise->volume();
    for (unsigned cell = 0; cell < CELLS; ++cell) {
        app.player.drag(OnStage(app, Shape(cell)).centre(), Point{540, 1700}, 0.05);  // it is fixed
        EXPECT_NEAR(OnStage(app, Shape(cell)).x, OnStage(app, "column_" + std::to_string(cell % 3)).x, 0.01);
        EXPECT_NEAR(OnStage(app, Shape(cell)).y, OnStage(app, "row_" + std::to_string(cell / 3)).y, 0.01);
        EXPECT_NEAR(OnStage(app, Shape(cell)).width, OnStage(app, "row_0").width, 0.01);
    }
    EXPECT_TRUE(app.comesBackToGames(3));
    EXPECT_GT(praise->volume(), 3 * underTheName);
    EXPECT_EQ(app.events("activity_"), 0);
}

TEST(Shapes, OnlyItsOwnCellTakesAShapeAndThenItsNameIsSpoken) {
    EvenRun app(CARD);
    AwaitFirstShape(app);
    const unsigned cell = Asked(app);
    const Rect paper = OnStage(app, Shape(cell));
    EXPECT_EQ(paper, (Rect{240, 1000, 150, 150}));
    app.player.drag(Shape(cell), Cell((cell + 3) % CELLS));
    EXPECT_EQ(OnStage(app, Shape(cell)), paper);
    EXPECT_EQ(app.sounding("wrong"), 1);

    app.player.drag(Shape(cell), Cell(cell));
    EXPECT_NE(Asked(app), cell);
    EXPECT_EQ(app.sounding("correct"), 1);
    const char* const COLUMNS[] = {"square", "rhombus", "star"};  // as even dice fall
    EXPECT_EQ(app.sounding(COLUMNS[cell % 3]), 1) << app.out.str();

    const unsigned next = Asked(app);
    app.player.drag(Shape(next), Cell(next));
    EXPECT_EQ(app.sounding("en/audio/"), 1) << app.out.str();
}

TEST(Shapes, ARunThatBeginsInTheMiddleOfAFlipStillGetsItsShapes) {
    EvenRun app(CARD);
    app.playUntil(5.7);
    app.replay();
    AwaitFirstShape(app);
    EXPECT_NEAR(app.now(), 6.5, 0.1);
}

TEST(Shapes, TheHostsBackButtonHoldsThePlayAndLeavesIt) {
    RealApp app(CARD);
    app.play({"seconds 1", "tap back_button", "seconds 6"});
    EXPECT_FALSE(app.shown("turtle_paper"));
    app.leave();
}

TEST(Shapes, OnAWideStageTheBoardHangsOnTheRight) {
    RealApp app(CARD,
                {.device = {.manufacturer = "linux", .stageWidth = 1280, .stageHeight = 768},
                 .change = [](const Xml& data) { data.set("width", "1280"), data.set("height", "768"); }});
    AwaitFirstShape(app);
    EXPECT_EQ(OnStage(app, "board").x, 564);
    EXPECT_EQ(OnStage(app, "board").y, 24);
}

TEST(Shapes, ASheetWithoutColoursIsNamedAndTheCardsStay) {
    RealApp app("", {.change = [](const Xml& data) {
                    const Xml host = data.child("scenes").child("animation_activities_scene_1");
                    for (const Xml& entry : host.child("animation_activities").children())
                        if (entry.attribute("id") == CARD) entry.set("path", "shapes/scenery");
                }});
    EXPECT_ANY_THROW(app.open(CARD));
    const std::vector<std::string> errors = app.takeErrors();
    ASSERT_FALSE(errors.empty());
    EXPECT_NE(errors[0].find(CARD), std::string::npos) << errors[0];
    EXPECT_TRUE(app.comesBackToGames(1));
}

}  // namespace
}  // namespace game::shapes
