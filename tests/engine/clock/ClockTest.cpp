/*
 * Checks how a Clock steps its members: their order, the clock and scope they belong to, and what
 * happens when they leave, end, arrive or throw in the middle of a step. The members and callbacks
 * append to the fixture's told, so comparing that one text shows both who ran and in which order.
 * Time passes only through advance, which keeps the tests free of real waiting.
 */
#include "engine/clock/Clock.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/display/Quad.h"

using namespace engine;

namespace {

/// Writes down its name at each step.
struct Member : Animated {
    Member(std::string& out, char letter) : told(out), name(letter) {}
    void advance(double) override {
        told += name;
        if (then) then();
    }
    std::string& told;
    char name;
    std::function<void()> then;
};

// told stands before the members because they hold a reference to it, and fields are destroyed in
// reverse order.
struct ClockTest : testing::Test {
    std::string told;
    Scope scope{nullptr};
    Clock clock;
    Member a{told, 'a'}, b{told, 'b'}, c{told, 'c'};
};

TEST_F(ClockTest, MembersMoveInTheirOrderEachOnOneClock) {
    Clock other;
    clock.add(scope, a);
    clock.add(scope, b);
    // A second add neither doubles the member nor moves it behind b, hence "ab" and not "aba" or
    // "ba".
    clock.add(scope, a);
    clock.advance(1);
    EXPECT_EQ(told, "ab");
    // Joining another clock takes the member off the first, so the next step of clock adds just
    // "b".
    other.add(scope, a);
    EXPECT_TRUE(other.has(a) && !clock.has(a) && clock.has(b));
    clock.advance(1);
    EXPECT_EQ(told, "abb");
    a.leaveClock();
    a.leaveClock();
    EXPECT_FALSE(a.onClock());
}

TEST_F(ClockTest, AddedAgainItBelongsToTheLaterScope) {
    Scope hint{nullptr};
    clock.add(hint, a);
    clock.add(scope, a);
    // The later add moved the member to scope, so the end of the earlier scope no longer touches
    // it.
    hint.end();
    EXPECT_TRUE(clock.has(a));
    scope.end();
    EXPECT_FALSE(a.onClock());
}

TEST_F(ClockTest, AStepSurvivesWhatItsMembersDo) {
    auto gone = std::make_unique<Member>(told, 'g');
    // Within the first step one later member is destroyed, another leaves, and c joins but waits
    // for the next step. The told text is therefore "a", the space, then "ac".
    a.then = [&] {
        a.then = nullptr;
        gone.reset();
        b.leaveClock();
        clock.add(scope, c);
        clock.advance(1);  // nothing, from inside
    };
    clock.add(scope, a);
    clock.add(scope, *gone);
    clock.add(scope, b);
    clock.advance(1);
    told += ' ';
    clock.advance(1);
    EXPECT_EQ(told, "a ac");
}

TEST_F(ClockTest, APurgeInsideAStepSparesWhatIsAddedAfterIt) {
    Clock nested;
    nested.add(scope, c);
    a.then = [&] {
        a.then = nullptr;
        // The purge drops the old call and the nested clock although their turn in this step is
        // still to come. The call added after it stays and runs in the second step.
        clock.purge();
        clock.call(scope, 0, [this] { told += "new"; });
    };
    clock.add(scope, a);
    clock.add(scope, nested);
    clock.call(scope, 0, [this] { told += "old"; });
    clock.advance(1);
    EXPECT_EQ(told, "a");
    clock.advance(1);
    EXPECT_EQ(told, "anew");
    EXPECT_TRUE(!nested.onClock() && nested.has(c));  // detached, not emptied
}

TEST_F(ClockTest, AClockMayGoInItsOwnStep) {
    auto own = std::make_unique<Clock>();
    clock.add(scope, *own);
    // The first call destroys the clock that is running it. The second call goes with it, while
    // the outer clock carries on to "next".
    own->call(scope, 0, [&] { own.reset(); });
    own->call(scope, 0, [this] { told += "never"; });
    clock.call(scope, 0, [this] { told += "next"; });
    clock.advance(1);
    EXPECT_EQ(told, "next");
}

TEST_F(ClockTest, CallsComeOnceAfterTheirTimeAndNeverAtOnce) {
    clock.call(scope, 0, [this] {
        told += "0";
        // A call placed during a step waits for the following one even with no delay, so "+" comes
        // at the second step.
        clock.call(scope, 0, [this] { told += "+"; });
    });
    clock.call(scope, 0.3, [this] { told += "3"; });
    EXPECT_EQ(told, "");
    clock.advance(0.1);
    EXPECT_EQ(told, "0");
    clock.advance(0.1);
    EXPECT_EQ(told, "0+");
    // Two steps before the check, so that the result doesn't hang on how three tenths add up.
    clock.advance(0.1);
    clock.advance(0.1);
    EXPECT_EQ(told, "0+3");
    EXPECT_NEAR(clock.time(), 0.4, 1e-9);
}

TEST_F(ClockTest, KnowsAndDropsAnObjectsTweensOnly) {
    auto quad = std::make_shared<Quad>(1, 1), other = std::make_shared<Quad>(1, 1);
    clock.tween(scope, *quad, 1).x(5);
    clock.tween(scope, *quad, 1).alpha(0);
    // Runs in the middle of the step, at 0.5: x has already reached 2.5, but the y tween stands
    // later in the order and is removed before it writes.
    clock.tween(scope, *other, 1).x(5).each([&] { clock.removeTweens(*quad); });
    clock.tween(scope, *quad, 1).y(5);
    clock.advance(0.5);
    EXPECT_FALSE(clock.hasTweens(*quad));
    EXPECT_TRUE(clock.hasTweens(*other));
    clock.advance(0.5);
    EXPECT_EQ(quad->x(), 2.5);
    EXPECT_EQ(quad->y(), 0);
    EXPECT_EQ(other->x(), 5);
}

TEST_F(ClockTest, AnErrorEndsOneCallback) {
    a.then = [] { throw std::runtime_error("a"); };
    setUncaughtErrorHandler([this](const std::string& message) { told += "!" + message; });
    clock.add(scope, a);
    // What is thrown here is no exception object, so the handler gets a general text. The tween
    // still completes, and its "." ends the told text.
    clock.tween(scope, 0).number(0, 1, [](double) { throw 1; }).then([this] { told += "."; });
    clock.advance(1);
    // The handler captures this fixture, so it has to be taken out before the test is over.
    setUncaughtErrorHandler({});
    EXPECT_EQ(told, "a!a!an error of an unknown kind.");
}

}  // namespace
