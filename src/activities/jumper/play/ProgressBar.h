#pragma once

#include "activities/jumper/JumperGameInfo.h"

namespace game::jumper {

/// How far the climb of a level has come: a tube that fills from below, with a little penguin on the fill.
class ProgressBar : public Container {
public:
    explicit ProgressBar(const JumperGameInfo& info);

    void Progress(int level);  // by one stand of it
    void Reset() { Show(0); }
    double share() const { return share_; }
    double GetProgressWidth() const { return cover_->width(); }

private:
    void Show(double share);

    DisplayPtr cover_, penguine_;
    double share_ = 0;
};

}  // namespace game::jumper
