#include "Job.h"

#include <algorithm>
#include <atomic>
#include <charconv>
#include <fstream>
#include <memory>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "ImageFile.h"
#include "Recipe.h"

namespace bake {

Hash& Hash::operator<<(const std::string& text) {
    for (unsigned char c : text) value = (value ^ c) * 0x100000001b3;
    value = (value ^ 0xff) * 0x100000001b3;  // "ab" "c" is not "a" "bc"
    return *this;
}

std::vector<std::string> runAll(std::vector<Job*> jobs, Faults& faults, const Tell& tell) {
    struct Progress {
        std::atomic<int> left{0};
        std::atomic<bool> failed{false};
    };
    std::stable_sort(jobs.begin(), jobs.end(), [](auto* a, auto* b) { return a->effort > b->effort; });
    std::vector<std::pair<size_t, int>> tasks;
    std::vector<Progress> progress(jobs.size());
    for (size_t i = 0; i < jobs.size(); ++i) {
        progress[i].left = std::max(1, jobs[i]->parts);
        for (int part = 0; part < progress[i].left; ++part) tasks.push_back({i, part});
    }
    std::atomic<size_t> next{0};
    std::mutex mutex;
    std::vector<std::string> done;
    auto work = [&] {
        for (size_t i = next++; i < tasks.size(); i = next++) {
            auto& job = *jobs[tasks[i].first];
            auto& state = progress[tasks[i].first];
            auto guarded = [&](auto&& step) {
                try {
                    step();
                } catch (const Fault& fault) {
                    state.failed = true;
                    faults.add(fault);
                } catch (const std::exception& error) {
                    state.failed = true;
                    faults.add(job.where, error.what());
                }
            };
            if (job.part) guarded([&] { job.part(tasks[i].second); });
            if (--state.left > 0 || state.failed) continue;
            guarded(job.finish);
            if (state.failed) continue;
            std::lock_guard lock(mutex);
            done.push_back(job.name);
            tell(done.size(), jobs.size());
        }
    };
    if (!jobs.empty()) tell(0, jobs.size());
    std::vector<std::jthread> threads;
    for (unsigned i = 1; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back(work);
    work();
    threads.clear();
    return done;
}

Ledger::Ledger(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::ifstream in(folder_ / ".baked");
    std::string line;
    while (std::getline(in, line)) {
        auto parts = split(line, '\t');
        if (parts.size() < 3) continue;
        auto& entry = entries_[parts[0]];
        std::from_chars(parts[1].data(), parts[1].data() + parts[1].size(), entry.hash);
        entry.outputs = {parts.begin() + 2, parts.end()};
    }
}

bool Ledger::isFresh(const Job& job) const {
    auto known = entries_.find(job.name);
    return known != entries_.end() && known->second.hash == job.hash &&
           known->second.outputs == job.outputs &&
           std::all_of(job.outputs.begin(), job.outputs.end(),
                       [&](auto& output) { return std::filesystem::exists(folder_ / output); });
}

void Ledger::open(const std::vector<Job*>& stale) {
    for (auto* job : stale)
        if (auto entry = entries_.find(job->name); entry != entries_.end()) entry->second.hash = 0;
    if (!stale.empty()) write();
}

void Ledger::close(const std::vector<Job>& jobs, const std::vector<std::string>& done, bool allWell) {
    std::set<std::string> names(done.begin(), done.end()), outputs;
    for (auto& job : jobs) {
        if (names.contains(job.name)) entries_[job.name] = {job.hash, job.outputs};
        outputs.insert(job.outputs.begin(), job.outputs.end());
    }
    if (allWell) {
        names.clear();
        for (auto& job : jobs) names.insert(job.name);
        for (auto& [name, entry] : entries_)
            for (auto& output : entry.outputs)
                if (!outputs.contains(output)) std::filesystem::remove(folder_ / output);
        std::erase_if(entries_, [&](auto& entry) { return !names.contains(entry.first); });
    }
    write();
}

void Ledger::write() const {
    std::ostringstream out;
    for (auto& [name, entry] : entries_) {
        out << name << '\t' << entry.hash;
        for (auto& output : entry.outputs) out << '\t' << output;
        out << '\n';
    }
    writeFile(out.str(), folder_ / ".baked");
}

}  // namespace bake
