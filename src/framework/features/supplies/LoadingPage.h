#pragma once

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

/// A white page over everything, with the picture "loading" and the clip "loading_dot". It takes all touches
/// at once, and is seen when a load takes longer than a moment: so a quick one doesn't flash.
class LoadingPage {
public:
    explicit LoadingPage(const Xml& loadingAnimation);

    std::unique_ptr<AtlasLoader> sheet;  // or none

    void Show();  // goes on when it is there already; none without its sheet
    void Remove();

private:
    void Arrange(Image& picture, Image& dots) const;

    const bool areDotsAbove_;
    const int offsetX_;  // of the picture, in design units
    ContainerPtr page_;
    Scope showing_{nullptr};
};

}  // namespace game
