#include "SoundJobs.h"

#include "ImageFile.h"
#include "Sheet.h"
#include "Wave.h"

namespace bake {
namespace {

uint64_t hashOf(const Line& line) {
    Hash hash;
    hash << line.text;
    for (auto& more : line.below) hash << std::to_string(hashOf(more));
    return hash.value;
}

Job jobOf(const Sound& sound, const std::string& output, Hash hash, const std::filesystem::path& out) {
    for (auto& voice : sound.voices)
        if (auto file = voice.recording(); !file.empty()) hash << readFile(file);
    Job job{.name = output, .where = sound.where, .hash = hash.value, .outputs = {output}};
    job.effort = sound.beats / sound.tempo;
    job.finish = [sound, target = out / output] { writeMp3(render(sound), sound, target); };
    return job;
}

}  // namespace

std::vector<Job> soundJobs(const std::filesystem::path& file, const std::string& name,
                           const std::filesystem::path& out, std::set<std::filesystem::path>& listed,
                           Faults& faults) {
    struct Missing {
        std::string recording, otherFolders;
    };
    std::map<std::pair<Where, std::string>, Missing> missing;  // by the line, and the sound in a loop
    std::vector<Job> jobs;
    for (auto& [folder, lines] : readForFolders(file)) {
        auto sounds = readSounds(lines);
        for (size_t i = 0; i < sounds.size(); ++i) {
            bool whole = true;
            for (auto& voice : sounds[i].voices) {
                auto recording = voice.recording();
                listed.insert(recording);
                if (recording.empty() || std::filesystem::exists(recording)) continue;
                whole = false;
                auto& [first, others] = missing[{voice.where, sounds[i].name}];
                if (first.empty())
                    first = recording;
                else
                    others += " " + folder;
            }
            if (!whole) continue;
            auto output = "assets/" + folder + "/" + besideRecipe(name, sounds[i].name);
            jobs.push_back(jobOf(sounds[i], output, Hash() << std::to_string(hashOf(lines[i])), out));
        }
    }
    for (auto& [place, lacks] : missing)
        faults.add(place.first, "no recording " + lacks.recording +
                                    (lacks.otherFolders.empty() ? "" : ", nor for" + lacks.otherFolders));
    return jobs;
}

Job recordingJob(const std::filesystem::path& file, const std::string& name,
                 const std::filesystem::path& out) {
    Sound sound;
    sound.where = {file.string(), 0};
    sound.name = file.stem().string() + ".mp3";
    sound.voices = {{file.filename().string(), {}, {}, sound.where}};
    return jobOf(sound, "assets/global/" + name + ".mp3", Hash(), out);
}

}  // namespace bake
