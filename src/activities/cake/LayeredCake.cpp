/*
 * Builds a cake from one picture per position of a layout and makes its levels blink while candies
 * are awaited. The constructor sorts the pictures: one becomes the top level, those with "dish" in
 * their name are just drawn, and the rest are sides. Await and StopAwaiting change a multiset of
 * places, and Blink then restarts the blinking from what is left in it.
 */
#include "activities/cake/LayeredCake.h"

#include "activities/common/Placing.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game::cake {

namespace {

constexpr unsigned GREY = 0x808080, WHITE = 0xffffff;
constexpr double BLINK_SECONDS = 0.5;

}  // namespace

LayeredCake::LayeredCake(Clock& clock, AssetsPositionerInfo& layout, const NeededSheet& layers,
                         const std::string& topLevel)
    : clock_(clock) {
    name = "cake_layers";
    for (const std::string& level : layout.OrderedPositionNames()) {
        const ImagePtr image = layers.MakeImage(level);
        layout.AssignObjectToSprite(level, image, *this);
        if (level == topLevel)
            topCakeLevelImage_ = image;
        else if (level.find("dish") == std::string::npos)
            sideImages_.push_back(image);
    }
    if (!topCakeLevelImage_) throw Error("<cake_positioner> lacks the top level \"" + topLevel + "\"");
}

// The lower edge comes to y, as the centre is put half the cake's own height above it.
void LayeredCake::StandOn(double y) { CentreOn(*this, {StageWidth() / 2, y - height() / 2}); }

Zones LayeredCake::zones() const { return {topCakeLevelImage_->boundsIn(*parent()), bounds()}; }

void LayeredCake::Await(Place place) {
    awaited_.insert(place);
    Blink();
}

void LayeredCake::StopAwaiting(Place place) {
    // With two side candies held, the place is in the set twice. Taking out one entry keeps the
    // sides blinking for the other, where erase by key would drop both.
    awaited_.extract(place);  // one of them
    Blink();
}

void LayeredCake::StopBlinking() {
    awaited_.clear();
    Blink();
}

void LayeredCake::Blink() {
    // A tween that ends halfway leaves its level partly grey, so the old ones are ended first and
    // each level is set back to white before a new one may begin.
    blinking_.end();
    const auto blinkIf = [this](bool takesOne, Image& level) {
        level.setTint(WHITE);
        if (takesOne) clock_.tween(blinking_, level, BLINK_SECONDS).tint(GREY).repeat(0).reverse();
    };
    blinkIf(!awaited_.empty(), *topCakeLevelImage_);
    for (const ImagePtr& level : sideImages_) blinkIf(awaited_.contains(Place::side), *level);
}

}  // namespace game::cake
