#pragma once

#include <functional>
#include <vector>

#include "framework/Common.h"
#include "framework/start/ISplashScreen.h"

namespace game {

/// The maker's picture, a loading picture below it, and four dots along which a light moves.
class TambuSplash1 : public ISplashScreen {
public:
    TambuSplash1(Stage& stage, std::function<void()> onReady);  // told after 0.1 s

    void StartAnimation() override;
    bool IsAnimationDone() const override { return done_; }
    void Dispose() override;

private:
    void Read(const char* file, TexturePtr& into);
    void ShowSecondPage();
    ImagePtr AddCentred(const TexturePtr& texture, double top);
    void AddDots(double top);
    void StepDot();

    static constexpr int NUM_OF_DOTS = 4;

    Stage& stage_;
    double scaleX_, scaleY_, scale_;
    TexturePtr category_, loading_, blueDot_, orangeDot_;
    std::vector<ImagePtr> dots_;
    int currentDot_ = 0;
    bool done_ = false;
    Scope life_{nullptr};
};

}  // namespace game
