#include "activities/car_obstacles/Street.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"

namespace game::car_obstacles {

namespace {

constexpr double LANE_CENTRES[NUM_LANES] = {105, 292.5, 477.5, 665};
constexpr double FINISH_WIDTH = 674, FINISH_HEIGHT = 93;
constexpr double ROADWORKS_SCALE = 0.9;
constexpr double CRASH_OVERLAP = 0.1, FINISH_OVERLAP = 0.3;  // of the car's area

double Across(double designUnits) { return designUnits * GameInfo::gloablGameInfo().scaleX(); }

}  // namespace

double LaneCentre(int lane) { return std::trunc(Across(LANE_CENTRES[lane])); }

Street::Street(const NeededSheet& sheet, const std::vector<Row>& rows,
               const std::function<void(Container&, int)>& decorate) {
    name = "street";
    touchable = false;
    for (int index = 0; index < NUM_BGs; ++index) {
        const auto sprite = std::make_shared<Container>();
        sprite->setY(-index * StageHeight());
        sprite->addChild(OverStage(sheet.MakeImage("act_car_bg")));
        decorate(*sprite, index);
        screens_.push_back({sprite, {}});
    }
    for (const Row& row : rows) AddRow(sheet, row);
    AddFinishLine(sheet);
    ScrollTo(0);
}

void Street::ScrollTo(double screens) {
    setY(screens * StageHeight());
    const int lowest = std::min(static_cast<int>(screens), NUM_BGs - 2);
    if (lowest == currBgIndex_ && childCount() > 0) return;
    currBgIndex_ = lowest;
    removeChildren();
    addChild(screens_[lowest].sprite);
    addChild(screens_[lowest + 1].sprite);
}

bool Street::IsFinishedBy(const Rect& car) const { return Overlap(*finishLine_, car) > FINISH_OVERLAP; }

bool Street::IsHitBy(const Rect& car) const {
    for (const int index : {currBgIndex_, currBgIndex_ + 1}) {
        for (const ImagePtr& blocker : screens_[index].blockers) {
            if (Overlap(*blocker, car) > CRASH_OVERLAP) return true;
        }
    }
    return false;
}

void Street::AddRow(const NeededSheet& sheet, const Row& row) {
    Screen& screen = screens_[row.screen];
    for (const Blocker& blocker : row.blockers) {
        const ImagePtr image =
            Scaled(sheet.MakeImage(blocker.picture), blocker.isParkedCar ? CAR_SCALE_RATIO : ROADWORKS_SCALE);
        image->setPlace(LaneCentre(blocker.lane) - image->width() / 2,
                        (1 - (row.height - blocker.jitter)) * StageHeight());
        screen.sprite->addChild(image);
        screen.blockers.push_back(image);
    }
}

void Street::AddFinishLine(const NeededSheet& sheet) {
    finishLine_ = sheet.MakeImage("finish_line");
    Resize(*finishLine_, Across(FINISH_WIDTH), Across(FINISH_HEIGHT));
    finishLine_->setPlace((StageWidth() - finishLine_->width()) / 2, StageHeight() - finishLine_->height());
    screens_[FINISH_SCREEN].sprite->addChild(finishLine_);
}

double Street::Overlap(const Image& item, const Rect& car) const {
    Rect place = item.bounds();
    place.y += item.parent()->y() + y();  // its screen may be off the stage
    const Rect common = place.common(car);
    return common.empty() ? 0 : common.width * common.height / (car.width * car.height);
}

}  // namespace game::car_obstacles
