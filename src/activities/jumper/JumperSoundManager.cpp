/*
 * Requests the jumper's sounds and plays them by their file names. Two scopes serve as locks for
 * the sounds that mustn't overlap: flying_ for the jetpack, and falling_ for three seconds after a
 * fall began. Both are timed by the clock that was handed in.
 */
#include "activities/jumper/JumperSoundManager.h"

#include "framework/base/utils/Random.h"

namespace game::jumper {

namespace {

constexpr const char *FALL = "comedy_marimba_descend_003", *JETPACK = "jetpack";
constexpr const char* FILES[] = {"normal_jump",
                                 "whoopie",
                                 "coin",
                                 "wood_collision",
                                 "wood_break",
                                 "fireworks",
                                 "level_finished",
                                 "yeah_crowd",
                                 "jump_voice",
                                 "hit_ground",
                                 "touched_spike",
                                 "magic_button",
                                 JETPACK,
                                 "jetpack_off",
                                 FALL,
                                 "got_sheild",
                                 "magical_game_win_03_01",
                                 "spring",
                                 "cartoon_positive_feedback_1",
                                 "cartoon_positive_feedback_2",
                                 "cartoon_positive_feedback_3"};
constexpr int FEEDBACKS = 3;
constexpr double JETPACK_VOLUME = 0.2, FALL_SECONDS = 3;

}  // namespace

JumperSoundManager::JumperSoundManager(Needs& needs, const std::string& folder, AnimationJuggler& clock)
    : clock_(clock) {
    // The file name is also the key, and Play looks it up with at(), so a name that FILES lacks
    // throws when it is played.
    for (const std::string name : FILES)
        sounds_[name] = needs.Sound(folder + "/audio/" + name + ".mp3", name == JETPACK ? JETPACK_VOLUME : 1);
}

void JumperSoundManager::PlayPositiveFeedback() const {
    // An index of 0, 1 or 2 becomes file number 1, 2 or 3, so FEEDBACKS has to match the files
    // listed.
    Play("cartoon_positive_feedback_" + std::to_string(1 + Utils::RandomIndex(FEEDBACKS)));
}

void JumperSoundManager::PlayJetpackSound() {
    if (!flying_.busy()) clock_.play(flying_, sounds_.at(JETPACK));
}

void JumperSoundManager::PlayFall() {
    if (falling_.busy()) return;
    fall_ = Play(FALL);
    // The call itself does nothing; it keeps falling_ busy for FALL_SECONDS, which blocks another
    // fall.
    clock_.call(falling_, FALL_SECONDS, [] {});
}

void JumperSoundManager::StopFall() {
    // Ending the wait too lets the next fall sound at once, even within the three seconds.
    falling_.end();
    fall_ = {};
}

}  // namespace game::jumper
