#pragma once
#include <memory>

#include "Drawings.h"
#include "Job.h"
#include "Sheet.h"

namespace bake {

/// The jobs of one recipe: its sheet, and each of its pictures that stand alone.
std::vector<Job> sheetJobs(const std::shared_ptr<const SheetPlan>& plan, Drawings& drawings,
                           const std::filesystem::path& out);

}  // namespace bake
