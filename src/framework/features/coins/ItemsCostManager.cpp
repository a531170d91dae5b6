#include "framework/features/coins/ItemsCostManager.h"

#include "framework/base/utils/DebugLog.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"
#include "framework/stage/animation/AnimationColllection.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

namespace {

constexpr double PURCHASE_SECONDS = 1;  // in which the price springs out of the counter

}  // namespace

struct ItemsCostManager::Priced {
    std::string name;
    std::weak_ptr<Container> item;
    std::vector<std::weak_ptr<Tracker>> ownTrackers;
    DisplayPtr tag;  // none without a sheet: the price holds all the same
    std::unique_ptr<ButtonClickTracker> tap;
    bool isMuted = false;  // by the owner
    Scope paid{nullptr};   // busy from a payment until the item is handed over

    template <class Do>
    void ForOwnTrackers(Do act) const {
        for (const auto& held : ownTrackers)
            if (const auto tracker = held.lock()) act(*tracker);
    }

    void PauseOwnTrackers() const {
        ForOwnTrackers([](Tracker& tracker) { tracker.Pause(); });
    }

    void PutTagOn() {
        const ContainerPtr shown = item.lock();
        if (!shown) return;
        if (tag && !tag->parent()) shown->addChild(tag);
        if (!isMuted) tap->ResumeOn(shown);
    }

    void TakeTagOff() {
        tap->Pause();
        if (tag) tag->removeFromParent();
    }
};

ItemsCostManager::ItemsCostManager(const std::string& name, const Xml& items)
    : items_(items),
      store_(Loop::current().stores().named(items.given("shared_object_name").value_or(name) +
                                            "_items_costs")) {}

ItemsCostManager::~ItemsCostManager() = default;

// The list

void ItemsCostManager::Parse() {
    if (!items_) return;
    for (const Xml& asset : items_.children("asset")) ReadAsset(asset);
    coinsMethod_ = items_.given("coins_consume_method").value_or(COST_METHOD_NEVER);
    videoMethod_ = items_.given("video_consume_method").value_or(COST_METHOD_SESSION);
    consumesAtOnce_ = items_.has("consume_immediately_after_purchase");
    if (items_.has("cost_width_percentage")) usualPlace_.widthScale = items_.number("cost_width_percentage");
    usualPlace_.startingY = items_.number("cost_y_percentage");
    if (!consumesAtOnce_ && (coinsMethod_ == COST_METHOD_ONE_USE || videoMethod_ == COST_METHOD_ONE_USE)) {
        throw Error(std::string("ItemsCostManager supports ") + COST_METHOD_ONE_USE +
                    " only with consume_immediately_after_purchase!");
    }
}

void ItemsCostManager::ReadAsset(const Xml& asset) {
    const auto given = [&asset](const std::string& attribute) {
        const bool ios =
            GlobalGameInfo::Instance().operatingSystems().isIOS() && asset.has("ios_" + attribute);
        return asset.given(ios ? "ios_" + attribute : attribute);
    };
    const std::string name = asset.attribute("name"), type = given("type").value_or("");
    const std::optional<std::string> price = given("price");
    if (type == "free") return;
    if (type != "video" && (!price || numberFrom(*price) < 0))
        return DebugLog(store_.name() + ": " + name + " has " + (price ? "the price " + *price : "no price") +
                        ", and is free");
    assets_[name] = {.type = type,
                     .price = unsignedFrom(price.value_or("")),
                     .consumable = lowerCase(asset.attribute("consumable")) != "false"};
}

bool ItemsCostManager::IsBought(const std::string& item) const {
    return store_.has(item) && !store_.get(item).toBool();
}

bool ItemsCostManager::IsFree(const std::string& item) const {
    return !assets_.contains(item) || unlockedByVideo_.contains(item) || IsBought(item);
}

std::string ItemsCostManager::getCheapestItem() const {
    std::string cheapest;
    for (const auto& [name, asset] : assets_) {
        if (asset.type != "coins" || IsBought(name)) continue;
        if (cheapest.empty() || asset.price < assets_.at(cheapest).price) cheapest = name;
    }
    return cheapest;
}

