#pragma once

#include <functional>
#include <string>
#include <vector>

#include "activities/pet_care/Box.h"
#include "framework/stage/skeletons/SkeletonSprite.h"

namespace game::pet_care {

/// The sheep: its movements, its clothes and its lather. It measures the same however it hops and waves.
class Pet : public Box {
public:
    static constexpr const char* NAME = "sheep";  // of its figure and of its record
    static constexpr const char* OUTFIT[] = {"hat", "glasses", "buckle"};

    explicit Pet(SkeletonSpritePtr figure);  // undressed, at the design scale

    // Each of these takes the place of the last movement, and of what was to follow that.
    void Repeat(const std::string& movement);
    void Once(const std::string& movement, std::function<void()> then = nullptr, double speed = 1);
    void PlayAnimationThenResume(const std::string& firstAnimation, const std::string& secondAnimation);
    void Stop();
    /// The same, unless its last reaction still plays.
    void React(const std::string& firstAnimation, const std::string& secondAnimation);
    const std::string& movement() const { return movement_; }

    void Wear(const std::string& slot, const std::string& item, const TexturePtr& texture);
    void TakeOff(const std::string& slot);
    void Undress();
    const ImagePtr& Part(const std::string& slot) const { return figure_->GetDisplay(slot); }
    const std::string& Worn(const std::string& slot) const { return Part(slot)->name; }  // or "none"

    std::vector<ImagePtr> Bubbles() const { return PartsNamed("bubbles_white"); }
    std::vector<ImagePtr> Mud() const { return PartsNamed("mud"); }  // that its dirty movements show

private:
    std::vector<ImagePtr> PartsNamed(std::string_view word) const;

    const SkeletonSpritePtr figure_;
    std::string movement_;
    bool isReacting_ = false;
    Scope following_{&life()};
};

using PetPtr = std::shared_ptr<Pet>;

}  // namespace game::pet_care
