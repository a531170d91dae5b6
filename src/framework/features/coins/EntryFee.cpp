#include "framework/features/coins/EntryFee.h"

#include "framework/base/utils/Required.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/Veil.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game {

namespace {

constexpr const char* POPUP = "activity_popup";  // in analytics
constexpr const char* SHEET = "The sheet of <activity_popup>";
constexpr const char* LAST_START = "lastActivityStartupTime";
constexpr const char* LAST_VIDEO = "lastVideoPlayTimestamp";
constexpr const char* LAST_WAS_VIDEO = "lastPayMethodIsVideo";

constexpr double MARGIN = 20, UNDER_BUTTON = 70;  // design units

GlobalGameInfo& Info() { return GameInfo::gloablGameInfo(); }
Store& Settings() { return Info().setting().appSettingObject(); }

/// What is asked for the first time is written as it is given.
Value Remembered(const char* key, const Value& first) {
    if (!Settings().has(key)) {
        Settings().set(key, first);
        Settings().flush();
    }
    return Settings().get(key);
}

double SecondsSince(const char* key) {
    const double now = Loop::current().wallClock();
    return (now - Remembered(key, now).toNumber()) / 1000;
}

bool IsVideosTurn() {
    const bool wasVideo = Remembered(LAST_WAS_VIDEO, false).toBool();
    if (!Info().HasRewardedVideo()) {
        Info().LoadRewardedVideo();
        return false;
    }
    return SecondsSince(LAST_VIDEO) > EntryFee::REWARDED_VIDEO_PLAY_INTERVAL_SECS && !wasVideo;
}

void NotePaidStart(bool byVideo) {
    const double now = Loop::current().wallClock();
    Settings().set(LAST_START, now);
    Settings().set(LAST_WAS_VIDEO, byVideo);
    if (byVideo) Settings().set(LAST_VIDEO, now);
}

void Click(const char* button) {
    Info().soundMngr().PlayClickSound();
    Info().ReportEventWithParam(POPUP, button);
}

ImagePtr Picture(const Atlas& atlas, const std::string& name) {
    const auto picture = std::make_shared<Image>(RequiredPicture(atlas, name, SHEET));
    picture->name = name;
    picture->setScale(Info().scale());
    return picture;
}

DisplayPtr CoinsButton(const Atlas& atlas) {
    const auto price = std::make_shared<NumberSprite>(RequiredPictures(atlas, "num_", SHEET),
                                                      std::to_string(EntryFee::ACTIVITY_PLAY_COST_IN_COINS));
    price->setScale(price->scale() * Info().scale());
    price->setPlace(MARGIN * Info().scale(), MARGIN * Info().scale());
    const auto button = std::make_shared<Container>();
    button->addChild(Picture(atlas, "coins"));
    button->addChild(price);
    return button;
}

}  // namespace

void EntryFee::Ask(Scope& scope, Callback<bool> onComplete, const std::shared_ptr<CoinsCounter>& counter) {
    Close();
    paid_.Keep(scope, std::move(onComplete));
    const bool isDue = SecondsSince(LAST_START) > FREE_ACTIVITY_USAGE_INTERVAL_SECS;
    const AtlasPtr atlas = sheet ? sheet->Atlas() : nullptr;
    if (!isDue || !atlas) return paid_.Tell(false);
    counter_ = counter;
    Show(*atlas, IsVideosTurn());
}

void EntryFee::Show(const Atlas& atlas, bool offersVideo) {
    const double scale = Info().scale();
    const ImagePtr board = Picture(atlas, "pop_up_window_2"), close = Picture(atlas, "close");
    close->setPlace(board->width() - close->width() - MARGIN * scale, MARGIN * scale);
    const DisplayPtr button = offersVideo ? Picture(atlas, "watch_video") : CoinsButton(atlas);
    Utils::AlignPivots(*button);
    button->setPlace(board->width() / 2, board->height() - button->height() / 2 - UNDER_BUTTON * scale);

    Stage& stage = Info().stage();
    const auto popup = std::make_shared<Container>();
    popup->name = POPUP;
    for (const DisplayPtr& part : std::initializer_list<DisplayPtr>{board, close, button})
        popup->addChild(part);
    Utils::AlignPivots(*popup);
    popup->setPlace(stage.stageWidth() / 2, 0.53 * stage.stageHeight());
    popup->setScale(0);
    popup_ = popup;
    veil_ = Veil(0xffffff, 0.5);

    Info().ReportEventWithParam(POPUP, "popup_show");
    stage.addChild(veil_);
    stage.addChild(popup_);
    popup_->removedFromStage.listen(showing_, [this] { Close(); });  // the scene changes
    Info().backKey().Take(showing_, [this] { Decline(); });
    Clock& clock = Loop::current().clock();
    clock.tween(showing_, *popup_, 1, easeOutElastic).scale(1);
    clock.tween(showing_, *button, 1).grow(1.1).repeat(0).reverse();
    close_.StartTracking(close);
    (offersVideo ? video_ : coins_).StartTracking(button);
}

void EntryFee::Decline() {
    Click("exit_click");
    Close();
}

void EntryFee::WatchVideo() {
    Click("video_click");
    Info().ReportRewardedVideoStart(POPUP);
    AdWrapperInterface* ads = Info().adWrapper();
    const bool isShown = ads && ads->ShowRewardedVideo(showing_, [this, ads] {
        Info().ReportRewardedVideoCompletion(POPUP);
        Close();
        NotePaidStart(true);
        Settings().flush();
        ads->BlockInterstitialAd();  // until the activity has started: one film is enough
        paid_.Tell(true);
    });
    if (!isShown) Info().LoadRewardedVideo();
}

void EntryFee::PayCoins() {
    Click("coins_click");
    const CoinsCounterPtr counter = counter_;
    const auto balance = CoinsCounterState::Instance();
    const unsigned coins = counter ? counter->Value() : balance->Value();
    if (coins < ACTIVITY_PLAY_COST_IN_COINS) return OfferMoreCoins();
    Close();
    NotePaidStart(false);  // written together with the payment
    if (counter) {
        counter->SetValue(coins - ACTIVITY_PLAY_COST_IN_COINS);
    } else {
        balance->Update(coins - ACTIVITY_PLAY_COST_IN_COINS);
    }
    paid_.Tell(false);
}

void EntryFee::OfferMoreCoins() {
    Info().ReportEventWithParam("not_enough_coins", "activity_open");
    const AdWrapperInterface* ads = Info().adWrapper();
    if (!counter_ || !ads || !ads->HasRewardedVideo(true)) return;
    counter_->ShowMoreCoinsDialog();
    Close();
}

void EntryFee::Close() {
    showing_.end();
    for (ButtonClickTracker* tracker : {&close_, &video_, &coins_}) tracker->StopTracking();
    for (DisplayPtr* part : {&veil_, &popup_}) {
        if (*part) std::exchange(*part, nullptr)->dispose();
    }
    counter_ = nullptr;
}

}  // namespace game
