#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

/// An egg in the middle of the stage. From its making on it cracks, lifts its lid and shows a toy,
/// which flies into an icon. It takes no touches.
class SurpriseEgg : public Container {
public:
    static constexpr int TOYS = 12;  // numbered from 1

    // At the design scale, named like their textures. One that the sheet lacks is an error.
    static ImagePtr Picture(const AtlasPtr& atlas, const std::string& name);
    static ImagePtr Toy(const AtlasPtr& atlas, int toy) {
        return Picture(atlas, "gft_" + std::to_string(toy));
    }

    SurpriseEgg(Clock& clock, AtlasPtr atlas, DisplayPtr icon);

    Notice<int> opened;  // with the toy that is in it
    Notice<> emptied;    // 8 s later

    std::string_view className() const override { return "SurpriseEgg"; }

private:
    void AddShine(Point centre);
    void Open(DisplayObject& whole);
    void FlyToIcon();

    Clock& clock_;
    const AtlasPtr atlas_;
    const DisplayPtr icon_;
    const ImagePtr lid_, shell_;  // of the open egg
    ImagePtr toy_;
};

}  // namespace game
