/*
 * Builds the bathroom around the pet and leads it through the four steps in STEPS. Start fills the
 * shared Bath, lays out room, tub and pet, and begins the first step. A finished step calls
 * offerGo, which shows the go button; its tap begins the next step or, after the last, saves the
 * time of the wash and sends the pet on to be dressed. Steps hold a reference to the Bath, so it
 * must be filled before the first and outlive the last.
 */
#include "activities/pet_care/BathScene.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/pet_care/AnimalStatusManager.h"
#include "activities/pet_care/Drying.h"
#include "activities/pet_care/Showering.h"
#include "activities/pet_care/Soaping.h"
#include "activities/pet_care/TubChoice.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game::pet_care {

namespace {

constexpr const char* EVENT = "animal_washer_bath";
constexpr double DRAWER_TOP = 0.515625, SHELF_X = 0.015;  // of the stage
constexpr double WALL_LIFT = 80, GO_SIZE = 140;           // design units; the lift clears the pet's ears
constexpr double TUB_FLOOR = 365, SEEN_UNDER_WATER = 25;  // in a tub's picture

template <class Step>
std::unique_ptr<BathStep> Make(Bath& bath) {
    return std::make_unique<Step>(bath);
}

constexpr struct {
    const char* id;  // in reports
    std::unique_ptr<BathStep> (*make)(Bath&);
} STEPS[] = {
    {"bathtub_select", Make<TubChoice>},
    {"soap", Make<Soaping>},
    {"shower", Make<Showering>},
    {"drying", Make<Drying>},
};

}  // namespace

void BathScene::Start() {
    name = "pet_bath";
    play_.host.info.HideAdBanner();
    play_.host.reportStart();
    bath_.reset(new Bath{.play = play_,
                         .scene = *this,
                         .pet = pet_,
                         .tub = play_.images().getImage("bathtub_01"),
                         .hint = PetHint(PetHint::Hand::fromSide, self()),
                         .costs = ItemsCostManager(EVENT, play_.host.kit.xml.child("cost_bath")),
                         .offerGo = [this] { AddDoneBtn(); }});
    // Steps add price tags as they are built, so the costs must be parsed before BeginStep.
    bath_->costs.Parse();
    bath_->costs.coinsCounter = play_.coinsCounter();

    AddTubAndPet(AddRoom());
    const ImagePtr banner = play_.images().getImage("banner");
    Resize(*banner, StageWidth(), BathStep::STRIP_HEIGHT * StageHeight());
    banner->setY(StageHeight() - banner->height());
    addChild(banner);  // above the water that misses the tub
    pet_->Repeat("dirty_idle");
    BeginStep();
}

// The step goes first because it refers to the bath. The pet lives on in the next scene, so it
// must lose the mask that hid its legs.
void BathScene::End() {
    step_ = nullptr;
    bath_ = nullptr;
    pet_->setMask(nullptr);
}

// The room

double BathScene::AddRoom() {
    const AssetManger& images = play_.images();
    const ImagePtr drawer = images.getImage("drawer"), toy = images.getImage("toy_4"),
                   shelf = images.getImage("shelf");
    drawer->setY(DRAWER_TOP * StageHeight());
    toy->setY(drawer->y() - 0.9 * toy->height());
    const double wallThings = toy->y() - WALL_LIFT * DesignScale();
    shelf->setPlace(SHELF_X * StageWidth(), wallThings - shelf->height());
    play_.ShowScenery("bath_scenery", life(), *this);
    for (const ImagePtr& thing : {shelf, drawer, toy}) addChild(thing);
    AddWindow(wallThings);

    // Stays off the stage until AddDoneBtn; the one tap listener serves all steps. AddWindow must
    // have run, as the button lines up with the window's right edge.
    goButton_ = Fitted(images.getImage("go_btn"), GO_SIZE, GO_SIZE);
    goButton_->setPlace(window_->bounds().right() - goButton_->width(),
                        drawer->y() - goButton_->height() / 2);
    Utils::AlignPivots(*goButton_);
    OnTap(life(), goButton_, play_.host.orGiveUp([this] { DoneBtnClicked(); }));
    return drawer->bounds().centre().y;
}

void BathScene::AddWindow(double bottom) {
    window_ = Scaled(play_.host.kit.figures.GetAnimation("window", true));
    window_->name = "window";
    window_->setPlace(StageWidth() - 1.1 * window_->width(), bottom - window_->height());
    addChild(window_);
    window_->completed.listen(life(), [this] { play_.host.clock.call(bird_, 1, [this] { ShowBird(); }); });
    OnTap(life(), window_, [this] { ShowBird(); });
    ShowBird();
}

void BathScene::ShowBird() {
    // Drops a replay that still waits, so that a tap doesn't lead to two plays in a row.
    bird_.end();
    window_->PlayAnimation("", 1);
}

void BathScene::AddTubAndPet(double waterLine) {
    Image& tub = *bath_->tub;
    const double unit = tub.height() / Bath::TUB_HEIGHT;
    // Puts the tub's painted water line at waterLine: with a unit of 0.5, the tub's top lies 76
    // above it.
    tub.setPlace((StageWidth() - tub.width()) / 2, waterLine - Bath::WATER_LINE * unit);
    Scaled(pet_);
    pet_->setPlace((StageWidth() - pet_->width()) / 2, tub.y() + TUB_FLOOR * unit - 1.05 * pet_->height());
    tub.touchable = pet_->touchable = false;
    addChild(pet_);
    addChild(bath_->tub);

    // So that no hoof sticks out of a round tub.
    const Point corner = pet_->toOwn({0, 0});
    // The mask is in the pet's own units, so the pet's place and scale must be set before this.
    const Point end = pet_->toOwn({StageWidth(), waterLine + SEEN_UNDER_WATER * unit});
    const auto aboveWater = std::make_shared<Quad>(end.x - corner.x, end.y - corner.y, 0);
    aboveWater->setPlace(corner.x, corner.y);
    pet_->setMask(aboveWater);
}

// From step to step

void BathScene::BeginStep() {
    const auto& next = STEPS[stepsBegun_++];
    // Assigning directly would build the new step first and end the old one after it, with both
    // strips on the stage for a while.
    step_ = nullptr;
    step_ = next.make(*bath_);
    play_.host.info.ReportEventWithParam(EVENT, next.id);
}

void BathScene::AddDoneBtn() {
    // Fitted anew, as a tap may have stopped the pulse while the button was larger.
    addChild(Fitted(goButton_, GO_SIZE, GO_SIZE));
    const double grown = 1.2 * goButton_->scale();
    play_.host.clock.tween(pulse_.anew(), *goButton_, 0.5, easeIn).scale(grown).repeat(0).reverse();
    play_.host.kit.sounds.success.Play();
}

void BathScene::DoneBtnClicked() {
    pulse_.end();
    goButton_->removeFromParent();
    // stepsBegun_ is also the index of the next step, so at 4 none is left.
    stepsBegun_ < std::size(STEPS) ? BeginStep() : FinishScene();
}

void BathScene::FinishScene() {
    AnimalStatusManager::getInstance().Update(pet_->name, "washLastTime", Loop::current().wallClock());
    play_.host.info.ReportEventWithParam(EVENT, "dress");
    send(ANIMAL_DRESS_START, pet_);
}

}  // namespace game::pet_care
