#include "framework/features/guide/GuideFigure.h"

namespace game {

GuideFigure::GuideFigure(const Xml& xml) : loader_(xml) {
    dim_.InitFromXml(xml, 1, 1, Loop::current().stage());
}

DisplayPtr GuideFigure::Build(const AtlasPtr& pictures) {
    if (sprite_) sprite_->dispose();
    loader_.SharedAtlas(pictures);
    sprite_ = loader_.Animation(true);
    sprite_->name = loader_.id();
    const Rect body = sprite_->ownBounds();  // a figure's origin may lie anywhere, such as between its feet
    if (body.width == 0 && !std::exchange(isGapTold_, true))
        runGuarded([this, &pictures] {
            if (pictures) loader_.Require();  // names a lost file of the figure itself
            throw Error("The guide's sheet has no picture of its figure " + loader_.id());
        });
    sprite_->setPivot(body.x, body.y);
    dim_.InitDisplayObjectDims(*sprite_);
    Rest();
    return sprite_;
}

void GuideFigure::Gesture(const std::string& animation) {
    if (!sprite_ || animation.empty()) return;
    sprite_->PlayAnimation(animation, 1);
    sprite_->completed.listen(gesture_.anew(), [this] { Settle(); });
}

void GuideFigure::Talk(bool talking) {
    if (std::exchange(isTalking_, talking) != talking && !gesture_.busy()) Settle();
}

void GuideFigure::Rest() {
    isTalking_ = false;
    Settle();
}

void GuideFigure::Settle() {
    gesture_.end();
    if (sprite_) sprite_->PlayAnimation(isTalking_ ? "talking" : "");
}

}  // namespace game
