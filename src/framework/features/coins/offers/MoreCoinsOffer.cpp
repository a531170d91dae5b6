#include "framework/features/coins/offers/MoreCoinsOffer.h"

#include "framework/features/info/GameInfo.h"
#include "framework/features/info/Screens.h"
#include "framework/features/supplies/Supplies.h"

namespace game {

namespace {

constexpr const char* OFFER_PLACEMENT = "coins_counter_more_coins";

constexpr const char* MORE_COINS = R"(
<morecoins name="coins_counter_more_coins" mode="relative" x="0" y="0" width="768" height="1280"
           digits_prefix="m_" tuning_mode="false">
    <object name="box" width="606" height="527"/>
    <object name="x" width="71" height="75"/>
    <object name="video" width="190" height="209" type="rewarded_video_button"
            rewarded_numeric_field="coins_price" pump="true" keep_after_reward="true"/>
    <object name="coins_price" width="152" height="102" type="numeric" values="20,30,50"
            keep_after_reward="true"/>
    <object name="exit" width="113" height="126.038" type="exit_button"/>
</morecoins>)";

constexpr const char* NO_VIDEO = R"(
<no_video mode="relative" x="0" y="0" width="768" height="1280" tuning_mode="false">
    <object name="no_video" width="606" height="527"/>
    <object name="exit" width="113" height="126.038" type="exit_button"/>
</no_video>)";

Xml NoVideoLayout() {
    const Xml own = Supplies::instance()->GetNoVideoXML();
    return own ? own : Xml::parse(NO_VIDEO);
}

ShownScene* CurrentScene() { return Screens::Exists() ? Screens::Current().CurrentScene() : nullptr; }

}  // namespace

MoreCoinsOffer::MoreCoinsOffer(const CoinsCounterPtr& counter)
    : counter_(*counter),
      moreCoins_(Xml::parse(MORE_COINS), counter, [this](const DisplayPtr& obj) { moreCoinsHandler(*obj); }),
      noVideo_(NoVideoLayout(), counter, [this](const DisplayPtr& obj) { moreCoinsHandler(*obj); }) {}

void MoreCoinsOffer::Show() {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    Supplies& hub = *Supplies::instance();
    if (!hub.CoinsAtlas()) return;  // a dialog without pictures would have no way out
    info.soundMngr().PlayClickSound();
    info.ReportEvent("coins_counter_click");
    counter_.OnMoreCoinsShowed.tell();
    if (ShownScene* scene = CurrentScene()) scene->OnMoreCoinsShowed();

    if (hub.ShowSpinsAndCoinsShop(open_, "coins", [this] { Closed(); })) return;
    if (info.HasRewardedVideo()) return OfferVideo();
    info.LoadRewardedVideo();
    noVideo_.SetAtlas(hub.CoinsAtlas());
    noVideo_.ShowDialog({.wayOut = "exit"});
}

void MoreCoinsOffer::OfferVideo() {
    Supplies& hub = *Supplies::instance();
    GameInfo::gloablGameInfo().ReportEvent("more_coins_popup_shown");
    if (hub.HasWatchVideoFeedbackPopup()) {
        hub.ShowWatchVideoFeedbackPopup(
            open_, OFFER_PLACEMENT, [this] { Closed(); }, false);
        return;
    }
    moreCoins_.SetAtlas(hub.CoinsAtlas());
    moreCoins_.ShowDialog({.onLoadComplete = [this] { LayOutMoreCoins(); }, .wayOut = "exit"});
}

// The video button's place is that of its middle.
void MoreCoinsOffer::LayOutMoreCoins() {
    const auto object = [this](const char* name) {
        const DisplayPtr shown = moreCoins_.GetPositioner().GetObjectAtPosition(name);
        return shown ? shown : std::make_shared<Container>();  // the sheet may lack a picture
    };
    const DisplayPtr box = object("box"), times = object("x"), exit = object("exit"), video = object("video");
    const Stage& stage = GameInfo::gloablGameInfo().stage();
    box->setPlace((stage.stageWidth() - box->width()) / 2, (stage.stageHeight() - box->height()) / 2);
    const Rect b = box->bounds();
    const double right = b.x + b.width, bottom = b.y + b.height, margin = b.width / 25;
    times->setPlace(b.x + b.width / 2, b.y + b.height / 4);
    object("coins_price")->setPlace(times->x() + times->width() + 3, times->y() - 7);
    exit->setPlace(right - exit->width() / 2, b.y - exit->height() / 2);
    video->setPlace(right - video->width() - margin, bottom - video->height() - margin);
}

void MoreCoinsOffer::moreCoinsHandler(const DisplayObject& obj) {
    Closed(obj.name.empty() || obj.name == "exit");
}

void MoreCoinsOffer::Closed(bool tellCounter) {
    if (tellCounter) counter_.OnMoreCoinsClosed.tell();
    if (ShownScene* scene = CurrentScene()) scene->OnMoreCoinsClosed();
}

void MoreCoinsOffer::Close() {
    open_.end();
    moreCoins_.CloseDialog();
    noVideo_.CloseDialog();
}

}  // namespace game
