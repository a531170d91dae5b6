#pragma once

#include "activities/fishing/Kit.h"

namespace game::fishing {

/// A row of three stars, of which the first ones are full. Its origin is its top-left corner.
class StarsInfo : public Container {
public:
    static constexpr int STARS = 3;

    StarsInfo(const Kit& kit, int full, std::string_view emptyPicture);

    void AddStar(Clock& clock);  // the next empty one shrinks away from before a full one
    int full() const { return full_; }
    Rect Slot(int index) const;

    std::string_view className() const override { return "StarsInfo"; }

private:
    void Put(std::string_view picture, int slot);

    const NeededSheet sheet_;
    int full_;
    std::array<ImagePtr, STARS> stars_;
    Tween pop_;
};

}  // namespace game::fishing
