#pragma once

#include "framework/stage/needs/Needed.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game::timed {

/// The racing coins in the corner of the road.
class CoinsTab : public Container {
public:
    explicit CoinsTab(const NeededSheet& sheet);

    void Show(unsigned coins, bool roll = false);

private:
    const ImagePtr tab_;
    const std::shared_ptr<NumberSprite> digits_;
};

}  // namespace game::timed
