#pragma once

#include "framework/app/splash/BrandSplash.h"
#include "framework/stage/animation/TransitionPlayer.h"

namespace game {

/// A little film, then a sun that rises and turns into the maker's sign. This app is of another brand.
class PlomaSplash : public BrandSplash {
public:
    PlomaSplash(Stage& stage, std::function<void()> onReady);

protected:
    bool Prepare() override;
    void Play() override;

private:
    ImagePtr Make(const char* name, double scale, double x, double y);
    void SecondAct();
    void RaiseSun();
    void Present(double top);

    AtlasPtr atlas_;
    ClipPtr film_;
    TransitionPlayer transition_;
};

}  // namespace game
