#include "framework/features/gate/ParentsControl.h"

#include <cmath>

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

namespace {

constexpr double LABEL_WIDTH = 600, LABEL_HEIGHT = 50;  // design units
constexpr double FADE_SECONDS = 1.5;

}  // namespace

ParentsControl::ParentsControl(GlobalGameInfo& globalGameInfo, const Xml& xml, bool isIOS)
    : gameInfo_(globalGameInfo), isIOS_(isIOS), loader_(xml.attribute("spritesheet_path")) {
    for (std::size_t i = 0; i < LABELS; ++i)
        waitingInfo_[i].name = "press_hold_" + std::to_string(LABELS - i);
    if (const Xml popup = xml.child("popup")) popup_ = std::make_unique<ParentControlPopup>(popup);
    timer_.ticked.listen(ticks_, [this] { Tick(); });
}

void ParentsControl::Load(Scope& scope, std::function<void()> onLoadComplete) {
    loader_.Load(scope, std::move(onLoadComplete));
}

void ParentsControl::Unload() {
    fade_.end();
    timer_.stop();
    isShowActive_ = false;
    for (AtlasItemInfo& label : waitingInfo_) label.Dispose();
    loader_.Unload();
}

bool ParentsControl::IsVelnorAdsControlled() const {
    return IsIOSKidsMode() || (!gameInfo_.isAdsEnabled() && gameInfo_.isMobileDevice());
}

void ParentsControl::StartShow(Scope& scope, unsigned x, unsigned y, unsigned width, unsigned height,
                               std::function<void()> onShowComplete) {
    fade_.end();
    HideLabel();
    const Point place = LabelPlace(Rect{double(x), double(y), double(width), double(height)});
    const double scale = gameInfo_.scale();
    for (AtlasItemInfo& label : waitingInfo_) {
        label.dim.Init(place.x, place.y, LABEL_WIDTH * scale, LABEL_HEIGHT * scale);
        const TexturePtr texture = loader_.AtlasTexture(label);
        if (!texture) continue;  // the hold works without it
        label.AssignTexture(texture);
        label.image()->name = label.name;
        label.image()->touchable = false;
    }
    onShowComplete_.Keep(scope, std::move(onShowComplete));
    isShowActive_ = true;
    currentWaitingIndex_ = 0;
    timer_.reset();
    timer_.start(scope);
    ShowLabel();
}

/// Above the control, in its middle; below it where there is no room.
Point ParentsControl::LabelPlace(const Rect& control) const {
    const double stageWidth = gameInfo_.stage().stageWidth();
    const double width = LABEL_WIDTH * gameInfo_.scale(), height = LABEL_HEIGHT * gameInfo_.scale();
    double x = control.centre().x - width / 2, y = control.y - 1.25 * height;
    if (x < 0) x = 0.015 * stageWidth;
    x -= std::max(std::trunc(x + width) - stageWidth, 0.0);
    if (y < 0) y = control.bottom() + 0.25 * height;
    return {x, y};
}

void ParentsControl::Tick() {
    HideLabel();
    if (++currentWaitingIndex_ < LABELS) return ShowLabel();
    currentWaitingIndex_ = 0;
    isShowActive_ = false;
    onShowComplete_.Tell();
}

void ParentsControl::ShowLabel() {
    if (const ImagePtr& image = waitingInfo_[currentWaitingIndex_].image()) gameInfo_.stage().addChild(image);
}

void ParentsControl::HideLabel() {
    if (const ImagePtr& image = waitingInfo_[currentWaitingIndex_].image()) image->removeFromParent();
}

void ParentsControl::StopShow() {
    if (!std::exchange(isShowActive_, false)) return;
    timer_.stop();
    onShowComplete_.Drop();
    const ImagePtr& label = waitingInfo_[currentWaitingIndex_].image();
    if (!label) return;
    Loop::current().clock().tween(fade_, *label, FADE_SECONDS).alpha(0).then([this] { HideLabel(); });
}

}  // namespace game
