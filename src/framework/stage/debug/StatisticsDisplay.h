#pragma once

#include "framework/Common.h"

namespace game {

/// Rounds a second, draw calls and memory, for developers.
class StatisticsDisplay : public TextField {
public:
    StatisticsDisplay();
    static void Show(double scale);  // at the top left, over everything; once is enough

private:
    void Count(double seconds);

    double seconds_ = 0;
    int rounds_ = 0;
};

}  // namespace game
