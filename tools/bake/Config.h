#pragma once
#include <set>

#include "Job.h"

namespace bake {

/// What the recipes make.
struct Stock {
    std::map<std::string, Where> files;  // below the output folder, and who asks for them
    std::set<std::string> pictures;      // the names in all sheets
};

/// data.xml with its included files put in; checks that what it names is baked.
Job configJob(const std::filesystem::path& content, const std::filesystem::path& out, const Stock& baked,
              Faults& faults);

}  // namespace bake
