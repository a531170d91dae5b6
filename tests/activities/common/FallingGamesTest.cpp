#include <gtest/gtest.h>

#include "activities/MiniGames.h"
#include "tests/activities/common/OwnHost.h"

namespace game {
namespace {

using support::RealApp;

TEST(FallingGames, NothingFallsAndNoRunEndsBehindTheExitQuestion) {
    const struct {
        const char *card, *falling;
    } CASES[] = {{"meteors", "meteor"},
                 {"turtle_eggs", "egg_"},
                 {"katkoot", "sos1_"},
                 {"dino_stone", "stone2"},
                 {"airplane_war", "drop_item4"}};
    RealApp app("", {.device = {.manufacturer = "linux"}});
    app.loop.dice = [] { return 0.5; };
    for (const auto& [card, falling] : CASES) {
        SCOPED_TRACE(card);
        app.open(card);
        app.player.waitFor(falling);
        app.play({"tap back_button", "wait cancel"});
        const DisplayPtr thing = app.shown(falling);
        const double height = thing->y();
        app.play({"leave", "return", "seconds 25"});
        EXPECT_EQ(thing->y(), height);
        EXPECT_EQ(app.shown(falling), thing);
        app.play({"tap cancel", "seconds 1"});
        EXPECT_GT(thing->y(), height);
        app.play({"tap back_button", "wait ok", "tap ok"});
        EXPECT_TRUE(app.comesBackToGames(2));
    }
}

TEST(FallingGames, AnElementWithoutOneOfItsSoundsIsRefusedByName) {
    RealApp app("");
    for (const std::string id : {"meteors", "dino_eggs", "turtle_eggs", "katkoot", "dino_stone",
                                 "helicopter_bomb", "airplane_war"}) {
        for (const Xml& child : support::EntryOf(id).children()) {
            if (child.name().find("sound") == std::string::npos) continue;
            const Xml entry = support::EntryOf(id);
            entry.child(child.name()).remove();
            try {
                MiniGames().at(id)(entry);
                ADD_FAILURE() << id << " does without " << child.name();
            } catch (const Error& error) {
                EXPECT_EQ(error.what(),
                          "<animation_activity id=\"" + id + "\"> lacks <" + child.name() + ">");
            }
        }
    }
}

}  // namespace
}  // namespace game
