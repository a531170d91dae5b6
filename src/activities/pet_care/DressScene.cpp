/*
 * Lets the child dress the pet, photograph it and collect a reward. Start shows the pet and loads
 * the tab dialog, whose completion runs Furnish: it places camera, pet and carpet, builds the
 * strips of items and opens the first tab. A tab swaps strips through CategoryClicked, and an item
 * goes to onClothClicked. The camera starts a one-way chain, from CallPhotographer over BlowReward
 * to FinishLevel, which saves the outfit and opens the feedback board with the photo. Category
 * names tie it together: "dress_glasses" is a tab, "none_glasses" its empty item, and its pictures
 * start with "glasses".
 */
#include "activities/pet_care/DressScene.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/photos/Photographer.h"
#include "activities/pet_care/AnimalStatusManager.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game::pet_care {

namespace {

constexpr std::string_view TAB_PREFIX = "dress_", NONE_PREFIX = "none_";
constexpr const char* FIRST_TAB = "dress_glasses";
constexpr double TUCKED_IN = -0.2;                           // of a tab's width
constexpr double FEET = 0.78125, CAMERA_MARGIN = 0.0234375;  // of the stage
constexpr double GAP = 20, CAMERA_SIZE = 140;                // design units
constexpr double ITEMS_SEEN = 5.5;
constexpr double SLIDE_SECONDS = 0.5, SPARKLE_SECONDS = 2;
constexpr unsigned BUBBLES = 10;
constexpr double PHOTO_TILT = -6, PHOTO_SIDE = 0.72;   // degrees; of the paper's width
constexpr double BUST_HEIGHT = 710, HAT_HEIGHT = 170;  // in the pet's own units

// On a stage 1024 wide at design scale 1 this is (1024 - 120) / 5.5, about 164, so half of a sixth
// item peeps in.
double ItemWidth() { return (StageWidth() - 6 * GAP * DesignScale()) / ITEMS_SEEN; }

}  // namespace

DressScene::DressScene(GamePlay& play, PetPtr pet)
    : play_(play),
      pet_(std::move(pet)),
      tabs_(Required(play.host.kit.xml, "cat_selector"), {.blocking = false}),
      costs_("animal_washer_dress", play.host.kit.xml.child("cost")) {
    if (!PetStore().has("dressingFileName")) PetStore().set("dressingFileName", "0");
}

void DressScene::Start() {
    name = "pet_dressing";
    play_.host.info.ShowAdBanner();
    // PlaceStrip keeps this much free under the strips, so it is read once the banner has been
    // asked for.
    bannerHeight_ = play_.host.info.bannerHeight();
    costs_.Parse();
    costs_.coinsCounter = play_.coinsCounter();
    itemHint_.emplace(PetHint::Hand::fromSide, self());
    cameraHint_.emplace(PetHint::Hand::fromBelow, self());
    play_.ShowScenery("dress_scenery", life(), *this);

    pet_->touchable = false;
    addChild(pet_);

    // A dialog holds its parent, so that can't be its owner.
    const auto tabsLayer = std::make_shared<Container>();
    addChild(tabsLayer);
    tabs_.SetAtlas(play_.images().GetAtlas("dress"));
    tabs_.Init({}, {}, {}, [this](const DisplayPtr& object) {
        if (object->name.starts_with(TAB_PREFIX)) CategoryClicked(object, true);
    });
    tabs_.ShowDialog(
        {.onLoadComplete = play_.host.orGiveUp([this] { Furnish(); }), .parentSprite = tabsLayer});
}

void DressScene::End() {
    itemHint_.reset();
    cameraHint_.reset();
    bubbles_.reset();
    if (feedback_) feedback_->CloseDialog();
    tabs_.CloseDialog();
    // At most one strip hangs in the scene, so the others wouldn't go with it.
    for (const auto& [id, category] : categories_) category.strip->dispose();
}

void DressScene::Furnish() {
    const AssetsPositionerInfo& layout = tabs_.DialogPositioner();
    const DisplayPtr firstTab = layout.GetObjectAtPosition(FIRST_TAB);
    if (!firstTab) throw Error(std::string("<cat_selector> lacks ") + FIRST_TAB);

    const ImagePtr carpet = play_.images().getImage("carpet");
    addChildAt(carpet, 0);
    AddCamera();
    pet_->Repeat("clean_idle");
    // Leaves equal gaps on both sides, so AddCamera must have run. A tab ending at 150, a camera
    // at 860 and a pet 300 wide give x 355, with 205 free left and right.
    pet_->setPlace((firstTab->bounds().right() + camera_->x() - pet_->width()) / 2,
                   FEET * StageHeight() - pet_->height());
    CentreOn(*carpet, {StageWidth() / 2, pet_->bounds().bottom() - 0.1 * carpet->height()});

    for (const std::string& tabName : layout.OrderedPositionNames()) {
        if (!tabName.starts_with(TAB_PREFIX)) continue;
        if (const DisplayPtr tab = layout.GetObjectAtPosition(tabName)) tab->setX(TUCKED_IN * tab->width());
        GenerateScroller(tabName.substr(TAB_PREFIX.size()));
    }
    CategoryClicked(firstTab, false);
}

