#pragma once

#include <string>

#include "engine/host/Loop.h"

namespace support {

/// Events of analytics since the last call, but those of screens.
inline std::string takeEvents(engine::Loop& loop) {
    std::string all;
    for (const std::string& line : loop.journal().take())
        if (line.starts_with("event ") && !line.starts_with("event screen_view"))
            all += line.substr(6) + "; ";
    return all;
}

}  // namespace support
