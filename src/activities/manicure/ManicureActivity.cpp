/*
 * Lowers a hand onto the stage and lets pictures be dragged from a category strip onto its nails.
 * Run builds the scene from back to front and slides the hand in; the back button and the
 * highlight wait for the end of that slide. A picture's first drop comes from the strip through
 * ManicureItemStopHandler, its later moves come from its own tracker, and both ways end in PutOn.
 * What lies on each nail is kept in nails_, at most one picture per finger.
 */
#include "activities/manicure/ManicureActivity.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "activities/common/corners/PlacedButton.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Required.h"

namespace game::manicure {

namespace {

// Design units.
constexpr double HAND_WIDTH = 739, HAND_HEIGHT = 738;
constexpr double BANNER_HEIGHT = 213, STRIP_MARGIN = 20.5;
constexpr double BUTTON_SIDE = 100, BUTTONS_ABOVE_BANNER = 20;

constexpr double SLIDE_SECONDS = 1;

// Cuts off the fraction: 739 units at a scale of 0.5 are 369.5 and give 369.
double WholePixels(double designUnits) { return std::trunc(designUnits * DesignScale()); }

// Centred across the stage, with its top edge on the stage's top.
Rect HandRect() {
    const double width = WholePixels(HAND_WIDTH);
    return {(StageWidth() - width) / 2, 0, width, WholePixels(HAND_HEIGHT)};
}

SoundsGroupInterface* SharedGroup(Needs& needs, const Xml& group) {
    // A missing group is allowed and leaves matches silent, but a group without its id is an error
    // in the data.
    if (!group) return nullptr;
    if (!group.has("group_id")) throw Error("unexpected error!!! <" + group.name() + "> lacks group_id");
    return &needs.SharedSounds(group.attribute("group_id"));
}

}  // namespace

ManicureActivity::ManicureActivity(const Xml& xml, unsigned attributes)
    : AnimationInterface(xml.attribute("id"),
                         attributes | ANIMATION_HAS_OWN_BACKGROUND |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      scenery_(sheet_, xml.child("scenery")),
      backButton_(RequiredButton(xml, "back_button")),
      categorySelectSound_(needs().Sound(Required(xml, "manicure_category_select_sound"))),
      fingerMatchSounds_(SharedGroup(needs(), xml.child("finger_match_sound_group"))),
      handRect_(HandRect()),
      fingers_(DesignScale(), handRect_.x, handRect_.y),
      backTracker_([this] { BackButtonClicked(); }) {}

// The screen

void ManicureActivity::Run() {
    layer().addChild(OverStage(sheet_.MakeImage("play_bg")));
    scenery_.Show(mainJuggler(), run(), layer());
    hand_ = Stretched(sheet_.MakeImage("hand"), handRect_);
    layer().addChild(hand_);
    back_ = sheet_.MakeImage(backButton_.name);
    backButton_.dim.InitDisplayObjectDims(*back_);
    layer().addChild(back_);
    AddBannerAndCategories();
    AddStandardNails();

    // Lifts everything by the hand's full height before the tween first runs, so the hand starts
    // just above the stage and is not seen at rest beforehand.
    RaiseHand(handRect_.height);
    mainJuggler()
        .tween(run(), SLIDE_SECONDS)
        .number(handRect_.height, 0, [this](double by) { RaiseHand(by); })
        .then([this] { HandTweenCompleted(); });
}

void ManicureActivity::Stopped() {
    backTracker_.StopTracking();
    fingerMatchSound_ = {};
    // Dispose ends the pop-in tweens and the taps, whose callbacks point into the categories,
    // before reset destroys them.
    if (categories_) categories_->Dispose();
    categories_.reset();
    nails_ = {};
    hand_ = back_ = nullptr;
}

void ManicureActivity::AddBannerAndCategories() {
    // The banner sits on top of the ad. With a scale of 1, a stage 1024 high and an ad of 50, top
    // is 1024 - 213 - 50 = 761, and the row of buttons starts at 761 - 20 - 100 = 641.
    const double height = WholePixels(BANNER_HEIGHT), top = StageHeight() - height - bannerHeight();
    layer().addChild(Stretched(sheet_.MakeImage("banner"), {0, top, StageWidth(), height}));

    const double margin = STRIP_MARGIN * DesignScale(), side = WholePixels(BUTTON_SIDE);
    const Rect row{0, std::trunc(top - BUTTONS_ABOVE_BANNER * DesignScale() - side), StageWidth(), side};
    // The strip wants shares of the stage's height, not pixels. The margin comes off twice, above
    // and below the pictures.
    const ManicureCategory::Strip strip{
        (height - 2 * margin) / StageHeight(), (top + margin) / StageHeight(),
        [this](ManicureCategory& category) { CategorySelectionHandler(category); },
        [this](const DecorationSelector::Drop& drop) { return ManicureItemStopHandler(drop.image); }};
    categories_.emplace(row, strip, sheet_);
    categories_->AddCategories(mainJuggler(), layer());
}

void ManicureActivity::AddStandardNails() {
    for (unsigned finger = 0; finger < NUM_FINGERS; ++finger) {
        Nail& nail = nails_[finger];
        nail.plain = sheet_.MakeImage("standart_nail");
        fingers_.AdjustImagePosition(*nail.plain, finger);
        // Read after the nail has been fitted and before RaiseHand moves it; RaiseHand subtracts
        // from this value and never from the current y, so no error builds up.
        nail.finalY = nail.plain->y();
        layer().addChild(nail.plain);
    }
}

/// The back button and the plain nails ride with it.
void ManicureActivity::RaiseHand(double by) {
    hand_->setY(handRect_.y - by);
    back_->setY(backButton_.dim.y - by);
    for (const Nail& nail : nails_) nail.plain->setY(nail.finalY - by);
}

void ManicureActivity::HandTweenCompleted() {
    backTracker_.StartTracking(back_);
    // The strip takes drags before the hand has arrived, so a nail may already have a picture
    // here. It gets the resting height of its plain nail.
    for (const Nail& nail : nails_)
        if (nail.picture) nail.picture->setY(nail.finalY);
    categories_->AddSelectCatgeoryImage();
}

void ManicureActivity::BackButtonClicked() {
    gameInfo().soundMngr().PlayClickSound();
    // Stopped first, so that a second tap cannot complete the activity again.
    backTracker_.StopTracking();
    onAnimComplete();
}

// Decorating

void ManicureActivity::CategorySelectionHandler(ManicureCategory& category) {
    categorySelectSound_.Play();
    categories_->Select(category);
}

// The answer tells the selector what becomes of the picture: off the nails it is to be disposed
// of, while 0 leaves it to the hand.
unsigned ManicureActivity::ManicureItemStopHandler(const DisplayPtr& picture) {
    const unsigned finger = fingers_.OverlappedFinger(*picture);
    if (finger == NONE) return DecorationSelector::ON_STOP_DRAG_DISPOSE_IMAGE;
    // A tracker for each picture lets several of them be dragged at the same time.
    const auto drag = std::make_shared<DragDropTracker>(
        [this](const DisplayPtr& taken) { CurrManicureMoveStartHandler(taken); },
        [this](const DisplayPtr& dropped) { CurrManicureMoveStopHandler(dropped); });
    drag->StartTracking(picture);
    picture->removed.listen(run(), [drag] {});  // only holds it, as long as the picture is there
    PutOn(finger, picture);
    return 0;
}

/// From now on its nail is free: the other hand may put a second picture there.
void ManicureActivity::CurrManicureMoveStartHandler(const DisplayPtr& picture) {
    const auto source = std::ranges::find(nails_, picture, &Nail::picture);
    // Without this, a picture dropped back on its own nail would be found there by PutOn and
    // disposed of as its own predecessor.
    if (source != nails_.end()) source->picture = nullptr;
    // Adding it again brings it to the front, above the other nails, while it is carried.
    layer().addChild(picture);
}

void ManicureActivity::CurrManicureMoveStopHandler(const DisplayPtr& picture) {
    const unsigned dest = fingers_.OverlappedFinger(*picture);
    if (dest == NONE) return picture->dispose();
    PutOn(dest, picture);
}

void ManicureActivity::PutOn(unsigned finger, const DisplayPtr& picture) {
    Nail& nail = nails_[finger];
    // The new picture replaces the old one, which is disposed of before its pointer is
    // overwritten.
    if (nail.picture) nail.picture->dispose();
    nail.picture = picture;
    fingers_.AdjustImagePosition(*picture, finger);
    layer().addChild(picture);
    if (fingerMatchSounds_) fingerMatchSound_ = fingerMatchSounds_->PlayRandomSound();
}

}  // namespace game::manicure
