#include "engine/sound/Mp3.h"

#include <sstream>

#include "engine/life/Errors.h"

namespace engine {

/// The browser reads sounds itself. What stands for the file tells these two numbers: see content.js.
Mp3 Mp3::read(std::span<const std::uint8_t> file) {
    Mp3 mp3;
    std::istringstream text(std::string(file.begin(), file.end()));
    if (!(text >> mp3.rate >> mp3.samples)) throw Error("the file is no MP3 sound");
    return mp3;
}

}  // namespace engine
