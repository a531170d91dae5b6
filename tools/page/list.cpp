// list FOLDER: copies the files that sha256sum tells of into the folder, each called by its sum. Prints a line for each
// as the page wants to know it: that name, of a sound also its samples a second and how many they are, and the old name.
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <sstream>
#include <vector>

#include "engine/sound/Mp3.h"

namespace fs = std::filesystem;

int main(int, char** arguments) {
    for (std::string sum, name; std::cin >> sum >> std::ws && std::getline(std::cin, name);) {
        const std::string part = sum + fs::path(name).extension().string();
        const fs::path copy = fs::path(arguments[1]) / part;
        fs::copy_file(name, copy, fs::copy_options::overwrite_existing);
        fs::last_write_time(copy, fs::last_write_time(name));
        std::cout << part << ' ';
        if (name.ends_with(".mp3")) {
            std::ifstream in(name, std::ios::binary);
            const std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(in), {}};
            const auto sound = engine::Mp3::read(bytes);
            std::cout << sound.rate << ' ' << sound.samples << ' ';
        }
        std::cout << name << '\n';
    }
}
