#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Fault.h"

namespace bake {

/// Something to bake: its parts run on all cores in any order, `finish` after the last of them.
struct Job {
    std::string name;  // unlike all others
    Where where;
    uint64_t hash = 0;                      // of all that the result depends on
    std::vector<std::string> outputs = {};  // below the output folder
    double effort = 0;                      // the longest begin first
    int parts = 0;
    std::function<void(int)> part = {};
    std::function<void()> finish = {};
};

class Hash {
public:
    Hash& operator<<(const std::string& text);
    uint64_t value = 0xcbf29ce484222325;
};

using Tell = std::function<void(size_t done, size_t all)>;

/// Runs all jobs. What a job throws is noted, and the job counts as failed; answers the names of the others.
std::vector<std::string> runAll(std::vector<Job*> jobs, Faults& faults, const Tell& tell);

/// Remembers from run to run what was baked from what.
class Ledger {
public:
    explicit Ledger(std::filesystem::path folder);
    bool isFresh(const Job& job) const;
    /// Forgets what is about to be baked anew, so that a run that is cut short leaves nothing half done
    /// behind.
    void open(const std::vector<Job*>& stale);
    /// Notes the jobs that are done; when all is well, also removes files that no job makes any more.
    void close(const std::vector<Job>& jobs, const std::vector<std::string>& done, bool allWell);

private:
    struct Entry {
        uint64_t hash = 0;
        std::vector<std::string> outputs;
    };
    void write() const;

    std::filesystem::path folder_;
    std::map<std::string, Entry> entries_;
};

}  // namespace bake
