#pragma once

#include <array>

#include "activities/jumper/JumperGameInfo.h"

namespace game::jumper {

/// Holds the score, and shows its last five digits: they roll up to it by one a frame.
class JumpyScore : public Container {
public:
    explicit JumpyScore(JumperGameInfo& info);

    void Increase(int points);  // the first time above the stored best, it cheers
    int GetCurrentScore() const { return score_; }

private:
    static constexpr int DIGITS_NUM = 5;

    void Roll();
    void Pulse(Image& digit, int value);

    JumperGameInfo& info_;
    const std::vector<TexturePtr> pictures_;   // of 0 to 9
    std::array<ImagePtr, DIGITS_NUM> digits_;  // the units last
    int score_ = 0, displayedScore_ = 0;
    bool playedHighScoreanimation_ = false;
};

}  // namespace game::jumper
