#pragma once
#include <set>

#include "Job.h"

namespace bake {

/// data.xml with its included files put in; checks that what it names is baked.
Job configJob(const std::filesystem::path& content, const std::filesystem::path& out,
              const std::set<std::string>& baked, Faults& faults);

}  // namespace bake
