/*
 * Puts a playing clip in the place of a still picture, with its name, size and parent, and
 * disposes the still.
 */
#include "activities/cake/ForthAndBack.h"

#include "activities/common/Placing.h"

namespace game::cake {

ClipPtr ReplaceObjectWithAnimation(Clock& clock, Scope& scope, Image& still, std::vector<TexturePtr> frames,
                                   double frequency) {
    // Frames 0 1 2 3 become 0 1 2 3 2 1: neither end is doubled when the list starts again.
    for (int back = static_cast<int>(frames.size()) - 2; back > 0; --back)
        frames.push_back(frames[static_cast<std::size_t>(back)]);
    const auto clip = std::make_shared<Clip>(frames, static_cast<double>(frames.size()) * frequency);
    clip->name = still.name;
    Resize(*clip, still.width(), still.height());
    clip->setPlace(still.x(), still.y());
    still.parent()->addChild(clip);
    still.dispose();
    clip->play();
    clock.add(scope, *clip);
    return clip;
}

}  // namespace game::cake
