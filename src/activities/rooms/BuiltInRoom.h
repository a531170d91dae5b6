#pragma once

#include "activities/rooms/Layout.h"
#include "activities/rooms/ObjectsOrginizationActivity.h"

namespace game::rooms {

/// A room that draws the furniture of its arrangement.
class FurnishedRoom : public ObjectsOrginizationActivity {
public:
    FurnishedRoom(const Xml& xml, const Arrangement& room)
        : ObjectsOrginizationActivity(xml, room.items), furniture_(room.furniture) {}

protected:
    void AddMMoreInitialBackgroundDisplayObjects(Container& sprite, const NeededSheet& atlas) override {
        for (const auto& [picture, place] : furniture_)
            sprite.addChild(AsDecor(atlas.MakeImage(picture), place));
    }

private:
    const std::vector<Arrangement::Furniture> furniture_;
};

/// The room of a layout: a table of rows, or whatever else has an `Arrange`.
template <const auto& layout>
class BuiltInRoom : public FurnishedRoom {
public:
    explicit BuiltInRoom(const Xml& xml) : FurnishedRoom(xml, Arrange(layout, Screen::Present())) {}
};

}  // namespace game::rooms
