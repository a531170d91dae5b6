/*
 * Runs a cake decorating game from the first candy to the gift at the end. A candy comes off the
 * shelf by a tap, which ends in Fly, or by a drag, which ends in Drop. Both lead through Settle,
 * which hands it to the toppings, and UpdateHints, which offers the finish button once the
 * progress bar has counted enough. That button starts the party, whose last balloon calls
 * Complete. What belongs to one run lives in now_, made in Run and dropped in Stopped.
 */
#include "activities/cake/NewCakePrepareActivity.h"

#include "activities/cake/ForthAndBack.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/endings/FulfilTask.h"
#include "framework/base/utils/Required.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/features/hub/GameUtils.h"

namespace game::cake {

namespace {

constexpr double BAR_WIDTH = 350, BAR_HEIGHT = 50, BAR_GAP = 10;  // design units
constexpr double GUIDE_HEIGHT = 0.25;                             // of the stage's
constexpr double TOP_FLIGHT_SECONDS = 0.5, SIDE_FLIGHT_SECONDS = 0.3;
// Seconds from the start of the gift to its chime.
constexpr double CHIME_DELAY = 1;

}  // namespace

NewCakePrepareActivity::NewCakePrepareActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_HAS_AD_BANNER),
      base_(needs().Sheet(xml.attribute("folder") + "/cake")),
      layers_(needs().Sheet(xml.attribute("folder") + "/cake_layers")),
      gifts_(needs().Sheet(xml.attribute("folder") + "/dec_gifts")),
      candies_(needs().Sheet(xml.attribute("folder") + "/candies")),
      song_(needs().Sound(xml.attribute("folder") + "/happy_birthday.mp3")),
      pop_(needs().Sound(xml.attribute("folder") + "/balloon_pop.mp3")),
      chime_(needs().Sound(xml.attribute("folder") + "/magic-chime-01.mp3")),
      scenery_(needs(), xml.child("scenery")),
      background_(Required(xml, "background").attribute("image")),
      topLevel_(Required(xml, "top_level").attribute("name")),
      assortment_(xml),
      layout_(needs().Layout(Required(xml, "cake_positioner"))),
      itemsCost_("cake", Required(xml, "cost")) {
    EnableLoadingPage = true;
}

// The screen

void NewCakePrepareActivity::Run() {
    // Comes first, since the Add methods below put what they make into it.
    now_ = std::make_unique<Play>();
    ReportStartEvent();
    itemsCost_.Parse();
    layer().addChild(OverStage(base_.MakeImage(background_)));
    scenery_.Show(mainJuggler(), run(), layer());
    AddShelfAndCake();
    const auto addTheRest = OrGiveUp([this] {
        AddControls();
        AddGift();
        Character::instance().SetY(GUIDE_HEIGHT * StageHeight());
        Character::instance().PlaySound("make_fancy_cake");
    });
    // A round later: all at once would take a phone too long.
    Loop::current().time().call(run(), 0, addTheRest);
}

void NewCakePrepareActivity::AddShelfAndCake() {
    // The order matters here: the cake stands on the shelf's top edge, and the toppings keep a
    // copy of the cake's bounds, so it has to be in its place before they are made.
    now_->shelf.emplace(
        layerPtr(), assortment_, itemsCost_,
        CandyShelf::Setup{.base = base_,
                          .candies = candies_,
                          .bottom = StageHeight() - bannerHeight(),
                          .onTap = std::bind_front(&NewCakePrepareActivity::Fly, this),
                          .onDrop = std::bind_front(&NewCakePrepareActivity::Drop, this),
                          .onOut = [this](const Candy& candy) { now_->cake->Await(candy.place); }});
    now_->cake = std::make_shared<LayeredCake>(juggler(), layout_, layers_, topLevel_);
    now_->cake->StandOn(now_->shelf->top());
    layer().addChild(now_->cake);
    now_->toppings.emplace(base_, now_->cake->bounds(), layer(), [this] { ThrownAway(); });
    // A candy whose frames don't get into the map still works: Settle finds no frames for it and
    // leaves it a still picture.
    for (const Candy& candy : assortment_.animated)
        if (!candy.prefix.empty())
            runGuarded([&] { now_->frames[candy.prefix] = candies_.textures(candy.prefix); });
}

