#pragma once

#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/TestGame.h"
#include "tools/player/Player.h"

namespace support {

/// The tests' app on an Android phone, in its garden, with further children for that scene and for
/// `game_utils`. Any error fails the test.
struct DialogsApp : GameApp {
    explicit DialogsApp(const std::string& garden, const std::string& services = "",
                        engine::Device device = {.manufacturer = "android"})
        : GameApp(std::move(device), [&](const engine::Xml& xml) {
              append(xml.child("scenes").child("garden_scene"), garden);
              append(xml.child("game_utils") ? xml.child("game_utils") : xml.add("game_utils"), services);
          }) {
        loop.crashed.listen(scope, [](const std::string& error) { ADD_FAILURE() << error; });
        start();
        visit(TestGame::garden);
        run(1);
        events();
    }

    static void append(const engine::Xml& parent, const std::string& children) {
        for (const engine::Xml& child : engine::Xml::parse("<all>" + children + "</all>").children())
            parent.add(child);
    }

    /// Taps it, and waits until what that opens takes taps.
    void tap(std::string_view name) {
        player.tap(name);
        run(1);
    }
    bool shows(std::string_view name) const { return player.find(name) != nullptr; }

    /// The journal's lines since the last call.
    std::string events() {
        std::string all;
        for (const std::string& line : loop.journal().take()) all += line + "\n";
        return all;
    }

    std::ostringstream out;
    tools::Player player{loop, out};
};

}  // namespace support
