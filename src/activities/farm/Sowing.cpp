/*
 * Fills the rows with soil and lets the bag sow them. The constructor gives each row its spots,
 * whose soil rises by tween, and then makes the bag, whose handler looks for an empty spot under
 * it. Sow fills that spot and counts it. When the count reaches the field's number of spots, the
 * bag is put away and onDone_ runs.
 */
#include "activities/farm/Sowing.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game::farm {

namespace {

constexpr double LEAST_GAP = 55;  // design units
constexpr double SOIL_SCALE = 0.5, BAG_SCALE = 0.6, SEED_SCALE = 0.3;
constexpr double RISE_SECONDS = 2, SINK_SECONDS = 2;
constexpr double SEED_DEPTH = 0.6;  // of the soil's height

}  // namespace

std::vector<double> SoilPlaces(double stageWidth, double scaleX, double soilWidth) {
    // A slot is twice the soil's width, and the soil takes its middle half. With a stage of 1000,
    // scale 1 and soil 100 wide, the least gap is 55 and a slot 200, so 945 / 255 gives 3 soils.
    // The real gap is then 400 / 4 = 100, and the places are 150, 450 and 750.
    const double leastGap = std::floor(LEAST_GAP * scaleX), slot = std::floor(2 * soilWidth);
    const int count = std::max(1, static_cast<int>((stageWidth - leastGap) / (leastGap + slot)));
    const double gap = std::floor((stageWidth - count * slot) / (count + 1));
    std::vector<double> places;
    for (int i = 0; i < count; ++i) places.push_back(gap + i * (slot + gap) + slot / 4);
    return places;
}

Sowing::Sowing(Field& field, Point button, NeededSound plop, std::function<void()> onDone)
    : field_(field), plop_(plop), onDone_(std::move(onDone)) {
    field.sheet.Require({"seed"});
    for (FarmingRowInfo& row : field.rows) AddSoils(row);
    const ImagePtr bag = Scaled(field.sheet.MakeImage("seeds_bag"), BAG_SCALE);
    bag->setRotation(Utils::deg2rad(90));
    bag_.emplace(field, bag, button, [this] { SeedsBagTouchHandler(); });
}

void Sowing::AddSoils(FarmingRowInfo& row) {
    const double scale = SOIL_SCALE * field_.scaleY;
    const Rect picture = field_.sheet.MakeImage("soil")->bounds();
    for (const double x :
         SoilPlaces(StageWidth(), GameInfo::gloablGameInfo().scaleX(), picture.width * scale)) {
        const Rect ground{x, row.y, picture.width * scale, picture.height * scale};
        const ImagePtr soil = field_.Add("soil", 0);
        soil->setPlace(ground.centre().x, ground.bottom());
        // It starts at the middle of its lower edge, so moving to the corner while scaling up
        // makes it rise from the ground.
        field_.clock.tween(life_, *soil, RISE_SECONDS).x(ground.x).y(ground.y).scale(scale);
        row.spots.push_back({.ground = ground, .soil = soil});
    }
}

void Sowing::SeedsBagTouchHandler() {
    for (FarmingRowInfo& row : field_.rows)
        for (Spot& spot : row.spots)
            if (!spot.seed && bag_->Covers(*spot.soil, spot)) return Sow(spot);
}

void Sowing::Sow(Spot& spot) {
    spot.seed = field_.Add("seed", SEED_SCALE * DesignScale());
    spot.seed->setPlace(spot.ground.centre().x - spot.seed->width() / 2, spot.ground.y);
    field_.clock.tween(life_, *spot.seed, SINK_SECONDS).y(spot.ground.y + SEED_DEPTH * spot.ground.height);
    plop_.Play();
    if (++currSeedsNum_ < field_.spotCount()) return;
    bag_->PutAway();
    onDone_();
}

}  // namespace game::farm
