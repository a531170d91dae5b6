/*
 * Keeps the true score apart from the shown one. Increase raises the first at once, and a frame
 * listener brings the second after it, so 20 points take 20 frames to roll in. The stored best is
 * only read here, to tell when to cheer.
 */
#include "activities/jumper/play/JumpyScore.h"

#include "activities/jumper/JumperStorage.h"

namespace game::jumper {

namespace {

constexpr double DIGIT_GAP = 4;  // design units
constexpr double PULSE_SCALE = 1.3, PULSE_SECONDS = 0.2, NEW_BEST_SECONDS = 1;

}  // namespace

JumpyScore::JumpyScore(JumperGameInfo& info) : info_(info), pictures_(info.MainAtlas.textures("sn_", 10)) {
    name = "rolling_score";
    double left = 0;
    for (ImagePtr& digit : digits_) {
        digit = info.MakeImage("sn_0");
        digit->setX(left);
        addChild(digit);
        left += digit->width() + DIGIT_GAP * info.constants.scale;
    }
    frame.listen(life(), [this] { Roll(); });
}

void JumpyScore::Increase(int points) {
    score_ += points;
    if (playedHighScoreanimation_ || score_ <= JumperStorage::GetBestScore()) return;
    playedHighScoreanimation_ = true;
    info_.particles.AnimateSuceessParticles(shared_from_this(), NEW_BEST_SECONDS);
    info_.sounds.PlayPositiveFeedback();
}

/// A digit changes when all after it have come round to 0.
void JumpyScore::Roll() {
    if (displayedScore_ >= score_) return;
    int rest = ++displayedScore_;
    for (auto digit = digits_.rbegin(); digit != digits_.rend(); ++digit, rest /= 10) {
        Pulse(**digit, rest % 10);
        // From 199 to 200 the units and tens turn to 0, the hundreds to 2, and the loop stops
        // there; digits further left stay as they are.
        if (rest % 10 != 0) break;
    }
}

void JumpyScore::Pulse(Image& digit, int value) {
    const double atRest = info_.constants.scale;
    // A pulse still running would leave the digit at some size in between, so it starts again from
    // rest.
    info_.AnimationJuggler.removeTweens(digit);
    digit.setScale(atRest);
    digit.setTexture(pictures_[value]);
    info_.AnimationJuggler.tween(life(), digit, PULSE_SECONDS)
        .scale(atRest * PULSE_SCALE)
        .repeat(2)
        .reverse();
}

}  // namespace game::jumper