void NewCakePrepareActivity::AddControls() {
    now_->topBar = TopBar::Show(run(), layer(), base_.texture("back"), [this] { ExitActivity(); });
    itemsCost_.coinsCounter = now_->topBar.counter;

    // The finish button and the progress bar share this line, a gap below the back button.
    const double scale = DesignScale(), underCorners = now_->topBar.back->bounds().bottom() + BAR_GAP * scale;
    const ImagePtr finish = now_->finish = Scaled(base_.MakeImage("finish"));
    finish->setPlace(StageWidth() - finish->width() - TopBar::MARGIN * scale, underCorners);
    // It is made hidden at the start rather than at the eighth candy, because AddGift takes its
    // width and place from it.
    finish->setVisible(false);
    layer().addChild(finish);
    OnTap(run(), finish, OrGiveUp([this] { StartParty(); }));
    now_->finishHint.emplace(GameUtils::instance()->HandPointer(), 1, NONE, std::nullopt, layerPtr());

    const auto bar = now_->progressBar = std::make_shared<ProgressBar>(
        BAR_WIDTH * scale, BAR_HEIGHT * scale, CANDIES_TO_COLLECT, base_.texture("prog_bar_line"),
        base_.texture("prog_bar_inner_line"), base_.texture("prog_bar_out_line"));
    bar->name = "progress";
    bar->setPlace((StageWidth() - bar->width()) / 2, underCorners);
    layer().addChild(bar);
}

void NewCakePrepareActivity::AddGift() {
    // The gift's button lies exactly where the finish button does. Both start hidden, and
    // StartParty disposes the finish button before the gift is given. AddControls must have run
    // before this.
    const ImagePtr icon = gifts_.MakeImage("gifts_btn");
    FitWidth(*icon, now_->finish->width());
    icon->setPlace(now_->finish->x(), now_->finish->y());
    icon->setVisible(false);
    layer().addChild(icon);
    now_->gift.emplace(gifts_.atlas(), icon);
    OnTap(run(), icon, [this] {
        gameInfo().soundMngr().PlayClickSound();
        now_->gift->ShowPanel();
    });
}

void NewCakePrepareActivity::ExitActivity() {
    ExitDialog::Show(run(), [this] {
        onAnimComplete();
        gameInfo().ShowInterstitialAd();
    });
}

void NewCakePrepareActivity::Stopped() { now_ = nullptr; }

// Decorating

void NewCakePrepareActivity::Fly(const Candy& candy, const ImagePtr& copy) {
    // A tapped candy counts at once, not when it lands. With six on the cake and two more tapped
    // quickly, the bar stands at eight when the first of them lands, and the finish button appears
    // then.
    now_->progressBar->Increment();
    copy->touchable = false;
    // The spot is an upper left corner worked out for this candy's size, so it can be the target
    // of x and y as it is.
    const Point spot = now_->spots.Next(now_->cake->zones(), candy.place, {copy->width(), copy->height()});
    const double seconds = candy.place == Place::top ? TOP_FLIGHT_SECONDS : SIDE_FLIGHT_SECONDS;
    juggler().tween(run(), *copy, seconds).x(spot.x).y(spot.y).then([this, candy, copy] {
        Settle(candy, copy);
        UpdateHints();
    });
}

void NewCakePrepareActivity::Drop(const Candy& candy, const ImagePtr& copy) {
    // Takes back the Await from when the candy left the shelf. It comes before the test, as the
    // finger has let go whether the cake takes the candy or not.
    now_->cake->StopAwaiting(candy.place);
    // A top candy has to touch the flat top. A side candy has to touch the body without touching
    // the top. One that is refused is disposed and never counted.
    if (now_->cake->zones().Accepts(candy.place, copy->bounds())) {
        now_->progressBar->Increment();
        Settle(candy, copy);
    } else {
        copy->dispose();
    }
    UpdateHints();
}

