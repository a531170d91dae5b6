#include "framework/stage/widgets/FrameWorker.h"

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

void FrameWorker::Start(const std::string& task, std::function<void()> doWork, unsigned rate) {
    if (tasks_.empty()) {
        GlobalGameInfo::Instance().stage().frame.listen(frames_.anew(), [this] { Step(); });
    }
    const auto known =
        std::find_if(tasks_.begin(), tasks_.end(), [&](const Task& other) { return other.name == task; });
    if (known == tasks_.end()) {
        tasks_.push_back({task, std::move(doWork), rate, rate});
    } else {
        known->rate = known->countdown = rate;
    }
}

void FrameWorker::Step() {
    const std::size_t count = tasks_.size(), first = first_;
    std::size_t chosen = count;
    for (std::size_t i = 0; i < count; ++i) {
        Task& task = tasks_[(first + i) % count];
        if (--task.countdown > 0) continue;
        if (chosen == count) {
            chosen = (first + i) % count;
            task.countdown = task.rate;
        } else {
            task.countdown = 1;  // its turn comes with the next frame
        }
    }
    if (chosen == count) return;
    first_ = chosen + 1;
    const auto doWork = tasks_[chosen].doWork;  // the task may remove itself
    doWork();
}

void FrameWorker::WorkDone() {
    if (first_ == 0 || first_ > tasks_.size()) return;
    tasks_.erase(tasks_.begin() + static_cast<std::ptrdiff_t>(--first_));
    if (tasks_.empty()) StopAll();
}

void FrameWorker::StopAll() {
    frames_.end();
    tasks_.clear();
    first_ = 0;
}

}  // namespace game
