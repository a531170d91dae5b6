#pragma once

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game {

/// What a counter opens when the child wants more coins: the shop, else an offer of a video, else the note
/// that there is none. It tells the counter's listeners and the scene when it opens and when it closes.
class MoreCoinsOffer {
public:
    explicit MoreCoinsOffer(const CoinsCounterPtr& counter);  // which owns it

    void Show();
    void Close();  // its own dialogs, and nobody is told

private:
    void OfferVideo();
    void LayOutMoreCoins();
    void moreCoinsHandler(const DisplayObject& obj);
    void Closed(bool tellCounter = true);

    CoinsCounter& counter_;
    FeedbackDialog moreCoins_, noVideo_;
    Scope open_{nullptr};
};

}  // namespace game
