#include "activities/dishes/HandWash.h"

#include <cmath>

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/corners/KeepInReach.h"
#include "activities/dishes/Layouts.h"
#include "framework/base/utils/Names.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game::dishes {

namespace {

constexpr double SINK_TOP = 656;  // design units
constexpr Point PROGRESS_BAR = {350, 50};
constexpr double HAND_REACH = 0.85;  // of the way to the tap
constexpr double HAND_LEVEL = 0.58;  // of the free height
constexpr double SPARKLE_SECONDS = 1, SPARKLE_SCALE = 0.5;
constexpr double HINT_MOVE_SECONDS = 0.7, HINT_PAUSE_SECONDS = 1.7;

ImagePtr AddPicture(Container& parent, const TexturePtr& texture, const std::string& name) {
    const ImagePtr image = Scaled(std::make_shared<Image>(texture));
    image->name = name;
    parent.addChild(image);
    return image;
}

}  // namespace

HandWash::HandWash(Play play, unsigned dishesToClean, double progressBarTop)
    : play_(std::move(play)), sink_(AddSink()), tap_(play_, sink_) {
    const NeededSheet& sheet = play_.kit.atlas;
    progressBar_ = std::make_shared<ProgressBar>(
        PROGRESS_BAR.x * DesignScale(), PROGRESS_BAR.y * DesignScale(), dishesToClean,
        sheet.texture("prog_bar_line"), sheet.texture("prog_bar_inner_line"),
        sheet.texture("prog_bar_out_line"));
    progressBar_->name = "progress_bar";
    progressBar_->setPlace((StageWidth() - progressBar_->width()) / 2, progressBarTop);
    play_.scene.addChild(progressBar_);
    StartPlaying(dishesToClean);
}

Rect HandWash::AddSink() {
    play_.scene.addChild(OverStage(play_.kit.sinkBackground.MakeImage()));
    play_.kit.sinkWall.Show(play_.clock, life_, play_.scene);
    const ImagePtr sink = play_.kit.atlas.MakeImage("sink_2");
    FitWidth(*sink, StageWidth());
    sink->setY(SINK_TOP * GameInfo::gloablGameInfo().scaleY());
    play_.scene.addChild(sink);
    return sink->bounds();
}

void HandWash::StartPlaying(unsigned dishesToClean) {
    const auto dirty = Utils::GetAlfaNumTexturesFromAtlas(*play_.kit.atlas.atlas(), "dirty_dishes");
    const auto clean = Utils::GetAlfaNumTexturesFromAtlas(*play_.kit.atlas.atlas(), "clean_dishes");
    for (unsigned number = 1; number <= dishesToClean; ++number) {
        const ContainerPtr sprite = NamedContainer("dish_" + std::to_string(number));
        AddPicture(*sprite, clean.at(number - 1), "clean");
        dishes_.push_back({number, sprite, AddPicture(*sprite, dirty.at(number - 1), "dirty")});
    }
    Utils::RandomizeArray(dishes_);
    PickDish();
}

// A dish comes

void HandWash::PickDish() {
    if (dishes_.empty()) return play_.startBubbles();
    now_ = {};
    now_.dish = dishes_.back();
    dishes_.pop_back();
    AddLeftHand();
    AddSponge();
    play_.clock.tween(life_, *now_.leftHand, Play::SLIDE_SECONDS).x(0).then([this] {
        spongeTracker_.StartTracking(now_.sponge);
    });
}

void HandWash::AddLeftHand() {
    const ImagePtr hand = now_.handImage = play_.kit.atlas.MakeImage("hand");
    FitWidth(*hand, HAND_REACH * tap_.left());
    const ContainerPtr dish = now_.dish.sprite;
    PutDishInLeftHand();
    const ContainerPtr soap = now_.soap = CreateBubblesSprite(now_.dish.number);
    soap->setPlace(dish->x() + std::abs(dish->width() - soap->width()) / 2,
                   dish->y() - soap->children().front()->y());

    const ContainerPtr arm = now_.leftHand = NamedContainer("left_hand");
    arm->addChild(hand);
    arm->addChild(dish);
    arm->addChild(soap);
    arm->setPlace(-arm->width(), HAND_LEVEL * (StageHeight() - arm->height()));
    play_.scene.addChild(arm);
}

void HandWash::PutDishInLeftHand() {
    CentreOn(*now_.dish.sprite, {now_.handImage->width(), now_.handImage->height() / 2});
}

ContainerPtr HandWash::CreateBubblesSprite(unsigned dishNumber) const {
    const ContainerPtr soap = NamedContainer("soap");
    soap->setAlpha(0);
    soap->touchable = false;
    const AssetsPositionerInfo layout(SoapLayout(dishNumber), DesignScale(), DesignScale());
    for (const std::string& slot : layout.OrderedPositionNames()) {
        const ImagePtr bubble = play_.kit.atlas.MakeImage("bubbles");
        layout.GetAssetPosition(slot)->Fit(*bubble);
        soap->addChild(bubble);
    }
    return soap;
}

// Scrubbing

void HandWash::AddSponge() {
    const ImagePtr sponge = now_.sponge = Scaled(play_.kit.atlas.MakeImage("spong"));
    Utils::AlignPivots(*sponge);
    sponge->setPlace(StageWidth() / 2, sink_.y + (sink_.height - sponge->height()) / 2);
    sponge->setScale(0);
    play_.scene.addChild(sponge);
    play_.clock.tween(life_, *sponge, Play::SLIDE_SECONDS).scale(DesignScale());
}

