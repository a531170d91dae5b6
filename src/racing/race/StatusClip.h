#pragma once

#include "framework/Common.h"

namespace game {

/// Shows how long a pick-up still works: a picture a second. The last one is empty and stands for rest: it
/// takes no touch. A sheet may have none.
class StatusClip {
public:
    void Make(const std::vector<TexturePtr>& pictures);
    const ClipPtr& clip() const { return clip_; }

    void RunDown(Clock& clock, std::function<void()> onEnd);  // without pictures it ends at once
    bool IsResting() const { return !clip_ || clip_->currentFrame() + 1 == clip_->frameCount(); }
    void Rest();

private:
    ClipPtr clip_;
    Scope running_{nullptr};
};

}  // namespace game
