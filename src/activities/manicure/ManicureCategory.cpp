/*
 * Runs one category button and the strip of pictures behind it. AddCategory has to come first: it
 * places the icon, and only when the icon has popped in does the button take taps. A tap merely
 * reports this category to the callback; the owner then swaps strips with AddCategoryItems and
 * RemoveCategoryItems.
 */
#include "activities/manicure/ManicureCategory.h"

#include "activities/common/Chance.h"
#include "framework/base/assets/ImageRect.h"
#include "framework/stage/display/Display.h"

namespace game::manicure {

namespace {

constexpr unsigned COLUMNS = 5;
constexpr double FASTEST_POP = 0.6, SLOWEST_POP = 1;  // seconds

Xml ItemsOf(const std::string& category) {
    // For cat_b the pictures' prefix becomes cat_b_.
    return Xml::parse(R"(<items num_images="10" banner_name="" images_prefix=")" + category + R"(_"/>)");
}

}  // namespace

// The tap's callback holds this, so a category must keep its address. It copies the selection
// callback, as strip is only borrowed.
ManicureCategory::ManicureCategory(std::string name, const Rect& categoryRect, const Strip& strip)
    : name_(std::move(name)),
      square_(categoryRect),
      items_(ItemsOf(name_), strip.manicureStopHandler, nullptr,
             {strip.bannerHeightPrecentage, strip.bannerStartYPrecentage, COLUMNS}),
      tap_([this, select = strip.onCategorySelection] { select(*this); }) {}

void ManicureCategory::AddCategory(Clock& clock, Container& sprite, const NeededSheet& sheet) {
    icon_ = sheet.MakeImage(name_);
    ImageRect(square_.x, square_.y, square_.width, square_.height).InsertImage(*icon_, 1);
    // Taken at full size: once the scale is 0 the bounds would be empty, and the highlight is
    // sized from them.
    iconRect_ = icon_->bounds();
    sprite.addChild(icon_);
    Utils::AlignPivots(*icon_);

    const double fitted = icon_->scale();
    icon_->setScale(0);
    // Random lengths keep the buttons from landing all at once.
    clock.tween(popping_, *icon_, Between(FASTEST_POP, SLOWEST_POP), easeOutBounce)
        .scale(fitted)
        .then([this] { tap_.StartTracking(icon_); });
}

void ManicureCategory::AddCategoryItems(const NeededSheet& sheet, bool animate) {
    items_.AddSelectorObjects(sheet.atlas(), {}, animate);
    items_.AddEventsListners();
}

void ManicureCategory::RemoveCategoryItems() {
    items_.RemoveEventsListners();
    items_.RemoveSelectorObjects(false);
}

void ManicureCategory::Dispose() {
    popping_.end();
    tap_.StopTracking();
    items_.RemoveSelectorObjects(true);
}

}  // namespace game::manicure
