#pragma once

#include "framework/app/splash/BrandSplash.h"
#include "framework/stage/animation/TransitionPlayer.h"

namespace game {

/// Four squares meet, whirl and turn into a tree. This app is of another brand.
class Brisel : public BrandSplash {
public:
    Brisel(Stage& stage, std::function<void()> onReady);

protected:
    bool Prepare() override;
    void Play() override;

private:
    DisplayPtr AddSquare(unsigned colour, double x, double y);
    void Whirl();
    void TurnIntoTree();
    void Present();

    const double side_;
    DisplayPtr yellow_, red_, cyan_, brown_;
    ContainerPtr block_;
    ImagePtr tree_;
    TransitionPlayer transition_;
};

}  // namespace game
