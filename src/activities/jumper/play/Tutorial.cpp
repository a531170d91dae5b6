/*
 * Teaches one half of the screen with a pressing hand and a light. The constructor starts the hand
 * at once and the light half a second later, from where the hand is; the light is masked to its
 * half and takes no touches, so that they can reach what lies below. The destructor removes the
 * light.
 */
#include "activities/jumper/play/Tutorial.h"

#include "activities/common/Placing.h"

namespace game::jumper {

namespace {

constexpr double LIGHT_ALPHA = 0.5, LIGHT_DELAY = 0.5, SPREAD_SECONDS = 1;

}  // namespace

Tutorial::Tutorial(JumperGameInfo& info, Container& sprite, Side side)
    : info_(info), side_(side), hintManager_(info.MainAtlas.texture("hand"), 1, NONE) {
    const Constants& c = info.constants;
    const auto half = std::make_shared<Quad>(c.W / 2, c.H);
    half->setX(side == Side::left ? 0 : c.W / 2);
    light_->setMask(half);
    light_->touchable = false;
    sprite.addChild(light_);

    const Point hand{half->x() + c.W / 4, c.H / 2 - hintManager_.HintHeight()};
    hintManager_.Start();
    hintManager_.Show(hand);
    hintManager_.Click(1);
    info.AnimationJuggler.call(life_, LIGHT_DELAY, [this, hand] { GrayHalfScreen(hand); });
}

Tutorial::~Tutorial() { light_->dispose(); }

void Tutorial::GrayHalfScreen(Point from) {
    const Constants& c = info_.constants;
    const ImagePtr circle = info_.MainAtlas.MakeImage("circle_b");
    CentreOn(*circle, from);
    circle->setAlpha(LIGHT_ALPHA);
    light_->addChild(circle);
    light_->parent()->addChild(light_);  // over all that was laid out meanwhile
    // The circle ends as an oval twice the stage each way, centred on it: this covers the corners
    // too, while the mask keeps the other half clear.
    info_.AnimationJuggler.tween(life_, *circle, SPREAD_SECONDS)
        .width(2 * c.W)
        .height(2 * c.H)
        .x(-c.W / 2)
        .y(-c.H / 2);
}

}  // namespace game::jumper
