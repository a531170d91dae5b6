#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::math_bonus {

struct Results {
    unsigned correctAnswers = 0, wrongAnswers = 0, seconds = 0;
};

/// Three lines of label, "=" and number, in the middle of the stage.
ContainerPtr MakeResultsPanel(const NeededSheet& sheet, const Results& results);

}  // namespace game::math_bonus
