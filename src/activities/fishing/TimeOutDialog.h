#pragma once

#include "activities/fishing/Kit.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game::fishing {

/// The time has run out: a ringing clock offers more of it for a video, and "exit" gives up.
class TimeOutDialog {
public:
    struct Handlers {
        std::function<void()> onMoreTime;     // the video was watched; where there are none, at once
        std::function<void()> onVideoUnpaid;  // it was closed early; its reward may still follow
        std::function<void()> onExit;
    };
    TimeOutDialog(const Kit& kit, Handlers handlers);

    void Show(int level);
    void Close();  // with its sound

private:
    void ShowRewardedVideo();

    const Kit& kit_;
    const Handlers handlers_;
    Dialog dialog_;
    SkeletonSpritePtr alarm_;
    HeldSound failSound_;
    Scope video_{nullptr};
};

}  // namespace game::fishing
