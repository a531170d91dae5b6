#include "framework/features/coins/CoinsCounterState.h"

#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"

namespace game {

namespace {

unsigned FirstCoins() {
    const Supplies* hub = Supplies::instance();
    return hub ? hub->InitialCoinsValue() : 0;
}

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
    : Purse(Loop::current().stores().named(globalId + "_CoinsCounter"), "value", FirstCoins()) {
    Launch(TakeHeld());
    Land();  // what the last run left in the air
}

}  // namespace game
