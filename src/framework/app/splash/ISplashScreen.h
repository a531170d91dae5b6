#pragma once

namespace game {

/// The first picture, while the app gets ready. It tells once when its own critical work is done.
class ISplashScreen {
public:
    virtual ~ISplashScreen() = default;
    virtual void StartAnimation() = 0;
    virtual bool IsAnimationDone() const = 0;  // shown long enough; stays so
    virtual void Dispose() = 0;                // off the stage
};

}  // namespace game
