#pragma once

#include <string>
#include <vector>

#include "framework/base/sound/HeldSound.h"

namespace game {

/// How an object of a layout comes in: it fades, grows, waits for its sound, or changes any of its values.
class AssetPositionerAnimation {
public:
    using Targets = std::vector<std::pair<Property, double>>;

    explicit AssetPositionerAnimation(const Xml& object);

    /// One that was started.
    class Entry {
    public:
        /// Puts the object at once where it would have come to rest, unless it has, and ends its sound: a
        /// question that is answered isn't spoken on. Also after its clock was purged.
        void Finish();

    private:
        friend class AssetPositionerAnimation;
        Tween tween_;
        std::weak_ptr<DisplayObject> object_;
        std::shared_ptr<Targets> rest_;  // emptied at the end
        std::shared_ptr<HeldSound> sound_;
    };
    /// On the shared clock. The sound plays when it has ended: never for a loop.
    Entry Animate(Scope& scope, const DisplayPtr& object, unsigned soundIndex = NONE) const;

private:
    Targets Prepare(const Tween& tween, DisplayObject& object) const;

    std::string kind_;                       // "": none
    double minDelay_, maxDelay_, duration_;  // ms
    double startValue_;
    bool loop_;
    double loopDelay_;  // seconds
    bool alignPivot_;
    std::string transition_;
};

}  // namespace game
