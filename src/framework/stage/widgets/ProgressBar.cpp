#include "framework/stage/widgets/ProgressBar.h"

#include <numbers>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double PERCENT_HEIGHT = 0.55, PROGRESS_HEIGHT = 0.8;  // of the bar's
constexpr double SLASH_GAP = 10;
constexpr double SPARKLE_SECONDS = 0.1;

Particles::Colour ColourOf(unsigned argb) {
    const auto channel = [argb](int shift) { return Particles::Spread{(argb >> shift & 0xff) / 255.0}; };
    return {channel(16), channel(8), channel(0), channel(24)};
}

void Centre(DisplayObject& object, Point size) {
    object.setPlace((size.x - object.width()) / 2, (size.y - object.height()) / 2);
}

}  // namespace

ProgressBar::ProgressBar(double w, double h, unsigned steps, const TexturePtr& fg, const TexturePtr& bg,
                         const TexturePtr& stroke, ProgressBarStyle style)
    : size_{w, h},
      steps_(std::max(steps, 1u)),
      style_(std::move(style)),
      bgImage_(Utils::CreateImage(bg, 0, 0, w, h)),
      fgImage_(Utils::CreateImage(fg, 0, 0, w, h)) {
    bgImage_->name = "bg";
    fgImage_->name = "fg";
    if (style_.maskable) {
        const ImagePtr shape = Utils::CreateImage(bg, 0, 0, w, h);
        shape->setMaskThreshold(0.5);
        masked_ = std::make_shared<Container>();
        masked_->setMask(shape);
        addChild(masked_);
    }
    Container& holder = masked_ ? *masked_ : *this;
    holder.addChild(bgImage_);
    holder.addChild(fgImage_);
    if (stroke) holder.addChild(Utils::CreateImage(stroke, 0, 0, w, h));
    fgImage_->set(FillProperty(), FillTarget());
    UpdateNumbers();
}

void ProgressBar::Increment(unsigned value, const std::function<void()>& onMaxReached) {
    currentStep_ += value;
    if (currentStep_ > steps_ && onMaxReached) onMaxReached();
    MoveFill();
}

void ProgressBar::Decrement(unsigned value) {
    if (currentStep_ == 0) return;
    currentStep_ -= std::min(value, currentStep_);
    if (currentStep_ <= steps_) MoveFill();
}

void ProgressBar::dispose() {
    if (particle && particle->ParticleSystem()) particle->ParticleSystem()->removeFromParent();
    Container::dispose();
}

// The fill

Property ProgressBar::FillProperty() const {
    if (masked_) return isVertical() ? Property::y : Property::x;
    return isVertical() ? Property::height : Property::width;
}

double ProgressBar::FillTarget() const {
    const double length = isVertical() ? size_.y : size_.x;
    const double filled = length * std::min(currentStep_, steps_) / steps_;
    return masked_ ? filled - length : filled;
}

void ProgressBar::MoveFill() {
    if (!useTweens) {
        fgImage_->set(FillProperty(), FillTarget());
        return Arrived();
    }
    Loop::current()
        .clock()
        .tween(life(), *fgImage_, tweenTimeout)
        .to(FillProperty(), FillTarget())
        .each([this] { Sparkle(); })
        .then([this] { Arrived(); });
}

void ProgressBar::Sparkle() {
    if (!particle) return;
    particle->Animate(Loop::current().clock(), fgImage_, SPARKLE_SECONDS);
    const std::shared_ptr<Particles>& system = particle->ParticleSystem();
    if (!system) return;
    system->startColour = ColourOf(particleColor);
    system->endColour = ColourOf(particleColor & 0xffffff);
    system->setScale(GlobalGameInfo::Instance().scale() * particleScale);
    const Rect fill = fgImage_->bounds();
    if (isVertical()) return system->setPlace(fill.centre().x, fill.bottom() - 1.1 * system->height());
    system->setRotation(std::numbers::pi / 2);
    system->setPlace(fill.right() + system->height(), 0);
}

void ProgressBar::Arrived() {
    UpdateNumbers();
    if (particle && particle->ParticleSystem()) particle->Unload(false);
    if (const auto tell = ProgressChangeCallback) tell(currentStep_, *this);
}

// The numbers

void ProgressBar::UpdateNumbers() {
    if (style_.addPercent) UpdatePercent();
    if (style_.addProgress) UpdateProgress();
}

void ProgressBar::UpdatePercent() {
    Utils::Destroy(percentSprite_);
    percentSprite_ = Digits(currentStep_ * 100 / steps_, style_.numberColor, PERCENT_HEIGHT * size_.y);
    Centre(*percentSprite_, size_);  // the digits alone: the sign hangs to their right
    const Rect digits = percentSprite_->ownBounds();
    const ImagePtr sign = Utils::CreateImage(style_.numbersAtlas->texture(style_.percentTextureName),
                                             digits.right(), digits.y, 0, digits.height);
    sign->name = "percent";
    sign->setTint(style_.numberColor);
    percentSprite_->addChild(sign);
    (masked_ ? *masked_ : *this).addChild(percentSprite_);
}

void ProgressBar::UpdateProgress() {
    Utils::Destroy(progressSprite_);
    progressSprite_ = std::make_shared<Container>();
    const double height = PROGRESS_HEIGHT * size_.y;
    const DisplayPtr parts[] = {Digits(currentStep_, 0xffffff, height),
                                Utils::CreateImage(style_.numbersAtlas->texture("slash"), 0, 0, 0, height),
                                Digits(steps_, 0xffffff, height)};
    double x = 0;
    for (const DisplayPtr& part : parts) {
        part->setX(x);
        progressSprite_->addChild(part);
        x += part->width() + SLASH_GAP;
    }
    Centre(*progressSprite_, size_);
    addChild(progressSprite_);
}

ContainerPtr ProgressBar::Digits(unsigned number, unsigned color, double height) const {
    if (!style_.numbersAtlas) throw Error("A progress bar with numbers has no sheet of digits");
    const ContainerPtr digits = Utils::Number2Image(
        std::to_string(number), style_.numbersAtlas->textures(style_.numbersTextureAlias), color);
    digits->setScale(height / digits->height());
    return digits;
}

}  // namespace game
