/*
 * Works out an ad frequency in the constructor and then counts requests and active time against
 * it. Time is read through Now, and lastTimeVal_ marks how far it has been added up.
 */
#include "framework/base/ads/AdvertiseSetting.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

constexpr const char* FREQUENCY = "advertiseFreq";
constexpr const char* COUNTER = "advertiseCounter";
constexpr unsigned LEAST_FREQUENCY = 2, GREATEST_FREQUENCY = 3;

int Now() { return static_cast<int>(std::lround(Loop::current().milliseconds())); }

}  // namespace

AdvertiseSetting::AdvertiseSetting(unsigned lastGamePlayingCounter, unsigned gameInvokationCounter)
    : store_(Loop::current().stores().named("AdvertiseSetting")) {
    if (store_.has(FREQUENCY)) {
        advertiseFreq_ = static_cast<unsigned>(store_.get(FREQUENCY).toWhole());
        advertiseCounter_ = static_cast<unsigned>(store_.get(COUNTER).toWhole());
    }
    const double plays = lastGamePlayingCounter, starts = gameInvokationCounter;
    if (plays > 0 && starts > 1) {  // who plays much sees fewer
        // With a frequency of 2, 4 starts and 10 plays the mean is (8 + 10) / 5 = 3.6, which gives
        // 3; with 5 plays it is 2.6, which gives 2.
        const double mean = (advertiseFreq_ * starts + plays) / (starts + 1);
        advertiseFreq_ = mean < GREATEST_FREQUENCY ? LEAST_FREQUENCY : GREATEST_FREQUENCY;
    }
    if (starts <= 1) ++advertiseFreq_;
    // Needed before the next line, whose unsigned subtraction would wrap below 2. At 3 the counter
    // starts at 1 at most, so the first request makes it 2 and isn't due by count.
    advertiseFreq_ = std::max(advertiseFreq_, LEAST_FREQUENCY);
    advertiseCounter_ = std::min(advertiseCounter_, advertiseFreq_ - 2);  // never at a run's first request
    store_.set(FREQUENCY, advertiseFreq_);
    store_.set(COUNTER, advertiseCounter_);
    store_.flush();
}

bool AdvertiseSetting::UpdateAdvertiseCounter() {
    // Time starts at the first request; otherwise everything since clock zero would count as
    // active.
    if (lastTimeVal_ == 0) Resume();
    AddActiveTime();
    const bool isDue = ++advertiseCounter_ >= advertiseFreq_ || currentAdvertiseTime_ > ADVERTISE_TIME;
    if (isDue) advertiseCounter_ = currentAdvertiseTime_ = 0;
    store_.set(COUNTER, advertiseCounter_);
    store_.flush();
    return isDue;
}

unsigned AdvertiseSetting::UpdateAdvertiseFreq(unsigned frequency) {
    return std::exchange(advertiseFreq_, frequency);
}

void AdvertiseSetting::Suspend() { AddActiveTime(); }

void AdvertiseSetting::Resume() { lastTimeVal_ = Now(); }

void AdvertiseSetting::AddActiveTime() {
    const int now = Now();
    currentAdvertiseTime_ += now - lastTimeVal_;
    lastTimeVal_ = now;
}

}  // namespace game
