#pragma once

#include <string>
#include <vector>

#include "framework/stage/needs/Needed.h"

namespace game {

/// One picture of a gallery, large and in a frame. Below it are a strip of frames to choose from, and a
/// footer.
class FramedView : public Container {
public:
    /// `frames` is the sheet "spritesheets/share_scene".
    FramedView(const BitmapPtr& photo, const TexturePtr& footerTexture, NeededSheet frames);

    Container& footer() const { return *footer_; }
    DisplayPtr framedPicture() const { return framed_; }

    std::string_view className() const override { return "FramedView"; }

private:
    void AddFooter(const TexturePtr& texture);
    double AddFramesStrip();  // answers its top
    void PlacePicture(double bottom);
    void ShowFrame(const std::string& number);

    const NeededSheet frames_;
    const ImagePtr photo_;
    const ContainerPtr framed_ = std::make_shared<Container>();  // in the units of the frame's pieces
    const ContainerPtr footer_ = std::make_shared<Container>();
};

}  // namespace game