// Strips

void DressScene::GenerateScroller(const std::string& category) {
    const AssetManger& images = play_.images();
    const std::vector<ImagePtr> items = images.getImages(category);
    if (items.empty()) return;
    const double gap = GAP * DesignScale();
    const auto strip = std::make_shared<PagedStrip>(
        PagedStrip::Layout{1.25 * ItemWidth(), gap, gap, StageWidth() - ItemWidth() / 2 - gap});
    strip->name = "strip_of_" + category;
    strip->setBackground(images.getImage("banner"));
    // The empty item comes first, so the first real one is at index 1, where the hint points.
    AddItem(*strip, std::string(NONE_PREFIX) + category, images.getImage(NO_ITEM));
    for (const ImagePtr& item : items) AddItem(*strip, item->name, item);
    strip->grabbed.listen(life(), [this, category] {
        StopItemHint();
        categories_.at(category).needsHint = false;
    });
    categories_[category] = {strip};
}

void DressScene::AddItem(PagedStrip& strip, const std::string& itemName, const ImagePtr& image) {
    const ImagePtr border = play_.images().getImage("pic_frame");
    border->setScale(border->scale() * ItemWidth() / border->width());
    // The longer side becomes 0.9 of the frame's width: in a frame of 160, a picture of 200 by 100
    // shrinks to 144 by 72.
    image->setScale(image->scale() * 0.9 * border->width() / std::max(image->width(), image->height()));
    CentreOn(*image, border->bounds().centre());

    const ContainerPtr cell = NamedContainer("pick_" + itemName);
    cell->addChild(border);
    cell->addChild(image);
    const auto trackers = strip.Add(cell, [this, itemName] { onClothClicked(itemName); });
    costs_.AddCost(itemName, cell, trackers, play_.images().GetAtlas("dress"));
}

void DressScene::CategoryClicked(const DisplayPtr& obj, bool isUserClick) {
    const GamePlay::Host& host = play_.host;
    if (isUserClick) host.info.soundMngr().PlayClickSound();
    if (openTab_) host.clock.tween(life(), *openTab_, SLIDE_SECONDS).x(TUCKED_IN * obj->width());
    // Clicking the open tab gives it the slide back from the line above, which must be dropped
    // before it is told to stay out. This also stops a slide still under way.
    host.clock.removeTweens(*obj);
    host.clock.tween(life(), *obj, SLIDE_SECONDS).x(0);
    openTab_ = obj;

    StopItemHint();
    if (openStrip_) openStrip_->removeFromParent();
    const auto found = categories_.find(obj->name.substr(TAB_PREFIX.size()));
    if (found == categories_.end()) return;
    const Category* category = &found->second;
    openStrip_ = category->strip;
    PlaceStrip();
    addChild(openStrip_);
    // StopItemHint has ended any earlier wait, so hints of tabs passed quickly don't show.
    // itemHint_ is tested when the call runs, as CallPhotographer may have removed it by then.
    host.clock.call(hinting_, 1, [this, category] {
        if (category->needsHint && itemHint_) itemHint_->Tap(*category->strip->items()[1], 1.0 / 3);
    });
}

void DressScene::PlaceStrip() {
    if (openStrip_) openStrip_->setY(StageHeight() - openStrip_->height() - bannerHeight_);
}

void DressScene::onClothClicked(const std::string& item) {
    StopItemHint();
    const bool isNone = item.starts_with(NONE_PREFIX);
    // "none_glasses" and "glasses_02" both give "glasses"; a name without an underscore is its own
    // slot.
    const std::string slot = isNone ? item.substr(NONE_PREFIX.size()) : item.substr(0, item.find('_'));
    if (!isNone && categories_.contains(slot)) categories_.at(slot).needsHint = false;
    if (std::ranges::count(Pet::OUTFIT, slot) == 0) return;
    // Taking off ends here: no animation, sparkle or camera hint.
    if (isNone) return pet_->TakeOff(slot);

    const GamePlay::Host& host = play_.host;
    pet_->Wear(slot, item, play_.images().FindTexture(item));
    ShowCameraHint();
    pet_->PlayAnimationThenResume(Loop::current().random() < 0.5 ? "clean_dressing_1" : "clean_dressing_2",
                                  "clean_idle");
    addChild(host.kit.particles.AnimateParticle(host.clock, pet_->Part(slot), SPARKLE_SECONDS, "item_match"));
    host.kit.sounds.sparkle.Play();
}

