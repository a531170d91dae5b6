#pragma once

#include "framework/Common.h"

namespace game {

/// Asks for a review in the store when the app was used enough: days, starts and achievements, counted in
/// the store "RateWrapper". Off until `Init`.
class RateWrapper {
public:
    static RateWrapper& instance();

    void Init(const Xml& inAppRate);
    void ReportAchievement(int weight);
    bool Show(bool checkConditions);  // whether it was due
    bool ShowConditionsMet() const;

private:
    struct Thresholds {
        int days = 0, launches = 0, achievements = 0;
    };
    bool initialised_ = false;
    Thresholds until_;
};

}  // namespace game