void NewCakePrepareActivity::Settle(const Candy& candy, const ImagePtr& copy) {
    layer().addChild(copy);
    // The lookup adds an empty list for a prefix it doesn't know, so a candy without frames takes
    // the still branch below.
    const auto& frames = now_->frames[candy.prefix];
    const ImagePtr topping =
        frames.empty() ? copy : ReplaceObjectWithAnimation(juggler(), run(), *copy, frames, candy.frequency);
    // A candy tapped just before the party may land after StartParty has reset the toppings. It
    // then stays in the layer, where no finger can move it through them.
    if (now_->toppings) now_->toppings->Add(topping);
}

void NewCakePrepareActivity::ThrownAway() {
    // The bar also counts beyond eight, so the test needs the new value: from nine to eight the
    // finish button stays, from eight to seven it goes, together with its hint.
    now_->progressBar->Decrement();
    if (now_->progressBar->value() >= CANDIES_TO_COLLECT) return;
    now_->finish->setVisible(false);
    now_->finishHint->Stop();
}

void NewCakePrepareActivity::UpdateHints() {
    if (now_->party) return;  // that candy was still in the air
    const unsigned candies = now_->progressBar->value();
    // Below the goal the shelf gets the count for its own hint. From the goal on, that hint gives
    // way to the one on the finish button, so the two don't show together.
    if (candies < CANDIES_TO_COLLECT) return now_->shelf->ShowCategorySelectionHint(candies);
    now_->shelf->StopHint();
    now_->finish->setVisible(true);
    HintManager::ShowClickHint(*now_->finishHint, now_->finish->bounds().centre());
}

// The party

void NewCakePrepareActivity::StartParty() {
    // The decorating is taken down before the party is made. A candy still in the air outlives
    // this, which is why Settle checks the toppings and UpdateHints checks the party.
    FulfilTask();
    gameInfo().ReportEventWithParam("cake_complete_stage", "decoration");
    now_->finishHint->Stop();
    now_->shelf->Close();
    now_->cake->StopBlinking();
    // Their destructor puts down a candy that a finger still holds, and their drag trackers go
    // with them, so the cake stays as it is from here on.
    now_->toppings.reset();
    now_->finish->dispose();
    now_->topBar.back->dispose();
    now_->progressBar->setVisible(false);  // the garland hangs there
    // The party begins in its constructor. From then on a set now_->party also tells UpdateHints
    // to leave the hints alone.
    now_->party.emplace(
        juggler(), layerPtr(),
        Party::Setup{.sheet = base_,
                     .pop = pop_,
                     .cake = now_->cake,
                     .onSong = [this] { Sing(); },
                     .onPop = [this](Point top) { now_->topBar.counter->flyRandomCoins(top); },
                     .onComplete = [this] { Complete(); }});
    layer().addChild(now_->topBar.counter);  // before the bunting, for the coins that come
}

void NewCakePrepareActivity::Sing() {
    // The lowered music and the song share one scope. Ending it when the song is over also ends
    // the lowering.
    gameInfo().musicMngr().LowerTo(now_->singing, 0);
    juggler().play(now_->singing, song_, [this] { now_->singing.end(); });
}

void NewCakePrepareActivity::Complete() {
    // Completion is reported before the gift, so it counts even if the player leaves during what
    // follows. Then come the feedback sound, the gift a round after that sound is over, and the
    // end of the activity once the gift is given.
    ReportCompletionEvent();
    const auto giveGift = OrGiveUp([this] {
        juggler().call(run(), CHIME_DELAY, [this] { juggler().play(run(), chime_); });
        now_->gift->GiveGift(juggler(), run(), [this] { onAnimComplete(); });
    });
    gameInfo().soundMngr().PlayFeedbackSound(
        run(), [this, giveGift] { juggler().call(run(), 0, giveGift); }, 0);
}

}  // namespace game::cake
