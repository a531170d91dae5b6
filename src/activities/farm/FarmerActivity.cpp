/*
 * Leads through ploughing, sowing, watering and reaping, each begun by a tap on its button. Enable
 * lights a button, AcceptTap greys it and turns down taps out of turn, and the step object then
 * works on the shared field until its callback enables the next button. Reaping leads to praise,
 * and ReapCollectionDone chooses between a gift, the end and a new cycle. The state of a run lives
 * in now_, which Run creates before anything is shown and Stopped drops.
 */
#include "activities/farm/FarmerActivity.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/PlacedButton.h"
#include "activities/common/endings/OfferGift.h"
#include "framework/base/utils/Required.h"

namespace game::farm {

namespace {

// Indexed by Step, so the entries must stand in the order of that enum. The constructor fills
// toolBoxes_ in the same order.
constexpr struct {
    const char *element, *picture;
} TOOL_BUTTONS[] = {{"tractor_btn", "btn_tractor"},
                    {"seed_btn", "btn_seeds"},
                    {"water_btn", "btn_water"},
                    {"reap_btn", "btn_reap"}};

constexpr std::pair<GiftKind, const char*> GALLERY_BUTTONS[] = {
    {GiftKind::stickers, "stickers_gallery_button"}, {GiftKind::awards, "awards_gallery_button"}};

constexpr double FARM_WIDTH = 552, FARM_HEIGHT = 290;  // design units
constexpr double HINT_TOP = 0.66, HINT_WAY = 0.4;      // of the button's height
constexpr double HINT_SECONDS = 0.8;

}  // namespace

// A missing endless_activity counts as "true", and any other text than "true" makes the activity
// end after a cycle. Gallery buttons that the xml does not have are left out.
FarmerActivity::FarmerActivity(const Xml& xml, IFeedbackPopup* feedback)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND |
                                                  ANIMATION_LOWER_BACKGROUND_MUSIC | ANIMATION_HAS_AD_BANNER),
      feedback_(feedback),
      endlessActivity_(xml.given("endless_activity").value_or("true") == "true"),
      sheet_(needs().Sheet(xml.attribute("folder") + "/farmer")),
      scenery_(needs(), xml.child("scenery")),
      tractorSound_(needs().Sound(xml.attribute("folder") + "/tractor.mp3")),
      seedSound_(needs().Sound(xml.attribute("folder") + "/seeds_drop.mp3")),
      waterSound_(needs().Sound(xml.attribute("folder") + "/water_drop.mp3")),
      vehicleSound_(needs().Sound(xml.attribute("folder") + "/vehicle.mp3")),
      backButton_(RequiredButton(xml, "back_btn")) {
    for (const auto& button : TOOL_BUTTONS)
        toolBoxes_.push_back(AtlasItemInfo(Required(xml, button.element)).dim.RequireSize());
    for (const auto& [kind, element] : GALLERY_BUTTONS)
        if (const Xml button = xml.child(element)) galleryButtons_.emplace_back(kind, AtlasItemInfo(button));
    if (feedback_) needs().Other(*feedback_);
}

void FarmerActivity::Run() {
    // AddButton writes the button pictures into now_ and Enable reads them, so it must exist
    // first.
    now_ = std::make_unique<Play>();
    InitialDisplayObjects();
    Enable(plough);
}

void FarmerActivity::Stopped() {
    if (feedback_) feedback_->StopAnimation();
    // The end of the praise calls ReapCollectionDone, which uses now_, so the praise is ended
    // before now_ goes.
    praise_ = {};
    hint_.Remove();
    // Play declares the field before the steps, so the steps, which refer to it, are destroyed
    // first.
    now_.reset();
}

void FarmerActivity::InitialDisplayObjects() {
    layer().addChild(OverStage(sheet_.MakeImage("farm_bg")));
    const ImagePtr farm = sheet_.MakeImage("farm");
    // Both sides use scaleY, which keeps the proportions: at a scaleY of 2 the farm is 1104 by
    // 580.
    Resize(*farm, FARM_WIDTH * gameInfo().scaleY(), FARM_HEIGHT * gameInfo().scaleY());
    layer().addChild(farm);
    scenery_.Show(mainJuggler(), run(), layer());

    AddButton(plough, [this] { TraktorButtonClicked(); });
    AddButton(sow, [this] { SeedButtonClicked(); });
    AddButton(water, [this] { WaterButtonClicked(); });
    AddButton(reap, [this] { ReapButtonClicked(); });
    ShowPlacedButton(run(), layer(), sheet_, backButton_, [this] { onAnimComplete(); });
    for (const auto& gallery : galleryButtons_) {
        ShowPlacedButton(run(), layer(), sheet_, gallery.second,
                         [kind = gallery.first] { OpenGallery(GameBase::CurrentGame(), kind, false); });
    }
    // The field comes last because its constructor adds the ground on top of what is in the layer.
    // The ground takes no touches, so the buttons beneath it still work.
    now_->field.emplace(sheet_, mainJuggler(), layer());
}

