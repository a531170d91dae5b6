#pragma once

#include <functional>
#include <vector>

#include "framework/app/splash/ISplashScreen.h"
#include "framework/app/splash/SplashFiles.h"

namespace game {

/// This app's own: the maker's picture, a loading picture below it, and four dots along which a light moves.
class TambuSplash1 : public ISplashScreen {
public:
    TambuSplash1(Stage& stage, std::function<void()> onReady);  // told after 0.1 s

    void StartAnimation() override;
    bool IsAnimationDone() const override { return done_; }
    void Dispose() override;

private:
    void ShowSecondPage();
    ImagePtr AddCentred(const TexturePtr& texture, double top);
    void AddDots(double top);
    void StepDot();

    static constexpr int NUM_OF_DOTS = 4;

    Stage& stage_;
    SplashFiles files_;
    double scaleX_, scaleY_, scale_;
    TexturePtr replacement_;  // of the maker's picture; mostly none
    TexturePtr blueDot_, orangeDot_;
    bool isPageDue_ = false;
    std::vector<ImagePtr> dots_;
    int currentDot_ = 0;
    bool done_ = false;
    Scope life_{nullptr};
};

}  // namespace game
