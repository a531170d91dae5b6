#include "framework/features/coins/offers/WatchVideoActivity.h"

#include "engine/display/Filter.h"
#include "framework/base/utils/Random.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr unsigned FACTORS[] = {2, 2, 3, 3, 5};
constexpr std::size_t SWEEP[] = {0, 1, 2, 3, 4, 3, 2, 1};
constexpr double TICK_MS = 250;

constexpr std::pair<const char*, const char*> PICTURES[] = {{"title", "reward"},
                                                            {"watch_btn", "video_button"},
                                                            {"no_thanks", "no_thanks"},
                                                            {"exit_btn", "exit_btn"},
                                                            {"collected", "collected"}};

// The labels of amounts, in design units.
constexpr double LABEL_HEIGHT = 40, COIN_GAP = 10, BASE_GAP = 15, FILM_WIDTH = 120;
constexpr double OFFER_HEIGHT = 0.6;  // of its button
constexpr unsigned BASE_COLOR = 0xF5A9BA, OFFER_COLOR = 0xF2EDF0;

constexpr double PULSE_SCALE = 1.2, PULSE_SECONDS = 0.2;
constexpr int PULSES = 8;
constexpr double CLOSING_SECONDS = 0.5;

std::string PlaceName(std::size_t place) { return "obj_" + std::to_string(place + 1); }

}  // namespace

WatchVideoActivity::WatchVideoActivity(const Xml& xml)
    : OfferPopup(xml, {.bgQuadClosing = false}), intervalHandelr_(TICK_MS) {}

// Showing

void WatchVideoActivity::Show(Scope& scope, const std::string& rewardedEventName, Done doneCallback,
                              int baseScore) {
    if (IsOpen()) return;
    if (baseScore < 1) {
        if (doneCallback) Loop::current().time().call(scope, 0, std::move(doneCallback));
        return;
    }
    now_ = {.rewardedEventName = rewardedEventName, .baseScore = static_cast<unsigned>(baseScore)};
    CoinsCounterState::Instance()->Hold(now_.baseScore);  // the app may end while the child chooses
    Loop::current().stores().flush();
    Open(scope, std::move(doneCallback), "exit_btn");
}

void WatchVideoActivity::Fill() {
    if (!DialogPositioner().xml().has("entrance_effect") || !Supplies::instance()->CoinsAtlas())
        throw Error("watch_video_activity needs an entrance_effect, and the coins sheet");

    DisplayObjects objects;
    const auto put = [&](const std::string& position, const std::string& picture) {
        objects[position] = CreateImage(picture);
        if (!objects[position] || !DialogPositioner().HasPosition(position))
            throw Error("watch_video_activity needs the position " + position + " and the picture " +
                        picture);
    };
    std::vector<unsigned> factors(std::begin(FACTORS), std::end(FACTORS));
    now_.factors = Utils::Shuffle(factors);
    for (std::size_t place = 0; place < now_.factors.size(); ++place)
        put(PlaceName(place), "x" + std::to_string(now_.factors[place]));
    for (const auto& [position, picture] : PICTURES) put(position, picture);

    const auto decline = [this] { Decline(); };
    Init({{"exit_btn", decline}, {"no_thanks", decline}, {"watch_btn", [this] { Watch(); }}},
         std::move(objects));
}

void WatchVideoActivity::Shown() {
    const DisplayPtr label = AmountLabel(now_.baseScore, BASE_COLOR);
    const Rect collected = ObjectAt("collected")->bounds();
    label->name = "base_amount";
    label->setFilter(Filter::glow(0xffffff, 10, 1, 1));
    Utils::AlignPivots(*label);
    label->setPlace(Info().stage().stageWidth() / 2,
                    collected.y + collected.height + BASE_GAP * Info().scaleY());
    ParentSprite()->addChild(label);

    PlayTune();
    TurnForever("shiny_effect");
    intervalHandelr_.ticked.listen(choosing_, [this] { Tick(); });
    intervalHandelr_.start(choosing_);
}

void WatchVideoActivity::PlayTune() {
    if (!Info().setting().isMusicOn()) return;
    now_.hasStoppedMusic = true;
    Info().musicMngr().Stop();
    Loop::current().returned.listen(choosing_, [] { Info().musicMngr().Stop(); });  // a return starts it
    Info().soundMngr().PlayLoop(choosing_, Supplies::instance()->globalSounds("watch_video_bg_music"));
}

