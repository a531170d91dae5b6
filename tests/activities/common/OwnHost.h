#pragma once

#include "tests/support/RealApp.h"

/// For a game that is over before the way to its card would see it running.
namespace support {

/// Its element as it is baked, to be changed at will.
inline engine::Xml EntryOf(std::string_view id) {
    const engine::Xml host = RealApp::dataXml().child("scenes").child("animation_activities_scene_1");
    for (const engine::Xml& entry : host.child("animation_activities").children("animation_activity"))
        if (entry.attribute("id") == id) return engine::Xml::parse(entry.print());
    throw engine::Error("No game " + std::string(id));
}

/// Loads and starts it over whatever is shown, and counts up to ten.
inline int RoundsToItsEnd(RealApp& app, game::AnimationInterface& activity) {
    engine::Scope hosting{nullptr};
    bool isLoaded = false, isOver = false;
    activity.Load(hosting, [&isLoaded] { isLoaded = true; });
    EXPECT_TRUE(app.waitFor([&] { return isLoaded; }));
    activity.StartAnimation(hosting, [&isOver] { isOver = true; });
    int rounds = 0;
    for (; !isOver && rounds < 10; ++rounds) app.player.rounds(1);
    activity.Unload();
    return rounds;
}

}  // namespace support
