/*
 * Adds a rocket's flame, a spring's burst, a bubble and a pale spell to the base character, each
 * with a scope of its own that holds its running effect. Some scopes double as flags: burning_
 * lets a rocket be turned off once, and blinking_ decides the opacity. The three pictures are made
 * once and attached when needed.
 */
#include "activities/jumper/character/JumpyJumper.h"

#include <cmath>

#include "framework/stage/display/Display.h"

namespace game::jumper {

namespace {

constexpr double TURNING_OFF_SECONDS = 1, BLINK_SECONDS = 2, BLINK_ALPHA = 0.5;
constexpr double BUBBLE_PULSE = 1.2, BUBBLE_PULSE_SECONDS = 0.1;

}  // namespace

JumpyJumper::JumpyJumper(JumperGameInfo& info, InfiniteTiles& tilesManager)
    : Jumper(info, tilesManager, {.feet = 0.7, .steps = 1}),
      fire_(info.MainAtlas.MakeClip("fire_", CharacterAnimation::FPS)),
      burst_(info.MainAtlas.MakeClip("superjump_", CharacterAnimation::FPS)),
      bubble_(info.MainAtlas.MakeImage("bubble")) {
    for (const ImagePtr& part : std::initializer_list<ImagePtr>{fire_, burst_, bubble_}) {
        Utils::AlignPivots(*part);
        FitWidth(*part, characterWidth_);
    }
}

void JumpyJumper::AttachBehind(const ClipPtr& clip, Scope& scope, double below) {
    clip->setPlace(character_->x(), character_->y() + below);
    clip->setCurrentFrame(0);
    clip->play();
    addChildAt(clip, 0);
    info_.AnimationJuggler.add(scope.anew(), *clip);
}

void JumpyJumper::AttachRocket() {
    ChangeAnimation(Pose::jetpack);
    // The former flame may still be shrinking; unless that tween ends first, it would shrink the
    // new flame and take it away.
    turningOff_.end();
    FitWidth(*fire_, characterWidth_);
    AttachBehind(fire_, burning_, characterHeight_ - fire_->height() / 10);
    info_.sounds.PlayJetpackSound();
}

void JumpyJumper::StartTurningJetpackOff() {
    if (!burning_.busy()) return;
    burning_.end();
    info_.sounds.StopJetpackSound();
    info_.sounds.PlayJetpackOff();
    fire_->stop();
    info_.AnimationJuggler.tween(turningOff_, *fire_, TURNING_OFF_SECONDS, easeInOutBounce)
        .scale(0)
        .then([this] {
            fire_->removeFromParent();
            FitWidth(*fire_, characterWidth_);
        });
}

void JumpyJumper::AnimateSpringJump() { AttachBehind(burst_, bursting_, characterHeight_); }

void JumpyJumper::FallBegins() {
    bursting_.end();
    burst_->removeFromParent();
}

void JumpyJumper::AttachBubbleShield() {
    // The size is set anew because a bubble renewed in mid-pulse would otherwise grow from its
    // swollen size.
    bubble_->setWidth(characterWidth_);
    bubble_->setHeight(characterHeight_);
    bubble_->setPlace(character_->x(), character_->y());
    addChild(bubble_);
    // The number of pulses fills ARMOR_TIME: 5 seconds would give 50. Rounding keeps a quotient
    // just below a whole number from losing one.
    info_.AnimationJuggler.tween(shielded_.anew(), *bubble_, BUBBLE_PULSE_SECONDS)
        .scaleX(bubble_->scaleX() * BUBBLE_PULSE)
        .scaleY(bubble_->scaleY() * BUBBLE_PULSE)
        .repeat(static_cast<int>(std::lround(Constants::ARMOR_TIME / BUBBLE_PULSE_SECONDS)))
        .reverse()
        .then([this] { bubble_->removeFromParent(); });
}

double JumpyJumper::Opacity() const { return blinking_.busy() ? BLINK_ALPHA : 1; }

void JumpyJumper::SpikeTouched() {
    info_.AnimationJuggler.call(blinking_.anew(), BLINK_SECONDS, [this] {
        // Reappear() asks Opacity(), which gives BLINK_ALPHA while this scope is busy, so the
        // scope has to end first.
        blinking_.end();
        Reappear();
    });
    Reappear();
}

}  // namespace game::jumper
