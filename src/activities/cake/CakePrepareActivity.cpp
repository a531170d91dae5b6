/*
 * Builds a scene where toppings are dragged from two strips onto a cake, and then hands it over to
 * a party. Run creates a fresh Play, which holds what belongs to one run, and stacks the strips
 * and the cake upwards from the banner. A drag starts in OnStartDrag and ends in OnStopDrag, which
 * either refuses the picture or adds it to the decorations with a tap that removes it. The next
 * button leads to StartParty, which closes the editing and lets the song and the final sound
 * follow from the party's callbacks. Stopped drops the whole Play.
 */
#include "activities/cake/CakePrepareActivity.h"

#include "activities/cake/ForthAndBack.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/Corners.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::cake {

namespace {

constexpr const char* TOP_STRIP = R"(<strip num_images="28" images_prefix="up_cnd_" banner_name="banner"/>)";
constexpr const char* SIDE_STRIP =
    R"(<strip num_images="14" images_prefix="down_cnd_a_" banner_name="banner"/>)";
constexpr unsigned ITEMS_A_PAGE = 7;
constexpr double STRIP_HEIGHT = 150;  // design units

// Parts of the stage's size.
constexpr double GAP = 1.0 / 120;

constexpr double SEAT_IN_DISH = 0.75;      // of the dish's height, for the lower level's bottom
constexpr double UPPER_LEVEL_RISE = 0.35;  // of its height, above the lower one

/// The strip has made its items as large as fits; these keep the size they were drawn in.
void fixScale(const DecorationSelector& strip) {
    // The centre is read before the item is rescaled, and the item is put back on it, so it stays
    // in the middle of its cell.
    for (const ContainerPtr& item : strip.DecImages()) {
        const Point centre = item->bounds().centre();
        CentreOn(*Scaled(item), centre);
    }
}

/// Beside the finger, where the child sees it.
void OnStartDrag(const DisplayPtr& item, DecorationItemTracker& tracker) {
    // The item's bottom right corner goes to the point where the touch began, so it lies up and to
    // the left of the finger.
    const Point finger = tracker.TouchStartPoint();
    item->setPlace(finger.x - item->width(), finger.y - item->height());
}

}  // namespace

CakePrepareActivity::CakePrepareActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LEAVES_ADS_TO_HOST |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      song_(needs().Sound(xml.attribute("folder") + "/happy_birthday.mp3")),
      pop_(needs().Sound(xml.attribute("folder") + "/balloon_pop.mp3")),
      scenery_(needs(), xml.child("scenery")),
      background_(Required(xml, "background").attribute("image")) {}

void CakePrepareActivity::Run() {
    // The helpers below store their strips, pictures and zones in this object, so it has to exist
    // before they are called.
    now_ = std::make_unique<Play>();
    gameInfo().flurry().LogEvent("CakeActivity");
    layer().addChild(OverStage(sheet_.MakeImage(background_)));
    scenery_.Show(mainJuggler(), run(), layer());

    // The layout runs from the bottom up. On a stage 1200 high with a scale of 1 and no banner, a
    // strip is 150 high and the gap 10: the lower strip starts at 1040, the upper one at 880, and
    // the dish ends at 870.
    const double height = STRIP_HEIGHT * gameInfo().scaleY(), gap = GAP * StageHeight();
    const double lower = StageHeight() - bannerHeight() - height - gap, upper = lower - height - gap;
    now_->downToppings = AddStrip(Place::side, lower, height);
    fixScale(*now_->downToppings);
    now_->upToppings = AddStrip(Place::top, upper, height);
    AddCake(upper - gap);
    AddButtons();
}

std::unique_ptr<DecorationSelector> CakePrepareActivity::AddStrip(Place place, double top, double height) {
    // The selector takes its height and top as parts of the stage's height, so the pixels are
    // divided here. The place is bound into the drop callback, which tells OnStopDrag which strip
    // a topping came from.
    auto strip = std::make_unique<DecorationSelector>(
        Xml::parse(place == Place::top ? TOP_STRIP : SIDE_STRIP),
        std::bind_front(&CakePrepareActivity::OnStopDrag, this, place), OnStartDrag,
        DecorationSelector::Layout{.heightPrecentage = height / StageHeight(),
                                   .startYPrecentage = top / StageHeight(),
                                   .numColumnsItems = ITEMS_A_PAGE,
                                   .parentObject = layerPtr()});
    strip->AddSelectorObjects(sheet_.atlas());
    strip->AddEventsListners();
    return strip;
}

