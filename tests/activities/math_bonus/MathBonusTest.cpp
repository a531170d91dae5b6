#include <gtest/gtest.h>

#include <set>

#include "activities/math_bonus/Draws.h"
#include "activities/math_bonus/NumblazeBounsActivity.h"
#include "engine/host/Words.h"
#include "tests/activities/common/BuildingError.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/support/HarmedContent.h"

namespace game::math_bonus {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr const char* CARD = "numblaze_activity";

RealApp::Setup With(std::function<void(const Xml&)> change) {
    return {.device = {.manufacturer = "linux"}, .changeEntry = std::move(change)};
}

DisplayPtr AnyBall(RealApp& app) {
    for (int content = 0; content < 10; ++content)
        if (const DisplayPtr ball = app.shown(std::to_string(content))) return ball;
    return nullptr;
}

TexturePtr TextureOf(const DisplayPtr& image) { return static_cast<Image&>(*image).texture(); }

bool HoldsTarget(RealApp& app, const DisplayPtr& ball) {
    return TextureOf(static_cast<Container&>(*ball).children().back()) == TextureOf(app.shown("target"));
}

TEST(MathBonus, AQuarterOfTheContainersHoldTheTargetWhichIsNeverTheFirstContent) {
    Loop loop({});
    std::set<std::size_t> targets;
    int hits = 0;
    for (int draw = 0; draw < 4000; ++draw) {
        const std::size_t target = DrawTarget(10);
        targets.insert(target);
        hits += DrawContent(10, target) == target;
    }
    EXPECT_EQ(targets, (std::set<std::size_t>{1, 2, 3, 4, 5, 6, 7, 8, 9}));
    EXPECT_NEAR(hits / 4000.0, 0.25, 0.02);
}

TEST(MathBonus, AChildTapsEveryBallAndThePanelCountsThem) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340},
                       .changeEntry = [](const Xml& entry) { entry.child("Timer").set("points", "16"); }});
    int right = 0, wrong = 0;
    const auto goesOn = [&] { return AnyBall(app) || app.shown("results"); };
    while (right + wrong < 18 && app.waitFor(goesOn) && AnyBall(app)) {
        const DisplayPtr ball = AnyBall(app);
        ++(HoldsTarget(app, ball) ? right : wrong);
        app.player.tap(ball->bounds().centre());
        ASSERT_FALSE(ball->parent());
    }
    EXPECT_EQ(right + wrong, 17);
    EXPECT_TRUE(app.shown("right_answers_" + std::to_string(right)));
    EXPECT_TRUE(app.shown("wrong_answers_" + std::to_string(wrong)));
    EXPECT_TRUE(app.shown("time_16"));
    EXPECT_TRUE(app.comesBackToGames(6));
    EXPECT_EQ(app.events("activity_start"), 1);
    EXPECT_EQ(app.events("activity_exit"), 0);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

TEST(MathBonus, TheNumberIsSpokenWhenBurstAndWhoopAreOver) {
    RealApp app(CARD, {.device = {.manufacturer = "linux"}});
    ASSERT_TRUE(app.waitFor([&] { return AnyBall(app) && HoldsTarget(app, AnyBall(app)); }));
    app.player.tap(AnyBall(app)->bounds().centre());
    std::set<std::string> heard;
    app.waitFor([&] {
        heard.clear();
        for (const auto& [file, channel] : app.loop.sounds().playing()) heard.insert(file);
        return std::ranges::any_of(
            heard, [](const auto& file) { return file.find("number_") != std::string::npos; });
    });
    EXPECT_EQ(heard.size(), 2u) << "the number and the music";
}

TEST(MathBonus, TheElephantStandsWholeOnEveryStage) {
    for (const Point stage : {Point{1080, 2340}, {768, 1280}, {1536, 2048}}) {
        const RealApp app(
            CARD, {.device = {.manufacturer = "linux", .stageWidth = stage.x, .stageHeight = stage.y}});
        EXPECT_LT(app.shown("elephant_")->bounds().bottom(), stage.y);
    }
}

// In an even run a flight takes 2.5 s. Releases at 5.5 and 7 s; the time is up at 8 s.
TEST(MathBonus, TheResultsWaitForTheTimeAndForTheLastBall) {
    EvenRun app(CARD, With([](const Xml& entry) {
                    entry.child("Timer").set("points", "4");
                    entry.child("Ammo").set("shoot_frequency", "1500");
                }));
    for (const auto& [tapsAll, resultsAt] : {std::pair{false, 12.5}, {true, 11.0}}) {
        app.replay();
        app.playUntil(5.4);
        EXPECT_FALSE(AnyBall(app));
        EXPECT_NEAR(app.shown("target")->bounds().right(), 768, 0.01);
        EXPECT_NEAR(app.shown("target")->bounds().y, 0, 0.01);
        for (const double second : {5.6, 7.1}) {
            app.playUntil(second);
            ASSERT_TRUE(AnyBall(app));
            if (tapsAll) app.player.tap(AnyBall(app)->bounds().centre());
        }
        ASSERT_TRUE(app.waitFor([&] { return app.shown("results") != nullptr; }));
        EXPECT_NEAR(app.now(), resultsAt, 0.1);
        EXPECT_FALSE(app.shown("elephant_"));
        app.over.clear();
        app.playUntil(resultsAt + 5.2);
        ASSERT_EQ(app.over.size(), 1u);
        EXPECT_NEAR(app.over[0], resultsAt + 5, 0.1);
    }
}

