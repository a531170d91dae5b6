/*
 * Drives a skeleton figure as the pet, one movement at a time, with its clothes, mud and bubbles
 * being slots of that figure. The movement methods go through Stop, which drops whatever was to
 * follow the last movement before the next begins. A garment's state lives in its slot's picture,
 * where alpha says whether it shows and the name says which item it is.
 */
#include "activities/pet_care/Pet.h"

#include "activities/common/Placing.h"
#include "activities/pet_care/AnimalStatus.h"

namespace game::pet_care {

namespace {

constexpr double WIDTH = 560, HEIGHT = 700;  // of the figure at rest

}  // namespace

Pet::Pet(SkeletonSpritePtr figure) : Box(WIDTH, HEIGHT), figure_(std::move(figure)) {
    name = NAME;
    figure_->touchable = false;
    addChild(figure_);
    setScale(DesignScale());
    Undress();
    for (const ImagePtr& bubble : Bubbles()) bubble->setAlpha(0);
}

void Pet::Repeat(const std::string& movement) {
    Stop();
    figure_->PlayAnimation(movement_ = movement);
}

void Pet::Once(const std::string& movement, std::function<void()> then, double speed) {
    Stop();
    figure_->PlayAnimation(movement_ = movement, 1, speed);
    // Stop has just ended following_, so a movement that is replaced before it completes does not
    // call its then.
    if (then) figure_->completed.listen(following_, std::move(then));
}

void Pet::PlayAnimationThenResume(const std::string& firstAnimation, const std::string& secondAnimation) {
    Once(firstAnimation, [this, secondAnimation] { Repeat(secondAnimation); });
}

void Pet::Stop() {
    following_.end();
    isReacting_ = false;
    figure_->StopAnimation();
}

void Pet::React(const std::string& firstAnimation, const std::string& secondAnimation) {
    if (isReacting_) return;
    PlayAnimationThenResume(firstAnimation, secondAnimation);
    // Set last, because PlayAnimationThenResume passes through Stop, which clears it. The Repeat
    // of the second animation clears it again and so lets the next reaction in.
    isReacting_ = true;
}

void Pet::Wear(const std::string& slot, const std::string& item, const TexturePtr& texture) {
    Image& part = *Part(slot);
    part.setTexture(texture);
    part.readjustSize();
    part.setAlpha(1);
    part.name = item;
}

void Pet::TakeOff(const std::string& slot) {
    Part(slot)->setAlpha(0);
    Part(slot)->name = NO_ITEM;
}

void Pet::Undress() {
    for (const char* slot : OUTFIT) TakeOff(slot);
}

std::vector<ImagePtr> Pet::PartsNamed(std::string_view word) const {
    std::vector<ImagePtr> parts;
    for (const std::string& slot : figure_->slotNames())
        if (slot.find(word) != std::string::npos) parts.push_back(Part(slot));
    return parts;
}

}  // namespace game::pet_care
