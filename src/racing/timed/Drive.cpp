#include "racing/timed/Drive.h"

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "racing/GameScore.h"

namespace game::timed {

namespace {

constexpr double LANES[] = {290, 477}, ROAD_LEFT = 208;  // design units
constexpr double TURN_SECONDS = 0.3, TILT_SECONDS = 0.05, TILT_DEGREES = 5;
constexpr double REACH = 0.95;  // of their sizes: two that only graze don't meet

double Across(double designX) { return designX * GameInfo::gloablGameInfo().scaleX(); }
double Lane(int lane) { return Across(LANES[lane]); }
double Dice() { return Loop::current().random(); }
bool HasLeft(const DisplayObject& object) { return object.bounds().y > StageHeight(); }

/// Named by their numbers, from 1 on.
std::vector<ImagePtr> Toys(const std::vector<TexturePtr>& textures, const std::string& name) {
    std::vector<ImagePtr> toys;
    for (const TexturePtr& texture : textures) {
        toys.push_back(std::make_shared<Image>(texture));
        toys.back()->name = name + std::to_string(toys.size());
        MakeToy(*toys.back());
    }
    return toys;
}

}  // namespace

void MakeToy(DisplayObject& object) {
    Utils::AlignPivots(object);
    object.setScale(DesignScale());
}

Drive::Drive(Container& layer, const NeededSheet& sheet, const ToySounds& sounds, const Background& road)
    : layer_(layer),
      sounds_(sounds),
      road_(road),
      cars_(Toys(sheet.textures("car_", 2), "")),
      obstacles_(Toys(sheet.atlas()->textures("obs_"), "obs_")),
      coin_(sheet.MakeImage("coin_anim_1")),
      finishLine_(sheet.MakeImage("finish_line")) {
    MakeToy(*coin_);
    TakeSelectedCar();
    car()->setPlace(Lane(0), StageHeight() - car()->height());
}

// The child's car

void Drive::TakeSelectedCar() {
    const ImagePtr old = car();
    const unsigned selected = GameScore::Instance().SelectedCar();
    selected_ = selected < cars_.size() ? selected : 0;
    old->removeFromParent();
    car()->setPlace(old->x(), old->y());
    layer_.addChild(car());
}

void Drive::Start() {
    layer_.addChild(car());
    car()->setY(StageHeight());
    clock_.tween(life_, *car(), 1).y(0.8 * StageHeight());
    clock_.call(life_, 1, [this] { ReleaseNewElement(); });
    clock_.call(life_, 4 * Dice(), [this] { ReleaseCoin(); });
}

void Drive::Turn() {
    const bool isLeft = car()->x() == Lane(0);
    if (!isLeft && car()->x() != Lane(1)) return;
    clock_.tween(life_, *car(), TURN_SECONDS).x(Lane(isLeft ? 1 : 0));
    clock_.tween(life_, *car(), TILT_SECONDS).rotation(Utils::deg2rad(isLeft ? TILT_DEGREES : -TILT_DEGREES));
    clock_.tween(life_, *car(), TILT_SECONDS).rotation(0).delay(TURN_SECONDS - TILT_SECONDS);
}

// A frame

Drive::Outcome Drive::Advance(double seconds) {
    clock_.advance(seconds);
    if (CheckCollision(blocker_)) return Outcome::crashed;
    if (CheckCollision(coin_)) {
        coin_->setVisible(false);  // it drifts on, and brings the next one when it has left
        coinCollected.tell(Point{coin_->x(), coin_->y()});
    }
    Recycle();
    for (const ImagePtr& lying : {blockerDrives_ ? nullptr : blocker_, coin_, finishLine_})
        if (lying && lying->parent()) lying->setY(lying->y() + road_.DyChangePerFrame());
    const bool isThere = finishLine_->parent() && car()->y() <= finishLine_->bounds().bottom();
    return isThere ? Outcome::finished : Outcome::goesOn;
}

bool Drive::CheckCollision(const ImagePtr& object) const {
    if (!object || !object->parent() || !object->visible()) return false;
    const double across = std::abs(object->x() - car()->x()), along = std::abs(object->y() - car()->y());
    if (across == Lane(1) - Lane(0)) return false;  // each on its own lane, however wide they are
    const Rect own = car()->ownBounds(), other = object->ownBounds();
    const double reach = REACH * car()->scale() / 2;
    return across < reach * (own.width + other.width) && along < reach * (own.height + other.height);
}

void Drive::Recycle() {
    if (blocker_ && !blockerDrives_ && HasLeft(*blocker_)) ClearBlocker();
    if (coin_->parent() && HasLeft(*coin_)) {
        coin_->removeFromParent();
        ReleaseCoin();
    }
}

// What comes from above

void Drive::ClearBlocker() {
    std::exchange(blocker_, nullptr)->removeFromParent();
    ReleaseNewElement();
}

void Drive::ReleaseNewElement() {
    if (finishLine_->parent()) return;
    blockerDrives_ = Dice() < 0.5 || obstacles_.empty();
    blockerDrives_ ? ReleaseNewCar() : ReleaseObstacle();
    layer_.addChild(blocker_);
}

void Drive::ReleaseObstacle() {
    blocker_ = obstacles_[Utils::RandomIndex(obstacles_.size())];
    Place(blocker_, 2);
}

void Drive::ReleaseNewCar() {
    auto other = static_cast<unsigned>(Utils::RandomIndex(cars_.size() - 1));
    if (other >= selected_) ++other;
    blocker_ = cars_[other];
    Place(blocker_, 0.5);
    if (const double who = Dice(); who > 0.2) sounds_.Honk(who > 0.5 ? other : selected_, clock_, life_);

    // It comes down at less than half the road's speed: the child overtakes it.
    const double end = StageHeight() + blocker_->height() / 2;
    const double pages = (end - blocker_->y()) / StageHeight();
    const double seconds =
        (2 + 0.4 * Dice()) * pages * GameScore::Instance().TotalTimeToCompleteStageHeight();
    clock_.tween(life_, *blocker_, seconds).y(end).then([this] { ClearBlocker(); });
}

void Drive::ReleaseCoin() {
    if (finishLine_->parent()) return;
    coin_->setVisible(true);
    Place(coin_, 2);
    AddBelowCar(coin_);
}

/// Behind the one before it, if that has not come into view yet.
void Drive::Place(const ImagePtr& object, double heightsAbove) {
    double y = -heightsAbove * object->height();
    if (lastReleased_ && lastReleased_->y() < 0) y += lastReleased_->y() - lastReleased_->height();
    object->setPlace(Lane(Dice() > 0.5 ? 0 : 1), y);
    lastReleased_ = object;
}

void Drive::ShowFinishLine() {
    finishLine_->setScaleX(Across(1));
    finishLine_->setPlace(Across(ROAD_LEFT), -finishLine_->height());
    AddBelowCar(finishLine_);
}

void Drive::AddBelowCar(const DisplayPtr& object) { layer_.addChildAt(object, layer_.indexOf(*car())); }

}  // namespace game::timed
