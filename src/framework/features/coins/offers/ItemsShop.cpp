#include "framework/features/coins/offers/ItemsShop.h"

#include "engine/effects/Scroller.h"
#include "framework/base/services/AppOperatingSystems.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/info/Screens.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr const char* PLACEMENT = "spins_and_coins_popup_rewarded_video";
constexpr std::string_view TAB_BUTTON = "_selection_btn";

constexpr double ITEM_GAP = 10;  // where the list has no room to share out
constexpr double SCROLL_DELAY = 0.5, SCROLL_SECONDS = 10;
constexpr double FOCUS_SCALE = 0.95, FOCUS_SECONDS = 0.7;

constexpr double EFFECT_GROW_SECONDS = 1, EFFECT_RISE_SECONDS = 2;
constexpr double EFFECT_RISE = 3;  // of its own height
constexpr double WHEEL_DELAY = 1;

std::vector<std::string> ListOf(const Xml& element, const char* attribute) {
    std::string text = element.attribute(attribute);
    std::erase(text, ' ');
    return text.empty() ? std::vector<std::string>() : split(text, ',');
}

}  // namespace

ItemsShop::ItemsShop(const Xml& xml)
    : OfferPopup(xml, {}),
      tabs_(ReadTabs(xml)),
      buttonTexturePrefix_(xml.attribute("button_texture_prefix")) {}

std::vector<ItemsShop::Tab> ItemsShop::ReadTabs(const Xml& xml) {
    const Xml own = xml.copy();
    Utils::RemovePlatformSpecificElements(own);
    std::vector<Tab> tabs;
    for (const std::string& name : ListOf(own, "item_types")) {
        const auto names = ListOf(own.child(name), "iap_items"), values = ListOf(own.child(name), "values");
        tabs.push_back({.name = name, .items = {}});
        for (std::size_t i = 0; i < std::min(names.size(), values.size()); ++i)
            tabs.back().items.push_back({names[i], values[i]});
    }
    return tabs;
}

// Opening and closing

void ItemsShop::Show(Scope& scope, const std::string& view, Done onClose, const std::string& focusItem) {
    if (IsOpen()) return;
    const auto open = [this, caller = &scope, view, onClose, focusItem] {
        if (IsOpen()) return;
        now_ = {.view = view, .focusItem = focusItem};
        Open(*caller, onClose);
    };
    const GameInfo& info = GameInfo::Instance();
    if (!info.IsShopParentalControlled()) return open();
    info.parentsControl()->Popup()->Show(scope, open, onClose);
}

void ItemsShop::Fill() {
    if (tabs_.empty()) throw Error("The shop has no item_types");
    DisplayObjects objects;
    for (Tab& tab : tabs_) {
        tab.looks = Atlas()->textures(tab.name + "_");
        if (tab.looks.size() == 2)
            objects[tab.name + std::string(TAB_BUTTON)] = tab.button = std::make_shared<Image>(tab.looks[0]);
        BuildList(tab);
        objects[tab.name] = tab.list;
    }
    Init({}, std::move(objects), {}, [this](const DisplayPtr& object) { Tapped(object->name); });
}

void ItemsShop::BuildList(Tab& tab) {
    const auto area = DialogPositioner().GetAssetPosition(tab.name);
    if (!area) throw Error("The shop has no position for its tab " + tab.name);
    tab.list = std::make_shared<Scroller>(area->dim.width, area->dim.height, Scroller::Direction::vertical);
    tab.list->setElastic(false);
    tab.list->setLayout(ITEM_GAP);
    if (Info().isMobileDevice() && !Info().isVideosEnabled()) return;  // nothing could be paid for

    for (const Item& item : tab.items) {
        const TexturePtr picture = GetTexture(buttonTexturePrefix_ + item.name);
        if (!picture) throw Error("The shop has no picture for " + item.name);
        const auto button = std::make_shared<Container>();
        button->name = item.name;
        button->addChild(Utils::CreateImage(picture, 0, 0));
        tab.list->addItem(button);
        itemTaps_.push_back(
            std::make_unique<ButtonClickTracker>([this, on = &tab, its = &item](const DisplayPtr& tapped) {
                if (on == now_.tab) Claim(*its, tapped);
            }));
        itemTaps_.back()->StartTracking(button);
    }

    const auto& buttons = tab.list->items();
    if (buttons.empty()) return;
    const auto count = static_cast<double>(buttons.size());
    const double gap = (area->dim.height - count * buttons.front()->height()) / (count + 1);
    if (gap > 0) tab.list->setLayout(gap, gap, gap);
}

