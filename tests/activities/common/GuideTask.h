#pragma once

#include "framework/features/guide/Character.h"
#include "tests/support/RealApp.h"

/// For the games that the guide asks for.
namespace support {

/// A change of data.xml: the guide has no other task than that game.
inline std::function<void(const engine::Xml&)> OnlyGuideTask(const std::string& key) {
    return [key](const engine::Xml& data) {
        for (const auto& task :
             data.child("game_utils").child("character").child("bubble_content").children())
            if (task.attribute("id") != key) task.remove();
    };
}

/// From any screen to the games, where the guide shows that picture at once, and by a tap on it into a game.
inline void FollowGuide(RealApp& app, const std::string& picture) {
    app.play({"ads none", "games"});
    game::Character::instance().InitiateNewTask();
    app.play({"wait " + picture, "seconds 2", "tap " + picture});
    ASSERT_TRUE(app.waitFor([] { return tools::WayFinder::RunningActivity() != nullptr; }));
    app.play({"seconds 0.5"});
}

/// Back at the games, or on the way there.
inline bool IsPraised(RealApp& app) {
    const auto praises = [&app] {
        return app.shown("praise_clap") || app.shown("praise_thumb") || app.shown("praise_star");
    };
    return app.comesBackToGames() && app.waitFor(praises, 8);
}

}  // namespace support
