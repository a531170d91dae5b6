#pragma once

#include <functional>
#include <vector>

#include "framework/stage/needs/Needed.h"

namespace game::dress_up_studio {

/// A picture in a frame, over one of several backgrounds: one button slides the next one in, the other says
/// that this is it. It dims all that lies below.
class BackgroundPopupSelector : public Container {
public:
    static constexpr double FRAME_INTERNAL_WIDTH = 0.06;  // of the frame, on each side of the background

    /// The sheet has "pop_up_bg", "frm", "change_bg" and "done". `onDone` comes once, with the background and
    /// the picture on it, unmasked and at their full size.
    BackgroundPopupSelector(Clock& clock, std::vector<BitmapPtr> backgrounds, const DisplayPtr& picture,
                            const NeededSheet& sheet, std::function<void(Container& content)> onDone);

    static double PictureHeight(const NeededSheet& sheet);  // to which it is fitted, in stage pixels

    void Show(Container& parent);
    void MoveToGallery(const DisplayObject& galleryButton);  // and is gone

    std::string_view className() const override { return "BackgroundPopupSelector"; }

private:
    void AddContent(const Rect& border, const DisplayPtr& picture, const TexturePtr& mask);
    void bgChangeHandler();
    void MoveToNextBg();
    void doneClickHandler();

    Clock& clock_;
    const std::vector<BitmapPtr> backgrounds_;
    const std::function<void(Container&)> onDone_;
    const ContainerPtr popup_ = std::make_shared<Container>(), content_ = std::make_shared<Container>();

    std::size_t index_ = 0;
    Rect window_;                   // of a background at rest, in the content
    ImagePtr background_, coming_;  // the latter only while they slide
    Tween opening_;
    Scope choosing_{&life()}, sliding_{&life()};
};

}  // namespace game::dress_up_studio