void ItemsShop::Shown() {
    Tab* asked = TabNamed(now_.view);
    Select(asked ? *asked : tabs_.front(), now_.focusItem);
}

void ItemsShop::Ended() {
    if (now_.hasGivenSpins) {
        Loop::current().clock().call(life_, WHEEL_DELAY, [] { Info().stage().send(Spins::REFRESH); });
    }
    if (now_.effect) now_.effect->dispose();  // its sheet is gone
    itemTaps_.clear();
    for (Tab& tab : tabs_) {
        if (tab.list) tab.list->dispose();
        tab.list = nullptr;
        tab.button = nullptr;
        tab.looks.clear();
    }
    now_ = {};
}

// Tabs

void ItemsShop::Tapped(const std::string& name) {
    if (name != "exit" && !name.ends_with(TAB_BUTTON)) return;
    Info().soundMngr().PlayClickSound();
    if (name == "exit") return Close();
    Tab* tab = TabNamed(name.substr(0, name.size() - TAB_BUTTON.size()));
    if (tab && tab != now_.tab) Select(*tab);
}

ItemsShop::Tab* ItemsShop::TabNamed(const std::string& name) {
    const auto found = std::ranges::find(tabs_, name, &Tab::name);
    return found == tabs_.end() ? nullptr : &*found;
}

void ItemsShop::Select(Tab& tab, const std::string& focusItem) {
    now_.tab = &tab;
    for (const Tab& each : tabs_) {
        if (!each.button) continue;
        each.list->setVisible(&each == &tab);
        each.button->setTexture(each.looks[&each == &tab ? 1 : 0]);
    }

    Clock& clock = Loop::current().clock();
    const double height = tab.list->height();
    double target = height;
    for (const DisplayPtr& button : tab.list->items()) {
        if (button->name != focusItem) continue;
        target = button->y();
        Utils::AlignPivots(*button);
        clock.tween(showing(), *button, FOCUS_SECONDS).scale(FOCUS_SCALE).repeat(0).reverse();
    }
    tab.list->scrollTo(0);
    clock.call(scrolling_.anew(), SCROLL_DELAY, [list = tab.list, target, height] {
        list->scrollTo(target, SCROLL_SECONDS * target / height);
    });
}

// Rewards

void ItemsShop::Claim(const Item& item, const DisplayPtr& button) {
    if (now_.claimed) return;
    Info().soundMngr().PlayClickSound();
    const auto pay = [this, type = now_.tab->name, its = &item, button] { RewardIsDue(type, *its, button); };
    EarnByVideo(showing(), PLACEMENT, pay, [type = now_.tab->name, amount = unsignedFrom(item.value)] {
        if (type == "coins") EarnCoins(amount);
        if (type == "spins") Spins().AddLate(static_cast<int>(amount));
    });
}

void ItemsShop::RewardIsDue(const std::string& type, const Item& item, const DisplayPtr& button) {
    now_.claimed = &item;
    now_.origin = button->boundsIn(Info().stage()).centre();
    Screens::Current().OnShopPurchaseSuccess(*this, *button, type, item.value);
    if (type == "coins" || type == "spins") return;
    FirebaseWrapper::LogError("ItemsShopError", "The tab " + type + " pays nothing");
    Close();
}

void ItemsShop::OnCoinsPurchase() {
    if (!now_.claimed) return;
    PayCoins(CoinsCounter::OnStage(), unsignedFrom(now_.claimed->value), now_.origin, [this] { Close(); });
}

void ItemsShop::OnSpinsPurchase() {
    if (!now_.claimed) return;
    now_.hasGivenSpins = true;
    spinnerCounter_.Add(static_cast<int>(unsignedFrom(now_.claimed->value)));
    const TexturePtr picture = GetTexture("effect_" + now_.claimed->name);
    picture ? PlayEffect(picture) : Close();
}

void ItemsShop::PlayEffect(const TexturePtr& picture) {
    const DisplayPtr effect = now_.effect = Utils::CreateImage(picture, 0, 0);
    const Point origin = now_.origin;
    const double top = origin.y - EFFECT_RISE * effect->height();
    effect->name = "spins_effect";
    effect->touchable = false;
    Utils::AlignPivots(*effect);
    effect->setPlace(origin.x, origin.y);
    effect->setScale(0);
    Info().stage().addChild(effect);

    Clock& clock = Loop::current().clock();
    clock.tween(showing(), *effect, EFFECT_GROW_SECONDS, easeInOutBack).scale(Info().scale());
    clock.tween(showing(), *effect, EFFECT_RISE_SECONDS)
        .delay(EFFECT_GROW_SECONDS)
        .y(top)
        .alpha(0)
        .then([this] { Close(); });
}

}  // namespace game
