#include "activities/doctor/Cleaning.h"

#include "activities/common/Chance.h"
#include "activities/doctor/Tool.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::doctor {

namespace {

constexpr const char *BLOOD_PTREFIX = "blood", *GERM_PREFIX = "germ_";
constexpr double VANISH_SECONDS = 1;
constexpr double NO_WAY_BACK = 0.7;  // of the vanishing

// In wound units.
constexpr Point BLOOD_POS[] = {{105, 205}, {175, 170}, {217, 150}, {280, 95},
                               {88, 160},  {151, 108}, {225, 72}};
constexpr std::size_t BLOOD_UP_START_INDEX = 4;  // these stand on their points, the others hang from them
constexpr double BLOOD_SCALE = 0.4;
constexpr std::size_t NUM_GERMS = 4;
constexpr Rect GERM_BOXES[NUM_GERMS] = {
    {108, 156, 30, 30}, {150, 125, 35, 35}, {200, 105, 35, 35}, {250, 80, 30, 30}};

constexpr std::size_t GERM_KINDS = 3;
constexpr double SPIN_SECONDS = 1.5, SPIN_REST = 0.55, LATEST_FIRST_SPIN = 5;

}  // namespace

Cleaning::Cleaning(Clock& clock, const Hand& hand, const std::vector<ImagePtr>& items, Property vanishing,
                   std::function<void()> onClean)
    : clock_(clock), vanishing_(vanishing), onClean_(std::move(onClean)) {
    for (const ImagePtr& image : items) items_.push_back({image, hand.OnScreen(*image), std::nullopt});
}

void Cleaning::Work(const Rect& workingEnd) {
    for (Item& item : items_) {
        if (IsHit(workingEnd, item.rect))
            item.going ? item.going->resume() : Vanish(item);
        else if (item.going && item.going->progress() < NO_WAY_BACK)
            item.going->pause();
    }
}

void Cleaning::Vanish(Item& item) {
    item.going = clock_.tween(life_, *item.image, VANISH_SECONDS).to(vanishing_, 0);
    item.going->then([this, image = item.image] {
        clock_.removeTweens(*image);
        image->dispose();
        if (++gone_ == items_.size()) onClean_();
    });
}

std::vector<ImagePtr> AddBloodSpots(const Hand& hand) {
    std::vector<ImagePtr> spots;
    for (const Point& point : BLOOD_POS) {
        const ImagePtr spot = hand.Put(BLOOD_PTREFIX, point, BLOOD_SCALE * Between(0.8, 1.2));
        if (spots.size() >= BLOOD_UP_START_INDEX) spot->setY(spot->y() - spot->height());
        spots.push_back(spot);
    }
    return spots;
}

std::vector<ImagePtr> AddGerms(const Hand& hand, Clock& clock, Scope& scope) {
    std::vector<ImagePtr> germs;
    std::size_t kind = Utils::RandomIndex(GERM_KINDS);
    for (const Rect& box : GERM_BOXES) {
        germs.push_back(hand.Fit(GERM_PREFIX + std::to_string(1 + kind++ % GERM_KINDS) + "_1", box));
        clock.tween(scope, *germs.back(), SPIN_SECONDS)
            .rotation(Utils::deg2rad(360))
            .delay(Between(0, LATEST_FIRST_SPIN))
            .repeat(0, SPIN_REST);
    }
    return germs;
}

}  // namespace game::doctor
