#pragma once

#include <vector>

#include "framework/features/guide/MessageBase.h"

namespace game {

/// A present: `amount` pictures of its `type`, each worth 10 "coins" or 1 of the "spins". At a tap they
/// tumble out of the bubble and fly to where they count.
class RewardMessage : public MessageBase {
public:
    RewardMessage(const Xml& xml, Bubble& parentBubble);

    bool TakesTaps() const override { return isShown(); }  // an earlier one would send it away unpaid
    bool MessageClicked() override;

protected:
    void InitMessageSprite(const TexturePtr& texture, Container& content) override;

private:
    void Fly(const Image& picture, double delay);

    std::vector<ImagePtr> pictures_;  // that are still to be paid
    Scope life_{nullptr};
};

}  // namespace game
