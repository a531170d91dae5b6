#pragma once

#include "framework/Common.h"

namespace game {

/// Pictures a second, draw calls and memory, for developers.
class StatisticsDisplay : public TextField {
public:
    StatisticsDisplay();
    static void Show(double scale);  // at the top left, over everything; once is enough

private:
    void Count(double seconds);

    double seconds_ = 0;
    double since_ = Loop::current().wallClock();  // the last figure; ms
    long pictures_ = Loop::current().statistics().pictures;
};

}  // namespace game
