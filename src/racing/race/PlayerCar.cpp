#include "racing/race/PlayerCar.h"

#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double PLACE = 0.8;  // of the stage height, while it drives
constexpr double DRIVE_IN_SECONDS = 1;
constexpr double SWITCH_SECONDS = 0.3;
constexpr double TILT_SECONDS = 0.05, TILTED_SECONDS = 0.2, TILT_DEGREES = 5;

double StageHeight() { return GameInfo::gloablGameInfo().stage().stageHeight(); }

}  // namespace

void PlayerCar::Make(const TexturePtr& vehicle, std::vector<double> lanes) {
    if (lanes.size() < 2) throw Error("A road needs two lanes: routes_x_cord");
    lanes_ = std::move(lanes);
    vehicle_ = std::make_shared<Image>(vehicle);
    holder_ = std::make_shared<Container>();
    holder_->name = "car";
    holder_->touchable = false;
    holder_->addChild(vehicle_);
    holder_->setPivot(vehicle_->width() / 2, vehicle_->height() / 2);
    holder_->setScale(GameInfo::gloablGameInfo().scale());
}

void PlayerCar::Wait(Container& layer) {
    Stop();
    lane_ = 0;
    holder_->addChild(vehicle_);  // the last race's layer was taken apart
    holder_->setRotation(0);
    holder_->setPlace(lanes_[lane_], StageHeight() - holder_->height());
    layer.addChild(holder_);
}

void PlayerCar::DriveIn(std::function<void()> onMoved, std::function<void()> onEntered) {
    holder_->setY(StageHeight());
    displayClock_.tween(race_, *holder_, DRIVE_IN_SECONDS)
        .y(PLACE * StageHeight())
        .each(std::move(onMoved))
        .then(std::move(onEntered));
}

void PlayerCar::SwitchLane() {
    if (moving_.busy()) return;
    lane_ = 1 - lane_;
    Steer();
}

void PlayerCar::FinishSwitch() {
    if (holder_->x() != lanes_[lane_]) Steer();
}

void PlayerCar::Steer() {
    const double angle = Utils::deg2rad(lanes_[lane_] > holder_->x() ? TILT_DEGREES : -TILT_DEGREES);
    holder_->setRotation(0);
    gameClock_.tween(tilting_.anew(), *holder_, TILT_SECONDS)
        .rotation(angle)
        .repeat(2, TILTED_SECONDS)
        .reverse();
    gameClock_.tween(moving_.anew(), *holder_, SWITCH_SECONDS).x(lanes_[lane_]);
}

void PlayerCar::ShowOnTop() {
    Container& layer = *holder_->parent();
    depth_ = layer.indexOf(*holder_);
    layer.addChild(holder_);
}

void PlayerCar::ShowInItsPlace() { holder_->parent()->addChildAt(holder_, depth_); }

void PlayerCar::DriveOff(double seconds, std::function<void()> onGone) {
    displayClock_.tween(race_, *holder_, seconds).y(holder_->y() - StageHeight()).then(std::move(onGone));
}

void PlayerCar::Stop() { race_.end(); }

}  // namespace game
