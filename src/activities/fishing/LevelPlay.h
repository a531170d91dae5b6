#pragma once

#include "activities/common/RisingNumber.h"
#include "activities/fishing/Deer.h"
#include "activities/fishing/FishingLine.h"
#include "activities/fishing/ScorePanel.h"
#include "activities/fishing/StarsInfo.h"
#include "activities/fishing/SuccessDialog.h"

namespace game::fishing {

/// Casting and catching in one level, and what the catches count. It knows no time limit and no dialogs.
class LevelPlay {
public:
    struct Setup {
        int level;
        ContainerPtr layer;
        std::shared_ptr<CoinsCounter> counter;  // or none: then no coins are given
        double starsX;                          // the left edge of the stars
        std::function<void()> onAllStars, onPassed;
    };
    LevelPlay(const Kit& kit, Clock& clock, FishesPool& pool, Setup setup);

    /// Ignored while the line is out, just after a catch, and once the level is passed.
    void Cast(Point target);
    LevelResult result() const;  // without its seconds

private:
    void BuildTypeOfGame(const LevelSettings& settings);
    void LineIsHome(const FishPtr& fish, Point hook);
    bool Count(const Fish& fish, Point hook);  // true: that passes the level
    void ShowPoints(int points, Point hook);
    void FlyToBucket(const FishPtr& fish);
    void FlyToStars(const FishPtr& star);
    void addCoins();

    const Kit& kit_;
    Clock& clock_;
    FishesPool& pool_;
    const Setup setup_;
    Deer deer_;
    FishingLine line_;
    const std::shared_ptr<StarsInfo> stars_;
    std::shared_ptr<ScorePanel> score_;  // one of these two
    std::shared_ptr<CloudSprite> goals_;
    RisingNumber flyer_;

    bool fishIsEnabled_ = true;
    int totalCoinsPerLevel_ = 0, starsCaught_ = 0;
    Scope life_{nullptr};
};

}  // namespace game::fishing