void DressScene::StopItemHint() {
    hinting_.end();
    if (itemHint_) itemHint_->Stop();
}

void DressScene::ShowCameraHint() {
    // Due once the strips have all been dragged or worn from, and then again with each item put
    // on.
    const bool isDue =
        std::ranges::none_of(categories_, [](const auto& one) { return one.second.needsHint; });
    if (isDue && cameraHint_) cameraHint_->Tap(*camera_);
}

// The photograph

void DressScene::AddCamera() {
    camera_ = Fitted(play_.images().getImage("camera"), CAMERA_SIZE, CAMERA_SIZE);
    camera_->setPlace((1 - CAMERA_MARGIN) * StageWidth() - camera_->width(), StageHeight() / 2);
    addChild(camera_);
    OnTap(posing_, camera_, play_.host.orGiveUp([this] { CallPhotographer(); }));
}

void DressScene::CallPhotographer() {
    const GamePlay::Host& host = play_.host;
    host.info.soundMngr().PlayClickSound();
    host.info.HideAdBanner();
    bannerHeight_ = 0;
    PlaceStrip();
    // Removed for good: the other methods test for them, so later picks show no hand over the
    // photographer.
    itemHint_.reset();
    cameraHint_.reset();
    const Photographer photographer{.figure = play_.images().getImage("camera_man")->texture(),
                                    .flash = host.kit.flash.texture(),
                                    .shutter = host.kit.sounds.camera};
    photographer.Appear(
        host.clock, life(), self(), [this] { play_.host.info.ReportEvent("animal_washer_bath_completion"); },
        host.orGiveUp([this] { BlowReward(); }));
    // The camera works once, as its tap listener goes with posing_.
    posing_.end();
}

void DressScene::BlowReward() {
    bubbles_.emplace(play_.host.clock, life(), play_.images().GetAtlas("dress"), BUBBLES,
                     play_.coinsCounter(), play_.host.orGiveUp([this] { FinishLevel(); }));
    bubbles_->Start({0, 9, 1, 0});
}

void DressScene::FinishLevel() {
    const GamePlay::Host& host = play_.host;
    host.info.soundMngr().PlayFeedbackSound();
    // Written before the board opens, so that the record is up to date when the portrait is
    // dressed.
    AnimalStatusManager::getInstance().UpdateClothes(pet_->name, pet_->Worn("hat"), pet_->Worn("glasses"),
                                                     pet_->Worn("buckle"));
    feedback_.emplace(Required(host.kit.xml, "feedback_dialog"), play_.coinsCounter(),
                      [this] { send(ANIMAL_SELECTION); });
    feedback_->updateNumericField("coins_count", bubbles_->CollectedCoins());
    feedback_->SetAtlas(play_.images().GetAtlas("feedback"));
    feedback_->ShowDialog({.onLoadComplete = [this] { DevelopPhoto(); }});
    host.reportCompletion();
}

/// The board's photo, if it has one, shows the pet as it was dressed for it.
void DressScene::DevelopPhoto() {
    const DisplayPtr paper = feedback_->GetPositioner().GetObjectAtPosition("photo");
    if (!paper) return;
    const double side = PHOTO_SIDE * paper->width(), scale = side / BUST_HEIGHT;
    const PetPtr portrait = play_.NewPet();
    // The portrait is a pet of its own, dressed through UpdateAnimal rather than copied from pet_.
    // It is renamed afterwards, since records go by the pet's name.
    play_.UpdateAnimal(*portrait);
    portrait->name = "portrait";
    portrait->setScale(scale);
    // With paper 400 wide, side is 288 and scale about 0.41. The pet's origin lands at -75, which
    // leaves 170 of its units above it for a hat; the window shows 710 in all and cuts off the
    // rest.
    portrait->setPlace(-portrait->width() / 2, HAT_HEIGHT * scale - side / 2);
    portrait->Repeat("clean_waving");

    const auto window = std::make_shared<Quad>(side, side, 0);
    window->setPlace(-side / 2, -side / 2);
    // Its origin is the middle of the photo, so the tilt turns it about that point and it can be
    // set down on the paper's centre.
    const auto picture = std::make_shared<Container>();
    picture->addChild(portrait);
    picture->setMask(window);
    picture->touchable = false;
    picture->setRotation(Utils::deg2rad(PHOTO_TILT));
    const Point middle = paper->bounds().centre();
    picture->setPlace(middle.x, middle.y);
    // Directly above the paper, and still below whatever the board draws after it.
    paper->parent()->addChildAt(picture, paper->parent()->indexOf(*paper) + 1);
}

}  // namespace game::pet_care
