#pragma once

#include <functional>
#include <string>

#include "framework/Common.h"

namespace game {

/// Decides when the guide comes in, and with which kind of message. It knows nothing of pictures or sounds.
///
///     idle --every minute--> task --done--> feedback --said--> reward --tapped--> idle
///     idle --every 4.5 minutes--> reward          task --tapped, not done--> idle
class CharachterFsmController {
public:
    enum State : unsigned { UNINITIALIZED_STATE, INIT_STATE, TASK_STATE, REWARD_STATE, FEEDBACK_STATE };
    static constexpr unsigned TASK_ATTEMPTS_THRESHOLD = 1;

    /// During both callbacks `CurrentState` is still the old one.
    using Handler = std::function<void(State)>;
    CharachterFsmController(Handler onStateEnterance, Handler onStateExit);

    // Its clock steps it every three seconds; two timers make tasks and rewards due.
    void Enable(bool all);   // all: the timers too
    void Disable(bool all);  // not all: the timers run, even if they didn't
    bool IsRunning() const { return clock_.running(); }

    void NextState(bool iconClicked);  // one step, whether the clock runs or not
    State CurrentState() const { return state_; }

    // What the guide tells it; the next step acts on it.
    void InitiateNewTask();  // steps at once while the clock runs
    void TaskDone(const std::string& taskName);
    void FeedbackDone() { feedbackInProgress_ = false; }
    void NothingToShow() { isStateEmpty_ = true; }  // in the state being entered: nobody will ever tap

private:
    void StepIdle();
    void StepTask(bool iconClicked);
    void MoveTo(State state);
    void StartTimers();

    const Handler onStateEnterance_, onStateExit_;
    State state_ = UNINITIALIZED_STATE;
    bool isMoving_ = false, isStateEmpty_ = false;
    bool rewardPending_ = false, taskPending_ = false;
    bool taskInProgress_ = false, feedbackInProgress_ = false;
    unsigned taskAttempts_ = 0;  // taps on the present task

    Timer clock_{3000}, taskTimer_{60000}, rewardTimer_{270000};
    Scope life_{nullptr};
};

}  // namespace game
