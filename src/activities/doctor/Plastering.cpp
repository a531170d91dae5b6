#include "activities/doctor/Plastering.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/corners/KeepInReach.h"

namespace game::doctor {

namespace {

constexpr const char* PLASTER_PREFIX = "plaster_sticker_";
constexpr double STICKER_SCALE = 0.75;  // of the wound's
constexpr double ENOUGH_COVERED = 0.8;
constexpr double ABOVE_CENTRE = 0.4;  // of the sticker's height, once it sticks

ImagePtr RandomSticker(const NeededSheet& sheet) {
    const std::vector<TexturePtr> pictures = sheet.textures(PLASTER_PREFIX);
    return Smoothed(std::make_shared<Image>(OneOf(pictures)));
}

}  // namespace

Plastering::Plastering(const NeededSheet& sheet, Container& layer, const Hand& hand, const Tool& box,
                       Handlers handlers)
    : box_(box),
      handlers_(std::move(handlers)),
      wound_(hand.WoundOnScreen()),
      sticker_(RandomSticker(sheet)),
      peel_([this] { PlasterToolStartTouchTracker(peel_.TouchStartPoint()); }),
      drag_([this] { PlasterStartTouchTracker(); }, [this] { KeepInReach(*sticker_), PlasterTouchTracker(); },
            [this] { PlasterTouchTracker(); }) {
    sticker_->name = "sticker";
    sticker_->setScale(STICKER_SCALE * hand.woundScale());
    sticker_->setVisible(false);
    layer.addChild(sticker_);
    peel_.StartTracking(box.picture());
}

void Plastering::PlasterToolStartTouchTracker(Point finger) {
    peel_.StopTracking();
    box_.SetActive(false);
    CentreOn(*sticker_, finger);
    sticker_->setVisible(true);
    drag_.StartTracking(sticker_);
    handlers_.onPeeled();
}

void Plastering::PlasterStartTouchTracker() { CentreOn(*sticker_, drag_.TouchStartPoint()); }

void Plastering::PlasterTouchTracker() {
    handlers_.onDragged();
    if (SharedArea(sticker_->bounds(), wound_) <= ENOUGH_COVERED * Area(wound_)) return;
    drag_.StopTracking();
    sticker_->setPlace(wound_.centre().x - sticker_->width() / 2,
                       wound_.centre().y - ABOVE_CENTRE * sticker_->height());
    handlers_.onStuck();
}

}  // namespace game::doctor
