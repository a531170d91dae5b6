#include "engine/files/Workers.h"

#include <SDL_thread.h>

#include <chrono>
#include <condition_variable>
#include <deque>
#include <exception>
#include <limits>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

namespace engine {

namespace {

/// The part of a job that the threads see.
struct Task {
    std::function<bool()> work;
    std::string error;
    bool wanted = true, ended = false;  // under the queue's lock

    bool run() {
        try {
            if (!work()) return false;
        } catch (const std::exception& problem) {
            error = problem.what();
        }
        work = nullptr;
        return true;
    }
};

constexpr double aRoundsShare = 8;  // ms of work for a system without threads

}  // namespace

struct Workers::Queue {
    std::mutex lock;
    std::condition_variable comes, ends;
    std::deque<std::shared_ptr<Task>> tasks;
    std::vector<std::thread> threads;
    int size = 1;
    bool closing = false;

    void run() {
        std::unique_lock held(lock);
        for (;;) {
            comes.wait(held, [this] { return closing || !tasks.empty(); });
            if (closing) break;
            const std::shared_ptr<Task> task = std::move(tasks.front());
            tasks.pop_front();
            if (task->wanted) {
                held.unlock();
                task->run();
                held.lock();
            }
            task->ended = true;
            ends.notify_all();
        }
        SDL_TLSCleanup();  // what decoders noted for this thread
    }

    /// A browser's page has no threads: what waits is done here, for some milliseconds, except for what needs
    /// a file that is still on its way.
    void runHere(double milliseconds) {
        using Clock = std::chrono::steady_clock;
        const auto end = Clock::now() + std::chrono::duration<double, std::milli>(milliseconds);
        std::erase_if(tasks, [end](const std::shared_ptr<Task>& task) {
            return task->ended = !task->wanted || (Clock::now() < end && task->run());
        });
    }
};

struct Read::Job : Keepable {
    std::shared_ptr<Workers::Queue> queue;
    std::shared_ptr<Task> task = std::make_shared<Task>();
    Callback<std::string> done;

    void left() override {
        const std::lock_guard held(queue->lock);
        task->wanted = false;
    }
};

void Read::close() const {
    if (const auto job = job_.lock()) job->letGo();
}

bool Read::busy() const {
    const auto job = job_.lock();
    return job && job->kept();
}

Workers::Workers(int threads) : queue_(std::make_shared<Queue>()) { queue_->size = threads; }

Workers::~Workers() {
    jobs_.clear();
    {
        const std::lock_guard held(queue_->lock);
        queue_->closing = true;
        queue_->comes.notify_all();
    }
    for (std::thread& thread : queue_->threads) thread.join();
}

Read Workers::start(Scope& scope, std::function<bool()> work, Callback<std::string> done) {
    auto job = std::make_shared<Read::Job>();
    job->queue = queue_;
    job->task->work = std::move(work);
    job->done = std::move(done);
    jobs_.add(scope, job);

    const std::lock_guard held(queue_->lock);
    queue_->tasks.push_back(job->task);
    try {
        if (static_cast<int>(queue_->threads.size()) < queue_->size)
            queue_->threads.emplace_back([queue = queue_.get()] { queue->run(); });
    } catch (const std::system_error&) {  // the system gives no more
        queue_->size = static_cast<int>(queue_->threads.size());
    }
    queue_->comes.notify_one();
    return Read(job);
}

void Workers::deliver() {
    if (queue_->threads.empty()) queue_->runHere(aRoundsShare);
    bool inOrder = true;
    jobs_.visit([&](Read::Job& job) {
        if (inOrder) {
            const std::lock_guard held(queue_->lock);
            inOrder = job.task->ended;
        }
        if (!inOrder) return;
        job.letGo();
        if (job.done) runGuarded(job.done, std::move(job.task->error));
    });
}

void Workers::finishAll() {
    if (queue_->threads.empty()) return queue_->runHere(std::numeric_limits<double>::max());
    jobs_.visit([this](Read::Job& job) {
        std::unique_lock held(queue_->lock);
        queue_->ends.wait(held, [&] { return job.task->ended; });
    });
}

}  // namespace engine
