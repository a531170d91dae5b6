/*
 * Declares a splash that fills in the Prepare and Play steps of BrandSplash and keeps its atlas,
 * eye pictures, letters and their scale as members between calls.
 */
#pragma once

#include "framework/app/splash/BrandSplash.h"

namespace game {

/// Letters march in over a tiger, who blinks.
class VelnorTiger : public BrandSplash {
public:
    VelnorTiger(Stage& stage, std::function<void()> onReady);

protected:
    bool Prepare() override;
    void Play() override;

private:
    ImagePtr Add(const std::string& name, double scale);
    void NextLetter();
    void Present();
    void Blink();

    AtlasPtr atlas_;
    ImagePtr openEyes_, closedEyes_;
    std::vector<ImagePtr> letters_;
    double letterScale_ = 1;
};

}  // namespace game
