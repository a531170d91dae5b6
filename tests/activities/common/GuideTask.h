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

/// The app in a game that the guide has asked for, entered by a tap on the task's picture.
class GuideTask : public RealApp {
public:
    GuideTask(const std::string& id, const std::string& picture)
        : RealApp("", {.change = OnlyGuideTask(id)}) {
        play({"ads none", "games", "wait " + picture + " 70", "seconds 1", "tap " + picture});
    }

    bool isFulfilled() { return events("character_bubble_task task=completed") == 1; }
};

}  // namespace support
