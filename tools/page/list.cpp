// list FOLDER: a line for each of its files, as the page wants to know them: a sum that changes with the bytes, of a
// sound also its samples a second and how many they are, and the name.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <vector>

#include "engine/sound/Mp3.h"

int main(int, char** words) {
    const std::filesystem::path folder = words[1];
    std::vector<std::string> lines;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        std::ifstream in(entry.path(), std::ios::binary);
        const std::string bytes{std::istreambuf_iterator<char>(in), {}};
        std::ostringstream line;
        line << std::hex << std::hash<std::string>()(bytes) << std::dec << ' ';
        if (entry.path().extension() == ".mp3") {
            const auto sound = engine::Mp3::read({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
            line << sound.rate << ' ' << sound.samples << ' ';
        }
        line << entry.path().lexically_relative(folder).string();
        lines.push_back(line.str());
    }
    std::ranges::sort(lines, {}, [](const std::string& line) { return line.substr(line.rfind(' ')); });
    for (const std::string& line : lines) std::cout << line << '\n';
}
