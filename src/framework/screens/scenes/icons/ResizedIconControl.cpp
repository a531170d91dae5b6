#include "framework/screens/scenes/icons/ResizedIconControl.h"

#include "framework/base/utils/Required.h"

namespace game {

ResizedIconControl::ResizedIconControl(const Xml& xml, Scene& scene, const Pulse& pulse)
    : IconBaseControl(xml, scene), picture_(xml, scene, "global"), pulse_(pulse) {
    if (picture_.isLanguageSpecific())
        throw Error("Not supported case!!! " + Named(xml) + " has a picture of a language");
    if (pulse.to < pulse.from) throw Error("unsupported configuration!!");
    InitAnimationParameters(pulse.total, pulse.startDelay, pulse.time);
}

void ResizedIconControl::InitAnimationParameters(double total, double startDelay, double time) {
    if ((total || startDelay || time) && (startDelay + time > total || time < pulse_.leg))
        throw Error("Invalid configuration!!!");
    pulse_.total = total;
    pulse_.startDelay = startDelay;
    pulse_.time = time;
}

void ResizedIconControl::AddSceneObject() {
    RemoveSceneObject();
    TexturePtr texture = picture_.texture();
    if (!texture) texture = StandIn();
    if (!texture) return;
    const AssetDimensions& dim = picture_.dim();
    const auto image = std::make_shared<Image>(texture);
    image->setSmoothing(Smoothing::trilinear);
    image->setWidth(dim.width);
    image->setHeight(dim.height);
    image->setPlace(-dim.width / 2, -dim.height / 2);
    container_ = std::make_shared<Container>();
    container_->addChild(image);
    container_->setPlace(dim.x + dim.width / 2, dim.y + dim.height / 2);
    container_->setScale(pulse_.from);
    info().gameStage().addChild(container_);
    if (!isAnimationEnabled()) return;
    pulsing_ = Loop::current()
                   .clock()
                   .tween(shown_, *container_, pulse_.leg, pulse_.transition)
                   .delay(pulse_.startDelay)
                   .scale(pulse_.to)
                   .repeat(0)
                   .reverse();
    if (pulse_.time > 0) PauseAfter(pulse_.startDelay + pulse_.time);
}

void ResizedIconControl::PauseAfter(double seconds) {
    Loop::current().clock().call(shown_, seconds, [this] {
        pulsing_.pause();
        Loop::current().clock().call(shown_, pulse_.total - pulse_.time, [this] {
            pulsing_.resume();
            PauseAfter(pulse_.time);
        });
    });
}

void ResizedIconControl::RemoveSceneObject() {
    shown_.end();
    if (container_) container_->dispose();
    container_ = nullptr;
}

void ResizedIconControl::UpdateX(int x) {
    picture_.MoveX(x);
    if (container_) container_->setX(x + picture_.dim().width / 2);
}

void ResizedIconControl::UpdateY(unsigned y) {
    picture_.MoveY(y);
    if (container_) container_->setY(y + picture_.dim().height / 2);
}

}  // namespace game
