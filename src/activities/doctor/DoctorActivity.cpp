#include "activities/doctor/DoctorActivity.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/PlacedButton.h"
#include "activities/common/endings/OfferGift.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Required.h"

namespace game::doctor {

namespace {

// Seconds.
constexpr double START_DELAY = 1, ZOOM_SECONDS = 2, TWEEN_DELAY = 1.5;
constexpr double PAIN_EVERY = 4, FIRST_LAUGH = 2, LAUGH_EVERY = 7;
constexpr double HINT_SECONDS = 3, HINT_STITCH_SECONDS = 1;

// The swab works with its top, tweezers and needle with their lower left corner.
constexpr Handling SWAB{.grip = {0.5, 0.8}, .workingEnd = {0, 0, 1, 0.35}};
constexpr Handling TWEEZERS{.grip = {0.5, 0.2}, .workingEnd = {-0.4, 0.85, 0.8, 0.3}};
constexpr Handling NEEDLE{.grip = {0.5, 0.2}, .workingEnd = {-0.25, 0.85, 0.5, 0.3}};

// Where hints begin, in parts of a tool's size.
constexpr Point ON_STICK{1.0 / 3, 0.5}, ON_HANDLE{1.0 / 3, 0.2}, ON_CENTRE{0.5, 0.5};
constexpr std::size_t HINTED_ITEM = 3;

Point HintTarget(const std::vector<ImagePtr>& items) {
    const Image& item = *items[HINTED_ITEM];
    return item.toGlobal({item.width(), item.height()});
}

}  // namespace

DoctorActivity::DoctorActivity(const Xml& xml, IFeedbackPopup* feedback)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      feedback_(feedback),
      sheet_(needs().Sheet(xml.attribute("folder") + "/doctor")),
      scenery_(needs(), xml.child("scenery")),
      backButton_(RequiredButton(xml, "back_btn")),
      painSounds_(needs().Sounds(Required(xml, "pain_sounds_folder"))),
      laughSound_(needs().Sound(Required(xml, "virus_sound"))) {
    if (feedback_) needs().Other(*feedback_);
}

void DoctorActivity::Run() {
    now_ = std::make_unique<Play>();
    InitialDisplayObjects();
    now_->hand->TweenHand(mainJuggler(), run(), ZOOM_SECONDS).delay(START_DELAY).then(OrGiveUp([this] {
        TweenHandCompleted();
    }));
    PlayPainSound();
}

void DoctorActivity::PlayPainSound() {
    pain_.Start(mainJuggler(), START_DELAY, PAIN_EVERY, [this] { return painSounds_.PlayRandomSound(); });
}

void DoctorActivity::PlayGermLaughSound() {
    laugh_.Start(mainJuggler(), FIRST_LAUGH, LAUGH_EVERY, [this] { return laughSound_.Play(); });
}

void DoctorActivity::Stopped() {
    if (feedback_) feedback_->StopAnimation();
    hint_.Remove();
    pain_.Stop();
    laugh_.Stop();
    now_.reset();
}

void DoctorActivity::InitialDisplayObjects() {
    const Layout layout(StageWidth(), StageHeight(), DesignScale(), gameInfo().bannerHeight());
    layer().addChild(OverStage(Smoothed(sheet_.MakeImage("background"))));
    scenery_.Show(mainJuggler(), run(), layer());
    InitHandObjects(layout);
    ShowPlacedButton(run(), layer(), sheet_, backButton_, [this] { onAnimComplete(); });
    InitToolsObjects(layout);
}

void DoctorActivity::InitHandObjects(const Layout& layout) {
    now_->hand.emplace(sheet_, layer(), layout.hand);
    now_->spots = AddBloodSpots(*now_->hand);
}

void DoctorActivity::InitToolsObjects(const Layout& layout) {
    layer().addChild(Stretched(Smoothed(sheet_.MakeImage("tools_box")), layout.toolBox));
    for (const Rect& base : layout.bases)
        layer().addChild(Stretched(Smoothed(sheet_.MakeImage("tools_base")), base));
    now_->bloodTool.emplace(sheet_, layer(), "blood", layout.slots[BLOOD_TOOL_POS_INDEX]).SetActive(true);
    now_->plasterTool.emplace(sheet_, layer(), "plaster", layout.slots[PLASTER_TOOL_POS_INDEX]);
    now_->germsTool.emplace(sheet_, layer(), "germs", layout.slots[GERMS_TOOL_POS_INDEX]);
    now_->stitchTool.emplace(sheet_, layer(), "stitch", layout.slots[STITCH_TOOL_POS_INDEX]);
}

// The phases

void DoctorActivity::TweenHandCompleted() {
    Clean(*now_->bloodTool, SWAB, now_->spots, Property::alpha, [this] { BloodCleanComplete(); });
    AddHandHint(now_->bloodTool->PointAt(ON_STICK), HintTarget(now_->spots));
}

void DoctorActivity::BloodCleanComplete() {
    HandOver(*now_->bloodTool, *now_->germsTool, &DoctorActivity::StartGermsPhase);
}

void DoctorActivity::StartGermsPhase() {
    const std::vector<ImagePtr> germs = AddGerms(*now_->hand, mainJuggler(), run());
    PlayGermLaughSound();
    Clean(*now_->germsTool, TWEEZERS, germs, Property::scale, [this] { GermsCleanComplete(); });
    AddHandHint(now_->germsTool->PointAt(ON_HANDLE), HintTarget(germs));
}

void DoctorActivity::GermsCleanComplete() {
    pain_.Stop();
    laugh_.Stop();
    HandOver(*now_->germsTool, *now_->stitchTool, &DoctorActivity::StartTrackingStitchTool);
}

void DoctorActivity::StartTrackingStitchTool() {
    now_->stitching.emplace(mainJuggler(), *now_->hand, [this] { StitchPhaseCompleted(); });
    now_->stitchTool->StartTracking(NEEDLE, [this](const Rect& needle, bool isReleased) {
        hint_.Remove();
        now_->stitching->StitchToolTouchTracker(needle, isReleased);
    });
    const Seam& seam = now_->stitching->seam();
    AddHandHint(now_->stitchTool->PointAt(ON_HANDLE), seam.square(0, Seam::end).centre(),
                seam.square(0, Seam::start).centre());
}

void DoctorActivity::StitchPhaseCompleted() {
    // The hand first: the next phase measures the wound.
    now_->hand->TweenToNormalHand(mainJuggler(), run(), TWEEN_DELAY);
    HandOver(*now_->stitchTool, *now_->plasterTool, &DoctorActivity::StartTrackingPlasterTool);
}

void DoctorActivity::StartTrackingPlasterTool() {
    AddHandHint(now_->plasterTool->PointAt(ON_CENTRE), now_->hand->WoundOnScreen().centre());
    now_->plastering.emplace(
        sheet_, layer(), *now_->hand, *now_->plasterTool,
        Plastering::Handlers{
            .onPeeled = [this] { hint_.Remove(); },
            .onDragged = [this] { hintCounter_.Count(); },
            .onStuck = [this] { mainJuggler().call(run(), TWEEN_DELAY, [this] { ActivityCompleted(); }); }});
}

void DoctorActivity::Clean(Tool& tool, const Handling& handling, const std::vector<ImagePtr>& items,
                           Property vanishing, std::function<void()> onClean) {
    now_->cleaning.emplace(mainJuggler(), *now_->hand, items, vanishing, std::move(onClean));
    tool.StartTracking(handling, [this](const Rect& workingEnd, bool) {
        hint_.Remove();
        now_->cleaning->Work(workingEnd);
    });
}

void DoctorActivity::HandOver(Tool& from, Tool& to, void (DoctorActivity::*startPhase)()) {
    from.Return(mainJuggler(), run(), TWEEN_DELAY)
        .then(OrGiveUp([this, back = &from, next = &to, startPhase] {
            back->SetActive(false);
            next->SetActive(true);
            (this->*startPhase)();
        }));
}

void DoctorActivity::AddHandHint(Point from, Point to, std::optional<Point> thenTo) {
    if (hintCounter_.isHintDue()) StartHandHint(from, to, thenTo);
}

void DoctorActivity::StartHandHint(Point from, Point to, std::optional<Point> thenTo) {
    hint_.Show(layer(), from, [this, from, to, thenTo](Scope& showing, Image& hand) {
        Tween last = mainJuggler().tween(showing, hand, HINT_SECONDS).x(to.x).y(to.y);
        if (thenTo) {
            last = mainJuggler().tween(showing, hand, HINT_STITCH_SECONDS).delay(HINT_SECONDS);
            last.x(thenTo->x).y(thenTo->y);
        }
        last.then([this, from, to, thenTo] { StartHandHint(from, to, thenTo); });
    });
}

void DoctorActivity::ActivityCompleted() {
    if (adbannerControlCallback) adbannerControlCallback(false);
    const auto done = [this] {
        if (!OfferGift(false)) onAnimComplete();
    };
    feedback_ ? feedback_->StartAnimation(run(), 3, done, false) : done();
}

}  // namespace game::doctor
