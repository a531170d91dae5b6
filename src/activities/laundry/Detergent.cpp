/*
 * Runs the detergent step as a chain of callbacks. The bottle pulses until it is picked up; each
 * move then lifts the cap away and tests whether the bottle is over the drawer. A hit leads to
 * Pour, whose liquid clip ends in PutBack and Fill, and the filling clip ends in onFilled_.
 * Letting go earlier also leads to PutBack, followed by a new call for attention, so PutBack has
 * to restore everything a drag can change.
 */
#include "activities/laundry/Detergent.h"

#include "activities/common/Placing.h"
#include "activities/laundry/Rules.h"
#include "framework/stage/display/Display.h"

namespace game::laundry {

namespace {

constexpr const char* DRAWER = "box_1";
constexpr double DRAWER_FPS = 12, LIQUID_FPS = 6;
constexpr double PULSE_SCALE = 1.025, PULSE_SECONDS = 0.3;
constexpr double POURING_SHARE = 0.1;  // of the bottle, over the drawer
constexpr double POURING_DEGREES = 300;
constexpr Point COVER_GONE = {-10, -10};

}  // namespace

Detergent::Detergent(const Household& house, const Layout& shelf, const Layout& machine, Kind kind,
                     std::function<void()> onFilled)
    : Phase(house),
      machine_(machine),
      kind_(kind),
      onFilled_(std::move(onFilled)),
      bottle_(shelf[KindName(kind) + "_detergent_open"]),
      cover_(shelf[KindName(kind) + "_detergent_cover"]),
      bottlePlace_{bottle_->x(), bottle_->y()},
      coverPlace_{cover_->x(), cover_->y()},
      drawer_(machine.sheet().textures("box")),
      detergentTracker_([this] { DetergentStartDrag(); }, [this] { DetergentStopDrag(); },
                        house.orGiveUp([this] { DetergentMoveDrag(); })) {
    sprite_->addChild(detergent_);
    // PutBack also does the first assembly: it puts bottle and cap into the container before the
    // pivot is aligned.
    PutBack();
    Utils::AlignPivots(*detergent_);
    detergentTracker_.StartTracking(bottle_);
    Call();
}

void Detergent::ShowDetergentHint() const {
    const Rect drawer = machine_.PlaceOf(DRAWER);
    // The hand aims a quarter of the way down the drawer: with its top at 400 and a height of 80,
    // at 420.
    house_.ShowMoveHint(house_.Below(bottle_->bounds().centre()),
                        house_.Below({drawer.centre().x, drawer.y + drawer.height / 4}),
                        kind_ == Kind::white ? 1.2 : 0.8, 3);
}

void Detergent::Call() {
    ShowDetergentHint();
    house_.clock.tween(detergentTween_.anew(), *detergent_, PULSE_SECONDS)
        .scale(PULSE_SCALE)
        .repeat(0)
        .reverse();
}

void Detergent::DetergentStartDrag() {
    house_.StopHandHint();
    detergentTween_.end();
    // The pulse may have been stopped halfway, which would leave the bottle slightly enlarged.
    detergent_->setScale(1);
    drawerMovie_ = PlayInDrawer(drawer_, DRAWER_FPS);
    drawerMovie_->name = "drawer";
    // Adding order is drawing order: the opening drawer lies lowest, then the bottle, then the
    // container, which now holds only the cap.
    sprite_->addChild(bottle_);
    sprite_->addChild(detergent_);  // the cap stays over the neck
}

void Detergent::DetergentMoveDrag() {
    // Moves come many times per drag. The busy test keeps the flight from restarting, and the
    // hidden cap keeps it from running again afterwards.
    if (cover_->visible() && !uncovering_.busy()) TweenCover();
    if (IsCovered(bottle_->bounds(), drawerMovie_->bounds(), POURING_SHARE)) Pour();
}

void Detergent::DetergentStopDrag() {
    PutBack();
    Call();
}

void Detergent::TweenCover() {
    house_.clock.tween(uncovering_, *cover_, 1).x(COVER_GONE.x).y(COVER_GONE.y).then([this] {
        cover_->setVisible(false);
    });
}

void Detergent::Pour() {
    // Ends the drag first, so that no later move can start a second pour.
    detergentTracker_.StopTracking();
    bottle_->setRotation(Utils::deg2rad(POURING_DEGREES));
    const Rect drawer = drawerMovie_->bounds();
    const ClipPtr liquidMovie = Scaled(machine_.sheet().MakeClip(KindName(kind_) + "_liquid", LIQUID_FPS));
    liquidMovie->setLoop(false);
    liquidMovie->setPlace(drawer.x, drawer.y - bottle_->height() / 2);
    bottle_->setPlace(liquidMovie->bounds().right(), liquidMovie->y());
    // The mask cuts the liquid off a third of the drawer's width below the drawer's top. With the
    // drawer at y 400 and 90 wide, and the liquid starting at 350, the depth is 80. The division
    // turns it into the scaled clip's own units.
    const double depth = drawer.y + drawer.width / 3 - liquidMovie->y();
    liquidMovie->setMask(std::make_shared<Quad>(drawer.width / DesignScale(), depth / DesignScale(), 0));
    sprite_->addChild(liquidMovie);
    house_.clock.add(life(), *liquidMovie);
    house_.sounds["liquid"].Play();
    liquidMovie->lastFrameShown.listen(life(), house_.orGiveUp([this](Clip& poured) {
        poured.dispose();
        PutBack();
        Fill();
    }));
}

void Detergent::PutBack() {
    // A cap still in flight would otherwise go on moving after it has been put back.
    uncovering_.end();
    detergent_->addChild(bottle_);
    detergent_->addChild(cover_);
    bottle_->setRotation(0);
    bottle_->setPlace(bottlePlace_.x, bottlePlace_.y);
    cover_->setPlace(coverPlace_.x, coverPlace_.y);
    cover_->setVisible(true);
    // Null on the constructor's call, when no drag has opened the drawer yet.
    if (drawerMovie_) drawerMovie_->dispose();
}

void Detergent::Fill() {
    std::vector<std::string> names = machine_.Names(KindName(kind_) + "_");
    // The names come in text order and are played that way, so numbers in them need equal length:
    // "_10" would sort before "_2".
    std::ranges::sort(names);
    std::vector<TexturePtr> frames;
    for (const std::string& name : names)
        if (name.find("liquid") == std::string::npos) frames.push_back(machine_.sheet().texture(name));
    PlayInDrawer(frames, LIQUID_FPS)->lastFrameShown.listen(life(), [this](Clip& full) {
        full.dispose();
        onFilled_();
    });
}

ClipPtr Detergent::PlayInDrawer(const std::vector<TexturePtr>& frames, double framesPerSecond) {
    const ClipPtr clip = machine_.MakeClip(DRAWER, frames, framesPerSecond);
    sprite_->addChild(clip);
    house_.clock.add(life(), *clip);
    return clip;
}

}  // namespace game::laundry
