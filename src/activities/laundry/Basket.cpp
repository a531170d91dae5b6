#include "activities/laundry/Basket.h"

#include "activities/common/Chance.h"
#include "framework/stage/display/Display.h"

namespace game::laundry {

std::vector<std::string> Basket::Parts() { return {"white_basket_", "color_basket_"}; }

Basket::Basket(Scope& scope, Layout& layout, Kind itsKind, const TexturePtr& outline)
    : place(layout.PlaceOf(KindName(itsKind) + "_basket_down")),
      kind(itsKind),
      back(layout.Add(scope, *this, KindName(kind) + "_basket_down")),
      front(layout.Add(scope, *this, KindName(kind) + "_basket_up")),
      mask_(Utils::CreateImage(outline, place.x, place.y, place.width, place.height)) {
    name = KindName(kind) + "_basket";
    content->name = "bundle";
    mask_->setMaskThreshold(0.5);
    Utils::MovePivot(*this, {place.x, place.y});
    PutContentBack();
}

Point Basket::Inside(double across, double down) const {
    return {place.centre().x + across * place.width, place.centre().y + down * place.height};
}

void Basket::Toss(DisplayObject& garment, double down) const {
    const double across = Between(-0.1, 0.1);
    const Point spot = Inside(across, down + Between(-0.1, 0.1));
    garment.setPlace(spot.x, spot.y);
}

void Basket::LiftContent(Container& above) {
    content->setMask(nullptr);
    Utils::AlignPivots(*content);
    Utils::ChangeParent(content, above);
}

void Basket::PutContentBack() {
    content->setPivot(0, 0);
    content->setPlace(0, 0);
    content->setScale(1);
    content->setMask(mask_);
    addChildAt(content, indexOf(*front));
}

}  // namespace game::laundry
