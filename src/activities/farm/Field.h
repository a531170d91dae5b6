#pragma once

#include <array>
#include <vector>

#include "framework/stage/needs/Needed.h"

namespace game::farm {

inline constexpr std::size_t NUM_FARMING_ROWS = 3;

/// Where one plant grows. It holds only what is to be seen there now.
struct Spot {
    Rect ground;  // of its soil, at full size
    ImagePtr soil = nullptr, seed = nullptr, plant = nullptr, product = nullptr;
};

struct FarmingRowInfo {
    double y = 0;           // its top
    double ridingLine = 0;  // for the wheels of tractor and vehicle
    ContainerPtr grooves;
    std::vector<Spot> spots;
    std::string productName;
};

/// The three rows, and what every step needs to work on them.
class Field {
public:
    Field(NeededSheet pictures, Clock& mainClock, Container& root);  // on top of what is there

    ImagePtr Add(std::string_view picture, double scale) const;  // on the ground: it takes no touches
    void Reset();                                                // bare earth again
    std::size_t spotCount() const { return rows.size() * rows[0].spots.size(); }

    const NeededSheet sheet;
    Clock& clock;
    Container& layer;  // for tools, above the ground
    const double scaleY;
    const ContainerPtr ground = std::make_shared<Container>();
    std::array<FarmingRowInfo, NUM_FARMING_ROWS> rows;
};

/// Takes a picture off the field for good.
void Release(ImagePtr& image);

}  // namespace game::farm