void WatchVideoActivity::BringMusicBack() {
    if (std::exchange(now_.hasStoppedMusic, false)) Info().musicMngr().Play();
}

void WatchVideoActivity::Ended() {
    BringMusicBack();
    if (!now_.isPaid) EarnCoins(CoinsCounterState::Instance()->TakeHeld());
    now_ = {};
}

// The pointer

void WatchVideoActivity::Tick() { PointAt(SWEEP[now_.ticks++ % std::size(SWEEP)]); }

void WatchVideoActivity::PointAt(std::size_t place) {
    for (const DisplayPtr& shown : {now_.pointer, now_.label})
        if (shown) shown->dispose();
    Container& parent = *ParentSprite();
    const Rect button = ObjectAt("watch_btn")->bounds();

    const std::string picture = "s" + std::to_string(place + 1);
    now_.pointer = Utils::CreateImage(GetTexture(picture), 0, 0);
    now_.pointer->name = picture;
    now_.pointer->touchable = false;
    Utils::AlignPivots(*now_.pointer, "center", "bottom");
    now_.pointer->setPlace(button.centre().x, button.y);
    parent.addChildAt(now_.pointer, parent.indexOf(*ObjectAt(PlaceName(0))));
    AddToParent("base");

    now_.selectedCoins = now_.baseScore * now_.factors[place];
    now_.label = AmountLabel(now_.selectedCoins, OFFER_COLOR);
    now_.label->name = "offered_amount";
    now_.label->setScale(OFFER_HEIGHT * button.height / now_.label->height());
    now_.label->setPlace(button.x + FILM_WIDTH * Info().scaleX(),
                         button.centre().y - now_.label->height() / 2);
    parent.addChild(now_.label);
}

DisplayPtr WatchVideoActivity::AmountLabel(unsigned amount, unsigned color) {
    const double height = LABEL_HEIGHT * Info().scaleY();
    const ContainerPtr digits = Utils::Number2Image(
        std::to_string(amount), Supplies::instance()->CoinsAtlas()->textures("s_"), color);
    digits->setScale(height / digits->height());

    const auto label = std::make_shared<Container>();
    label->touchable = false;
    label->addChild(digits);
    label->addChild(
        Utils::CreateImage(GetTexture("coin"), digits->width() + COIN_GAP * Info().scaleX(), 0, 0, height));
    return label;
}

// The child's choice

void WatchVideoActivity::Choose() {
    StopEventsTracking();
    choosing_.end();
}

void WatchVideoActivity::Watch() {
    Choose();
    Info().soundMngr().PlaySound(Supplies::instance()->globalSounds("watch_video_click"));
    if (!now_.label) PointAt(0);

    const double scale = now_.label->scale();
    Loop::current()
        .clock()
        .tween(choosing_, *now_.label, PULSE_SECONDS)
        .scale(PULSE_SCALE * scale)
        .repeat(PULSES)
        .then([this, scale] {
            now_.label->setScale(scale);
            const unsigned more = now_.selectedCoins - now_.baseScore;
            const bool plays = PlayRewardedVideo(
                showing(), now_.rewardedEventName,
                [this, more] { now_.isPaid ? EarnCoins(more) : Pay(now_.selectedCoins, "watch_btn"); },
                [more] { EarnCoins(more); }, [this] { StartEventsTracking(); });
            if (!plays) Decline();
        });
}

void WatchVideoActivity::Decline() { Pay(now_.baseScore, "collected"); }

void WatchVideoActivity::Pay(unsigned amount, const std::string& from) {
    if (std::exchange(now_.isPaid, true)) return;
    Choose();
    CoinsCounterState::Instance()->TakeHeld();  // written with the payment
    const CoinsCounterPtr counter = CoinsCounter::instance();
    PayCoins(counter && counter->stage() ? counter : nullptr, amount,
             ObjectAt(from)->boundsIn(Info().stage()).centre(), [this] {
                 BringMusicBack();
                 Loop::current().clock().call(showing(), CLOSING_SECONDS, [this] { Close(); });
             });
}

}  // namespace game
