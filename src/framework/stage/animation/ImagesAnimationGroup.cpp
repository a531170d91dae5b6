/*
 * Builds a film from each `images_animation` child, all with the cyclic attributes of the parent
 * element, and then hands them out round robin.
 */
#include "framework/stage/animation/ImagesAnimationGroup.h"

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

ImagesAnimationGroup::ImagesAnimationGroup(const Xml& xml, GlobalGameInfo& gameInfo, double scale) {
    unsigned attributes = 0;
    if (xml.isTrue("is_cyclic_load")) attributes |= ImagesAnimation::CYCLIC_LOAD_ATTRIBUTE;
    if (xml.isTrue("is_cyclic_animation")) attributes |= ImagesAnimation::CYCLIC_ANIMATION_ATTRIBUTE;
    for (const Xml& film : xml.children("images_animation"))
        films_.push_back(std::make_unique<ImagesAnimation>(film, gameInfo, scale, attributes));
    if (xml.has("x")) dim_.emplace().InitFromXml(xml, gameInfo.scaleX(), gameInfo.scaleY(), gameInfo.stage());
}

ImagesAnimation* ImagesAnimationGroup::SelectAnimation() {
    if (films_.empty()) return nullptr;
    // Steps before it reads: three films come out as 1, 2, 0, 1, and a single one as 0 each time.
    last_ = (last_ + 1) % films_.size();
    return films_[last_].get();
}

}  // namespace game