void FarmerActivity::AddButton(Step step, const std::function<void()>& onTap) {
    const std::string picture = TOOL_BUTTONS[step].picture;
    ToolButton& button = now_->buttons[step];
    button = {Smoothed(sheet_.MakeImage(picture)), Smoothed(sheet_.MakeImage(picture + "_off"))};
    button.on->setVisible(false);
    // The lit and the grey picture share one container with one tap handler. A tap on a grey
    // button thus still reaches AcceptTap, which plays the click and refuses.
    const auto both = std::make_shared<Container>();
    for (const ImagePtr& image : {button.on, button.off}) {
        toolBoxes_[step].InitDisplayObjectDims(*image);
        both->addChild(image);
    }
    layer().addChild(both);
    OnTap(run(), both, OrGiveUp(onTap));
}

// A cycle

void FarmerActivity::Enable(Step step) {
    const ToolButton& button = now_->buttons[step];
    button.on->setVisible(true);
    button.off->setVisible(false);
    if (handHintCounter_.isHintDue()) AddHandHint(button.on->bounds());
}

void FarmerActivity::AddHandHint(const Rect& button) {
    // For a button 100 high with its top at 500, the hand starts at 566 and moves down to 606 and
    // back.
    const Point top{button.centre().x, button.y + HINT_TOP * button.height};
    hint_.Show(layer(), top, [this, low = top.y + HINT_WAY * button.height](Scope& showing, Image& hand) {
        mainJuggler().tween(showing, hand, HINT_SECONDS).y(low).repeat(0).reverse();
    });
}

bool FarmerActivity::AcceptTap(Step step) {
    gameInfo().soundMngr().PlayClickSound();
    const ToolButton& button = now_->buttons[step];
    // The lit picture is itself the record of whose turn it is; there is no separate step
    // variable.
    if (!button.on->visible()) return false;
    hint_.Remove();
    // Greying the button before the step begins keeps a second tap from starting the same step
    // again.
    button.on->setVisible(false);
    button.off->setVisible(true);
    return true;
}

void FarmerActivity::TraktorButtonClicked() {
    // In a later cycle emplace first destroys the ploughing of the cycle before. The other steps
    // are replaced in the same way.
    if (AcceptTap(plough)) now_->ploughing.emplace(*now_->field, tractorSound_, [this] { Enable(sow); });
}

void FarmerActivity::SeedButtonClicked() {
    if (AcceptTap(sow))
        now_->sowing.emplace(*now_->field, CentreOf(sow), seedSound_, [this] { Enable(water); });
}

void FarmerActivity::WaterButtonClicked() {
    if (!AcceptTap(water)) return;
    // The can starts from the centre of its button and later returns there, as the bag does in
    // sowing.
    now_->watering.emplace(*now_->field, CentreOf(water), waterSound_, waterArrowCounter_,
                           [this] { Enable(reap); });
}

void FarmerActivity::ReapButtonClicked() {
    if (AcceptTap(reap)) now_->reaping.emplace(*now_->field, vehicleSound_, [this] { Praise(); });
}

// Both kinds of praise go on to ReapCollectionDone. The banner is hidden just for the popup;
// without a popup a sound alone is played.
void FarmerActivity::Praise() {
    const auto done = [this] { ReapCollectionDone(); };
    if (feedback_) {
        if (adbannerControlCallback) adbannerControlCallback(false);
        feedback_->StartAnimation(run(), 3, done, !GameBase::CurrentGame().isGiftExpected());
    } else {
        praise_ = gameInfo().soundMngr().PlayFeedbackSound(run(), done);
    }
}

void FarmerActivity::ReapCollectionDone() {
    // When a gift is offered, nothing more happens here: the banner is not brought back and no new
    // cycle starts.
    if (OfferGift(endlessActivity_)) return;
    if (adbannerControlCallback) adbannerControlCallback(true);
    if (!endlessActivity_) return onAnimComplete();
    // The field must be bare before ploughing is enabled, as Ploughing adds fresh grooves to each
    // row.
    now_->field->Reset();
    // Counted before Enable, which asks this counter whether the hand is due.
    handHintCounter_.Count();
    Enable(plough);
}

}  // namespace game::farm
