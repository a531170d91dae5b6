// list: of what sha256sum says of files, a line for each as the page wants to know it: the sum, of a sound also its
// samples a second and how many they are, and the name.
#include <fstream>
#include <iostream>
#include <iterator>
#include <sstream>
#include <vector>

#include "engine/sound/Mp3.h"

int main() {
    for (std::string sum, name; std::cin >> sum >> std::ws && std::getline(std::cin, name);) {
        std::cout << sum.substr(0, 16) << ' ';
        if (name.ends_with(".mp3")) {
            std::ifstream in(name, std::ios::binary);
            const std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(in), {}};
            const auto sound = engine::Mp3::read(bytes);
            std::cout << sound.rate << ' ' << sound.samples << ' ';
        }
        std::cout << name << '\n';
    }
}
