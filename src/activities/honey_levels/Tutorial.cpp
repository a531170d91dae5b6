/*
 * Teaches steering in two steps: a hand, an arrow and a spreading circle point to the right half,
 * and once the catcher has got there, to the left. The catcher's halfTouched notices drive it, and
 * awaited_ holds the side that is asked for. A stored mark, set on reaching the right side or
 * winning a level, keeps the tutorial from being shown on later visits.
 */
#include "activities/honey_levels/Tutorial.h"

#include "activities/common/Placing.h"

namespace game::honey_levels {

namespace {

constexpr const char *SHARED_OBJECT_NAME = "NEW_NAHOL_INFO", *PLAYED = "played";
constexpr Point ARROW_SIZE{170, 170};  // design units
constexpr double OVERLAY_DELAY = 0.25, GROW_SECONDS = 1, CIRCLE_ALPHA = 0.5;
constexpr double NEAR_RIGHT_EDGE = 1.5;  // in widths of the catcher

Store& Stored() { return Loop::current().stores().named(SHARED_OBJECT_NAME); }

void MarkPlayed() {
    Stored().set(PLAYED, true);
    Stored().flush();
}

double MiddleOf(Side side) { return StageWidth() * (side == Side::left ? 0.25 : 0.75); }

}  // namespace

bool Tutorial::StartedPlay() { return Stored().has(PLAYED); }

Tutorial::Tutorial(const Supplies& supplies, Container& parent, Catcher& catcher)
    : supplies_(supplies), catcher_(catcher), hand_(supplies.sheet.texture("hand"), 1, NONE, {}, overlays_) {
    overlays_->touchable = false;
    parent.addChild(overlays_);
    catcher.halfTouched.listen(life_, [this](Side side) { TestArrival(side); });
    TweenTutorial(Side::right);
}

void Tutorial::LevelWon() {
    MarkPlayed();
    Hide();
}

void Tutorial::Hide() {
    hint_.end();
    hand_.Stop();
    overlays_->removeChildren();
}

// With awaited_ empty no touched side matches it, so TestArrival ignores what follows.
void Tutorial::Stop() {
    Hide();
    awaited_.reset();
}

void Tutorial::TweenTutorial(Side side) {
    Hide();
    awaited_ = side;
    const Point hand{MiddleOf(side), StageHeight() / 2 - hand_.HintHeight()};
    hand_.Start();
    hand_.Show(hand);
    hand_.Click(1);
    supplies_.show.call(hint_, OVERLAY_DELAY, [this, side, hand] { GrayHalfScreen(side, hand); });
}

/// A circle spreads from under the hand until it fills that half.
void Tutorial::GrayHalfScreen(Side side, Point hand) {
    const double w = StageWidth(), h = StageHeight();
    const ImagePtr arrow = supplies_.MakeImage(side == Side::left ? "left_arrow" : "right_arrow", ARROW_SIZE);
    arrow->setPlace(hand.x - arrow->width() / 2, h / 2);
    overlays_->addChildAt(arrow, 0);

    const ImagePtr circle = supplies_.sheet.MakeImage("circle_b");
    circle->setAlpha(CIRCLE_ALPHA);
    CentreOn(*circle, hand);
    // The final circle is twice the stage in both directions and centred on it, so it covers the
    // corners too.
    supplies_.show.tween(hint_, *circle, GROW_SECONDS).x(-w / 2).y(-h / 2).width(2 * w).height(2 * h);

    const auto half = std::make_shared<Quad>(w / 2, h);
    // The hand is in the middle of its half: at 0.75 w the mask starts at 0.5 w, at 0.25 w it
    // starts at 0.
    half->setX(hand.x - w / 4);
    const auto lit = std::make_shared<Container>();
    lit->addChild(circle);
    lit->setMask(half);
    overlays_->addChildAt(lit, 0);
}

void Tutorial::TestArrival(Side touched) {
    if (awaited_ != touched) return;
    if (touched == Side::left) {
        if (catcher_.x() <= 0) Stop();
    } else if (catcher_.x() > StageWidth() - NEAR_RIGHT_EDGE * catcher_.width()) {
        MarkPlayed();
        TweenTutorial(Side::left);
    }
}

}  // namespace game::honey_levels
