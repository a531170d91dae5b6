#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/features/coins/Spins.h"
#include "framework/features/coins/offers/OfferPopup.h"

namespace engine {
class Scroller;
}

namespace game {

/// Coins and spins for videos: a tab for each of `item_types`, with a list of its `iap_items`, which pay
/// their `values`. A reward closes it. Away from phones an item needs no video; on one without them the lists
/// are empty.
class ItemsShop : public OfferPopup {
public:
    explicit ItemsShop(const Xml& xml);

    /// On the tab `view` ("": the first), after the grown-ups' sum where that guards it. `onClose` also comes
    /// when the sum isn't answered. While the shop is open, nothing happens.
    void Show(Scope& scope, const std::string& view = "", Done onClose = nullptr,
              const std::string& focusItem = "");

    // The game calls one of them when a video has paid for the claimed item.
    void OnCoinsPurchase();
    void OnSpinsPurchase();

private:
    struct Item {
        std::string name, value;
    };
    struct Tab {
        std::string name;
        std::vector<Item> items;
        // While it is open.
        std::shared_ptr<Scroller> list = nullptr;
        std::vector<TexturePtr> looks = {};  // not selected, selected
        ImagePtr button = nullptr;           // none without exactly these two
    };
    static std::vector<Tab> ReadTabs(const Xml& xml);

    void Fill() override;
    void BuildList(Tab& tab);
    void Shown() override;
    void Ended() override;

    void Tapped(const std::string& name);
    void Select(Tab& tab, const std::string& focusItem = "");
    Tab* TabNamed(const std::string& name);  // or none

    void Claim(const Item& item, const DisplayPtr& button);
    void RewardIsDue(const std::string& type, const Item& item, const DisplayPtr& button);
    void PlayEffect(const TexturePtr& picture);

    std::vector<Tab> tabs_;
    const std::string buttonTexturePrefix_;
    Spins spinnerCounter_;

    struct Visit {
        std::string view = "", focusItem = "";
        Tab* tab = nullptr;
        const Item* claimed = nullptr;  // and paid for: one a showing
        Point origin = {};              // of its reward
        DisplayPtr effect = nullptr;
        bool hasGivenSpins = false;
    };
    Visit now_;
    std::vector<std::unique_ptr<ButtonClickTracker>> itemTaps_;
    Scope scrolling_{&showing()}, life_{nullptr};
};

}  // namespace game
