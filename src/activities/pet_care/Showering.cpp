/*
 * Runs the shower: the finger's moves shift the head of a skeleton figure, the hose is stretched
 * after it, and the water's source follows the nozzle. Moves over the pet advance rinse_, which
 * fades the bubbles and the mud and fills the bar. When it is done the water closes and the drops
 * appear, but the step ends when the finger lets go. A release before that just brings the head
 * back into reach.
 */
#include "activities/pet_care/Showering.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "activities/common/corners/KeepInReach.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game::pet_care {

namespace {

constexpr std::string_view HEAD_PREFIX = "selection_";
constexpr Point NOZZLE{48, 57};  // in the head's picture
constexpr double DRIP_SECONDS = 1.5;

/// Where water vanishes into a tub, in the units of its picture.
Rect OpeningOf(const std::string& tub) {
    if (tub == "bathtub_12") return {155, 131, 285, 0};
    return {0, Bath::WATER_LINE, Bath::TUB_WIDTH, 0};
}

Point Joint(const Skeleton& figure, const char* bone) { return figure.boneMatrix(bone) * Point{}; }

double Distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

Showering::Showering(Bath& bath)
    : BathStep(bath, {.prefix = HEAD_PREFIX.data(), .columns = 4, .alignLeft = false, .clickHint = false}),
      shower_(Scaled(bath.play.host.kit.figures.GetAnimation("shower", true))),
      head_(shower_->GetDisplay("head")),
      drag_(
          nullptr, [this] { LetGo(); },
          [this](const DisplayPtr&, DragDropTracker&, const Touch* touch) { OnShowerMove(*touch); }) {
    const Rect opening = bath.tub->matrix().bounds(OpeningOf(bath.tub->name));
    // Water is hidden within this quad, which goes from the tub's opening down to the stage's
    // bottom: an opening at 900 on a stage 1280 high makes it 380 high.
    const auto inTub = std::make_shared<Quad>(opening.width, StageHeight() - opening.y, 0);
    inTub->setPlace(opening.x, opening.y);
    water_->setMask(inTub, true);
    shower_->setPlace(StageWidth(), bath.pet->y());  // its hose comes out of the stage's edge
    shower_->GetDisplay("hose")->touchable = false;
    for (const DisplayPtr& part : std::vector<DisplayPtr>{shower_, water_}) {
        // Both go in right above the pet, so the water, put in second, lies between the pet and
        // the shower.
        bath.scene.addChildAt(part, bath.scene.indexOf(*bath.pet) + 1);
        Own(part);
    }

    head_->name = "shower_head";
    // UpdateShower moves the head through the skeleton, within its limits and with the hose, so
    // the tracker must not move it too.
    drag_.DisableLocationUpdate = true;
    drag_.StartTracking(head_);
    UpdateShower({});
    OpenWater("blue");
    bath.pet->Repeat("dirty_idle");
}

// Water

void Showering::Selected(const Image& item) {
    if (rinse_.done()) return;
    // "selection_blue" gives "blue". Without a texture for the colour the head keeps its picture,
    // but the water is still opened anew.
    const std::string colour = item.name.substr(HEAD_PREFIX.size());
    if (const TexturePtr texture = bath_.play.images().FindTexture("shower_" + colour))
        head_->setTexture(texture);
    OpenWater(colour);
}

void Showering::OpenWater(const std::string& colour) {
    CloseWater();
    const GamePlay::Host& host = bath_.play.host;
    emitter_ = host.kit.particles.AnimateParticle(host.clock, head_, ParticleAnimator::FOREVER, colour);
    if (!emitter_) return;
    water_->addChild(emitter_);
    FollowHead();
}

void Showering::CloseWater() {
    if (!emitter_) return;
    emitter_->stop();
    emitter_->clear();
    // emitter_ is emptied here, so a later FollowHead or CloseWater finds none and does nothing.
    std::exchange(emitter_, nullptr)->removeFromParent();
}

/// Only the source moves: what has left it falls on its own way.
void Showering::FollowHead() {
    if (!emitter_) return;
    const Point source = head_->matrixTo(*emitter_) * NOZZLE;
    emitter_->emitterX = source.x;
    emitter_->emitterY = source.y;
}

// The head

/// Moves the head, within the upper half of the stage, and stretches the hose to it.
void Showering::UpdateShower(Point by) {
    const Rect head = head_->boundsIn(bath_.scene);
    const double x = std::clamp(head.x + by.x, 0.0, StageWidth() - head.width);
    const double y = std::clamp(head.y + by.y, 0.0, StageHeight() / 2 - head.height / 3);
    Pose moved = shower_->offset("head");
    // The move is in the scene's units and the offset in the figure's: at a scale of 0.5 a move of
    // 10 adds 20. Just the part that the limits let through is added, so the head stops at the
    // edge.
    moved.x += (x - head.x) / shower_->scale();
    moved.y += (y - head.y) / shower_->scale();
    shower_->setOffset("head", moved);

    // Read after the head has its new offset, so that the hose reaches to where the grip is now. A
    // hose 200 long with its grip 300 away is scaled by 1.5.
    const Point grip = Joint(*shower_, "grip");
    const double length = shower_->GetDisplay("hose")->width();
    shower_->aim("hose", grip);
    shower_->setOffset("hose", {.scaleX = Distance(Joint(*shower_, "hose"), grip) / length});
}

void Showering::OnShowerMove(const Touch& touch) {
    UpdateShower({touch.global.x - touch.previous.x, touch.global.y - touch.previous.y});
    if (rinse_.done()) return;
    FollowHead();
    Pet& pet = *bath_.pet;
    const double left = head_->boundsIn(bath_.scene).x;
    // The head's left edge decides, whatever its height: over a pet from 100 to 500 it rinses at
    // 101, but not at 100.
    if (left <= pet.bounds().x || left >= pet.bounds().right()) return;

    rinse_.Move();
    PlayToolSound(bath_.play.host.kit.sounds.shower);
    pet.React(Loop::current().random() < 0.5 ? "dirty_shock" : "dirty_satisfied", "dirty_idle");
    // min keeps what is already fainter: with 0.6 left, a bubble at 0.3 stays as it is and one at
    // 1 goes down to 0.6.
    for (const auto& parts : {pet.Bubbles(), pet.Mud()})
        for (const ImagePtr& part : parts) part->setAlpha(std::min(part->alpha(), rinse_.left()));
    bath_.bar->setValue(rinse_.progress());
    if (!rinse_.done()) return;
    pet.Repeat("clean_idle");
    CloseWater();
    AddWaterToAnimal();
}

void Showering::LetGo() {
    if (!rinse_.done()) return UpdateShower(WayIntoReach(head_->boundsIn(bath_.scene)));
    shower_->removeFromParent();
    SlideStripAway([this] { Done(); });
}

// Drops

/// First the drops that stay in their places, then a falling copy of each.
void Showering::AddWaterToAnimal() {
    const GamePlay::Host& host = bath_.play.host;
    const AssetsPositionerInfo layout(Required(host.kit.xml, bath_.pet->name + "_drops_positioner"), 1, 1);
    // The drops and their tweens are kept by the bath and not by this step, so they can go on
    // after it.
    bath_.drops = std::make_shared<Container>();
    bath_.drops->name = "drops";
    bath_.pet->addChild(bath_.drops);

    const double ground = bath_.pet->toOwn({0, bath_.WaterLine()}).y;
    for (const bool falls : {false, true}) {
        for (const std::string& place : layout.OrderedPositionNames()) {
            const ImagePtr drop = bath_.play.images().getImage("drop");
            layout.GetAssetPosition(place)->dim.InitDisplayObjectDims(*drop);
            bath_.drops->addChild(drop);
            const Tween drip =
                host.clock.tween(bath_.dripping, *drop, DRIP_SECONDS).repeat(0, Loop::current().random());
            falls ? drip.y(ground).alpha(0) : drip.alpha(0.3);
        }
    }
}

}  // namespace game::pet_care
