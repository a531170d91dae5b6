#pragma once

#include "tests/support/RealApp.h"

namespace support {

/// The app in a game that the guide has asked for, entered by a tap on the task's picture.
class GuideTask : public RealApp {
public:
    GuideTask(const std::string& id, const std::string& picture)
        : RealApp("", {.change = [id](const engine::Xml& data) { KeepOnly(id, data); }}) {
        play({"ads none", "games", "wait " + picture + " 70", "seconds 1", "tap " + picture});
    }

    bool isFulfilled() { return events("character_bubble_task") == 1; }

private:
    static void KeepOnly(const std::string& id, const engine::Xml& data) {
        const engine::Xml tasks = data.child("game_utils").child("character").child("bubble_content");
        for (const engine::Xml& task : tasks.children())
            if (task.attribute("id") != id) task.remove();
    }
};

}  // namespace support
