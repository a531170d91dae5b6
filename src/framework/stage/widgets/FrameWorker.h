#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

/// Spreads work over the frames: each task runs every `rate` frames, at most one task a frame.
/// A private member of whoever holds the tasks' `this`: nobody in this app.
class FrameWorker {
public:
    void Start(const std::string& task, std::function<void()> doWork, unsigned rate);
    void WorkDone();  // from inside a task: it does not run again
    void StopAll();

private:
    struct Task {
        std::string name;
        std::function<void()> doWork;
        unsigned rate, countdown;
    };
    void Step();

    std::vector<Task> tasks_;
    std::size_t first_ = 0;  // of the next pass: the one after the task that ran last
    Scope frames_{nullptr};
};

}  // namespace game
