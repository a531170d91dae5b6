#include "activities/pizza/Pizza.h"

#include "activities/common/Placing.h"

namespace game::pizza {

namespace {

constexpr Rect NOZZLE{150, 170, 32, 30};  // in the bottle's own pixels
constexpr double MASK_THRESHOLD = 0.5;

}  // namespace

void Pizza::LaySpots(const NeededSheet& sheet, unsigned dough, Point plate, double factor) {
    const double size = SPOT_SIZE * factor;
    for (const Point corner : SauceOf(dough)) {
        const ImagePtr blob = sauce_.emplace_back(sheet.MakeImage("tomato_sauce"));
        blob->name = "tomato_sauce_" + std::to_string(spots_.size());
        Resize(*blob, size, size);
        blob->setPlace(plate.x + corner.x * factor, plate.y + corner.y * factor);
        blob->setVisible(false);
        blob->touchable = false;
        addChild(blob);
        spots_.push_back({blob->bounds()});
    }
}

bool Pizza::Spread(const DisplayObject& bottle) {
    bool any = false;
    for (const ImagePtr& blob : sauce_) {
        if (blob->visible() || !blob->boundsIn(bottle).overlaps(NOZZLE)) continue;
        blob->setVisible(true);
        any = true;
    }
    return any;
}

bool Pizza::isCovered() const {
    return std::ranges::all_of(sauce_, [](const ImagePtr& blob) { return blob->visible(); });
}

bool Pizza::Take(const DisplayPtr& topping, bool isCheese) {
    Spot* spot = SpotFor(spots_, topping->boundsIn(*this), isCheese);
    if (!spot) return false;
    (isCheese ? spot->hasCheese : spot->hasTopping) = true;
    addChildAt(topping, isCheese ? indexOf(*sauce_.back()) + 1 : childCount());
    CentreOn(*topping, spot->box.centre());
    return true;
}

void Pizza::MakeMasks(const AtlasPtr& sheet, const Rect& dough) {
    for (const TexturePtr& texture : sheet->textures("pizza_mask_")) {
        const ImagePtr mask = std::make_shared<Image>(texture);
        Resize(*mask, dough.width, dough.height);
        mask->setMaskThreshold(MASK_THRESHOLD);
        masks_.push_back(mask);
    }
    masks_.push_back(std::make_shared<Quad>(1, 1, 0xffffff));
    for (const DisplayPtr& mask : masks_) mask->setPlace(dough.x, dough.y);
}

}  // namespace game::pizza
