#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "framework/Common.h"
#include "framework/features/coins/PriceTag.h"
#include "framework/stage/dialogs/PricedObjects.h"

namespace game {

class CoinsCounter;

/// Puts price tags on items, and takes their taps until they are bought with coins or unlocked by a video.
///
///     <costs coins_consume_method="never" video_consume_method="session">
///         <asset name="hat" type="coins" price="40"/>  <asset name="crown" type="video"/>
///     </costs>
///
///     costs_.Parse();
///     costs_.AddCost("hat", cell, {&tap, &drag});  // once its own trackers listen
///
/// Items, trackers and counters may go at any time: it holds none of them.
class ItemsCostManager : public PricedObjects {
public:
    // How long an unlock lasts. Coins under "session" buy for good too.
    static constexpr const char* COST_METHOD_NEVER = "never";
    static constexpr const char* COST_METHOD_SESSION = "session";  // as long as the manager lives
    static constexpr const char* COST_METHOD_ONE_USE = "one_use";

    ItemsCostManager(const std::string& name, const Xml& items);  // without an element all is free
    ~ItemsCostManager() override;

    void Parse();  // before the first AddCost

    /// Tags an item that is still priced, and pauses its own trackers. The tag's pictures come from the
    /// atlas, if it has them, else from the coins sheet. Answers the item, or none for a free one that is
    /// marked as not consumable.
    ContainerPtr AddCost(const std::string& name, const ContainerPtr& item,
                         const std::vector<Tracker*>& trackers, const AtlasPtr& atlas = nullptr,
                         TagPlace place = {});
    bool IsFree(const std::string& item) const;

    void StopOriginalTrackers() override;       // of what is still priced, once the owner has started its own
    void ClearTrackers();                       // the tags take no taps
    void StartTrackers();                       // and take them again
    void HandleClick(const std::string& item);  // as a tap on its tag

    struct Asset {
        std::string type;  // "video"; anything else is for coins
        unsigned price = 0;
        bool consumable = true;
    };
    const std::map<std::string, Asset>& assets() const { return assets_; }  // all that has a price
    std::string getCheapestItem() const;                                    // not yet bought; "": none
    void SignPurchased(const std::string& item);

    std::weak_ptr<CoinsCounter> coinsCounter;   // none: the one on the stage, else the shared balance itself
    bool AnimationOnRewardedCompletion = true;  // the item rolls
    bool AnimateCoinsDecreaseOnPurchase = true;
    /// Its items are games. One for immediate use opens at once: no second is left in which a child could go
    /// without it. A price for one use comes back when the game fails.
    bool OpensGames = false;

    Notice<const DisplayPtr&> OnItemClicked;  // a tagged one
    Notice<> PostPurchase;                    // its own trackers listen again
    Notice<> AdClosedHandler_;
    Notice<> NotEnoughCoinsHanlder_;

private:
    struct Priced;  // an item with its tag
    using PricedPtr = std::shared_ptr<Priced>;

    void Price(const std::string& name, const ContainerPtr& object, Tracker& tracker,
               const AtlasPtr& atlas) override {
        AddCost(name, object, {&tracker}, atlas);
    }

    void ReadAsset(const Xml& asset);
    bool IsBought(const std::string& item) const;
    void Tapped(const PricedPtr& priced);

    void Buy(const PricedPtr& priced);
    void Deliver(const PricedPtr& priced);
    bool Charge(const std::string& item);
    void ShowVideo(const PricedPtr& priced);
    void VideoRewarded(const PricedPtr& priced);
    bool Use(const PricedPtr& priced);
    void Release(const PricedPtr& priced);

    const Xml items_;
    Store& store_;
    std::map<std::string, Asset> assets_;
    std::set<std::string> unlockedByVideo_;
    std::vector<PricedPtr> priced_;

    std::string coinsMethod_ = COST_METHOD_NEVER, videoMethod_ = COST_METHOD_SESSION;
    bool consumesAtOnce_ = false;
    TagPlace usualPlace_;

    const std::shared_ptr<bool> alive_ =
        std::make_shared<bool>();  // an item's action may destroy the manager
    Scope video_{nullptr};
};

}  // namespace game
