#include "engine/host/Timer.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

using namespace engine;

namespace {

struct TimerTest : testing::Test {
    Clock time;
    Scope scope{nullptr};
    int steps(int count, double seconds, Timer& timer) {
        const int before = timer.count();
        for (int i = 0; i < count; ++i) time.advance(seconds);
        return timer.count() - before;
    }
};

TEST_F(TimerTest, TicksAfterWholePeriodsWithoutDrift) {
    Timer timer(time, 150);
    timer.start(scope);
    EXPECT_EQ(steps(8, 1 / 60.0, timer), 0);
    EXPECT_EQ(steps(1, 1 / 60.0, timer), 1);
    EXPECT_EQ(steps(60 * 60 - 9, 1 / 60.0, timer), 400 - 1);
    EXPECT_EQ(steps(1, 1, timer), 1);     // a long round: the missed ones are lost
    EXPECT_EQ(steps(1, 0.05, timer), 1);  // and the next keeps to its time
}

TEST_F(TimerTest, StopsStartsAndCounts) {
    Timer timer(time, 1000, 3);
    std::string told;
    timer.ticked.listen(scope,
                        [&] { told += std::to_string(timer.count()) + (timer.running() ? " " : "."); });
    timer.start(scope);
    steps(1, 0.9, timer);
    timer.start(scope);  // runs already
    steps(1, 0.1, timer);
    steps(1, 0.9, timer);
    timer.stop();
    timer.start(scope);  // a whole period again
    EXPECT_EQ(steps(1, 0.9, timer), 0);
    steps(5, 1, timer);
    EXPECT_EQ(told, "1 2 3.");
    timer.start(scope);
    steps(1, 1, timer);
    EXPECT_EQ(timer.count(), 1);
    timer.reset();
    EXPECT_EQ(timer.count(), 0);
    timer.start(scope);
    scope.end();
    EXPECT_FALSE(timer.running());
}

TEST_F(TimerTest, MayStopOrDestroyItselfInItsTick) {
    Timer timer(time, 0);  // every round
    timer.ticked.listen(scope, [&] {
        if (timer.count() == 2) timer.stop();
    });
    timer.start(scope);
    EXPECT_EQ(steps(5, 0.1, timer), 2);

    auto own = std::make_unique<Timer>(time, 100);
    own->ticked.listen(scope, [&] { own.reset(); });
    own->start(scope);
    time.advance(1);
    EXPECT_FALSE(own);
}

}  // namespace
