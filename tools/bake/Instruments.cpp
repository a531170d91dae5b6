#include "Instruments.h"

#include <charconv>
#include <cmath>
#include <map>

namespace bake {
namespace {

/// A program of the sound font, and how much it is turned up so that all are about equally loud.
struct Program {
    int number = -1;
    double decibels = 0;
};

const std::map<std::string, Program> programs = {
    {"piano", {0}},           {"epiano", {4}},
    {"celesta", {8}},         {"musicbox", {10, -1}},
    {"vibraphone", {11, 7}},  {"marimba", {12, -2}},
    {"xylophone", {13, 1}},   {"bells", {14, 4}},
    {"dulcimer", {15}},       {"organ", {19}},
    {"accordion", {21}},      {"harmonica", {22}},
    {"guitar", {24, 4}},      {"steelguitar", {25, 3}},
    {"bass", {32, -2}},       {"violin", {40}},
    {"cello", {42}},          {"pizzicato", {45, 1}},
    {"harp", {46, 8}},        {"timpani", {47, 3}},
    {"strings", {48}},        {"choir", {52}},
    {"trumpet", {56}},        {"trombone", {57}},
    {"tuba", {58, -6}},       {"mutetrumpet", {59, -5}},
    {"horn", {60, 8}},        {"brass", {61, -4}},
    {"oboe", {68}},           {"bassoon", {70, 1}},
    {"clarinet", {71, 1}},    {"piccolo", {72}},
    {"flute", {73, 2}},       {"recorder", {74}},
    {"panflute", {75}},       {"bottle", {76}},
    {"whistle", {78}},        {"ocarina", {79, 2}},
    {"crystal", {98}},        {"banjo", {105}},
    {"kalimba", {108, 5}},    {"tinklebell", {112}},
    {"steeldrum", {114, 2}},  {"woodblock", {115}},
    {"taiko", {116, 4}},      {"tom", {117}},
    {"breath", {121}},        {"seashore", {122}},
    {"bird", {123}},          {"telephone", {124}},
    {"applause", {126, -13}},
};

const std::map<std::string, int> drums = {
    {"kick", 36},    {"stick", 37},   {"snare", 38},     {"clap", 39},     {"hat", 42},    {"tomlow", 45},
    {"openhat", 46}, {"tommid", 47},  {"crash", 49},     {"tomhigh", 50},  {"ride", 51},   {"tambourine", 54},
    {"splash", 55},  {"cowbell", 56}, {"bongohigh", 60}, {"bongolow", 61}, {"conga", 63},  {"agogo", 67},
    {"cabasa", 69},  {"shaker", 70},  {"whistle", 71},   {"guiro", 73},    {"clave", 75},  {"woodhigh", 76},
    {"woodlow", 77}, {"cuica", 78},   {"triangle", 81},  {"sleigh", 83},   {"chimes", 84}, {"castanets", 85},
};

}  // namespace

bool isInstrument(const std::string& name) {
    return name == "drums" || name == "tone" || name == "noise" || program(name) >= 0;
}

int program(const std::string& name) {
    if (name.starts_with("gm:")) {
        int number = -1;
        auto* end = name.data() + name.size();
        return std::from_chars(name.data() + 3, end, number).ptr == end && number < 128 ? number : -1;
    }
    auto found = programs.find(name);
    return found == programs.end() ? -1 : found->second.number;
}

double turnedUp(const std::string& name) {
    auto found = programs.find(name);
    double decibels = name == "drums" ? 5 : found == programs.end() ? 0 : found->second.decibels;
    return std::pow(10, decibels / 20);
}

double drumKey(const std::string& name, const Where& where) {
    auto found = drums.find(name);
    if (found == drums.end()) throw Fault(where, "unknown drum \"" + name + "\"");
    return found->second;
}

}  // namespace bake
