/*
 * Asks for a back picture if the game's element names one, and shows it as a button in the layer's
 * top left corner. Without that attribute picture_ stays empty, and Show adds nothing.
 */
#include "activities/common/OwnBackButton.h"

#include "activities/common/OnTap.h"
#include "activities/common/Placing.h"

namespace game {

namespace {

constexpr double SIZE = 100;   // design units
constexpr double MARGIN = 10;  // stage pixels

}  // namespace

OwnBackButton::OwnBackButton(Needs& needs, const Xml& entry) {
    if (entry.has("back")) picture_ = needs.Picture(entry.attribute("back"));
}

void OwnBackButton::Show(Scope& scope, Container& layer, std::function<void()> onTap) const {
    if (!picture_) return;
    const ImagePtr button = Sized(picture_->MakeImage(), SIZE, SIZE);
    button->name = "back";
    button->setPlace(MARGIN, MARGIN);
    layer.addChild(button);
    OnTap(scope, button, std::move(onTap));
}

}  // namespace game
