#include "framework/features/guide/CharachterFsmController.h"

#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

void ReportTask(const char* outcome) {
    GameInfo::gloablGameInfo().flurry().LogEvent("character_bubble_task", {{"task", outcome}});
}

}  // namespace

CharachterFsmController::CharachterFsmController(Handler onStateEnterance, Handler onStateExit)
    : onStateEnterance_(std::move(onStateEnterance)), onStateExit_(std::move(onStateExit)) {
    clock_.ticked.listen(life_, [this] { NextState(false); });
    taskTimer_.ticked.listen(life_, [this] { taskPending_ = true; });
    rewardTimer_.ticked.listen(life_, [this] { rewardPending_ = true; });
}

void CharachterFsmController::Enable(bool all) {
    clock_.start(life_);
    if (all) StartTimers();
}

void CharachterFsmController::Disable(bool all) {
    clock_.stop();
    if (!all) return StartTimers();
    taskTimer_.stop();
    rewardTimer_.stop();
}

void CharachterFsmController::StartTimers() {
    taskTimer_.start(life_);
    rewardTimer_.start(life_);
}

void CharachterFsmController::NextState(bool iconClicked) {
    if (isMoving_) return;  // an entrance puts the guide on the stage, and its arrival asks for a step
    if (isStateEmpty_) return MoveTo(state_ == FEEDBACK_STATE ? REWARD_STATE : INIT_STATE);
    switch (state_) {
        case INIT_STATE:
            return StepIdle();
        case TASK_STATE:
            return StepTask(iconClicked);
        case REWARD_STATE:
            if (iconClicked) MoveTo(INIT_STATE);
            return;
        case FEEDBACK_STATE:
            if (!feedbackInProgress_) MoveTo(REWARD_STATE);
            return;
        default:
            return MoveTo(INIT_STATE);
    }
}

void CharachterFsmController::StepIdle() {
    if (std::exchange(rewardPending_, false)) return MoveTo(REWARD_STATE);
    if (!std::exchange(taskPending_, false)) return;
    taskInProgress_ = true;
    taskAttempts_ = 0;
    MoveTo(TASK_STATE);
}

void CharachterFsmController::StepTask(bool iconClicked) {
    if (!taskInProgress_) {
        feedbackInProgress_ = true;
        MoveTo(FEEDBACK_STATE);
    } else if (taskAttempts_ >= TASK_ATTEMPTS_THRESHOLD) {
        taskAttempts_ = 0;
        taskInProgress_ = false;
        ReportTask("cancelled");
        MoveTo(INIT_STATE);
    } else if (iconClicked) {
        ++taskAttempts_;
    } else if (std::exchange(taskPending_, false)) {
        MoveTo(TASK_STATE);
    }
}

void CharachterFsmController::MoveTo(State state) {
    isMoving_ = true;
    isStateEmpty_ = false;
    runGuarded([&] {
        onStateExit_(state_);
        onStateEnterance_(state);
    });
    state_ = state;
    isMoving_ = false;
}

void CharachterFsmController::InitiateNewTask() {
    taskPending_ = true;
    if (IsRunning()) NextState(false);
}

void CharachterFsmController::TaskDone(const std::string& /*taskName*/) {
    taskInProgress_ = false;
    ReportTask("completed");
}

}  // namespace game
