#pragma once

#include "engine/effects/Skeleton.h"
#include "framework/Common.h"

namespace game {

/// A figure as the games play it.
class SkeletonSprite : public Skeleton {
public:
    explicit SkeletonSprite(std::string id) : id_(std::move(id)) {}

    const std::string& id() const { return id_; }  // of the animation that it was made from

    /// From its start, instead of the one playing. -1 times: for ever. "": its usual one.
    std::shared_ptr<const Playing> PlayAnimation(const std::string& animation = "", int times = -1,
                                                 double speed = 1) {
        return play(animation, std::max(times, 0), speed);
    }
    void StopAnimation() { stop(); }
    void AnimationOnComplete(Scope& scope, std::function<void()> onComplete);  // instead of the last one

    /// The live picture of a slot: texture, alpha and name that are set on it hold.
    const ImagePtr& GetDisplay(std::string_view slot) const { return picture(slot); }

    std::string_view className() const override { return "SkeletonSprite"; }

private:
    std::string id_;
};

using SkeletonSpritePtr = std::shared_ptr<SkeletonSprite>;

}  // namespace game
