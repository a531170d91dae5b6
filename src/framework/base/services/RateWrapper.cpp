/*
 * Counts launches and achievements in a named store, next to the time at which counting began, and
 * shows the review prompt when all limits are reached. Init has to come first: it reads the
 * limits, prepares the question and counts the present launch. Until it has succeeded,
 * achievements are dropped and Show gives false. A prompt starts all the counting over.
 */
#include "framework/base/services/RateWrapper.h"

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/services/FirebaseWrapper.h"

namespace game {

namespace {

RateWrapper* theRateWrapper = nullptr;

constexpr double DAY = 24 * 60 * 60 * 1000;  // ms
constexpr const char* FIRST_LAUNCH = "firstLaunch";
constexpr const char* LAUNCHES = "launches";
constexpr const char* ACHIEVEMENTS = "achievements";

// Relies on an absent count reading as 0, since nothing else sets a count before its first Add.
void Add(Store& counts, const char* name, int more) {
    counts.set(name, counts.get(name).toWhole() + more);
    counts.flush();
}

std::string Label(const Xml& inAppRate, std::string_view name, std::string_view usual) {
    const Xml label = inAppRate.child(name);
    return label ? label.attribute("text") : std::string(usual);
}

}  // namespace

RateWrapper::RateWrapper(const AppOperatingSystems& operatingSystems, FirebaseWrapper& analytics)
    : operatingSystems_(operatingSystems),
      analytics_(analytics),
      counts_(Loop::current().stores().named("RateWrapper")) {
    theRateWrapper = this;
}

RateWrapper::~RateWrapper() { theRateWrapper = nullptr; }

RateWrapper& RateWrapper::instance() {
    if (!theRateWrapper) throw Error("The rating prompt is not built yet");
    return *theRateWrapper;
}

void RateWrapper::Init(const Xml& inAppRate) {
    const OperatingSystemInfo* platform = operatingSystems_.curreOperatingSystem();
    // Leaving before initialised_ is set keeps the prompt off, and keeps ApplicationId() below
    // from throwing.
    if (!platform || !platform->HasApplicationId()) return;  // no store page to be rated on
    daysUntilPrompt_ = inAppRate.whole("days_until_prompt");
    launchesUntilPrompt_ = inAppRate.whole("launches_until_prompt");
    achievementsUntilPrompt_ = inAppRate.whole("achievements_until_prompt");
    question_ = {platform->ApplicationId(), Label(inAppRate, "rate_label", "Rate"),
                 Label(inAppRate, "decline_label", "No, thanks"),
                 Label(inAppRate, "later_label", "Remind me later")};
    // Set only when absent, so the days go on counting from one launch to the next.
    if (!counts_.has(FIRST_LAUNCH)) counts_.set(FIRST_LAUNCH, Loop::current().wallClock());
    Add(counts_, LAUNCHES, 1);
    initialised_ = true;
}

void RateWrapper::ReportAchievement(int weight) {
    if (initialised_) Add(counts_, ACHIEVEMENTS, weight);
}

// The limits are inclusive and must all be met: with days_until_prompt 3 the time condition holds
// from 3 * 86,400,000 = 259,200,000 ms after the stored start.
bool RateWrapper::ShowConditionsMet() const {
    return initialised_ &&
           Loop::current().wallClock() - counts_.get(FIRST_LAUNCH).toNumber() >= daysUntilPrompt_ * DAY &&
           counts_.get(LAUNCHES).toWhole() >= launchesUntilPrompt_ &&
           counts_.get(ACHIEVEMENTS).toWhole() >= achievementsUntilPrompt_;
}

// With checkConditions false the limits are passed over, but Init must still have succeeded.
bool RateWrapper::Show(bool checkConditions) {
    if (!initialised_ || (checkConditions && !ShowConditionsMet())) return false;
    if (Loop::current().review().supported()) {
        analytics_.LogEvent("app_rater_shown");
        Loop::current().review().show(question_);
    }
    // Counting starts over even where the review service isn't supported, so there, too, the
    // conditions have to be met afresh before the next true.
    counts_.set(FIRST_LAUNCH, Loop::current().wallClock());
    counts_.set(LAUNCHES, 0);
    counts_.set(ACHIEVEMENTS, 0);
    counts_.flush();
    return true;
}

}  // namespace game
