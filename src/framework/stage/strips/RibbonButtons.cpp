/*
 * Puts an up and a down button over the ends of a scroller and moves it by its own height at each
 * click. The constructor requests the two pictures, and Show may follow once they are loaded; it
 * places them, sets the backdrop and starts the trackers. Pause and Listen switch the clicks off
 * and on in between, and Remove takes the pictures out again.
 */
#include "framework/stage/strips/RibbonButtons.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/pictures/SceneAssets.h"
#include "framework/stage/strips/StripLayout.h"

namespace game {

namespace {

constexpr double PAGE_SECONDS = 0.5;
constexpr double BACKDROP_INSET = 0.05;  // of the strip's size, on each side

DisplayPtr Backdrop() {
    const auto backdrop = std::make_shared<Container>();
    // This invisible sheet gives the whole its bounds of 1 by 1, so the dark part keeps its inset
    // when stretched: 20 at each end of a height of 400.
    backdrop->addChild(DarkBand(1, 1, 0));
    const DisplayPtr dark = DarkBand(1 - 2 * BACKDROP_INSET, 1 - 2 * BACKDROP_INSET, 0.5);
    dark->setPlace(BACKDROP_INSET, BACKDROP_INSET);
    backdrop->addChild(dark);
    return backdrop;
}

}  // namespace

// The click handlers hold this object's address, so it must stay where it was built.
RibbonButtons::RibbonButtons(const Xml& xml, SceneAssets& files, Scroller& strip)
    : files_(files),
      strip_(strip),
      up_{files.AddOwnFile(xml.attribute("up_button")), ButtonClickTracker([this] { Page(-1); })},
      down_{files.AddOwnFile(xml.attribute("down_button")), ButtonClickTracker([this] { Page(1); })} {}

double RibbonButtons::Show() {
    // Makes a repeated call start afresh; if a picture is missing below, no button is left
    // showing.
    Remove();
    const ImagePtr up = files_.image(up_.asset), down = files_.image(down_.asset);
    if (!up || !down) throw Error("The buttons of a strip are not loaded");
    up_.image = up;
    down_.image = down;
    const Rect strip = strip_.ownBounds();
    const double height = up->ownBounds().height * GlobalGameInfo::Instance().scale();
    AssetDimensions(0, 0, strip.width, height).InitDisplayObjectDims(*up);
    AssetDimensions(0, strip.height - height, strip.width, height).InitDisplayObjectDims(*down);
    strip_.setBackground(Backdrop());
    strip_.addChild(up);
    strip_.addChild(down);
    Listen();
    return height;
}

void RibbonButtons::Listen() {
    for (Button* button : {&up_, &down_}) {
        if (button->image) button->tracker.StartTracking(button->image);
    }
}

void RibbonButtons::Pause() {
    up_.tracker.Pause();
    down_.tracker.Pause();
}

void RibbonButtons::Remove() {
    Pause();
    for (Button* button : {&up_, &down_}) {
        // The picture belongs to the scene, so it is just taken off the strip. The emptied pointer
        // makes a later Listen skip the button.
        if (button->image) std::exchange(button->image, nullptr)->removeFromParent();
    }
}

void RibbonButtons::Page(int direction) {
    strip_.scrollTo(strip_.position() + direction * strip_.ownBounds().height, PAGE_SECONDS);
}

}  // namespace game
