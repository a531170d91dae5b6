#pragma once

#include <memory>

#include "activities/common/Scenery.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/animation/ImagesAnimationGroup.h"

namespace game::images_animation {

/// The picture show: at every visit the next film plays before a background, as often as it says.
/// With an `animation_with_activity` group, every other visit also has balloons to burst over its film.
class ImagesAnimationActivity : public AnimationInterface {
public:
    explicit ImagesAnimationActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    void LoadNextShow(Scope& scope, std::function<void()> onLoadComplete);
    void UnloadShow();
    void StartBalloons();
    void OnAnimationComplete();
    void OnActivityComplete();
    void CompleteWhenDone();

    const NeededPicture background_;
    const Scenery scenery_;
    const std::unique_ptr<ImagesAnimationGroup> withActivity_, withoutActivity_;  // one may be none
    const std::unique_ptr<AnimationInterface> balloons_;                          // with the former
    bool isActivityTurn_ = true;

    struct Show {  // of this visit
        ImagesAnimation* film = nullptr;
        Point place;
        AnimationInterface* balloons = nullptr;
    };
    Show show_;

    struct Now {
        unsigned passes = 0;
        bool areBalloonsDone = false;
    };
    Now now_;
};

}  // namespace game::images_animation