TEST(MathBonus, BallsStartAtTheShootersMiddleAndARunnerTakesTheFartherWayWithItsDigitReadable) {
    EvenRun app(CARD);
    app.loop.dice = [] { return 0.99; };  // every ball holds the target
    app.replay();
    std::set<bool> shooterMirrored, ranRight;
    int spoken = 0;
    for (int caught = 0; caught < 5; ++caught) {
        ASSERT_TRUE(app.waitFor([&] { return AnyBall(app) != nullptr; }, 6));
        const DisplayPtr ball = AnyBall(app), shooter = app.shown("elephant_");
        const Rect place = ball->bounds();
        EXPECT_NEAR(place.centre().x, shooter->bounds().centre().x, 6);
        EXPECT_NEAR(place.y, shooter->y(), 1);
        shooterMirrored.insert(shooter->scaleX() < 0);

        if (const DisplayPtr earlier = app.shown("runner")) earlier->dispose();
        app.player.tap(place.centre());
        const auto runner = std::static_pointer_cast<Container>(app.shown("runner"));
        ASSERT_TRUE(runner);
        EXPECT_NEAR(runner->bounds().x, place.x, 1);
        EXPECT_GT(runner->scaleX() * runner->children().back()->scaleX(), 0);
        const double start = runner->x();
        app.player.seconds(0.5);
        EXPECT_EQ(runner->x() > start, place.x < 384);
        ranRight.insert(runner->x() > start);
        spoken += app.waitFor([&] { return app.sounding("number_") == 1; }, 0.3);
    }
    EXPECT_EQ(shooterMirrored.size(), 2u);
    EXPECT_EQ(ranRight.size(), 2u);
    EXPECT_GT(spoken, 1) << "the number that was caught";
}

// The ball is released at an edge, just before the time is up, and its runner crosses the whole stage.
TEST(MathBonus, ARunnerDoesNotStopBesideTheResults) {
    EvenRun app(CARD, With([](const Xml& entry) {
                    entry.child("Timer").set("points", "4");
                    entry.child("Ammo").set("shoot_frequency", "3900");
                }));
    app.loop.dice = [] { return 0.99; };  // every ball holds the target
    app.replay();
    app.playUntil(9);
    app.player.tap(AnyBall(app)->bounds().centre());
    ASSERT_TRUE(app.waitFor([&] { return app.shown("results") != nullptr; }));
    EXPECT_TRUE(app.shown("runner"));
    app.player.seconds(1.5);
    EXPECT_FALSE(app.shown("runner"));
}

TEST(MathBonus, WithoutAShooterContainersFallAndTheTargetRestsBesideTheWayBack) {
    EvenRun app(CARD, With([](const Xml& entry) {
                    for (const char* name : {"shooter", "direction"})
                        entry.child("Ammo").removeAttribute(name);
                    for (const char* name : {"shooter_child", "shooter_child_sounds", "incorrect_sound"})
                        entry.child(name).remove();
                    entry.child("Ammo").set("start_y", "100");
                }));
    app.playUntil(5);
    EXPECT_NEAR(app.shown("target")->bounds().right(), 768, 0.01);
    const DisplayPtr ball = AnyBall(app);
    ASSERT_TRUE(ball);
    app.playUntil(6.9);  // half of its 4 s
    EXPECT_NEAR(ball->y(), 100 + 1180 / 8.0, 12);
    app.player.tap(ball->bounds().centre());
    EXPECT_EQ(app.sounding("burst"), 1);
}

TEST(MathBonus, ABackButtonOfItsOwnWorksUnderTheResultsToo) {
    RealApp app(CARD, {.changeEntry = [](const Xml& entry) {
                    entry.child("Timer").set("points", "1");
                    entry.set("back", "buttons/back.png"), entry.set("own_back_button", "true");
                }});
    app.play({"wait results", "tap back"});
    EXPECT_TRUE(app.comesBackToGames(1));
    EXPECT_EQ(app.events("activity_exit"), 1);
    EXPECT_EQ(app.events("activity_completion"), 1);
}

TEST(MathBonus, WithoutPicturesOfABurstBallsAreCaughtAllTheSameAndItIsToldOnce) {
    const support::HarmedContent content(engine::builtContent());
    content.rename("math_bonus/math_bonus.xml", "name=\"burst_", "name=\"-");
    RealApp app(CARD, {.device = {.manufacturer = "linux", .application = content.folder()}});
    for (int caught = 0; caught < 3; ++caught) {
        ASSERT_TRUE(app.waitFor([&] { return AnyBall(app) != nullptr; }));
        const DisplayPtr ball = AnyBall(app);
        app.player.tap(ball->bounds().centre());
        EXPECT_FALSE(ball->parent());
    }
    EXPECT_EQ(app.takeErrors().size(), 1u);
}

TEST(MathBonus, DataThatBreakItsLimitsAreNamed) {
    const std::pair<const char*, support::Harm> CASES[] = {
        {"<shooter_child>", [](const Xml& entry) { entry.child("Ammo").removeAttribute("shooter"); }},
        {"<contents>",
         [](const Xml& entry) {
             for (int gone = 0; gone < 6; ++gone)
                 entry.child("images").child("contents").child("image").remove();
         }},
    };
    const RealApp app("");
    for (const auto& [element, harm] : CASES)
        EXPECT_TRUE(support::BuildingError<NumblazeBounsActivity>(CARD, harm).starts_with(element))
            << element;
}

}  // namespace
}  // namespace game::math_bonus
