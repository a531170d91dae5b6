/*
 * Builds the level plate from a title picture and two digit pictures, and counts the level up. The
 * constructor works out the plate's home at the top once its parts are in, since the width depends
 * on them. Advance changes the digits and then plays a trip to the middle and back, which starts
 * from that home.
 */
#include "activities/jumper/play/LevelView.h"

namespace game::jumper {

namespace {

constexpr double TOP = 25;  // design units
constexpr double SHOW_OFF_SCALE = 2, SHOW_OFF_SECONDS = 2;

}  // namespace

LevelView::LevelView(const JumperGameInfo& info, int level)
    : info_(info),
      currLevel_(level),
      leftNumber_(info.MakeImage("lvl_0")),
      rightNumber_(info.MakeImage("lvl_0")) {
    const Constants& c = info.constants;
    const ImagePtr title = info.MakeImage("level");
    FitWidth(*title, c.W / 4);
    addChild(title);
    double right = title->width() - 4;
    for (const ImagePtr& digit : {rightNumber_, leftNumber_}) {
        FitHeight(*digit, title->height() / 2);
        digit->setPlace(right - digit->width(), title->height() / 4);
        addChild(digit);
        right = digit->x() - 1;
    }
    ShowDigits();
    home_ = {(c.W - width()) / 2, TOP * c.scale};
    setPlace(home_.x, home_.y);
}

void LevelView::ShowDigits() {
    // Level 7 shows as 07 and 123 as 23.
    leftNumber_->setTexture(info_.MainAtlas.texture("lvl_" + std::to_string(currLevel_ / 10 % 10)));
    rightNumber_->setTexture(info_.MainAtlas.texture("lvl_" + std::to_string(currLevel_ % 10)));
}

void LevelView::Advance() {
    ++currLevel_;
    ShowDigits();
    // An earlier trip may still be under way; the targets below also need the width and height at
    // scale 1.
    setPlace(home_.x, home_.y);
    setScale(1);
    info_.AnimationJuggler.tween(showingOff_.anew(), *this, SHOW_OFF_SECONDS, easeInOut)
        .x((info_.constants.W - SHOW_OFF_SCALE * width()) / 2)
        .y((info_.constants.H - SHOW_OFF_SCALE * height()) / 2)
        .scale(SHOW_OFF_SCALE)
        .repeat(2)
        .reverse();
}

}  // namespace game::jumper
