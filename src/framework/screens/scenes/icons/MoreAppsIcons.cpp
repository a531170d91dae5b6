#include "framework/screens/scenes/icons/MoreAppsIcons.h"

#include "framework/features/promotion/MoreAppsPopup.h"

namespace game {

namespace {

/// None where a tap will do.
ParentsControl* GateOf(const Scene& scene) {
    ParentsControl* gate = scene.gameInfo().parentsControl();
    return gate && gate->IsMoreAppsControlled() ? gate : nullptr;
}

void RequirePopup(Scene& scene) {
    scene.SetAttributes(Scene::ATTRIBUTE_VELNOR_ADS_POPUP_REQUIRED);
    if (GateOf(scene)) scene.SetAttributes(Scene::ATTRIBUTE_PARENTS_CONTROL_REQUIRED);
}

void ShowPromotion(GameInfo& info, bool largePopupEnabled) {
    MoreAppsPopup* popup = info.moreAppsPopup();
    if (!popup) return;
    info.analyticsWrapper().LogEvent("button", {{"id", "more_apps"}});
    popup->ShowAd(false, largePopupEnabled, true);
}

const Xml& WithPlatformFile(const Xml& xml, bool isIOS) {
    if (!xml.has("file") && (xml.has("ios_file") || xml.has("android_file")))
        xml.set("file", xml.attribute(isIOS ? "ios_file" : "android_file"));
    return xml;
}

bool Pulses(const Xml& xml) { return xml.given("disable_animation").value_or("true") != "true"; }

}  // namespace

MoreAppsIcon::MoreAppsIcon(const Xml& xml, Scene& scene)
    : ResizedIconControl(WithPlatformFile(xml, scene.gameInfo().isIOS()), scene,
                         Pulses(xml) ? Pulse{.from = 0.9, .to = 1.1, .leg = 1.5} : Pulse{.from = 1, .to = 1}),
      pulses_(Pulses(xml)) {
    RequirePopup(scene);
}

void MoreAppsIcon::AddEventsListners() {
    ResizedIconControl::AddEventsListners();
    if (!GateOf(scene())) return;
    ResizedIconControl::RemoveEventsListners();  // a hold instead of a tap
    hold_.StartTracking(icon(), GateOf(scene()));
}

void MoreAppsIcon::RemoveEventsListners() {
    ResizedIconControl::RemoveEventsListners();
    hold_.StopTracking();
}

void MoreAppsIcon::ButtonClicked() { ShowPromotion(info(), info().isFamilyModeEnabled() && !info().isIOS()); }

MultipleMoreAppsIcon::MultipleMoreAppsIcon(const Xml& xml, Scene& scene)
    : IconBaseControl(xml, scene), item_(xml), hold_([this] { ShowPromotion(info(), false); }) {
    RequirePopup(scene);
}

void MultipleMoreAppsIcon::AddSceneObject() {
    RemoveSceneObject();
    frames_ = scene().AtlasTextures(item_.atlasId, item_.name);
    if (frames_.empty()) return;
    image_ = AddImage(frames_.front(), item_.dim);
    ShowNextFrame();
    timer_.ticked.listen(shown_, [this] { ShowNextFrame(); });
    timer_.start(shown_);
}

void MultipleMoreAppsIcon::RemoveSceneObject() {
    shown_.end();
    frames_.clear();
    if (image_) std::exchange(image_, nullptr)->dispose();
}

void MultipleMoreAppsIcon::AddEventsListners() {
    IconBaseControl::AddEventsListners();
    if (!GateOf(scene())) return;
    IconBaseControl::RemoveEventsListners();
    hold_.StartTracking(image_, GateOf(scene()));
}

void MultipleMoreAppsIcon::RemoveEventsListners() {
    IconBaseControl::RemoveEventsListners();
    hold_.StopTracking();
}

void MultipleMoreAppsIcon::ButtonClicked() {
    info().soundMngr().PlayClickSound();
    ShowNextFrame();
    ShowPromotion(info(), false);
}

void MultipleMoreAppsIcon::UpdateX(int x) {
    item_.dim.x = x;
    if (image_) image_->setX(x);
}

void MultipleMoreAppsIcon::UpdateY(unsigned y) {
    item_.dim.y = y;
    if (image_) image_->setY(y);
}

void MultipleMoreAppsIcon::ShowNextFrame() {
    if (image_) image_->setTexture(frames_[framesShown_++ % frames_.size()]);
}

}  // namespace game
