#pragma once

#include <map>

#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/stage/needs/Needs.h"

namespace game::jumper {

/// The jumper's sounds, and the rules of the two that may not pile up: the jetpack and the fall.
class JumperSoundManager {
public:
    JumperSoundManager(Needs& needs, const std::string& folder, AnimationJuggler& clock);

    void PlayNormalJumpSound() const { Play("normal_jump"); }
    void PlayRotationJumpSound() const { Play("whoopie"); }
    void PlayCoinSound() const { Play("coin"); }
    void PlayWoodCollisionSound() const { Play("wood_collision"); }
    void PlayWoodBreakSound() const { Play("wood_break"); }
    void PlayFireworksSound() const { Play("fireworks"); }
    void PlayLevelFinishedSound() const { Play("level_finished"); }
    ChannelPtr PlayYeahCrowdSound() const { return Play("yeah_crowd"); }
    void PlaySpikeTouched() const { Play("touched_spike"); }
    void PlayMagicButton() const { Play("magic_button"); }
    void PlayJetpackOff() const { Play("jetpack_off"); }
    void PlayGotSheild() const { Play("got_sheild"); }
    void PlayWinSound() const { Play("magical_game_win_03_01"); }
    void PlaySpringSound() const { Play("spring"); }
    void PlayPositiveFeedback() const;  // one of three

    void PlayJetpackSound();  // quietly, and not twice at once
    void StopJetpackSound() { flying_.end(); }
    void PlayFall();  // once in three seconds at most
    void StopFall();

private:
    ChannelPtr Play(const std::string& name) const { return sounds_.at(name).Play(); }

    AnimationJuggler& clock_;
    std::map<std::string, NeededSound> sounds_;
    HeldSound fall_;
    Scope flying_{nullptr}, falling_{nullptr};
};

}  // namespace game::jumper
