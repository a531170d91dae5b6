#pragma once

#include "tests/support/RealApp.h"

namespace support {

/// For `RealApp::Setup::change`: the guide knows no task but this game's.
inline auto OnlyGuideTask(std::string id) {
    return [id](const engine::Xml& data) {
        const engine::Xml tasks = data.child("game_utils").child("character").child("bubble_content");
        for (const engine::Xml& task : tasks.children())
            if (task.attribute("id") != id) task.remove();
    };
}

}  // namespace support
