#pragma once

#include <functional>
#include <string>

#include "engine/life/Callback.h"
#include "framework/Common.h"

namespace game {

class ParticleAnimator;

struct ProgressBarStyle {
    bool maskable = false;     // the fill slides in within the ground's shape, instead of being stretched
    bool addPercent = false;   // "40 %"
    bool addProgress = false;  // "2 / 5", with the sheet's "slash"
    AtlasPtr numbersAtlas = nullptr;
    std::string numbersTextureAlias = "";  // the digits' prefix
    unsigned numberColor = 255;            // of the percentage
    std::string percentTextureName = "";
    unsigned alignment = 0;  // ProgressBar::HORIZONTAL_ALIGNMENT
};

/// A bar that fills in steps, from the left or from the top: a fill over a ground, and perhaps an outline.
class ProgressBar : public Container {
public:
    static constexpr unsigned HORIZONTAL_ALIGNMENT = 0, VERTICAL_ALIGNMENT = 1;

    ProgressBar(double w, double h, unsigned steps, const TexturePtr& fg, const TexturePtr& bg,
                const TexturePtr& stroke = nullptr, ProgressBarStyle style = {});

    /// The count goes on beyond a full bar; `onMaxReached` is called whenever it ends up there.
    void Increment(unsigned value = 1, const std::function<void()>& onMaxReached = nullptr);
    void Decrement(unsigned value = 1);
    void UpdatePercent();

    unsigned value() const { return currentStep_; }
    unsigned maxValue() const { return steps_; }
    const ImagePtr& bgImage() const { return bgImage_; }
    const ImagePtr& fgImage() const { return fgImage_; }

    Callback<unsigned, ProgressBar&> ProgressChangeCallback;  // the count, when the fill has arrived
    bool useTweens = true;
    double tweenTimeout = 0.3;  // seconds

    ParticleAnimator* particle = nullptr;  // its owner's, loaded: plays at the moving edge
    double particleScale = 1;
    unsigned particleColor = 0xffffffff;  // ARGB

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds({0, 0, size_.x, size_.y}); }
    std::string_view className() const override { return "ProgressBar"; }
    void dispose() override;

private:
    bool isVertical() const { return style_.alignment == VERTICAL_ALIGNMENT; }
    Property FillProperty() const;
    double FillTarget() const;
    void MoveFill();
    void Sparkle();
    void Arrived();
    void UpdateNumbers();
    void UpdateProgress();
    ContainerPtr Digits(unsigned number, unsigned color, double height) const;

    const Point size_;
    const unsigned steps_;
    const ProgressBarStyle style_;
    unsigned currentStep_ = 0;
    ImagePtr bgImage_, fgImage_;
    ContainerPtr masked_;  // none in a plain bar
    ContainerPtr percentSprite_, progressSprite_;
};

}  // namespace game
