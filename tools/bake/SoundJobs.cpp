#include "SoundJobs.h"

#include "Wave.h"

namespace bake {
namespace {

uint64_t hashOf(const Line& line) {
    Hash hash;
    hash << line.text;
    for (auto& more : line.below) hash << std::to_string(hashOf(more));
    return hash.value;
}

}  // namespace

std::vector<Job> soundJobs(const std::filesystem::path& file, const std::string& name,
                           const std::filesystem::path& out) {
    std::vector<Job> jobs;
    auto lines = readRecipe(file);
    auto sounds = readSounds(lines);
    for (size_t i = 0; i < sounds.size(); ++i) {
        auto& sound = sounds[i];
        auto folder = std::filesystem::path("assets/global");
        auto path = sound.name.starts_with("/")
                        ? folder / sound.name.substr(1)
                        : folder / std::filesystem::path(name).parent_path() / sound.name;
        Job job{.name = path.lexically_normal().string(), .where = sound.where, .hash = hashOf(lines[i])};
        job.outputs = {job.name};
        job.effort = sound.beats / sound.tempo;
        job.finish = [sound, target = out / job.name] { writeMp3(render(sound), sound, target); };
        jobs.push_back(std::move(job));
    }
    return jobs;
}

}  // namespace bake