void ItemsCostManager::SignPurchased(const std::string& item) {
    store_.set(item, false);
    store_.flush();
}

// Tags

ContainerPtr ItemsCostManager::AddCost(const std::string& name, const ContainerPtr& item,
                                       const std::vector<Tracker*>& trackers, const AtlasPtr& atlas,
                                       TagPlace place) {
    std::erase_if(priced_, [&item](const PricedPtr& earlier) {
        if (earlier->item.lock() == item) {
            earlier->TakeTagOff();
            earlier->item.reset();
        }
        return earlier->item.expired() && !earlier->paid.busy();
    });
    if (IsFree(name)) return assets_.contains(name) && !assets_.at(name).consumable ? nullptr : item;
    if (!store_.has(name)) store_.set(name, true);

    const auto priced = std::make_shared<Priced>();
    priced->name = name;
    priced->item = item;
    for (const Tracker* tracker : trackers)
        if (tracker) priced->ownTrackers.push_back(tracker->Weak());
    priced->tap = std::make_unique<ButtonClickTracker>(
        [this, tapped = std::weak_ptr(priced)] { Tapped(tapped.lock()); });

    if (place.widthScale == TagPlace{}.widthScale) place.widthScale = usualPlace_.widthScale;
    if (place.startingY == TagPlace{}.startingY) place.startingY = usualPlace_.startingY;
    const Asset& asset = assets_.at(name);
    const bool isForVideo = asset.type == "video";
    const bool hasOwnTag = atlas && atlas->texture(isForVideo ? "watch_video" : "buy_coins");
    const Supplies* hub = Supplies::instance();
    if (const AtlasPtr sheet = hasOwnTag || !hub ? atlas : hub->CoinsAtlas())
        priced->tag =
            isForVideo ? MakeVideoTag(*sheet, *item, place) : MakePriceTag(*sheet, asset.price, *item, place);
    priced_.push_back(priced);
    priced->PauseOwnTrackers();
    priced->PutTagOn();
    return item;
}

void ItemsCostManager::StopOriginalTrackers() {
    for (const PricedPtr& priced : priced_)
        if (!IsFree(priced->name)) priced->PauseOwnTrackers();
}

void ItemsCostManager::ClearTrackers() {
    for (const PricedPtr& priced : priced_) {
        priced->isMuted = true;
        priced->tap->Pause();
    }
}

void ItemsCostManager::StartTrackers() {
    for (const PricedPtr& priced : priced_) {
        priced->isMuted = false;
        if (!IsFree(priced->name) && !priced->paid.busy()) priced->PutTagOn();
    }
}

void ItemsCostManager::HandleClick(const std::string& item) {
    const auto newest = std::find_if(priced_.rbegin(), priced_.rend(), [&item](const PricedPtr& priced) {
        return priced->name == item && !priced->item.expired();
    });
    if (newest != priced_.rend() && !(*newest)->paid.busy()) Tapped(PricedPtr(*newest));
}

void ItemsCostManager::Tapped(const PricedPtr& priced) {
    if (IsFree(priced->name)) return Release(priced);  // signed as bought meanwhile: nobody pays twice
    assets_.at(priced->name).type == "video" ? ShowVideo(priced) : Buy(priced);
}

// Paying

void ItemsCostManager::Buy(const PricedPtr& priced) {
    const std::weak_ptr<bool> alive = alive_;
    OnItemClicked.tell(priced->item.lock());
    if (alive.expired()) return;
    if (!Charge(priced->name)) return NotEnoughCoinsHanlder_.tell();
    priced->TakeTagOff();
    if (OpensGames && consumesAtOnce_) return Deliver(priced);
    Loop::current().clock().call(priced->paid, PURCHASE_SECONDS,
                                 [this, bought = std::weak_ptr(priced)] { Deliver(bought.lock()); });
}

void ItemsCostManager::Deliver(const PricedPtr& priced) {
    if (!Use(priced)) return;
    coinsMethod_ == COST_METHOD_ONE_USE ? priced->PutTagOn() : Release(priced);
    PostPurchase.tell();
}

