#pragma once

#include "framework/assets/AssetDimensions.h"
#include "framework/start/ISplashScreen.h"
#include "framework/start/SplashFiles.h"

namespace game {

/// Letters march in over a tiger, who blinks.
class VelnorTiger : public ISplashScreen {
public:
    VelnorTiger(Stage& stage, std::function<void()> onReady);

    void StartAnimation() override;
    bool IsAnimationDone() const override { return done_; }
    void Dispose() override;

private:
    void Prepare();
    ImagePtr Add(const std::string& name, double scale);
    void NextLetter();
    void Present();
    void Blink();

    Stage& stage_;
    std::function<void()> onReady_;
    SplashFiles files_;
    AtlasPtr atlas_;
    ImagePtr openEyes_, closedEyes_;
    std::vector<ImagePtr> letters_;
    double letterScale_ = 1;
    bool started_ = false, done_ = false;
    Scope life_{nullptr};
};

/// Where the main picture of a brand's splash stands: centred on a reference picture that fills the stage.
AssetDimensions PlaceOnSplash(const Stage& stage, Point reference, Point size, Point referenceSize);

}  // namespace game
