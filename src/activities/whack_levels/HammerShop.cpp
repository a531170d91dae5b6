#include "activities/whack_levels/HammerShop.h"

#include "activities/common/Placing.h"
#include "activities/whack_levels/AnimalHunterInfo.h"
#include "engine/draw/Filter.h"
#include "framework/rewards/RewardedVideo.h"
#include "framework/state/GameInfo.h"
#include "framework/utils/Required.h"

namespace game::whack_levels {

namespace {

constexpr int VIDEO = -1;
struct Offer {
    const char* hammer;
    int price;
};
constexpr Offer OFFERS[] = {{"hammer1", 0},     {"hammer2", VIDEO}, {"hammer3", 100},
                            {"hammer4", VIDEO}, {"hammer5", VIDEO}, {"hammer6", VIDEO}};

constexpr double HAMMER_SHARE = 0.8, TAG_SHARE = 2.0 / 3;  // of a card's height and width
constexpr double DIMMING = 0.5, PRICE_FONT_SIZE = 48;

bool IsOpened(const std::string& hammer) {
    return std::ranges::count(AnimalHunterInfo::GetOpenedHammers(), hammer) > 0;
}

void AddTag(const NeededSheet& sheet, Container& item, const Rect& card, int price) {
    const ImagePtr tag = sheet.MakeImage(price > 0 ? "coins_counter" : "watch_video");
    tag->name = "price_tag";
    tag->setScale(TAG_SHARE * card.width / tag->width());
    tag->setPlace(card.centre().x - tag->width() / 2, card.bottom() - tag->height());
    item.addChild(tag);
    if (price <= 0) return;
    const auto text = std::make_shared<TextField>(tag->width(), tag->height(), std::to_string(price),
                                                  TextFormat{.size = PRICE_FONT_SIZE, .colour = 0xffffff});
    text->setPlace(tag->x() + tag->width() / 7, tag->y());
    item.addChild(text);
}

ContainerPtr HammerItem(const NeededSheet& sheet, const Offer& offer) {
    const auto item = std::make_shared<Container>(), face = std::make_shared<Container>();
    item->addChild(face);
    face->addChild(sheet.MakeImage("item_bg"));
    const Rect card = face->bounds();
    const ImagePtr hammer = std::make_shared<Image>(sheet.texture(offer.hammer));
    hammer->setScale(HAMMER_SHARE * card.height / hammer->height());
    CentreOn(*hammer, card.centre());
    face->addChild(hammer);
    if (offer.hammer != AnimalHunterInfo::GetCurrentHammer()) face->setFilter(Filter::tint(0, DIMMING));
    if (IsOpened(offer.hammer)) return item;

    AddTag(sheet, *item, card, offer.price);
    const ImagePtr lock = sheet.MakeImage("lock");
    CentreOn(*lock, card.centre());
    item->addChild(lock);
    return item;
}

}  // namespace

HammerShop::HammerShop(const Supplies& supplies, std::function<void(bool)> onChosen)
    : supplies_(supplies),
      onChosen_(std::move(onChosen)),
      dialog_(Required(supplies.xml, "hammer_shop"), {.blocking = false, .bgQuadClosing = false}) {}

void HammerShop::Show(const ContainerPtr& parent, const CoinsCounterPtr& coinsCounter) {
    coinsCounter_ = coinsCounter;
    Dialog::Handlers handlers;
    Dialog::DisplayObjects objects = {{"bg", supplies_.garden.MakeGround()}};
    for (const Offer& offer : OFFERS) {
        objects[offer.hammer] = HammerItem(supplies_.main, offer);
        handlers[offer.hammer] = [this, offer] { OnHammerItemClicked(offer.hammer, offer.price); };
    }
    dialog_.SetAtlas(supplies_.main.atlas());
    dialog_.Init(handlers, objects);
    dialog_.ShowDialog({.parentSprite = parent, .playAnimation = true});
}

void HammerShop::OnHammerItemClicked(const std::string& hammer, int price) {
    if (IsOpened(hammer)) return SelectItem(hammer, false);
    if (price == VIDEO) {
        const auto unlock = [this, hammer] { Unlock(hammer, true); };
        if (PlayRewardedVideo(video_, supplies_.xml.attribute("id"), unlock)) return;
        if (!GameInfo::gloablGameInfo().isMobileDevice()) unlock();
    } else if (const CoinsCounterPtr counter = coinsCounter_.lock(); counter->Value() >= unsigned(price)) {
        Unlock(hammer, false, [counter, price] { counter->Spend(price); });
    }
}

void HammerShop::Unlock(const std::string& hammer, bool byVideo, const std::function<void()>& pay) {
    AnimalHunterInfo::OpenHammer(hammer, pay);
    GameInfo::gloablGameInfo().soundMngr().PlayCorrectSound();
    SelectItem(hammer, byVideo);
}

void HammerShop::SelectItem(const std::string& hammer, bool byVideo) {
    AnimalHunterInfo::SetCurrentHammer(hammer);
    if (IsOpen()) onChosen_(byVideo);
}

}  // namespace game::whack_levels
