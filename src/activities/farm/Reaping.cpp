/*
 * Drives a vehicle along the rows, removes ripe plants it covers and stacks their pictures in its
 * bed. Ride calls Moved after each small push, Moved finds the first plant still standing, and
 * Reap takes it off the field and asks Load for a place. Vehicle and load share one container, so
 * they travel as one.
 */
#include "activities/farm/Reaping.h"

#include "activities/common/Placing.h"

namespace game::farm {

namespace {

constexpr double VEHICLE_SCALE = 0.7;
constexpr double ROW_END = 1.1;    // vehicle widths before the right edge
constexpr double ITEM_WIDTH = 18;  // design units, scaled like the vehicle

constexpr double BED_LEFT = 0.375, BED_RIGHT = 0.95, BED_TOP = 27.0 / 127;  // of the vehicle's size
constexpr double ABOVE_BED = 0.8, ABOVE_LAYER = 0.6;                        // of an item's height

ImagePtr MakeVehicle(const Field& field) {
    const ImagePtr vehicle = field.sheet.MakeImage("vehicle");
    vehicle->setScale(VEHICLE_SCALE * field.scaleY);
    return vehicle;
}

}  // namespace

// The bottom layer fills the bed's width; a layer above another starts at the centre of the first
// item below and holds one item fewer. In a vehicle 200 wide, items of 20 stand at 75, 95, 115,
// 135 and 155, as a sixth would end at 195, beyond 190. The next layer then begins at 85 and takes
// four. The first item of a layer is placed without a check for room.
std::optional<Point> Load::Place(std::size_t row, double itemWidth, double itemHeight) {
    std::vector<Rect>& layer = layers_[row];
    const std::vector<Rect>* below = row > 0 && !layers_[row - 1].empty() ? &layers_[row - 1] : nullptr;
    Point place;
    if (!layer.empty()) {
        place = {layer.back().right(), layer.back().y};
        const bool hasRoom =
            below ? layer.size() + 1 < below->size() : place.x + itemWidth < BED_RIGHT * width_;
        if (!hasRoom) return std::nullopt;
    } else if (below) {
        place = {below->front().centre().x, below->front().y - ABOVE_LAYER * itemHeight};
    } else {
        place = {BED_LEFT * width_, BED_TOP * height_ - ABOVE_BED * itemHeight};
    }
    layer.push_back({place.x, place.y, itemWidth, itemHeight});
    return place;
}

Reaping::Reaping(Field& field, NeededSound pluck, std::function<void()> onDone)
    : Ride(field, std::move(onDone)),
      pluck_(pluck),
      vehicle_(MakeVehicle(field)),
      load_(vehicle_->width(), vehicle_->height()) {
    withLoad_->addChild(vehicle_);
    Start(withLoad_);
}

// The vehicle waits with its right edge at the centre of the first soil, but never left of the
// stage.
double Reaping::WaitingX() const { return std::max(0.0, row().spots.front().ground.centre().x - width()); }

void Reaping::Moved() {
    for (Spot& spot : row().spots) {
        if (!spot.product) continue;
        const Rect plant = spot.product->bounds();
        // At most one plant goes per call, so a quick push reaps several only because Ride splits
        // it into strides.
        if (SharedArea(plant, machine().bounds()) > 0.5 * Area(plant)) Reap(spot);
        return;  // the first that stands decides
    }
}

// With a stage of 1000 and a width of 200 the row is done at 780; letting go makes no difference.
bool Reaping::IsThrough(bool) const { return machine().x() >= StageWidth() - ROW_END * width(); }

void Reaping::LeftField() {
    // Needs the grooves that ploughing made in each row, and leaves the pointers null.
    for (FarmingRowInfo& each : field_.rows) std::exchange(each.grooves, nullptr)->dispose();
}

void Reaping::Reap(Spot& spot) {
    pluck_.Play();
    Release(spot.product);
    const ImagePtr item = Smoothed(field_.sheet.MakeImage(row().productName + "_3"));
    FitWidth(*item, ITEM_WIDTH * field_.scaleY);
    // Without room the plant is still gone from the field, but nothing is added to the load.
    if (const auto place = load_.Place(rowIndex(), item->width(), item->height())) {
        item->setPlace(place->x, place->y);
        withLoad_->addChild(item);
        // Adding the vehicle again brings it to the front, so the sunken lower part of the items
        // is hidden behind it.
        withLoad_->addChild(vehicle_);
    }
}

}  // namespace game::farm
