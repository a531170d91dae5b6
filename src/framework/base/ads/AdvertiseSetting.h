#pragma once

#include "framework/Common.h"

namespace game {

/// Decides whether an interstitial that could be shown is due: at every n-th request, or at the first one
/// after a while of active time. The count goes on from run to run in the store "AdvertiseSetting".
class AdvertiseSetting {
public:
    static constexpr int ADVERTISE_TIME = 90000;  // ms

    AdvertiseSetting(unsigned lastGamePlayingCounter, unsigned gameInvokationCounter);

    bool UpdateAdvertiseCounter();                     // counts a request: whether it is due
    unsigned UpdateAdvertiseFreq(unsigned frequency);  // for this run; gives the one before
    unsigned advertiseFreq() const { return advertiseFreq_; }

    void Suspend();  // from here to `Resume` no time is active
    void Resume();

private:
    void AddActiveTime();

    Store& store_;
    unsigned advertiseFreq_ = 2, advertiseCounter_ = 0;
    int currentAdvertiseTime_ = 0;  // active, since the last one was due
    int lastTimeVal_ = 0;           // up to when it has been counted; 0: it runs from the first request on
};

}  // namespace game
