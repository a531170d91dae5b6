#pragma once

#include "framework/Common.h"

namespace game {

class AppOperatingSystems;
class FirebaseWrapper;

/// Asks for a review in the store when the app was used enough: days since the first start, starts and
/// achievements, counted in the store "RateWrapper". Off until `Init`.
class RateWrapper {
public:
    RateWrapper(const AppOperatingSystems& operatingSystems, FirebaseWrapper& analytics);
    RateWrapper(const RateWrapper&) = delete;
    RateWrapper& operator=(const RateWrapper&) = delete;
    ~RateWrapper();

    static RateWrapper& instance();

    void Init(const Xml& inAppRate);
    void ReportAchievement(int weight);
    bool Show(bool checkConditions);  // whether it was due
    bool ShowConditionsMet() const;

private:
    const AppOperatingSystems& operatingSystems_;
    FirebaseWrapper& analytics_;
    Store& counts_;
    bool initialised_ = false;
    int daysUntilPrompt_ = 0, launchesUntilPrompt_ = 0, achievementsUntilPrompt_ = 0;
    ReviewPrompt::Question question_;
};

}  // namespace game
