#pragma once

#include "framework/start/ISplashScreen.h"
#include "framework/start/SplashFiles.h"

namespace game {

/// A little film, then a sun that rises and turns into the maker's sign.
class PlomaSplash : public ISplashScreen {
public:
    PlomaSplash(Stage& stage, std::function<void()> onReady);

    void StartAnimation() override;
    bool IsAnimationDone() const override { return done_; }
    void Dispose() override;

private:
    void Prepare();
    ImagePtr Make(const char* name, double scale, double x, double y);
    void SecondAct();
    void RaiseSun();
    void Present(double top);

    Stage& stage_;
    std::function<void()> onReady_;
    SplashFiles files_;
    AtlasPtr atlas_;
    ClipPtr film_;
    bool done_ = false;
    Scope life_{nullptr};
};

}  // namespace game