bool ItemsCostManager::Charge(const std::string& item) {
    CoinsCounterPtr counter = coinsCounter.lock();
    if (!counter || !counter->stage()) {
        if (const CoinsCounterPtr shown = CoinsCounter::OnStage()) coinsCounter = counter = shown;
    }
    const unsigned price = assets_.at(item).price;
    const bool isCovered = price <= (counter ? counter->Value() : CoinsCounterState::Instance()->Value());
    const std::string outcome = isCovered ? "success" : "not_enough_coins";
    GlobalGameInfo::Instance().ReportEventWithParam(store_.name() + "_buy_" + outcome, outcome);

    // The balance's flush writes what it buys, too: both are there, or neither.
    if (isCovered && coinsMethod_ != COST_METHOD_ONE_USE) {
        store_.set(item, false);
    } else if (isCovered && OpensGames) {
        CoinsCounterState::Instance()->Hold(price);
    }
    if (!counter) return SpendCoins(price);
    const bool usually = std::exchange(counter->AnimateCoinsDecrease, AnimateCoinsDecreaseOnPurchase);
    counter->Spend(price);
    counter->AnimateCoinsDecrease = usually;
    return isCovered;
}

void ItemsCostManager::ShowVideo(const PricedPtr& priced) {
    const std::weak_ptr<bool> alive = alive_;
    const DisplayPtr item = priced->item.lock();
    GlobalGameInfo::Instance().soundMngr().PlayClickSound();
    AdWrapperInterface* ads = GlobalGameInfo::Instance().adWrapper();
    if (ads && ads->HasRewardedVideo(true)) {
        GlobalGameInfo::Instance().ReportRewardedVideoStart(store_.name());
        priced->tap->Pause();
        const auto closed = [this, priced] {
            if (!IsFree(priced->name)) priced->PutTagOn();
            AdClosedHandler_.tell();
        };
        const auto rewarded = [this, priced] { VideoRewarded(priced); };
        if (!ads->ShowRewardedVideo(
                video_.anew(), rewarded, [priced] { priced->PutTagOn(); }, closed))
            priced->PutTagOn();
    } else if (!GlobalGameInfo::Instance().isMobileDevice()) {
        VideoRewarded(priced);
    }
    if (!alive.expired()) OnItemClicked.tell(item);
}

void ItemsCostManager::VideoRewarded(const PricedPtr& priced) {
    GlobalGameInfo::Instance().ReportRewardedVideoCompletion(store_.name());
    priced->TakeTagOff();
    // Before the item's action, which may ask whether it is free, or leave the screen.
    if (videoMethod_ != COST_METHOD_ONE_USE) unlockedByVideo_.insert(priced->name);
    if (videoMethod_ == COST_METHOD_NEVER) SignPurchased(priced->name);
    if (!Use(priced)) return;
    if (videoMethod_ == COST_METHOD_ONE_USE) return priced->PutTagOn();

    const auto handOver = [this, unlocked = std::weak_ptr(priced)] {
        Release(unlocked.lock());
        PostPurchase.tell();
    };
    const DisplayPtr item = priced->item.lock();
    if (!item || !AnimationOnRewardedCompletion) return handOver();
    AnimationColllection::RollForthAndBack(Loop::current().clock(), priced->paid, *item, item->x(), handOver);
}

/// Runs the item's own tap action, if the list wants that. False: the manager has not survived it.
bool ItemsCostManager::Use(const PricedPtr& priced) {
    const std::weak_ptr<bool> alive = alive_;
    const DisplayPtr item = priced->item.lock();
    if (consumesAtOnce_ && item && item->stage()) priced->ForOwnTrackers([](Tracker& own) { own.Tap(); });
    return !alive.expired();
}

/// Hands over every item of that name: one thing may be shown twice.
void ItemsCostManager::Release(const PricedPtr& priced) {
    std::erase_if(priced_, [name = priced->name](const PricedPtr& same) {
        if (same->name != name) return false;
        same->TakeTagOff();
        if (const DisplayPtr item = same->item.lock())
            same->ForOwnTrackers([&item](Tracker& own) { own.ResumeOn(item); });
        return true;
    });
}

}  // namespace game
