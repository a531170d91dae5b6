#pragma once

#include "activities/common/Placing.h"
#include "engine/display/Pile.h"
#include "tests/activities/common/EvenRun.h"

namespace game::cake {

inline const Device TALL_PHONE = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340};

/// What lies on a game's layer, or in the pile there, and has that in its name, from the bottom up.
inline std::vector<DisplayPtr> OnLayer(support::RealApp& app, std::string_view game, std::string_view part) {
    std::vector<DisplayPtr> found;
    const auto layer = std::static_pointer_cast<Container>(app.loop.stage().childNamed(game));
    const auto collect = [&](const Container& parent) {
        for (const DisplayPtr& child : parent.children())
            if (child->name.find(part) != std::string::npos) found.push_back(child);
    };
    for (const DisplayPtr& child : layer->children())
        if (const auto* pile = dynamic_cast<const Pile*>(child.get())) collect(*pile);
    collect(*layer);
    return found;
}

/// On a party, the garland and a thing of the game's layer.
inline bool HangsBehind(support::RealApp& app, std::string_view game, std::string_view thing) {
    const auto layer = std::static_pointer_cast<Container>(app.loop.stage().childNamed(game));
    return layer->indexOf(*app.shown("happy_birthday_banner")) < layer->indexOf(*app.shown(thing));
}

/// A finger comes down, goes there and stays.
inline void Carry(support::RealApp& app, int finger, Point from, Point to) {
    app.player.press(from, finger);
    for (const Point place : {Point{from.x, from.y - 100}, to}) {
        app.play({"rounds 2"});
        app.player.move(place, finger);
    }
    app.play({"rounds 2"});
}

inline void LetGo(support::RealApp& app, int finger) {
    app.player.lift(finger);
    app.play({"seconds 0.3"});
}

/// Waits for each, and taps it as soon as it is well in view.
inline void PopBalloons(support::RealApp& app, std::string_view game, int count) {
    for (int popped = 0; popped < count; ++popped) {
        DisplayPtr topmost;
        ASSERT_TRUE(app.waitFor([&] {
            for (const DisplayPtr& balloon : OnLayer(app, game, "balloon")) {
                const Point centre = balloon->bounds().centre();
                if (balloon->touchable && centre.y > StageHeight() / 4 && centre.y < StageHeight() * 0.9)
                    topmost = balloon;
            }
            return topmost != nullptr;
        }));
        app.player.tap(topmost->bounds().centre());
    }
}

}  // namespace game::cake
