#include "activities/common/corners/LayoutBackButton.h"

#include "activities/common/RequiredObject.h"
#include "activities/common/Taps.h"

namespace game {

LayoutBackButton::LayoutBackButton(Needs& needs, const Xml& entry) {
    if (entry.has("back_btn")) picture_ = needs.Picture(entry.attribute("back_btn"));
}

DisplayPtr LayoutBackButton::Show(Scope& scope, const AssetsPositionerInfo& layout, const std::string& name,
                                  std::function<void()> onTap) const {
    DisplayPtr button = RequiredObject(layout, name);
    if (picture_) {
        const DisplayPtr replaced = std::exchange(button, picture_->MakeImage());
        button->name = name;
        layout.GetAssetPosition(name)->Fit(*button, {.fill = false});
        replaced->parent()->addChild(button);
        replaced->removeFromParent();
    }
    button->touchable = true;
    OnTap(scope, button, std::move(onTap));
    return button;
}

}  // namespace game
