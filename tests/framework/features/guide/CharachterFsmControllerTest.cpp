#include "framework/features/guide/CharachterFsmController.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

using Fsm = CharachterFsmController;

class GuideStatesTest : public testing::Test {
protected:
    /// A letter is one thing that happens; the answer has the state after each.
    std::string after(std::string_view happenings) {
        std::string states;
        for (const char what : happenings) {
            if (what == 's' || what == 't') fsm.NextState(what == 't');
            if (what == 'n') fsm.InitiateNewTask();
            if (what == 'd') fsm.TaskDone("frog");
            if (what == 'f') fsm.FeedbackDone();
            if (what == 'e') fsm.NothingToShow();
            states += std::to_string(fsm.CurrentState());
        }
        return states;
    }
    void wait(int seconds) {
        for (int i = 0; i < seconds; ++i) app.loop.round(1);
    }

    support::TestApp app;
    std::string moves;
    Fsm fsm{[this](Fsm::State state) { moves += std::to_string(state) + " "; },
            [this](Fsm::State state) { moves += std::to_string(state) + ">"; }};
};

TEST_F(GuideStatesTest, GoesRoundItsCycle) {
    // s: a step, t: a tap, n: a new task, d: it is done, f: the praise is said, e: nothing to show.
    const struct {
        const char *what, *happenings, *states;
    } cases[] = {
        {"the first step only wakes it", "nss", "012"},
        {"tapped and not done: cancelled", "stss", "2211"},
        {"tapped, then done: praise, and a reward that waits for its tap", "nstdssfsst", "1222444331"},
        {"done without a tap", "nsdsfst", "1224431"},
        {"no task to show", "nses", "1221"},
        {"no praise and no reward to show", "nsdseses", "12244331"},
    };
    for (const auto& each : cases) EXPECT_EQ(after(each.happenings), each.states) << each.what;
}

TEST_F(GuideStatesTest, TheTimersRunWhileTheClockStandsAndTheRewardComesFirst) {
    after("s");
    fsm.Disable(false);
    wait(271);
    EXPECT_EQ(moves, "0>1 ");
    fsm.Enable(true);
    wait(3);
    after("t");
    wait(3);
    EXPECT_EQ(moves, "0>1 1>3 3>1 1>2 ");
    wait(27);
    EXPECT_TRUE(moves.ends_with("1>2 2>2 ")) << "every minute another task: " << moves;
}

TEST_F(GuideStatesTest, NothingBecomesDueWhileAllStands) {
    after("s");
    fsm.Enable(true);
    wait(50);
    fsm.Disable(true);
    wait(300);
    fsm.Enable(true);
    wait(57);
    EXPECT_EQ(fsm.CurrentState(), Fsm::INIT_STATE);
    wait(6);
    EXPECT_EQ(fsm.CurrentState(), Fsm::TASK_STATE);
}

}  // namespace
}  // namespace game