void CakePrepareActivity::AddCake(double bottom) {
    const auto centred = [this](const char* picture) {
        const ImagePtr image = Scaled(sheet_.MakeImage(picture));
        image->setX((StageWidth() - image->width()) / 2);
        image->touchable = false;
        return image;
    };
    // Each piece is set from the one below it. With the dish's bottom at 870 and its height 100,
    // its top is at 770 and the lower level's bottom at 845. If that level is 200 high it starts
    // at 645, and an upper level 150 high starts at 592.5.
    const ImagePtr dish = now_->dish = centred("dish");
    const ImagePtr lower = centred("cake_1"), upper = centred("cake_2");
    const ImagePtr top = centred("cake_3");  // only measured
    dish->setY(bottom - dish->height());
    lower->setY(dish->y() + SEAT_IN_DISH * dish->height() - lower->height());
    upper->setY(lower->y() - UPPER_LEVEL_RISE * upper->height());
    top->setY(upper->y());
    for (const ImagePtr& shown : {dish, lower, upper}) layer().addChild(shown);
    // The zone for top toppings is measured from a picture that is never added to the layer; the
    // zone for side toppings is the lower level's own bounds.
    now_->zones = {.top = top->bounds(), .body = lower->bounds()};
}

void CakePrepareActivity::AddButtons() {
    const ImagePtr back = now_->back = sheet_.MakeImage("bwd");
    back->name = "back";
    PlaceBackButton(*back);
    layer().addChild(back);
    OnTap(run(), back, [this] { onAnimComplete(); });

    // The back button's placing gives the height on the stage, and then x is mirrored: if back
    // ends at 90 on a stage 1000 wide, next starts at 910.
    const ImagePtr next = now_->next = sheet_.MakeImage("next");
    PlaceBackButton(*next);
    next->setX(StageWidth() - back->bounds().right());
    layer().addChild(next);
    OnTap(run(), next, OrGiveUp([this] { StartParty(); }));
}

// Zones decide by the topping's place and its bounds when dropped. A refused picture is left to
// the selector to dispose; returning 0 keeps the accepted one, which by then belongs to the
// decorations.
unsigned CakePrepareActivity::OnStopDrag(Place place, const DecorationSelector::Drop& drop) {
    if (!now_->zones.Accepts(place, drop.image->bounds()))
        return DecorationSelector::ON_STOP_DRAG_DISPOSE_IMAGE;
    auto decoration = std::static_pointer_cast<Image>(drop.image);
    decoration->name = drop.cell->tag.toText();
    layer().addChild(now_->decorations);
    now_->decorations->addChild(decoration);
    // Only top toppings can move, and only if the atlas has frames under their name; others stay
    // still pictures. The variable is set to the new clip because the still picture has been
    // disposed, and the tap below must go to what is shown.
    const auto frames = sheet_.atlas()->textures("anim_" + decoration->name + "_");
    if (place == Place::top && !frames.empty())
        decoration = ReplaceObjectWithAnimation(mainJuggler(), run(), *decoration, frames);
    OnTap(removable_, decoration, [](const DisplayPtr& tapped) {
        tapped->dispose();
        IgnoreSecondHalf();  // another one may lie behind it
    });
    return 0;
}

// Ending the removal taps comes first, so that the decorations stay on the cake during the party.
// The activity now ends through the feedback sound's callback or the hardware back button, since
// both buttons are gone.
void CakePrepareActivity::StartParty() {
    removable_.end();
    now_->next->dispose();
    now_->back->dispose();
    const auto sing = [this] {
        gameInfo().musicMngr().LowerTo(run(), 0);
        song_.PlayLoop(run());
    };
    const auto complete = [this] {
        gameInfo().soundMngr().PlayFeedbackSound(
            run(), [this] { onAnimComplete(); }, 0);
    };
    now_->party.emplace(
        mainJuggler(), layerPtr(),
        Party::Setup{
            .sheet = sheet_, .pop = pop_, .cake = now_->dish, .onSong = sing, .onComplete = complete});
}

void CakePrepareActivity::Stopped() {
    // Only the party's completion starts the feedback sound here, so there is none to stop without
    // a party.
    if (now_->party) gameInfo().soundMngr().StopFeedbackSound();
    now_ = nullptr;
}

}  // namespace game::cake
