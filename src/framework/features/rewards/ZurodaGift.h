#pragma once

#include <functional>
#include <vector>

#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

/// Twelve toys that come out of surprise eggs: the shelf on which they stand, black until they are won,
/// and the giving of one more. Its pictures are those of content/sheets/_surprise.txt.
/// Whatever it has put on the stage goes with it.
class ZurodaGift {
public:
    ZurodaGift(AtlasPtr atlas, DisplayPtr giftIcon);

    void ShowPanel();  // on top of the stage, until a tap beside the shelf or the back key

    /// Darkens the stage but for the icon, and opens an egg whose toy flies into that. The toy is the child's
    /// as soon as the egg is open. The empty shell stays: the caller ends its screen.
    void GiveGift(Clock& clock, Scope& scope, std::function<void()> onComplete = nullptr);

    ZurodaGift(const ZurodaGift&) = delete;
    ZurodaGift& operator=(const ZurodaGift&) = delete;
    ~ZurodaGift();

private:
    void CreateZurodaPanel();
    void HidePanel();
    ContainerPtr MakeShelf();
    void Win(int toy);

    const AtlasPtr atlas_;
    const DisplayPtr giftIcon_;
    Store& store_;
    ContainerPtr panel_;
    std::vector<ImagePtr> toys_;  // on the shelf
    std::vector<ContainerPtr> overlays_;
    ButtonClickTracker besideShelf_;
    Scope life_{nullptr}, panelShown_{&life_};
};

}  // namespace game
