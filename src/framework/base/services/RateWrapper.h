#pragma once

#include "framework/Common.h"

namespace game {

/// Asks for a review in the store when the app was used enough: days since the first start, starts and
/// achievements, counted in the store "RateWrapper". Off until `Init`.
class RateWrapper {
public:
    RateWrapper();
    static RateWrapper& instance();  // the shared state's

    void Init(const Xml& inAppRate);
    void ReportAchievement(int weight);
    bool Show(bool checkConditions);  // whether it was due
    bool ShowConditionsMet() const;

private:
    Store& counts_;
    bool initialised_ = false;
    int daysUntilPrompt_ = 0, launchesUntilPrompt_ = 0, achievementsUntilPrompt_ = 0;
    ReviewPrompt::Question question_;
};

}  // namespace game
