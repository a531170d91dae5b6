/*
 * Maps nail boxes from the hand's design units to the stage, to find the nail under a dropped
 * picture and to fit a picture onto a nail. The row in the table is the finger's id and also the
 * order of the search.
 */
#include "activities/manicure/ManicureFingers.h"

#include "activities/common/Placing.h"
#include "framework/base/assets/ImageRect.h"

namespace game::manicure {

namespace {

constexpr double DEGREE = 3.14 / 180;

/// Design units from the hand's top-left corner.
constexpr struct {
    // Drops are compared with match, while show is where the picture goes; they differ for the two
    // tilted nails.
    Rect match, show;
    double rotation;  // about the top-left corner of what is shown
} FINGERS[NUM_FINGERS] = {{{298, 630, 80, 140}, {298, 630, 80, 140}, 0},               // middle
                          {{137, 590, 80, 140}, {137, 590, 80, 140}, 0},               // ring
                          {{466, 580, 80, 140}, {466, 580, 80, 140}, 0},               // index
                          {{0, 429, 92, 142}, {8, 460, 72, 126}, 13 * DEGREE},         // little
                          {{597, 240, 160, 130}, {610, 270, 88, 154}, -30 * DEGREE}};  // thumb

}  // namespace

unsigned ManicureFingers::OverlappedFinger(const DisplayObject& obj) const {
    const Rect box = obj.bounds();
    for (unsigned id = 0; id < NUM_FINGERS; ++id)
        if (SharedArea(box, OnStage(FINGERS[id].match)) > Area(OnStage(FINGERS[id].show)) / 2) return id;
    return NONE;
}

void ManicureFingers::AdjustImagePosition(DisplayObject& image, unsigned fingerId) const {
    const Rect show = OnStage(FINGERS[fingerId].show);
    // Clears the tilt of an earlier finger, so that the picture is fitted upright and turned
    // afterwards.
    image.setRotation(0);
    ImageRect(show.x, show.y, show.width, show.height).InsertImage(image, 1);
    image.setRotation(FINGERS[fingerId].rotation);
}

Rect ManicureFingers::OnStage(const Rect& onHand) const {
    return {hand_.x + onHand.x * scale_, hand_.y + onHand.y * scale_, onHand.width * scale_,
            onHand.height * scale_};
}

}  // namespace game::manicure
