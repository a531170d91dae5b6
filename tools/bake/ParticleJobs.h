#pragma once
#include "Drawings.h"
#include "Job.h"

namespace bake {

/// A particle effect is a picture line with values indented under it; it gives P.png and P.pex.
std::vector<Job> particleJobs(const std::filesystem::path& file, const std::string& name, Drawings& drawings,
                              const std::filesystem::path& out);

}  // namespace bake
