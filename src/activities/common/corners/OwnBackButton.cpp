#include "activities/common/corners/OwnBackButton.h"

#include "activities/common/Taps.h"
#include "activities/common/corners/Corners.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

OwnBackButton::OwnBackButton(Needs& needs, const Xml& entry) {
    if (entry.has("back")) picture_ = needs.Picture(entry.attribute("back"));
}

void OwnBackButton::Show(Scope& scope, Container& layer, std::function<void()> onTap) const {
    if (!picture_) return;
    const ImagePtr button = picture_->MakeImage();
    button->name = "back";
    PlaceBackButton(*button);
    layer.addChild(button);
    OnTap(scope, button, std::move(onTap));
    layer.touched.listen(scope, [button](TouchEvent& event) {
        for (const Touch& touch : event.allOn(event.listener))
            if (touch.target != button && button->bounds().contains(touch.global)) IgnoreSecondHalf();
    });
}

}  // namespace game
