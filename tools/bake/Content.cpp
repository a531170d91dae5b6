#include "Content.h"

#include <algorithm>
#include <set>

#include "Config.h"
#include "ParticleJobs.h"
#include "SheetJobs.h"
#include "SoundJobs.h"

namespace bake {
namespace {

/// Calls `read` with every recipe of a folder and its path without ending; "_" begins what only others use.
void eachRecipe(const std::filesystem::path& folder, Faults& faults,
                const std::function<void(const std::filesystem::path&, const std::string&)>& read) {
    if (!std::filesystem::exists(folder)) return;
    std::set<std::filesystem::path> files;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".txt" && !entry.path().filename().string().starts_with("_"))
            files.insert(entry.path());
    for (auto& file : files) try {
            read(file, std::filesystem::relative(file, folder).replace_extension().string());
        } catch (const Fault& fault) {
            faults.add(fault.what());
        }
}

/// Each file has one recipe, and lies either in global or in the languages' folders.
std::set<std::string> checkOutputs(const std::vector<Job>& jobs, Faults& faults) {
    std::map<std::string, const Job*> makers;
    std::set<std::string> all;
    for (auto& job : jobs)
        for (auto& output : job.outputs) {
            auto [known, added] = makers.insert({output, &job});
            all.insert(output);
            if (!added)
                faults.add(job.where, output + " is made by " + known->second->where.file + ":" +
                                          std::to_string(known->second->where.line) + " too");
        }
    for (auto& [output, job] : makers)
        if (output.starts_with("assets/en/") && makers.contains("assets/global/" + output.substr(10)))
            faults.add(job->where, output.substr(10) + " lies in assets/en and in assets/global");
    return all;
}

}  // namespace

std::vector<Job> allJobs(const std::filesystem::path& content, const std::filesystem::path& out,
                         Drawings& drawings, Faults& faults) {
    std::vector<Job> jobs;
    auto add = [&](std::vector<Job> more) {
        for (auto& job : more) jobs.push_back(std::move(job));
    };
    eachRecipe(content / "sheets", faults, [&](auto& file, auto& name) {
        for (auto& plan : readSheet(file, name)) {
            checkNames(plan, faults);
            add(sheetJobs(std::make_shared<SheetPlan>(plan), drawings, out));
        }
    });
    eachRecipe(content / "sounds", faults, [&](auto& file, auto& name) { add(soundJobs(file, name, out)); });
    eachRecipe(content / "particles", faults,
               [&](auto& file, auto& name) { add(particleJobs(file, "particles/" + name, drawings, out)); });
    auto baked = checkOutputs(jobs, faults);
    if (std::filesystem::exists(content / "data.xml")) jobs.push_back(configJob(content, out, baked, faults));
    return jobs;
}

}  // namespace bake
