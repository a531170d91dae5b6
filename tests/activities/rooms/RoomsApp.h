#pragma once

#include "activities/rooms/ObjectsOrginizationActivity.h"
#include "tests/support/RealApp.h"

namespace game::rooms {

inline Device Phone(const char* manufacturer = "linux", double width = 768, double height = 1280) {
    return {.manufacturer = manufacturer, .stageWidth = width, .stageHeight = height};
}

inline std::vector<Xml> BuiltInEntries(const Xml& data) {
    return data.child("scenes")
        .child("animation_activities_scene_2")
        .child("animation_activities")
        .children("animation_activity");
}

/// The app, with a child's eyes and hands for the room that is open.
struct RoomsApp : support::RealApp {
    using RealApp::RealApp;

    /// In one of the built-in rooms.
    static Setup Only(const std::string& room, Device device = Phone(), unsigned seed = 1) {
        return {.device = device, .seed = seed, .change = [room](const Xml& data) {
                    for (const Xml& entry : BuiltInEntries(data))
                        if (entry.attribute("id") != room + "_orginization") entry.remove();
                }};
    }

    Container& room() { return dynamic_cast<Container&>(*shown(game<ObjectsOrginizationActivity>().name())); }
    Rect placeOf(const DisplayPtr& object) { return object->boundsIn(loop.stage()); }

    /// Shadows, and objects that are in their places, from back to front.
    std::vector<DisplayPtr> inRoom() {
        std::vector<DisplayPtr> items = room().children();
        std::erase_if(items, [](const DisplayPtr& one) { return !IsItem(*one); });
        return items;
    }
    DisplayPtr shadowOf(const DisplayPtr& object) { return room().childNamed(object->name); }

    /// What the ribbon shows, from left to right.
    std::vector<DisplayPtr> inRibbon() {
        std::vector<DisplayPtr> items;
        Collect(room(), items);
        std::erase_if(items, [this](const DisplayPtr& one) { return one->parent() == &room(); });
        std::ranges::sort(items, {}, [this](const DisplayPtr& one) { return placeOf(one).x; });
        return items;
    }

    /// Onto its shadow, or so many pixels to the right of that.
    void drop(const DisplayPtr& object, double beside = 0) {
        const Rect shadow = placeOf(shadowOf(object));
        player.press(placeOf(object).centre());
        player.move({shadow.centre().x + beside, shadow.bottom()});
        player.lift();
    }
    int fill() {
        int drops = 0;
        for (; drops < 20 && !inRibbon().empty(); ++drops) drop(inRibbon().front());
        return drops;
    }

    bool isAtHouse() {
        const AnimationInterface* activity = tools::WayFinder::RunningActivity();
        return activity && activity->name() == "rooms";
    }
    bool comesBackToHouse() {
        return waitFor([this] { return isAtHouse(); }, 5);
    }
    void enter(const std::string& key) {
        play({"seconds 0.5", "tap " + key});
        ASSERT_TRUE(waitFor([this] { return tools::WayFinder::RunningActivity() && !isAtHouse(); }, 5));
        play({"seconds 0.5"});
    }

private:
    static bool IsItem(const DisplayObject& object) {
        return !object.name.empty() && std::isdigit(object.name[0]);
    }
    static void Collect(const Container& parent, std::vector<DisplayPtr>& items) {
        for (const DisplayPtr& child : parent.children()) {
            if (IsItem(*child)) items.push_back(child);
            const auto* inner = dynamic_cast<const Container*>(child.get());
            if (inner && inner->className() != "CoinsCounter") Collect(*inner, items);
        }
    }
};

}  // namespace game::rooms
