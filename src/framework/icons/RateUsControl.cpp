/*
 * Leads to the app's rating page, by a tap or, where the parents' gate controls it, by a hold.
 * AddEventsListners chooses between the two: a tap arrives in ButtonClicked, while StartHold
 * starts the gate and waits for its call. Both end in Rate.
 */
#include "framework/icons/RateUsControl.h"

#include "framework/game/GameUtils.h"

namespace game {

RateUsControl::RateUsControl(const Xml& xml, Scene& scene)
    : NewResizedIconControl(xml, scene, 0.9, 1.1),
      pulses_(xml.attribute("is_animation_enabled") != "false"),
      hold_([this](const DisplayPtr& object) { StartHold(object); }, [this] { StopHold(); }) {
    if (IsControlled()) scene.SetAttributes(Scene::ATTRIBUTE_PARENTS_CONTROL_REQUIRED);
}

bool RateUsControl::IsControlled() const {
    const ParentsControl* gate = info().parentsControl();
    return gate && gate->IsRateUsControlled();
}

bool RateUsControl::isAnimationEnabled() const { return pulses_ && !info().setting().isRateUsClicked(); }

void RateUsControl::AddEventsListners() {
    NewResizedIconControl::AddEventsListners();
    if (!IsControlled()) return;
    NewResizedIconControl::RemoveEventsListners();  // a hold instead of a tap
    if (image()) hold_.StartTracking(image());
}

void RateUsControl::RemoveEventsListners() {
    NewResizedIconControl::RemoveEventsListners();
    // A hold under way is ended too, so that the gate doesn't go on for an icon that no longer
    // listens.
    StopHold();
    hold_.StopTracking();
}

void RateUsControl::StartHold(const DisplayPtr& object) {
    const Rect place = object->boundsIn(info().gameStage());
    // The gate takes whole, unsigned pixels: 12.8 becomes 12, and -3.7, left of the stage, becomes
    // 0. A negative double has no defined conversion to unsigned.
    const auto natural = [](double value) { return static_cast<unsigned>(std::max(value, 0.0)); };
    info().parentsControl()->StartShow(holding_.anew(), natural(place.x), natural(place.y),
                                       natural(place.width), natural(place.height), [this] {
                                           info().soundMngr().PlayClickSound();
                                           Rate(false);
                                       });
}

void RateUsControl::StopHold() {
    if (IsControlled()) info().parentsControl()->StopShow();
}

void RateUsControl::ButtonClicked() { Rate(true); }

void RateUsControl::Rate(bool withDialog) {
    info().setting().rateUsButtonClicked();
    ReportButton("rate_us");
    GameUtils* services = GameUtils::instance();
    // After a tap the hub's dialog has the first turn, and the page opens only if there is no hub
    // or it showed none. A hold has already passed the gate and skips the dialog.
    if (withDialog && services && services->ShowRateUsDialog()) return;
    const OperatingSystemInfo* platform = info().appOperatingSystemInfo();
    if (platform && platform->appSite && !Loop::current().outside().open(*platform->appSite))
        FirebaseWrapper::LogError("RateUsControlUrl");
}

}  // namespace game
