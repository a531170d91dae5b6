#pragma once

#include "framework/base/services/RateWrapper.h"
#include "framework/screens/scenes/GameBase.h"

namespace game {

/// At the end of a play. True: a gift was due and the app is on its way to it, so the game does no more.
inline bool OfferGift(bool backToGame) {
    if (!GameBase::CurrentGame().GiveGift(backToGame, false)) return false;
    RateWrapper::instance().ReportAchievement(1);
    return true;
}

}  // namespace game
