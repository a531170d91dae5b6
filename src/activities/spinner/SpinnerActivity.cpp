#include "activities/spinner/SpinnerActivity.h"

#include "activities/common/Placing.h"
#include "framework/features/coins/CoinFlight.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/animation/AnimationColllection.h"

namespace game::spinner {

namespace {

constexpr double MARGIN = 25;                           // design units around the back button and the counter
constexpr unsigned FEW_COINS = 10, COINS_OF_MORE = 15;  // that fly: one for each up to a few

std::string FileOf(const Xml& xml, const char* name) { return xml.attribute("folder") + "/" + name; }

}  // namespace

SpinnerActivity::SpinnerActivity(const Xml& xml)
    : AnimationInterface("spinner", ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_HAS_AD_BANNER),
      files_{.border = needs().Picture(FileOf(xml, "border.png")),
             .face = needs().Picture(FileOf(xml, "spinner_3.png")),
             .sheet = needs().Sheet(FileOf(xml, "spinner")),
             .tick = needs().Sound(FileOf(xml, "pen-click-01.mp3"))},
      chime_(needs().Sound(FileOf(xml, "magic-chime-01.mp3"))),
      scenery_(needs(), xml.child("scenery")) {}

void SpinnerActivity::RefreshCounter() {
    if (!isAnimationActive()) return;
    AddVideoIcon();
    if (!now_.play->countBadge()) return;
    chime_.Play();
    AnimationColllection::PumpOnce(mainJuggler(), run(), *now_.play->countBadge());
}

void SpinnerActivity::StopTrackers() {
    playTap_.StopTracking(true);
    backTap_.StopTracking(true);
}

void SpinnerActivity::StartTrackers() {
    playTap_.StartTracking();
    backTap_.StartTracking();
}

// Building

void SpinnerActivity::Run() {
    ReportStartEvent();
    layer().addChild(OverStage(files_.sheet.MakeImage("background")));
    scenery_.Show(mainJuggler(), run(), layer());
    wheel_.emplace(files_, layer(), juggler());
    AddControls();
    Spins().GiveOldSpin();
    AddVideoIcon();
    gameInfo().stage().listenTo(Spins::REFRESH, run(), [this] { RefreshCounter(); });
}

void SpinnerActivity::Stopped() {
    playTap_.StopTracking();
    backTap_.StopTracking();
    wheel_.reset();
    now_ = {};
}

void SpinnerActivity::AddControls() {
    now_.play = std::make_shared<PlayButton>(files_.sheet);
    CentreOn(*now_.play, {StageWidth() / 2, (wheel_->bottom() + StageHeight()) / 2});
    layer().addChild(now_.play);
    playTap_.StartTracking(now_.play);
    now_.countdown = std::make_shared<Countdown>(files_.sheet);

    const double margin = MARGIN * DesignScale();
    const double bottom = StageHeight() - margin - bannerHeight();
    const ImagePtr back = files_.sheet.MakeImage("back");
    back->setScale(DesignScale());
    back->setPlace(margin, bottom - back->height());
    layer().addChild(back);
    backTap_.StartTracking(back);

    now_.counter = CoinsCounter::create();
    now_.counter->setPlace(StageWidth() - margin - now_.counter->width(), bottom - now_.counter->height());
    layer().addChild(now_.counter);
}

// The buttons

void SpinnerActivity::PlayClicked() {
    gameInfo().ReportEvent("spinner_play");
    gameInfo().soundMngr().PlayClickSound();
    if (Spins().count() > 0) return PlaySpinner();
    if (EarnByVideo(
            run(), name(), [this] { VideoWatched(); }, [] { Spins().AddLate(1); }))
        return;
    GameUtils::instance()->ShowSpinsAndCoinsShop(run(), "spins", [this] { updateCounterImage(); });
}

void SpinnerActivity::VideoWatched() {
    Spins().Add(1);
    now_.play->ShowVideoBadge(false);
    PlaySpinner();
}

void SpinnerActivity::BackClicked() {
    gameInfo().soundMngr().PlayClickSound();
    counting_.end();
    GameBase::CurrentGame().LoadPreviousScene();
}

// A turn

void SpinnerActivity::PlaySpinner() {
    if (wheel_->isTurning()) return;
    StopTrackers();
    const Prize prize = CalcSelectedArc(Loop::current().random(), gameInfo().setting().WasSpinnerUsed());
    wheel_->TurnTo(prize, [this] { OnSpinComplete(); });
}

void SpinnerActivity::OnSpinComplete() {
    const Prize prize = wheel_->prize();
    prize.kind == Prize::gold ? WinCoins(prize.value) : WinSpins(prize.value);
    gameInfo().setting().MarkSpinnerUsed();
    StartTrackers();
    AddVideoIcon();
}

void SpinnerActivity::WinCoins(unsigned coins) {
    Spins().Add(-1, [this, coins] { now_.counter->Increase(coins, false); });
    now_.counter->flyCoins(run(), coins > FEW_COINS ? COINS_OF_MORE : coins, wheel_->pointerTip(),
                           [this] { now_.counter->RefreshValue(); }, {.increaseCounter = false});
}

void SpinnerActivity::WinSpins(unsigned spins) {
    Spins().Add(static_cast<int>(spins) - 1);
    const auto flight = CoinFlight::Launch(run(), {.texture = files_.sheet.texture("spinner_icon"),
                                                   .coins = spins,
                                                   .from = wheel_->pointerTip(),
                                                   .to = now_.play->face().centre(),
                                                   .scale = DesignScale(),
                                                   .parent = &layer()});
    flight->landed.listen(run(), [this] { chime_.Play(); });
}

// Spins in hand, or the wait for one

void SpinnerActivity::AddVideoIcon() {
    EndWaiting();
    updateCounterImage();
    if (Spins().count() > 0) return;
    Spins().RenewWait();
    now_.play->ShowVideoBadge(true);
    StartCountdown();
}

void SpinnerActivity::updateCounterImage() {
    const unsigned spins = Spins().count();
    if (spins > 0) now_.play->ShowVideoBadge(false);  // they share the corner
    now_.play->ShowCount(spins);
}

void SpinnerActivity::StartCountdown() {
    const Rect button = now_.play->face();
    CentreOn(*now_.countdown, {(button.x + button.width + StageWidth()) / 2, button.centre().y});
    layer().addChildAt(now_.countdown,
                       layer().indexOf(*now_.play));  // a high banner lifts the counter over it
    gameInfo().stage().frame.listen(counting_, [this] { CountDown(); });
    CountDown();
}

// The wait stays over, so the next entry gives a spin too.
void SpinnerActivity::CountDown() {
    if (Spins().millisecondsLeft() > Spins::FREE_SPIN_MS) Spins().RenewWait();  // the clock was set back
    const double left = Spins().millisecondsLeft();
    if (left >= 0) return now_.countdown->Show(left);
    Spins().Add(1);
    EndWaiting();
}

void SpinnerActivity::EndWaiting() {
    counting_.end();
    now_.play->ShowVideoBadge(false);
    now_.countdown->removeFromParent();
}

}  // namespace game::spinner
