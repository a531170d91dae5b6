#pragma once

#include "framework/features/decoration/DecorationSelector.h"
#include "framework/stage/needs/Needed.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game::manicure {

/// A button, and the strip of ten nail pictures that it stands for.
class ManicureCategory {
public:
    /// What all categories have in common.
    struct Strip {
        double bannerHeightPrecentage, bannerStartYPrecentage;  // of the stage's height
        std::function<void(ManicureCategory&)> onCategorySelection;
        DecorationSelector::StopHandler manicureStopHandler;
    };
    ManicureCategory(std::string name, const Rect& categoryRect, const Strip& strip);

    /// The button pops in, and then takes taps.
    void AddCategory(Clock& clock, Container& sprite, const NeededSheet& sheet);
    const ImagePtr& categoryImage() const { return icon_; }
    const Rect& iconRect() const { return iconRect_; }  // once it has popped in

    void AddCategoryItems(const NeededSheet& sheet, bool animate);
    void RemoveCategoryItems();  // the strip keeps its page
    void Dispose();

private:
    const std::string name_;
    const Rect square_;
    ImagePtr icon_;
    Rect iconRect_;
    DecorationSelector items_;
    ButtonClickTracker tap_;
    Scope popping_{nullptr};
};

}  // namespace game::manicure
