#include "Sound.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "Instruments.h"

namespace bake {
namespace {

/// Reads notes one after another; octave and length hold until they are given anew.
class NoteReader {
public:
    NoteReader(Voice& voice, double start) : voice_(voice), now_(start) {}

    void read(const std::string& word) {
        if (word == "|") return;
        size_t at = word.find_first_of("*/!?");
        auto pitch = word.substr(0, at);
        double strength = 1;
        while (at != std::string::npos && at < word.size()) {
            char mark = word[at++];
            if (mark == '!') strength *= 1.3;
            if (mark == '?') strength *= 0.65;
            if (mark != '*' && mark != '/') continue;
            size_t end = std::min(word.size(), word.find_first_of("*/!?", at));
            double value = number(word.substr(at, end - at), voice_.where);
            length_ = mark == '*' ? value : 1 / value;
            at = end;
        }
        if (length_ <= 0 || !std::isfinite(length_))
            throw Fault(voice_.where, "\"" + word + "\" has no length");
        if (pitch == "_") {
            if (!voice_.notes.empty()) voice_.notes.back().length += length_;
        } else if (pitch != "-") {
            Note note{now_, length_, {}, {}, strength};
            auto ways = split(pitch, '~');
            for (auto& key : split(ways[0], '+')) note.keys.push_back(keyOf(key));
            for (size_t i = 1; i < ways.size(); ++i) note.glide.push_back(keyOf(ways[i]));
            voice_.notes.push_back(note);
        }
        now_ += length_;
    }
    double end() const { return now_; }

private:
    double keyOf(const std::string& text) {
        if (voice_.instrument == "drums") return drumKey(text, voice_.where);
        static const std::string names = "c d ef g a b";
        size_t step = text.empty() ? std::string::npos : names.find(text[0]);
        if (step == std::string::npos || text[0] == ' ')
            throw Fault(voice_.where, "\"" + text + "\" is no note");
        double key = static_cast<double>(step);
        size_t at = 1;
        for (; at < text.size() && (text[at] == '#' || text[at] == 'b'); ++at)
            key += text[at] == '#' ? 1 : -1;
        if (at < text.size()) octave_ = number(text.substr(at), voice_.where);
        key += 12 * (octave_ + 1);
        if (key < 0 || key > 127) throw Fault(voice_.where, "\"" + text + "\" can't be heard");
        return key;
    }

    Voice& voice_;
    double now_, length_ = 1, octave_ = 4;
};

bool isOption(const std::string& word) {
    static const std::set<std::string> all = {"vol", "pan", "at", "in", "out", "shape", "wide", "wobble"};
    size_t colon = word.find(':');
    return colon != std::string::npos && all.contains(word.substr(0, colon));
}

Voice readVoice(const Line& line, double& end) {
    auto text = line.text;
    for (auto& more : line.below) text += " " + more.text;
    auto all = words(text);
    Voice voice{all[0], {}, {}, line.where};
    bool recorded = !voice.recording().empty();
    if (!recorded && !isInstrument(voice.instrument))
        throw Fault(line.where, "unknown instrument \"" + voice.instrument + "\"");
    size_t first = 1;
    for (; first < all.size() && isOption(all[first]); ++first) {
        size_t colon = all[first].find(':');
        voice.options[all[first].substr(0, colon)] = split(all[first].substr(colon + 1), ',');
    }
    if (auto shape = voice.options.find("shape"); shape != voice.options.end())
        if (shape->second[0] != "soft" && shape->second[0] != "reed")
            throw Fault(line.where, "unknown shape \"" + shape->second[0] + "\"");
    double start = voice.option("at", 0);
    if (start < 0) throw Fault(line.where, "a voice begins at 0 or later");
    if (recorded) {
        if (first < all.size()) throw Fault(line.where, "a recording has no notes");
        end = start;
        return voice;
    }
    NoteReader reader(voice, start);
    for (size_t i = first; i < all.size(); ++i) reader.read(all[i]);
    if (voice.notes.empty()) throw Fault(line.where, "no notes");
    end = std::max(end, reader.end());
    return voice;
}

}  // namespace

double Note::keyAt(double share) const {
    if (glide.empty()) return keys[0];
    double at = std::clamp(share, 0.0, 1.0) * static_cast<double>(glide.size());
    auto step = std::min(static_cast<size_t>(at), glide.size() - 1);
    double from = step == 0 ? keys[0] : glide[step - 1];
    return from + (glide[step] - from) * (at - static_cast<double>(step));
}

double Voice::option(const std::string& name, double usual, size_t index) const {
    auto found = options.find(name);
    return found != options.end() && index < found->second.size() ? number(found->second[index], where)
                                                                  : usual;
}

std::filesystem::path Voice::recording() const {
    bool recorded = recordingEndings.contains(std::filesystem::path(instrument).extension());
    return recorded ? beside(where, instrument) : std::filesystem::path();
}

std::vector<Sound> readSounds(const std::vector<Line>& lines) {
    std::vector<Sound> sounds;
    for (auto& line : lines) {
        Sound sound;
        sound.where = line.where;
        auto head = words(line.text);
        sound.name = head[0];
        if (!sound.name.ends_with(".mp3")) throw Fault(line.where, "a sound's name ends in .mp3");
        for (size_t i = 1; i < head.size(); ++i) {
            auto parts = split(head[i], ':');
            auto value = [&] { return parts.size() == 2 ? number(parts[1], line.where) : 0; };
            if (parts[0] == "tempo")
                sound.tempo = value();
            else if (parts[0] == "loud")
                sound.loud = value();
            else if (parts[0] == "loop")
                sound.loop = sound.stereo = true;
            else if (parts[0] == "stereo")
                sound.stereo = true;
            else if (parts[0] == "spoken")
                sound.spoken = true;
            else
                throw Fault(line.where, "unknown word \"" + head[i] + "\"");
        }
        if (sound.tempo < 1 || sound.tempo > 1000)
            throw Fault(line.where, "a tempo has 1 to 1000 beats a minute");
        for (auto& voice : line.below) {
            double end = 0;
            sound.voices.push_back(readVoice(voice, end));
            if (sound.loop) {
                double at = sound.voices.back().option("at", 0);  // its end comes over the loop's start
                end -= at;
                if (at > 0 && at >= end) throw Fault(voice.where, "a voice of a loop begins within it");
            }
            if (sound.loop && end > 0 && sound.beats > 0 && std::abs(end - sound.beats) > 0.001)
                throw Fault(voice.where, "this voice of a loop has " + std::to_string(end) +
                                             " beats, the first one " + std::to_string(sound.beats));
            sound.beats = std::max(sound.beats, end);
        }
        if (sound.voices.empty()) throw Fault(line.where, "\"" + sound.name + "\" has no voices");
        if (sound.beats / sound.tempo > 10) throw Fault(line.where, "a sound has ten minutes at most");
        sounds.push_back(std::move(sound));
    }
    return sounds;
}

}  // namespace bake
