#pragma once

#include <optional>

#include "framework/stage/widgets/HintManager.h"

namespace game {

/// The house's hand for a child who hesitates: it taps on a place, rests, and taps again, as long as it
/// lives. An app without the hub has none.
class TapHint {
public:
    TapHint(const ContainerPtr& layer, Point fingertip);

private:
    std::optional<HintManager> hand_;
};

}  // namespace game
