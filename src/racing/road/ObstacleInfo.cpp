/*
 * Works out when an item on the road will meet the player, leave him and leave the screen, and
 * moves the item to match. Init picks a speed and a start above the screen; UpdateTimers turns an
 * exit time and the present bounds into speed and timers. AdvanceTime then takes the delta from
 * the timers and moves the item by the same time, so the two stay in step. Whoever shifts the
 * item, as Init and Clone do, has to shift the timers by Delay as well.
 */
#include "racing/road/ObstacleInfo.h"

#include <algorithm>
#include <cmath>

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr double MIN_SCREEN_EXIT_ETA = 0.5;  // as on the fastest road
constexpr double VEHICLE_DELAY = 0.2;        // after all else has left; the dice add up to a second
constexpr double PLAYER_MARGIN = 0.3;        // above and below him, in his heights

}  // namespace

void ObstacleInfo::Init(const ImagePtr& obs, const DisplayPtr& player, const ObstacleInfo* lastToLeave,
                        double bgStageCompleteTimeSec, unsigned obsType, int route) {
    obsObject_ = obs;
    player_ = player;
    obsType_ = obsType;
    route_ = route;
    const double height = obs->height();
    obs->setY(-height / 2);

    double seconds = bgStageCompleteTimeSec;  // for one stage height
    if (obsType == ObstacleTypes::VEHICLE) {
        // A vehicle keeps behind the last one to leave: if that one needs 3 seconds and the road
        // 2, the sum starts at 3.2.
        const double lastExit = lastToLeave ? lastToLeave->ScreenExitETA() : 0;
        seconds =
            std::max({MIN_SCREEN_EXIT_ETA, seconds, lastExit}) + VEHICLE_DELAY + Loop::current().random();
    }
    // The item travels its own height further than the stage: 2 seconds for 800 pixels become 2.5
    // for 1000, which is still the road's 400 a second.
    UpdateTimers(seconds * (StageHeight() + height) / StageHeight());

    if (!validObstacle_ || !lastToLeave || !(obsType & ObstacleTypes::BLOCKERS)) return;
    // A blocker must not reach the player before the last one has left him: 2 seconds against 2.5
    // is 0.5 too early, so at 400 pixels a second it starts 200 higher.
    const double tooEarly = lastToLeave->PlayerAreaExitDelta() - playerAreaEntranceDelta_;
    if (tooEarly <= 0) return;
    obs->setY(obs->y() - tooEarly * speed_);
    Delay(tooEarly);
}

void ObstacleInfo::UpdateTimers(double newScreenExitETA) {
    // A time of 0 marks the item invalid and would be a divisor below; the old timers stay.
    validObstacle_ = newScreenExitETA != 0;
    if (!validObstacle_) return;
    const Rect item = obsObject_->bounds(), player = player_->bounds();
    const double margin = PLAYER_MARGIN * player.height;
    screenExitETA_ = newScreenExitETA;
    speed_ = (StageHeight() - item.y) / newScreenExitETA;
    playerAreaEntranceDelta_ = (player.y - item.bottom() - margin) / speed_;
    playerAreaEntranceNoMarginDelta_ = (player.y - obsObject_->y()) / speed_;
    playerAreaExitDelta_ = (player.bottom() - item.y + margin) / speed_;
    obsFullyVisibleDelta_ = std::max(item.height, -item.y) / speed_;
}

void ObstacleInfo::Delay(double seconds) {
    for (double* timer : {&playerAreaEntranceDelta_, &playerAreaEntranceNoMarginDelta_, &playerAreaExitDelta_,
                          &obsFullyVisibleDelta_, &screenExitETA_})
        *timer += seconds;
}

bool ObstacleInfo::AdvanceTime(double delta) {
    Delay(-delta);
    obsObject_->setY(obsObject_->y() + speed_ * delta);
    Container* layer = player_->parent();
    // Joins the layer when it comes near the screen; before that it moves without a parent.
    if (layer && !obsObject_->parent() && obsObject_->y() > -obsObject_->height())
        layer->addChildAt(obsObject_, layer->indexOf(*player_) + 1);
    return screenExitETA_ < 0;
}

ObstacleInfo& ObstacleInfo::Clone(ObstacleInfo& newObsInfo, const ImagePtr& obj) const {
    const double distance = 1.5 * obsObject_->height();
    newObsInfo = *this;
    newObsInfo.obsObject_ = obj;
    obj->setPlace(obsObject_->x(), obsObject_->y() - distance);
    // At a height of 200 and 400 pixels a second the copy is 300 pixels, so 0.75 seconds, behind.
    newObsInfo.Delay(distance / speed_);
    return newObsInfo;
}

void ObstacleInfo::Animate(Scope& scope, Clock& gameJuggler, std::function<void(const ImagePtr&)> onComplete,
                           const DisplayPtr& warningImage) const {
    if (!obsObject_) return;
    Stage& stage = GameInfo::gloablGameInfo().stage();
    DisplayObject& item = *obsObject_;
    stage.addChild(obsObject_);
    const double end = StageHeight() + item.pivotY() * GameInfo::gloablGameInfo().scale();
    const Tween way = gameJuggler.tween(scope, item, screenExitETA_).y(end);
    way.then([item = obsObject_, onComplete = std::move(onComplete)] { onComplete(item); });
    if (obsType_ != ObstacleTypes::ROCKET) return;

    const bool fromRight = route_ == 0;
    const double left = -item.width() / 2, right = stage.stageWidth() + item.width() / 2;
    item.setX(fromRight ? right : left);
    way.x(fromRight ? left : right);
    // The absolute value lets a picture be used again: its former mirroring does not count.
    for (DisplayObject* picture : {&item, warningImage.get()})
        picture->setScaleX(std::abs(picture->scaleX()) * (fromRight ? 1 : -1));
    const double width = warningImage->width();
    warningImage->setPlace(fromRight ? stage.stageWidth() - width : width, item.bounds().y);
    stage.addChild(warningImage);
    gameJuggler.removeTweens(*warningImage);
    gameJuggler.tween(scope, *warningImage, screenExitETA_).y(StageHeight());
}

}  // namespace game
