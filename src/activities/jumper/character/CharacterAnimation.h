#pragma once

#include <map>

#include "activities/jumper/JumperGameInfo.h"

namespace game::jumper {

enum class Pose { idle, jump, fall, right, left, jetpack, dizzy };

/// The penguin's picture: seven poses of one height, of which one shows.
class CharacterAnimation : public Container {
public:
    static constexpr double FPS = 12;

    explicit CharacterAnimation(JumperGameInfo& info);

    void Show(Pose pose);  // a clip begins anew
    Pose GetPosName() const { return currPos_; }
    double GetDizzyAnimationDelay() const { return dizzy_->totalTime(); }

private:
    Clock& clock_;
    const ClipPtr idle_, dizzy_;
    std::map<Pose, ImagePtr> poses_;
    Pose currPos_ = Pose::idle;
    Scope playing_{&life()};
};

}  // namespace game::jumper
