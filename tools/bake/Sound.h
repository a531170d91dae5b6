#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Recipe.h"

namespace bake {

struct Note {
    double start = 0, length = 0;  // in beats
    std::vector<double> keys;      // 60 is the middle c; a fraction lies between two keys
    std::vector<double> glide;     // the keys that the first one passes through, in equal steps
    double strength = 1;

    /// The first key at a share of the note's length.
    double keyAt(double share) const;
};

struct Voice {
    std::string instrument;  // or a recording's name
    std::map<std::string, std::vector<std::string>> options;
    std::vector<Note> notes;
    Where where;

    double option(const std::string& name, double usual, size_t index = 0) const;
    /// The WAV or MP3 file that it plays; empty if it isn't recorded.
    std::filesystem::path recording() const;
};

/// One sound file: voices that play together.
struct Sound {
    std::string name;
    double tempo = 60;  // beats a minute
    double loud = 0;    // dB against all other sounds
    bool loop = false;  // its end leads to its start without a seam
    bool stereo = false;
    bool spoken = false;  // a word: louder if a phone's small speaker would lose it
    double beats = 0;     // length of a loop
    std::vector<Voice> voices;
    Where where;
};

inline const std::set<std::string> recordingEndings = {".wav", ".mp3", ".WAV", ".MP3"};

/// The sounds of a recipe: a line each, and its voices indented under it.
std::vector<Sound> readSounds(const std::vector<Line>& lines);

}  // namespace bake
