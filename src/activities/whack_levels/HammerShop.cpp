#include "activities/whack_levels/HammerShop.h"

#include "activities/whack_levels/AnimalHunterInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/info/GameInfo.h"

namespace game::whack_levels {

namespace {

constexpr int VIDEO = HammerItem::VIDEO;
struct Offer {
    const char* hammer;
    int price;
};
constexpr Offer OFFERS[] = {{"hammer1", 0},     {"hammer2", VIDEO}, {"hammer3", 100},
                            {"hammer4", VIDEO}, {"hammer5", VIDEO}, {"hammer6", VIDEO}};

constexpr double ADMIRED_SECONDS = 0.7;

}  // namespace

HammerShop::HammerShop(const Supplies& supplies, Clock& clock, std::function<void(bool)> onChosen)
    : supplies_(supplies),
      clock_(clock),
      onChosen_(std::move(onChosen)),
      dialog_(Required(supplies.xml, "hammer_shop"), {.blocking = false, .bgQuadClosing = false}) {}

void HammerShop::Show(const ContainerPtr& parent, const CoinsCounterPtr& coinsCounter) {
    coinsCounter_ = coinsCounter;
    Dialog::Handlers handlers;
    Dialog::DisplayObjects objects = {{"bg", supplies_.garden.MakeGround()}};
    for (const Offer& offer : OFFERS) {
        const auto item = std::make_shared<HammerItem>(supplies_.main, offer.hammer, offer.price);
        objects[offer.hammer] = items_[offer.hammer] = item;
        handlers[offer.hammer] = [this, offer] { OnHammerItemClicked(offer.hammer, offer.price); };
    }
    dialog_.SetAtlas(supplies_.main.atlas());
    dialog_.Init(handlers, objects);
    dialog_.ShowDialog({.parentSprite = parent, .playAnimation = true});
}

void HammerShop::Close() {
    leaving_.end();
    dialog_.CloseDialog();
    items_.clear();
}

void HammerShop::OnHammerItemClicked(const std::string& hammer, int price) {
    if (leaving_.busy()) return;
    if (AnimalHunterInfo::IsOpened(hammer)) {
        AnimalHunterInfo::SetCurrentHammer(hammer);
        onChosen_(false);
    } else if (price == VIDEO) {
        EarnByVideo(video_, supplies_.xml.attribute("id"), [this, hammer] { Unlock(hammer, true); });
    } else if (const CoinsCounterPtr counter = coinsCounter_.lock(); counter->Value() >= unsigned(price)) {
        Unlock(hammer, false, [counter, price] { counter->Spend(price); });
    }
}

/// The child sees its new hammer for a moment before the shop closes.
void HammerShop::Unlock(const std::string& hammer, bool byVideo, const std::function<void()>& pay) {
    AnimalHunterInfo::OpenHammer(hammer, pay);
    AnimalHunterInfo::SetCurrentHammer(hammer);
    GameInfo::gloablGameInfo().soundMngr().PlayCorrectSound();
    if (!IsOpen()) return;
    for (const auto& [name, item] : items_) item->Select(name == hammer);
    items_[hammer]->Open();
    clock_.call(leaving_, ADMIRED_SECONDS, [this, byVideo] { onChosen_(byVideo); });
}

}  // namespace game::whack_levels
