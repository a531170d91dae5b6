#include "Content.h"

#include <set>

#include "Config.h"
#include "ImageFile.h"
#include "ParticleJobs.h"
#include "SheetJobs.h"
#include "SkeletonJob.h"
#include "SoundJobs.h"

namespace bake {
namespace {

/// Calls `read` with every recipe of a folder and its path without ending; "_" begins what only others use.
void eachRecipe(const std::filesystem::path& folder, Faults& faults,
                const std::function<void(const std::filesystem::path&, const std::string&)>& read,
                const std::string& ending = ".txt") {
    if (!std::filesystem::exists(folder)) return;
    std::set<std::filesystem::path> files;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().string().ends_with(ending) && !entry.path().filename().string().starts_with("_"))
            files.insert(entry.path());
    for (auto& file : files) try {
            auto name = std::filesystem::relative(file, folder).string();
            read(file, name.substr(0, name.size() - ending.size()));
        } catch (const Fault& fault) {
            faults.add(fault);
        } catch (const std::exception& error) {
            faults.add({file.string(), 0}, error.what());
        }
}

/// Each file has one recipe, and lies either in global or in the languages' folders.
std::map<std::string, Where> checkOutputs(const std::vector<Job>& jobs, Faults& faults) {
    std::map<std::string, const Job*> makers;
    std::map<std::string, Where> all;
    for (auto& job : jobs)
        for (auto& output : job.outputs) {
            auto [known, added] = makers.insert({output, &job});
            all.insert({output, job.where});
            if (!added) faults.add(job.where, output + " is made by " + known->second->where.text() + " too");
        }
    for (auto& [output, job] : makers)
        if (output.starts_with("assets/en/") && makers.contains("assets/global/" + output.substr(10)))
            faults.add(job->where, output.substr(10) + " lies in assets/en and in assets/global");
    return all;
}

std::set<std::string> picturesOf(const SheetPlan& plan) {
    std::set<std::string> all;
    for (auto& names : namesOf(plan)) all.insert(names.begin(), names.end());
    return all;
}

/// Everything that a content folder asks for, checked as a whole. `drawings` must outlive the jobs.
std::vector<Job> allJobs(const std::filesystem::path& content, const std::filesystem::path& out,
                         Drawings& drawings, Faults& faults) {
    std::vector<Job> jobs;
    auto add = [&](std::vector<Job> more) {
        for (auto& job : more)
            for (auto& output : job.outputs)
                if (!std::filesystem::path(output).lexically_normal().string().starts_with("assets/"))
                    throw Fault(job.where, output + " lies outside of the assets");
        for (auto& job : more) jobs.push_back(std::move(job));
    };
    std::set<std::string> pictures;
    auto addSheet = [&](const SheetPlan& plan) {
        checkNames(plan, faults);
        add(sheetJobs(std::make_shared<SheetPlan>(plan), drawings, out));
    };
    eachRecipe(content / "sheets", faults, [&](auto& file, auto& name) {
        for (auto& plan : readSheet(file, name)) {
            addSheet(plan);
            pictures.merge(picturesOf(plan));
        }
    });
    std::map<std::string, std::vector<SheetPlan>> figures;  // by the name of the bones that they share
    eachRecipe(content / "skeletons", faults, [&](auto& file, auto& name) {
        figures[name] = readFigures(file, "skeletons/" + name);
        for (auto& figure : figures[name]) addSheet(figure);
    });
    eachRecipe(
        content / "skeletons", faults,
        [&](auto& file, auto& name) {
            if (figures[name].empty()) add({skeletonJob(file, "assets/global/skeletons/" + name, out, {})});
            for (auto& figure : figures[name])
                add({skeletonJob(file, "assets/global/" + figure.name, out, picturesOf(figure))});
        },
        "_ske.json");
    std::set<std::filesystem::path> listed;
    eachRecipe(content / "sounds", faults,
               [&](auto& file, auto& name) { add(soundJobs(file, name, out, listed, faults)); });
    for (auto& ending : recordingEndings)
        eachRecipe(
            content / "sounds", faults,
            [&](auto& file, auto& name) {
                if (listed.contains(file.lexically_normal())) return;
                for (auto& other : recordingEndings)
                    if (auto named = std::filesystem::path(file).replace_extension(other).lexically_normal();
                        listed.contains(named))
                        throw Fault({file.string(), 0}, "isn't heard: a recipe names " + named.string());
                add({recordingJob(file, name, out)});
            },
            ending);
    eachRecipe(content / "particles", faults,
               [&](auto& file, auto& name) { add(particleJobs(file, "particles/" + name, drawings, out)); });
    Stock baked{checkOutputs(jobs, faults), std::move(pictures)};
    if (std::filesystem::exists(content / "data.xml")) jobs.push_back(configJob(content, out, baked, faults));
    return jobs;
}

/// Another program may draw otherwise: what an older one baked is baked again.
const std::string& programVersion() {
    static const std::string version = std::to_string((Hash() << readFile("/proc/self/exe")).value);
    return version;
}

}  // namespace

Baked bakeContent(const std::filesystem::path& content, const std::filesystem::path& out, Faults& faults,
                  const Tell& tell) {
    if (!std::filesystem::is_directory(content)) throw Fault({content.string(), 0}, "no such folder");
    Drawings drawings(content);
    Ledger ledger(out);
    auto jobs = allJobs(content, out, drawings, faults);
    std::vector<Job*> stale;
    for (auto& job : jobs) {
        job.hash = (Hash() << std::to_string(job.hash) << programVersion()).value;
        if (!ledger.isFresh(job)) stale.push_back(&job);
    }
    ledger.open(stale);
    auto done = runAll(stale, faults, tell);
    ledger.close(jobs, done, faults.none());
    return {done.size(), jobs.size()};
}

}  // namespace bake
