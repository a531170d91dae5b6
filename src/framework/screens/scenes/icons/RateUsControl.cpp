#include "framework/screens/scenes/icons/RateUsControl.h"

#include "framework/features/hub/GameUtils.h"

namespace game {

RateUsControl::RateUsControl(const Xml& xml, Scene& scene)
    : NewResizedIconControl(xml, scene, 0.9, 1.1),
      pulses_(xml.attribute("is_animation_enabled") != "false"),
      hold_([this] {
          info().soundMngr().PlayClickSound();
          Rate(false);
      }) {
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
    hold_.StartTracking(image(), info().parentsControl());
}

void RateUsControl::RemoveEventsListners() {
    NewResizedIconControl::RemoveEventsListners();
    hold_.StopTracking();
}

void RateUsControl::ButtonClicked() { Rate(true); }

void RateUsControl::Rate(bool withDialog) {
    info().setting().rateUsButtonClicked();
    ReportButton("rate_us");
    GameUtils* services = GameUtils::instance();
    if (withDialog && services && services->ShowRateUsDialog()) return;
    const OperatingSystemInfo* platform = info().appOperatingSystemInfo();
    if (platform && platform->appSite && !Loop::current().outside().open(*platform->appSite))
        FirebaseWrapper::LogError("RateUsControlUrl");
}

}  // namespace game
