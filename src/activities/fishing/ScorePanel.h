#pragma once

#include "activities/fishing/Kit.h"

namespace game::fishing {

/// The score of a points level, beside its target.
class ScorePanel : public Container {
public:
    ScorePanel(const Kit& kit, int totalPoints);

    void Add(int points);  // it never falls below 0
    int currentPoint() const { return currentPoint_; }
    bool IsReached() const { return currentPoint_ >= totalPoints_; }
    DisplayObject& digits() const { return *score_; }

    std::string_view className() const override { return "ScorePanel"; }

private:
    const int totalPoints_;
    int currentPoint_ = 0;
    const std::shared_ptr<NumberSprite> score_;
};

}  // namespace game::fishing
