#include "activities/rooms/ObjectsOrginizationActivity.h"

#include <numeric>

#include "activities/common/Placing.h"
#include "activities/common/corners/PlacedButton.h"
#include "activities/rooms/ItemImage.h"
#include "activities/rooms/Screen.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game::rooms {

namespace {

constexpr std::size_t MOST_IN_RIBBON = 10;  // further items stand in their places from the start
constexpr std::size_t MOST_SHOWN = 5;
constexpr double DONE_SECONDS = 1;
constexpr double LEAST_TARGET = 80;  // design units, across and down: as closely as a child can aim

unsigned AttributesOf(const Xml& xml) {
    return AnimationInterface::ANIMATION_HAS_OWN_BACKGROUND |
           (GlobalGameInfo::IsAdBannerAvailable(xml) ? AnimationInterface::ANIMATION_HAS_AD_BANNER : 0);
}

/// A thin thing, or its shadow, counts as one that a child can aim with.
Rect AsTarget(const Rect& thing) {
    const double least = LEAST_TARGET * DesignScale();
    const double width = std::max(thing.width, least), height = std::max(thing.height, least);
    return {thing.centre().x - width / 2, thing.centre().y - height / 2, width, height};
}

}  // namespace

ObjectsOrginizationActivity::ObjectsOrginizationActivity(const Xml& xml, std::vector<Rect> itemsRect,
                                                         unsigned attributes)
    : AnimationInterface(xml.attribute("id"), attributes | AttributesOf(xml)),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      completeSound_(needs().Sound(Required(xml, "activity_complete_file"))),
      itemsRect_(std::move(itemsRect)),
      itemPrefix_(xml.given("item_prefix").value_or("obj_")),
      background_(xml.child("background").given("name").value_or("act_room_bg")),
      scenery_(needs(), xml.child("scenery")),
      backButtonInfo_(RequiredButton(xml, "back_button")),
      correctSound_(needs().Sound(Required(xml, "correct_drop_file"))),
      incorrectSound_(needs().Sound(Required(xml, "incorrect_drop_file"))),
      slider_(RibbonInfo()) {}

ImagesSliderSelectorInfo ObjectsOrginizationActivity::RibbonInfo() {
    const Rect ribbon = Screen::Present().ribbon();
    return {.numImagesToShow = static_cast<unsigned>(std::min(itemsRect_.size(), MOST_SHOWN)),
            .numImagesTotal = static_cast<unsigned>(std::min(itemsRect_.size(), MOST_IN_RIBBON)),
            .horizontalMarginPrecentage = 0,
            .ribbonX = ribbon.x,
            .ribbonY = ribbon.y,
            .ribbonWidth = ribbon.width,
            .ribbonHeight = ribbon.height,
            .onStopDrag = [this](const DisplayPtr& object) { return ImageDrapStopped(object); },
            .onEmptySelector = OrGiveUp([this] { ActivityIsDone(); }),
            .bannerHeight = static_cast<double>(bannerHeight())};
}

void ObjectsOrginizationActivity::Run() {
    ReportStartEvent();
    InitialDisplayObjects();
    slider_.StartTracking();
}

void ObjectsOrginizationActivity::Stopped() {
    backButtonTracker_.StopTracking();
    slider_.RemoveImages();
    itemsImagesShadow_.clear();
}

// The screen

void ObjectsOrginizationActivity::InitialDisplayObjects() {
    layer().addChild(OverStage(sheet_.MakeImage(background_)));
    scenery_.Show(juggler(), run(), layer());

    const ImagePtr back = sheet_.MakeImage(backButtonInfo_.name);
    backButtonInfo_.dim.InitDisplayObjectDims(*back);
    layer().addChild(back);
    backButtonTracker_.StartTracking(back);

    AddMMoreInitialBackgroundDisplayObjects(layer(), sheet_);
    layer().addChild(AsDecor(sheet_.MakeImage("banner"), Screen::Present().ribbon()));
    AddItems();
}

void ObjectsOrginizationActivity::AddItems() {
    std::vector<std::size_t> order(itemsRect_.size());
    std::iota(order.begin(), order.end(), 0);
    Utils::RandomizeArray(order);

    itemsImagesShadow_.assign(order.size(), nullptr);
    std::vector<DisplayPtr> waiting;
    for (const std::size_t item : order) {
        ImagePtr inRoom = InsertImage(item, Picture::object);
        if (waiting.size() < MOST_IN_RIBBON) {
            waiting.push_back(inRoom);
            inRoom = itemsImagesShadow_[item] = InsertImage(item, Picture::shadow);
        }
        inRoom->touchable = false;
        layer().addChild(inRoom);
    }
    slider_.AssignImages(waiting, layer());
}

/// As large as it fits into its home, and standing on the middle of its bottom line.
ImagePtr ObjectsOrginizationActivity::InsertImage(std::size_t item, Picture picture) const {
    const Rect& home = itemsRect_[item];
    const std::size_t number = 2 * item + static_cast<std::size_t>(picture);
    const auto image = std::make_shared<ItemImage>(sheet_.texture(itemPrefix_ + std::to_string(number)),
                                                   slider_.ImageRect(0));
    image->name = std::to_string(item);
    image->setSmoothing(Smoothing::trilinear);  // a slot may be a quarter of its size
    image->setScale(std::min(home.width / image->width(), home.height / image->height()));
    image->setPlace(home.centre().x - image->width() / 2, home.bottom() - image->height());
    return image;
}

// The play

bool ObjectsOrginizationActivity::ImageDrapStopped(const DisplayPtr& object) {
    const Image& shadow = *itemsImagesShadow_[unsignedFrom(object->name)];
    const Rect target = AsTarget(shadow.bounds());
    constexpr double ROUNDING = 1e-9;  // exactly half is not enough
    if (SharedArea(target, AsTarget(object->boundsIn(layer()))) / Area(target) <= 0.5 + ROUNDING) {
        incorrectSound_.Play();
        return false;
    }
    object->setPlace(shadow.x(), shadow.y());
    object->touchable = false;
    layer().addChild(object);
    correctSound_.Play();
    if (CorrectDropHandler) CorrectDropHandler(object);
    return true;
}

void ObjectsOrginizationActivity::ActivityIsDone() {
    ReportCompletionEvent();
    juggler().call(run(), DONE_SECONDS, [this] { onAnimComplete(); });
}

void ObjectsOrginizationActivity::BackButtonClicked() {
    backButtonTracker_.StopTracking();
    gameInfo().soundMngr().PlayClickSound();
    Leave();
}

void ObjectsOrginizationActivity::Leave() {
    onAnimComplete();
    gameInfo().ShowInterstitialAd();
}

}  // namespace game::rooms