void HandWash::onStartDrag() {
    Image& sponge = *now_.sponge;
    const Point finger = spongeTracker_.TouchStartPoint();
    play_.layer.addChild(now_.sponge);
    sponge.setPlace(finger.x - sponge.width() / 4, finger.y - sponge.height() / 4);
}

void HandWash::onObjMove() {
    if (!now_.dish.sprite->boundsIn(play_.layer).overlaps(now_.sponge->bounds())) return;
    const double done = static_cast<double>(++now_.moves) / CLEANING_TIME;
    now_.soap->setAlpha(done);
    now_.dish.dirt->setAlpha(1 - done);
    if (now_.moves >= CLEANING_TIME) tap_.AddTapPointer();
    if (!std::exchange(isSqueaking_, true)) play_.kit.sponge.Play(life_, [this] { isSqueaking_ = false; });
}

void HandWash::onStopDrag() {
    if (now_.moves < CLEANING_TIME) return KeepInReach(*now_.sponge);
    spongeTracker_.StopTracking();
    now_.sponge->dispose();
    tap_.AwaitTouch([this] { OpenWaterClicked(); });
}

// Rinsing

void HandWash::OpenWaterClicked() {
    tap_.OpenWater([this] {
        now_.soap->setAlpha(1 - static_cast<double>(++now_.landings) / RINSING_DROPS);
        if (now_.landings == RINSING_DROPS) tap_.AwaitTouch([this] { CloseWaterClicked(); });
    });
}

void HandWash::CloseWaterClicked() {
    tap_.StopWaterDrops();
    AddTakeDishHand();
    ParticleAnimator& sparkle = play_.kit.cleanDishParticle;
    sparkle.Animate(play_.clock, now_.dish.sprite, SPARKLE_SECONDS, {.animateOnStage = true});
    if (sparkle.ParticleSystem()) sparkle.ParticleSystem()->setScale(SPARKLE_SCALE * DesignScale());
    play_.kit.cleanDish.Play();
}

// Handing over

void HandWash::AddTakeDishHand() {
    const ImagePtr hand = play_.kit.atlas.MakeImage("hand");
    hand->setScale(now_.handImage->scale());
    hand->setScaleX(-hand->scaleX());
    hand->setX(hand->width());
    const double width = std::max(now_.dish.sprite->width(), hand->width());  // wherever it lies on the hand
    now_.dropArea = std::make_shared<Quad>(width, hand->height(), 0);
    now_.dropArea->setAlpha(0);

    const ContainerPtr arm = now_.rightHand = NamedContainer("right_hand");
    arm->addChild(hand);
    arm->addChild(now_.dropArea);
    arm->setPlace(StageWidth(), now_.leftHand->y());
    play_.scene.addChild(arm);
    play_.clock.tween(life_, *arm, Play::SLIDE_SECONDS).x(StageWidth() - hand->width()).then([this] {
        if (now_.showHint) ShowHandOverHint();
    });
    now_.showHint = play_.tally.successDishes == 0;
    dishDragTracker_.StartTracking(now_.dish.sprite);
}

void HandWash::ShowHandOverHint() {
    const Point from = now_.dish.sprite->boundsIn(play_.layer).centre();
    const Point to = {now_.rightHand->x() + 0.3 * now_.handImage->width(), from.y};
    HintManager::ShowMoveHint(play_.hint, from, to, HINT_MOVE_SECONDS, HINT_PAUSE_SECONDS);
}

void HandWash::onDishStartDrag() {
    now_.showHint = false;
    play_.hint.Stop();
    now_.leftHand->addChild(now_.dish.sprite);
    play_.scene.addChild(now_.leftHand);
}

void HandWash::onDishStopDrag(const Touch* touch) {
    if (!play_.IsLetGo(touch)) return PutDishInLeftHand();
    dishDragTracker_.StopTracking();
    const ContainerPtr dish = now_.dish.sprite;
    const Rect area = now_.dropArea->boundsIn(play_.layer);
    play_.clock.removeTweens(*now_.rightHand);  // it may still be coming
    const Tween leaving = play_.clock.tween(life_, *now_.rightHand, Play::SLIDE_SECONDS);
    leaving.x(StageWidth() + dish->width() / 2);

    if (dish->boundsIn(play_.layer).overlaps(area)) {
        now_.rightHand->addChild(dish);
        CentreOn(*dish, {0, now_.handImage->height() / 2});
        leaving.then([this] { CleanDishSuccess(); });
        play_.tally.coins += play_.counter.flyRandomCoins({area.x, area.y});
        ++play_.tally.successDishes;
    } else {
        Utils::ChangeParent(dish, play_.scene);
        play_.Drop(life_, dish, [this](bool isLifeLeft) { CleanDishFailed(isLifeLeft); });
    }
    progressBar_->Increment();
    play_.clock.tween(life_, *now_.leftHand, Play::SLIDE_SECONDS).x(-now_.handImage->width());
}

void HandWash::CleanDishSuccess() {
    RemoveHands();
    PickDish();
}

void HandWash::CleanDishFailed(bool isLifeLeft) {
    RemoveHands();
    isLifeLeft ? PickDish() : play_.showResults(dishes_.empty());
}

void HandWash::RemoveHands() {
    now_.leftHand->dispose();
    now_.rightHand->dispose();
}

}  // namespace game::dishes
