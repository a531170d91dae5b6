/*
 * Checks tweens from start to end: the values they write, the order of their callbacks, delays,
 * passes and pauses, and how they end by time, by hand, by scope or with their object. The tests
 * step a Clock by chosen amounts and compare the quad's properties or the text in told, which the
 * callbacks from say and sayX extend. The last test leaves the clock aside and checks the easing
 * curves as plain functions.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <string>
#include <vector>

#include "engine/clock/Clock.h"
#include "engine/display/Quad.h"
#include "engine/life/Errors.h"

using namespace engine;

namespace {

struct TweenTest : testing::Test {
    Clock clock;
    Scope scope{nullptr};
    std::shared_ptr<Quad> quad = std::make_shared<Quad>(10, 10);
    std::string told;

    // Keeps just the pointer, so the text must outlive the tween; string literals do.
    std::function<void()> say(const char* text) {
        return [this, text] { told += text; };
    }
    // Reads x when the callback runs, not when it is made, and rounds it so that tiny errors in
    // the sum of steps don't show.
    std::function<void()> sayX(const char* text = " ") {
        return [this, text] { told += text + std::to_string(std::lround(quad->x())); };
    }
    void steps(int count, double seconds) {
        for (int i = 0; i < count; ++i) clock.advance(seconds);
    }
};

TEST_F(TweenTest, MovesSeveralPropertiesAndEndsExactly) {
    quad->setPlace(0.1, 5);
    const double end = 0.1 + 0.2;  // not what adding up the way gives
    const Tween tween =
        clock.tween(scope, *quad, 1, Transition::easeIn).x(end).alpha(0).to(Property::skewY, 1);
    steps(5, 0.1);
    // easeIn is the cube of the part: at half time 0.5 * 0.5 * 0.5 = 1/8 of the way from 0.1 to
    // 0.3.
    EXPECT_NEAR(quad->x(), 0.1 + 0.2 / 8, 1e-9);
    EXPECT_NEAR(tween.progress(), 0.5, 1e-9);
    EXPECT_FALSE(tween.finished());
    // Ten times 0.1 adds up to slightly less than 1 in doubles, and the tween must still count as
    // over. The end values are compared exactly, as they are to be written as given.
    steps(5, 0.1);  // ten tenths make a second
    EXPECT_EQ(quad->x(), end);
    EXPECT_EQ(quad->alpha(), 0);
    EXPECT_EQ(quad->skewY(), 1);
    // A finished tween's handle is false and yet reports finished; a removed one, further down,
    // reports neither.
    EXPECT_TRUE(tween.finished() && !tween && !scope.busy());
}

// Delay 1, then 2 seconds from 0 to 2. At 2 seconds x is 1, at 3 it is 2. By the completion the
// tween is off the clock and out of the scope, so the callback can start another, which takes its
// first step at the next advance.
TEST_F(TweenTest, CallsInTheirOrderAndLeavesTheClockBeforeItsCompletion) {
    clock.tween(scope, *quad, 2).x(2).delay(1).started(say("start")).each(sayX()).then([this] {
        told += clock.hasTweens(*quad) || scope.busy() ? " busy" : " free";
        clock.tween(scope, *quad, 1).x(7).each(sayX(" again"));
    });
    quad->setX(-2);
    steps(1, 0.5);
    EXPECT_EQ(told, "");
    quad->setX(0);  // the start value is read when the delay is over
    steps(1, 1.5);
    steps(2, 1);
    EXPECT_EQ(told, "start 1 2 free again7");
}

TEST_F(TweenTest, StartsReadWhatItsStartedCallSets) {
    // started runs before the start value is read: from 8 to 10, half way is 9. Read earlier, the
    // start would be 0 and the result 5.
    clock.tween(scope, *quad, 2).x(10).started([this] { quad->setX(8); });
    clock.advance(1);
    EXPECT_EQ(quad->x(), 9);
    clock.removeTweens(*quad);
    clock.tween(scope, *quad, 2).x(10).delay(1);
    quad->setX(4);  // while it waits
    // One second goes to the delay and one to the way from 4 to 10, which gives 7.
    clock.advance(2);
    EXPECT_EQ(quad->x(), 7);
}

TEST_F(TweenTest, PassesFollowEachOtherInTime) {
    // One row of the table: settings, steps, and the text they must produce. With 0 passes the
    // tween repeats without end.
    struct Case {
        const char* what;
        double seconds;  // of a pass, from x = 0 to 10
        int passes;
        bool reverse;
        double delay, pause;
        std::vector<double> steps;
        const char* told;  // x whenever it is written, r: repeated, ".": over, "|": the step's end
    };
    // Take "the rest of a step counts": passes of 1 second, steps of 0.7. At 0.7 x is 7. At 1.4
    // the first pass has ended at 10 and the way back is 0.4 in, so 6. At 2.1 it has ended at 0
    // and gone 0.1 up again, so 1. At 2.8 it is 8. A pass without length can't use up a step, so
    // there one step makes one pass unless a pause takes time.
    for (const Case& with : std::initializer_list<Case>{
             {"from the start values again",
              1,
              2,
              false,
              0,
              0,
              {0.5, 0.5, 0.5, 0.5, 1},
              " 5 | 10 r | 5 | 10 . | |"},
             {"there and back", 1, 2, true, 0, 0, {0.5, 0.5, 0.4, 0.6, 1}, " 5 | 10 r | 6 | 0 . | |"},
             {"the rest of a step counts",
              1,
              0,
              true,
              0,
              0,
              {0.7, 0.7, 0.7, 0.7},
              " 7 | 10 r 6 | 0 r 1 | 8 |"},
             {"a long step ends several", 1, 0, false, 0, 0, {3.5}, " 10 r 10 r 10 r 5 |"},
             {"a long step ends all", 1, 2, false, 0, 0, {9}, " 10 r 10 . |"},
             {"a pause writes nothing", 1, 2, true, 0, 1, {1.2, 0.4, 0.7, 1}, " 10 r | | 7 | 0 . |"},
             {"one delay", 1, 2, false, 0.5, 0, {0.4, 0.4, 0.7, 0.5, 0.5}, " | 3 | 10 r | 5 | 10 . |"},
             {"no time: a step a pass", 0, 3, false, 0, 0, {5, 5, 5, 5}, " 10 r | 10 r | 10 . | |"},
             {"less than none, for ever", -1, 0, false, 0, 0, {5, 5}, " 10 r | 10 r |"},
             {"no time, but pauses",
              0,
              3,
              false,
              0,
              1,
              {0.5, 0.5, 0.5, 0.5, 0.5},
              " 10 r | 10 r | | 10 . | |"},
         }) {
        told = "";
        quad->setX(0);
        // The handle goes on configuring the tween after it was made; all of it takes effect as no
        // step has passed yet.
        const Tween tween = clock.tween(scope, *quad, with.seconds).x(10).delay(with.delay);
        tween.repeat(with.passes, with.pause).each(sayX()).repeated(say(" r")).then(say(" ."));
        if (with.reverse) tween.reverse();
        for (const double step : with.steps) {
            clock.advance(step);
            told += " |";
        }
        EXPECT_EQ(told, with.told) << with.what;
        // Removes the endless tweens, which would otherwise go on writing x and told in the next
        // row.
        clock.purge();
    }
}

TEST_F(TweenTest, EqualPathsMeetAfterAnHour) {
    auto other = std::make_shared<Quad>(1, 1);
    clock.tween(scope, *quad, 0.3).x(3).repeat(0);
    clock.tween(scope, *other, 0.1).x(1).repeat(0);
    // This makes 3600.05 seconds: 12000 passes of 0.3 and 36000 of 0.1, with 0.05 left. That is a
    // sixth of the way to 3 and half of the way to 1, so 0.5 for both. Were the rest of a step
    // lost at the end of a pass, the two would drift apart.
    steps(60 * 3600 + 3, 1 / 60.0);  // 0.05 s into both
    EXPECT_NEAR(quad->x(), 0.5, 1e-4);
    EXPECT_NEAR(other->x(), 0.5, 1e-4);
}

TEST_F(TweenTest, TheLaterOfTwoWinsAndStartsFromWhatTheOtherWrote) {
    clock.tween(scope, *quad, 10).x(10);
    clock.advance(5);
    clock.tween(scope, *quad, 2).x(16);
    clock.advance(1);  // the first writes 6, the second starts there
    // Half way from 6 to 16. A start value read when the tween was made would be 5 and give 10.5.
    EXPECT_EQ(quad->x(), 11);
}

TEST_F(TweenTest, ColoursAndNumbersChangeToo) {
    double number = 0;
    quad->setColour(0x00ff10);
    clock.tween(scope, *quad, 2).tint(0xff0010).number(10, 20, [&](double now) { number = now; });
    clock.advance(1);
    // Each channel moves by itself: red rises and green falls through 127.5, rounded to 0x80, and
    // blue stays at 0x10.
    EXPECT_EQ(quad->colour(), 0x808010u);
    EXPECT_EQ(number, 15);
    clock.advance(1);
    EXPECT_EQ(quad->colour(), 0xff0010u);
    EXPECT_EQ(number, 20);
}

TEST_F(TweenTest, OutlivesItsObjectUnlessItIsEndless) {
    clock.tween(scope, *quad, 2).x(5).then(say("end"));
    const Tween endless = clock.tween(scope, *quad, 1).x(5).repeat(0);
    clock.advance(0.5);
    // Drops the only owner. The tween with an end still counts its 2 seconds and calls "end",
    // whereas the endless one, which has no end to report, is removed without being finished.
    quad = nullptr;
    steps(2, 1);
    EXPECT_EQ(told, "end");
    EXPECT_FALSE(endless || endless.finished());
}

TEST_F(TweenTest, FinishesNowWithItsLastCallsOnce) {
    const auto make = [this] {
        return clock.tween(scope, *quad, 2).x(10).started(say("s")).each(sayX("")).then(say("."));
    };
    const Tween early = make().delay(1);
    // Finishing skips the delay but still makes the calls in order: started, each with x at 10,
    // completion. The second finish adds nothing.
    early.finish();
    early.finish();
    EXPECT_EQ(told, "s10.");
    EXPECT_TRUE(early.finished());

    told = "";
    quad->setX(4);
    // Of four passes there and back the last ends where the first began, at 4.
    make().repeat(4).reverse().finish();  // the last pass leads back
    EXPECT_EQ(told, "s4.");

    told = "";
    Tween own;
    // Half way from 4 to 10 the first each tells 7. The second then finishes the tween from
    // inside, which tells 10 and the completion. The finish called again during that has no
    // effect, so the text is "s710.".
    own = make().each([&] { own.finish(); });
    clock.advance(1);
    EXPECT_EQ(told, "s710.");
}

TEST_F(TweenTest, RemovedOrPausedInItsOwnCallsItStopsThere) {
    Tween tween;
    // Removing the tween in its first each also stops the second each and the completion of the
    // same step.
    tween =
        clock.tween(scope, *quad, 1).x(10).each([&] { tween.remove(); }).each(say("next")).then(say("end"));
    steps(2, 1);
    EXPECT_EQ(told, "");
    EXPECT_FALSE(tween || tween.finished());

    quad->setX(0);
    // The pause comes at the end of the first pass, and the 0.5 seconds left of that step are
    // dropped. This is why half a second after resume x is 5 and not already at its end.
    tween = clock.tween(scope, *quad, 1).x(10).repeat(2).repeated([&] { tween.pause(); }).then(say("end"));
    steps(3, 1.5);
    EXPECT_EQ(quad->x(), 10);
    EXPECT_TRUE(tween);
    tween.resume();
    clock.advance(0.5);
    EXPECT_EQ(quad->x(), 5);
    clock.advance(0.5);
    EXPECT_EQ(told, "end");
}

TEST_F(TweenTest, EmptyAndSpentHandlesDoNothing) {
    const Tween empty;
    const Tween spent = clock.tween(scope, *quad, 1).x(1);
    clock.advance(1);
    for (const Tween& tween : {empty, spent}) {
        // If any of these reached a tween, x would leave 1 or told would get "never".
        tween.x(5).delay(1).repeat(0).then(say("never")).number(0, 1, nullptr);
        tween.pause();
        tween.resume();
        tween.finish();
        tween.remove();
    }
    clock.advance(5);
    EXPECT_EQ(told, "");
    EXPECT_EQ(quad->x(), 1);
}

TEST_F(TweenTest, AHandleKeepsNothingAliveThatItsTweenCaptured) {
    // The three tweens end in three ways: by time, by remove and with the scope. The handles are
    // still there at the check, so a count of 1 means that the captured copies went with the
    // tweens.
    const auto held = std::make_shared<int>();
    const Tween ended = clock.tween(scope, 1).then([held] {}).number(0, 1, [held](double) {});
    const Tween removed = clock.tween(scope, 1).then([held] {});
    const Tween dropped = clock.call(scope, 5, [held] {});
    clock.advance(1);
    removed.remove();
    scope.end();
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(TweenTest, WhatCannotWorkIsAnError) {
    // A tween made without an object has no x to move.
    EXPECT_THROW(clock.tween(scope, 1).x(5), Error);
    // On the stack, owned by no shared_ptr, which the tween refuses.
    Quad unshared(1, 1);
    EXPECT_THROW(clock.tween(scope, unshared, 1), Error);
    EXPECT_THROW(propertyNamed("X"), Error);
    EXPECT_THROW(transitionNamed("easeinout"), Error);
    EXPECT_EQ(propertyNamed("scaleY"), Property::scaleY);
    EXPECT_EQ(propertyNamed("alpha"), Property::alpha);
}

TEST(EaseTest, CurvesHaveTheirShape) {
    struct Point {
        const char* name;
        double part, value;
    };
    // The mixed curves are two halves at half height. easeInOut at 0.25 is half of easeIn at 0.5,
    // 0.125 / 2 = 0.0625. easeOutInBack at 0.75 is 0.5 plus half of easeInBack at 0.5, 0.5 -
    // 0.04384875 = 0.45615125.
    for (const auto& [name, part, value] : std::initializer_list<Point>{
             {"linear", 0.3, 0.3},
             {"easeIn", 0.5, 0.125},
             {"easeOut", 0.5, 0.875},
             {"easeInOut", 0.25, 0.0625},
             {"easeOutIn", 0.25, 0.4375},
             {"easeInBack", 0.5, -0.0876975},
             {"easeOutBack", 0.5, 1.0876975},
             {"easeInOutBack", 0.25, -0.04384875},
             {"easeOutInBack", 0.75, 0.45615125},
             {"easeInElastic", 0.85, -std::exp2(-1.5) * std::sin(-1.5 * std::numbers::pi)},
             {"easeOutElastic", 0.15, 1 + std::exp2(-1.5)},
             {"easeInOutElastic", 0.75, 1.0078125},
             {"easeOutInElastic", 0.25, 0.5078125},
             {"easeOutBounce", 1 / 2.75, 1},
             {"easeOutBounce", 1.5 / 2.75, 0.75},
             {"easeInBounce", 1 - 1.5 / 2.75, 0.25},
             {"easeInOutBounce", 0.5, 0.5},
             {"easeOutInBounce", 0.75 / 2.75, 0.375},
         })
        EXPECT_NEAR(ease(transitionNamed(name), part), value, 1e-3) << name;
    // Goes through the enumerators by number; a curve declared after easeOutInBounce would be left
    // out.
    for (int i = 0; i <= static_cast<int>(Transition::easeOutInBounce); ++i) {
        EXPECT_EQ(ease(static_cast<Transition>(i), 0), 0);
        EXPECT_EQ(ease(static_cast<Transition>(i), 1), 1);
        // Neighbouring points 0.001 apart may differ by at most 0.05, which even the steep elastic
        // and bounce curves keep but a break between two pieces would not.
        for (double part = 0.001; part < 1; part += 0.001)  // no jumps
            EXPECT_NEAR(ease(static_cast<Transition>(i), part),
                        ease(static_cast<Transition>(i), part - 0.001), 0.05);
    }
}

}  // namespace
