#include "activities/common/hints/HintCounter.h"

#include "framework/features/info/GameInfo.h"

namespace game {

HintCounter::HintCounter(std::string key, unsigned limit)
    : store_(GameInfo::gloablGameInfo().setting().appSettingObject()),
      key_(std::move(key)),
      limit_(limit),
      count_(static_cast<unsigned>(store_.get(key_).toWhole())) {
    if (!store_.has(key_)) Write();
}

void HintCounter::Count() {
    if (!isHintDue()) return;
    ++count_;
    Write();
}

void HintCounter::Write() {
    store_.set(key_, count_);
    store_.flush();
}

}  // namespace game
