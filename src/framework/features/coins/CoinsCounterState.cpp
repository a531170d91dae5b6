#include "framework/features/coins/CoinsCounterState.h"

#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"

namespace game {

namespace {

constexpr const char* KEY = "value";

}  // namespace

std::shared_ptr<CoinsCounterState> CoinsCounterState::Instance(const std::string& userId) {
    const std::string globalId =
        lowerCase(userId) == ACTIVITIES ? GlobalVariables::ACTIVITIES_COINS_COUNTER_ID : userId;
    engine::Value& all = GameInfo::gloablGameInfo().globals()[GlobalVariables::COINS_COUNTER_MAP];
    if (all.missing()) all = engine::Value::map();
    if (all[globalId].missing()) all.set(globalId, std::make_shared<CoinsCounterState>(globalId));
    return all[globalId].as<CoinsCounterState>();
}

CoinsCounterState::CoinsCounterState(const std::string& globalId)
    : store_(Loop::current().stores().named(globalId + "_CoinsCounter")) {
    const Supplies* hub = Supplies::instance();
    if (!store_.has(KEY)) Update(hub ? hub->InitialCoinsValue() : 0);
    Refresh();
}

void CoinsCounterState::Update(unsigned newValue) {
    value_ = newValue;
    store_.set(KEY, value_);
    store_.flush();
}

unsigned CoinsCounterState::Increase(unsigned count) {
    Update(value_ + std::min(count, NONE - value_));  // a full purse doesn't wrap round to an empty one
    return value_;
}

unsigned CoinsCounterState::Refresh() { return value_ = static_cast<unsigned>(store_.get(KEY).toWhole()); }

}  // namespace game
