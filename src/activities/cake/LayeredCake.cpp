#include "activities/cake/LayeredCake.h"

#include "activities/common/Placing.h"
#include "framework/layout/AssetsPositionerInfo.h"

namespace game::cake {

namespace {

constexpr unsigned GREY = 0x808080, WHITE = 0xffffff;
constexpr double BLINK_SECONDS = 0.5;

}  // namespace

LayeredCake::LayeredCake(AssetsPositionerInfo& layout, const NeededSheet& layers,
                         const std::string& topLevel) {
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

void LayeredCake::StandOn(double y) { CentreOn(*this, {StageWidth() / 2, y - height() / 2}); }

Zones LayeredCake::zones() const { return {topCakeLevelImage_->boundsIn(*parent()), bounds()}; }

void LayeredCake::Blink(Clock& clock, Place place) {
    StopBlinking();
    std::vector<ImagePtr> levels = {topCakeLevelImage_};
    if (place == Place::side) levels.insert(levels.end(), sideImages_.begin(), sideImages_.end());
    for (const ImagePtr& level : levels)
        clock.tween(blinking_, *level, BLINK_SECONDS).tint(GREY).repeat(0).reverse();
}

void LayeredCake::StopBlinking() {
    blinking_.end();
    topCakeLevelImage_->setTint(WHITE);
    for (const ImagePtr& level : sideImages_) level->setTint(WHITE);
}

}  // namespace game::cake
