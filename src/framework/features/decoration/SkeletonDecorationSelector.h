#pragma once

#include "framework/features/decoration/DecorationSelector.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game {

/// A strip of figures that move, in the strip and wherever the child puts them. Each stands on a clear square
/// of `side` pixels, its feet at `ground`: what measures an item gets one answer, however it waves.
///
///     <animals num_images="2" side="220" ground="208" banner_name="band">
///         <figures>
///             <figure id="1" path="skeletons/frog" movement="hop"/>
///             <figure id="2" path="skeletons/owl" movement="flap" speed="0.8"/>
///         </figures>
///     </animals>
class SkeletonDecorationSelector : public DecorationSelector {
public:
    SkeletonDecorationSelector(const Xml& xml, StopHandler onStopDrag,
                               DecorationItemTracker::Handler onSelectionStart, const Layout& layout);

    void Load(Scope& scope, std::function<void()> onLoadComplete, const AtlasPtr& atlas = nullptr) override;
    void Unload() override { figures_.Unload(); }

    DisplayPtr CreateObject(const std::string& id, bool onSelector) override;

private:
    const Xml xml_;
    SkeletonGroupLoader figures_;
};

}  // namespace game
