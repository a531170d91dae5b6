#include "framework/stage/skeletons/SkeletonSprite.h"

namespace game {

void SkeletonSprite::AnimationOnComplete(Scope& scope, std::function<void()> onComplete) {
    completed.dropAll();
    if (onComplete) completed.listen(scope, std::move(onComplete));
}

}  // namespace game
