#pragma once

#include <functional>

#include "framework/stage/touch/DragDropTracker.h"

namespace game {

/// A knob that a finger drags along a track. Its value goes from 0 at the left end to 1 at the right one.
class Slider : public Container {
public:
    using Handler = std::function<void(double value)>;

    /// The handlers are those of its owner: one for the release, one for every move.
    Slider(const TexturePtr& bg, const TexturePtr& pointer, Handler slideDoneFunction,
           Handler slideInProgressFunction);

    double value() const;         // where the knob is now
    void SetValue(double value);  // it glides there, and no handler hears of it

    // The track is stretched, the knob keeps its size.
    void setWidth(double width) override;
    void setHeight(double height) override;

    std::string_view className() const override { return "Slider"; }

private:
    void OnPointerMove(const Touch& touch);

    const ImagePtr bg_, pointer_;
    const double pointerScale_;
    double goal_ = 0;  // the value in the end, also while the knob glides
    const Handler slideDoneFunction_, slideInProgressFunction_;
    DragDropTracker drag_;
    Scope glide_{&life()};
};

}  // namespace game
