#include "framework/screens/scenes/icons/SpinnerIcon.h"

#include "framework/features/activity/SelectedActivityInfo.h"
#include "framework/features/coins/Spins.h"
#include "framework/screens/scenes/GameBase.h"

namespace game {

namespace {

constexpr const char* WHEEL = "spinner";  // the activity's id
constexpr unsigned FIRST_SPINS = 2;

}  // namespace

SpinnerIcon::SpinnerIcon(const Xml& xml, Scene& scene) : SimpleButtonControl(xml, scene), item_(xml) {}

void SpinnerIcon::AddSceneObject() {
    RemoveSceneObject();
    const TexturePtr texture = scene().AtlasTexture(item_);
    if (!texture) return;
    widget_ = std::make_shared<ToggleButtonCounter>(Spins::KEY, texture, texture, FIRST_SPINS,
                                                    scene().Atlas(item_.atlasId));
    widget_->setPlace(x(), y());
    widget_->setWidth(width());
    widget_->setHeight(height());
    info().gameStage().addChild(widget_);
    info().gameStage().listenTo(Spins::CHANGED, shown_, [this] { widget_->Refresh(); });
    Spins().GiveOldSpin();
    info().Globals()[GlobalVariables::SPINNER_ICON] = widget_;
}

void SpinnerIcon::RemoveSceneObject() {
    shown_.end();
    if (widget_) std::exchange(widget_, nullptr)->dispose();
}

void SpinnerIcon::ButtonClicked() {
    SimpleButtonControl::ButtonClicked();
    const auto wheel = info().Globals()[GlobalVariables::ACTIVITES_MAP][WHEEL].as<SelectedActivityInfo>();
    if (!wheel) return;
    ReportButton(WHEEL);
    scene().RemoveEventsListners();
    info().Globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = WHEEL;
    scene().game().LoadScene(wheel->sceneId, true);
    info().ShowInterstitialAd();
}

}  // namespace game
