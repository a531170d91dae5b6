#include "activities/nail_studio/Workbench.h"

#include "activities/common/Placing.h"
#include "activities/nail_studio/Strips.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game::nail_studio {

namespace {

constexpr double NAIL_WIDTH = 0.85;  // of the finger's

}  // namespace

Workbench::Workbench(Kit& studioKit, Clock& gameClock, ContainerPtr editorScreen, unsigned handColorIndex)
    : kit(studioKit), clock(gameClock), screen(std::move(editorScreen)) {
    const double band = STRIP_HEIGHT * StageHeight() + GameInfo::gloablGameInfo().bannerHeight();
    bandTop_ = StageHeight() - band;
    screen->addChild(
        Utils::CreateImage(kit.assets.texture("objects_bg_2x"), 0, bandTop_, StageWidth(), band));

    const ImagePtr picture = Scaled(kit.hand.MakeImage("finger_" + std::to_string(handColorIndex)));
    picture->setPlace((StageWidth() - picture->width()) / 2, bandTop_ - picture->height());
    fingerPlace_ = picture->bounds();
    screen->addChild(picture);
    screen->addChild(onFinger_);
}

void Workbench::Show(Finger& finger) {
    finger_ = &finger;
    onFinger_->removeChildren();
    const ImagePtr picture = MakeNailPicture(finger.Picture());
    nail_ = picture->bounds();
    if (!finger.IsSharp()) return;
    picture->name = "nail";
    if (!finger.ContnentSprite) {
        finger.ContnentSprite =
            std::make_shared<NailLayer>(*picture, kit.assets.atlas()->texture("nail_gradient_layer"));
    }
    finger.ContnentSprite->setPlace(nail_.x, nail_.y);  // a banner may have come since it was made
    onFinger_->addChild(picture);
    onFinger_->addChild(finger.ContnentSprite);
}

void Workbench::PutAway() {
    if (finger_->ContnentSprite) finger_->Bitmapdata = pictureOf(layer());
    onFinger_->removeChildren();
}

void Workbench::Reshape(unsigned shape) {
    finger_->Clear();
    finger_->Type = NailType::SHARP;
    finger_->nailIndex = shape;
    Show(*finger_);
}

ImagePtr Workbench::MakeNailPicture(const std::string& name) const {
    const ImagePtr picture = kit.assets.MakeImage(name);
    picture->setScale(NAIL_WIDTH * fingerPlace_.width / picture->width());
    picture->setPlace(fingerPlace_.centre().x - picture->width() / 2,
                      fingerPlace_.y - NAIL_PLACEMENT * picture->height());
    return picture;
}

void Workbench::MarkTouched() {
    if (!std::exchange(layer().isDecorated, true)) decorated.tell();
}

}  // namespace game::nail_studio
