/*
 * Keeps a picture for each pose as a child, all fitted to one height, and switches between them by
 * visibility. Idle and dizzy are clips that need the clock, the others still images. Show() makes
 * the change, and its scope keeps at most one clip running.
 */
#include "activities/jumper/character/CharacterAnimation.h"

namespace game::jumper {

namespace {

constexpr std::pair<Pose, const char*> STILLS[] = {{Pose::jump, "jump_up"},
                                                   {Pose::fall, "jump_fall"},
                                                   {Pose::right, "jump_right"},
                                                   {Pose::left, "jump_left"},
                                                   {Pose::jetpack, "jump_jetpack"}};

}  // namespace

CharacterAnimation::CharacterAnimation(JumperGameInfo& info)
    : clock_(info.AnimationJuggler),
      idle_(info.Character.MakeClip("idle_", FPS)),
      dizzy_(info.Character.MakeClip("dizzy_", FPS)),
      poses_{{Pose::idle, idle_}, {Pose::dizzy, dizzy_}} {
    for (const auto& [pose, picture] : STILLS) poses_[pose] = info.Character.MakeImage(picture);
    for (const auto& [pose, image] : poses_) {
        FitHeight(*image, info.constants.CHARACTER_HEIGHT);
        addChild(image);
    }
    Show(Pose::idle);
}

void CharacterAnimation::Show(Pose pose) {
    currPos_ = pose;
    for (const auto& [each, image] : poses_) image->setVisible(each == pose);
    // The former clip leaves the clock before the early return, or it would run on unseen behind a
    // still pose.
    playing_.end();
    if (pose != Pose::idle && pose != Pose::dizzy) return;
    Clip& clip = pose == Pose::idle ? *idle_ : *dizzy_;
    clip.setCurrentFrame(0);
    clock_.add(playing_, clip);
}

}  // namespace game::jumper
