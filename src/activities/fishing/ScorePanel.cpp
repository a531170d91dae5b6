/*
 * Shows the points won beside the points needed, on one stretched picture. The target is drawn
 * once, while Add changes the running score and its digits together.
 */
#include "activities/fishing/ScorePanel.h"

#include "activities/common/Placing.h"
#include "activities/fishing/PlaceBy.h"
#include "framework/base/utils/Names.h"

namespace game::fishing {

namespace {

constexpr unsigned DIGITS = 3;
constexpr double WIDER = 1.7, HIGHER = 1.33;  // than its picture
constexpr double SCORE_AT = 50.0 / 171;       // of its width
constexpr double SCORE_MARGIN = 14;           // design units

}  // namespace

ScorePanel::ScorePanel(const Kit& kit, int totalPoints)
    : totalPoints_(totalPoints), score_(kit.MakeNumber(Utils::AddLeadingZero(0, DIGITS))) {
    const ImagePtr ground = kit.MakeImage("scorebg_2");
    Resize(*ground, WIDER * ground->width(), HIGHER * ground->height());
    const DisplayPtr target = kit.MakeNumber(Utils::AddLeadingZero(totalPoints, DIGITS));
    PlaceBy(*target, RIGHT_MIDDLE, {ground->width() - SCORE_MARGIN * DesignScale(), ground->height() / 2});
    // The score is held by its left edge: on a ground 342 wide it begins at 100. The target is
    // held by its right edge.
    PlaceBy(*score_, LEFT_MIDDLE, {SCORE_AT * ground->width(), ground->height() / 2});
    score_->name = "score";
    addChild(ground);
    addChild(target);
    addChild(score_);
}

void ScorePanel::Add(int points) {
    // Losses stop at zero and leave no debt: 5 points and a catch of -10 give 0, and the next 10
    // give 10.
    currentPoint_ = std::max(0, currentPoint_ + points);
    score_->UpdateSprite(Utils::AddLeadingZero(currentPoint_, DIGITS));
}

}  // namespace game::fishing
