#include "Instruments.h"

#include <charconv>
#include <map>

namespace bake {
namespace {

const std::map<std::string, int> programs = {
    {"piano", 0},       {"epiano", 4},       {"celesta", 8},      {"glockenspiel", 9}, {"musicbox", 10},
    {"vibraphone", 11}, {"marimba", 12},     {"xylophone", 13},   {"bells", 14},       {"dulcimer", 15},
    {"organ", 19},      {"accordion", 21},   {"harmonica", 22},   {"guitar", 24},      {"steelguitar", 25},
    {"bass", 32},       {"violin", 40},      {"cello", 42},       {"pizzicato", 45},   {"harp", 46},
    {"timpani", 47},    {"strings", 48},     {"choir", 52},       {"trumpet", 56},     {"trombone", 57},
    {"tuba", 58},       {"mutetrumpet", 59}, {"horn", 60},        {"brass", 61},       {"oboe", 68},
    {"bassoon", 70},    {"clarinet", 71},    {"piccolo", 72},     {"flute", 73},       {"recorder", 74},
    {"panflute", 75},   {"bottle", 76},      {"whistle", 78},     {"ocarina", 79},     {"crystal", 98},
    {"banjo", 105},     {"kalimba", 108},    {"tinklebell", 112}, {"steeldrum", 114},  {"woodblock", 115},
    {"taiko", 116},     {"tom", 117},        {"breath", 121},     {"seashore", 122},   {"bird", 123},
    {"telephone", 124}, {"applause", 126},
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
    return name == "drums" || name == "tone" || name == "noise" || name.starts_with("say:") ||
           program(name) >= 0;
}

int program(const std::string& name) {
    if (name.starts_with("gm:")) {
        int number = -1;
        auto* end = name.data() + name.size();
        return std::from_chars(name.data() + 3, end, number).ptr == end && number < 128 ? number : -1;
    }
    auto found = programs.find(name);
    return found == programs.end() ? -1 : found->second;
}

double drumKey(const std::string& name, const Where& where) {
    auto found = drums.find(name);
    if (found == drums.end()) throw Fault(where, "unknown drum \"" + name + "\"");
    return found->second;
}

}  // namespace bake
