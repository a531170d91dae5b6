#include "activities/frog/Wheel.h"

#include <numbers>

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"

namespace game::frog {

namespace {

constexpr double TURN_SECONDS = 12;                                     // less one for each level
constexpr double HELD_TURN_SECONDS = 9, SLOWER_HELD_TURN_SECONDS = 12;  // by two hands
constexpr int REVERSES_ONE_IN = 4;
constexpr double BLOWN_SECONDS = 2;

}  // namespace

Wheel::Wheel(const NeededSheet& sheet, Clock& clock, Container& layer, Point centre, int backgroundIndex)
    : sheet_(sheet), clock_(clock), layer_(layer), centre_(centre), backgroundIndex_(backgroundIndex) {
    const double radius = WHEEL_SIZE / 2 * DesignScale();
    spinnerSprite_->name = "wheel";
    spinnerSprite_->setPivot(radius, radius);
    spinnerSprite_->setPlace(centre.x, centre.y);
    layer.addChild(spinnerSprite_);
}

void Wheel::MakeNewRoleta(int level) {
    ClearSpinner();
    FrogXmlCreator creator(DesignScale());
    creator.MergeXmlObjects(backgroundIndex_, level);
    creator.MakeSpinnerXml(*spinnerSprite_, sheet_);
    level_ = level;
    currentInsectsNumber_ = creator.GetCurrentInsectsNumber();
    spinnerSprite_->setRotation(0);
    PlayRoletaClockDirection(true);
}

void Wheel::ClearSpinner() {
    loaded_.end();
    spinnerSprite_->removeChildren();
}

bool Wheel::hasHazards() const {
    return std::ranges::any_of(spinnerSprite_->children(),
                               [](const DisplayPtr& item) { return IsHazard(*item); });
}

void Wheel::PlayRoletaClockDirection(bool clockwise, bool slowingDown) {
    clockwise_ = clockwise;
    const double turn = (clockwise ? 2 : -2) * std::numbers::pi, free = TURN_SECONDS - level_;
    const double held = free < HELD_TURN_SECONDS ? HELD_TURN_SECONDS : SLOWER_HELD_TURN_SECONDS;
    clock_.tween(turning_.anew(), *spinnerSprite_, slowingDown ? held : free)
        .rotation(spinnerSprite_->rotation() + turn)
        .repeat(0);
}

void Wheel::PlayRoleta() {
    if (Utils::RandomIndex(REVERSES_ONE_IN) == 0) PlayRoletaClockDirection(!clockwise_);
}

Wheel::Catch Wheel::TakeFirstIn(const Rect& area) {
    const std::vector<DisplayPtr> items = ItemsIn(area);
    for (const DisplayPtr& item : items) {
        if (!IsInsect(*item) && !IsHazard(*item)) continue;
        if (IsInsect(*item)) --currentInsectsNumber_;
        const Point place = item->boundsIn(layer_).centre();
        item->removeFromParent();
        return {true, item, place};
    }
    return {!items.empty(), nullptr, {}};
}

void Wheel::BlowHazardsIn(const Rect& area) {
    for (const DisplayPtr& item : ItemsIn(area)) {
        if (!IsHazard(*item)) continue;
        item->name.clear();  // harmless from now on
        item->setPivot(0, 0);
        item->setRotation(0);
        clock_.tween(loaded_, *item, BLOWN_SECONDS).y(StageHeight() + item->height()).then([item] {
            item->dispose();
        });
    }
}

std::vector<DisplayPtr> Wheel::ItemsIn(const Rect& area) const {
    std::vector<DisplayPtr> items;
    const std::vector<DisplayPtr>& drawn = spinnerSprite_->children();  // the wheel's own picture first
    for (std::size_t i = 1; i < drawn.size(); ++i)
        if (drawn[i]->boundsIn(layer_).overlaps(area)) items.push_back(drawn[i]);
    return items;
}

bool IsInsect(const DisplayObject& item) { return item.name.starts_with("insect_"); }

bool IsHazard(const DisplayObject& item) { return item.name.starts_with("hazard_"); }

}  // namespace game::frog
