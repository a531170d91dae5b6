#include "framework/features/coins/CoinsCounter.h"

#include "framework/features/coins/CounterFace.h"
#include "framework/features/coins/offers/MoreCoinsOffer.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

namespace {

constexpr const char* CURRENT_COUNTER = "CurrentCoinsCounter";  // in `globals`
using WeakCounter = std::weak_ptr<CoinsCounter>;

constexpr unsigned MOST_COINS = 11;   // of one flight of any amount
constexpr double SPARKS_DELAY = 0.5;  // after a coin's start
constexpr double SPARKS_SECONDS = 1;  // so until half a second after its landing

Supplies& Hub() {
    if (!Supplies::instance()) throw Error("A coin counter needs the game's services");
    return *Supplies::instance();
}

}  // namespace

CoinsCounter::CoinsCounter(const Settings& settings)
    : AnimateCoinsDecrease(settings.animateCoinsDecrease),
      state_(CoinsCounterState::Instance(settings.name)),
      face_(std::make_shared<CounterFace>(Hub().CoinsAtlas(), settings, state_->Value())) {
    name = "coins_counter";
    addChild(face_);
    setScale(GameInfo::gloablGameInfo().scale());
}

CoinsCounterPtr CoinsCounter::create(const Settings& settings) {
    const auto counter = std::make_shared<CoinsCounter>(settings);
    counter->Init();
    if (settings.updateCoinsInstance) counter->MakeCurrent();
    return counter;
}

void CoinsCounter::Init() {
    offer_ = std::make_unique<MoreCoinsOffer>(std::static_pointer_cast<CoinsCounter>(shared_from_this()));
    tap_ = std::make_unique<ButtonClickTracker>([this] { ShowMoreCoinsDialog(); });
    tap_->StartTracking(shared_from_this());
    removedFromStage.listen(life(), [this] { CutFlights(); });
}

CoinsCounter::~CoinsCounter() = default;

CoinsCounterPtr CoinsCounter::instance() {
    const auto current = GameInfo::gloablGameInfo().globals()[CURRENT_COUNTER].as<WeakCounter>();
    const CoinsCounterPtr counter = current ? current->lock() : nullptr;
    return counter && !counter->isDisposed_ ? counter : nullptr;
}

void CoinsCounter::MakeCurrent() {
    GameInfo::gloablGameInfo().globals()[CURRENT_COUNTER] =
        std::make_shared<WeakCounter>(std::static_pointer_cast<CoinsCounter>(shared_from_this()));
}

CoinsCounterPtr CoinsCounter::OnStage() {
    return std::dynamic_pointer_cast<CoinsCounter>(Supplies::FindObjectOfType("CoinsCounter"));
}

// The balance

void CoinsCounter::SetValue(unsigned value) {
    const unsigned before = Value();
    state_->Update(value);
    face_->Roll(value);
    if (!AnimateCoinsDecrease || value >= before) return;
    Hub().PlayCoinsDecreaseSound();
    face_->ShowMinus(before - value);
}

bool CoinsCounter::Spend(unsigned price) {
    if (Value() < price) return ShowMoreCoinsDialog(), false;
    SetValue(Value() - price);
    return true;
}

bool SpendCoins(unsigned price) {
    if (const CoinsCounterPtr counter = CoinsCounter::OnStage()) return counter->Spend(price);
    const auto balance = CoinsCounterState::Instance();
    if (balance->Value() < price) return false;
    balance->Update(balance->Value() - price);
    return true;
}

void EarnCoins(unsigned amount) {
    if (amount == 0) return;
    const CoinsCounterPtr counter = CoinsCounter::OnStage();
    counter ? counter->Increase(amount) : CoinsCounterState::Instance()->Increase(amount);
}

unsigned CoinsCounter::Increase(unsigned count, bool refreshUI) {
    state_->Increase(count);
    if (refreshUI) face_->Roll(Value());
    return Value();
}

void CoinsCounter::RefreshValue(bool contextRestore) { face_->Roll(Value(), contextRestore); }

// Earning

void CoinsCounter::flyCoins(Scope& scope, unsigned numCoins, Point flyFrom, Done onComplete,
                            const Flying& how) {
    Launch(scope, numCoins, 0, flyFrom, std::move(onComplete), how);
}

void CoinsCounter::flyTooMuchCoins(Scope& scope, unsigned numCoins, Point flyFrom, Done onComplete,
                                   const Container* parent) {
    const unsigned coins = std::min(numCoins, MOST_COINS);
    const unsigned worth = std::max(1u, numCoins / MOST_COINS);
    Launch(scope, coins, numCoins - coins * worth, flyFrom, std::move(onComplete),
           {.parent = parent, .increaseBy = worth});
}

unsigned CoinsCounter::flyRandomCoins(Scope& scope, Point flyFrom, Done onComplete) {
    const double draw = Loop::current().random();
    const unsigned coins = draw < 0.6 ? 1 : draw < 0.9 ? 2 : 3;
    flyCoins(scope, coins, flyFrom, std::move(onComplete));
    return coins;
}

unsigned CoinsCounter::flyCoinsPercent(Scope& scope, const std::vector<double>& percentArray, Point flyFrom,
                                       Done onComplete) {
    const double draw = Loop::current().random();
    double sum = 0;
    for (unsigned coins = 1; coins <= percentArray.size(); ++coins) {
        sum += percentArray[coins - 1];
        if (draw >= sum) continue;
        flyCoins(scope, coins, flyFrom, std::move(onComplete));
        return coins;
    }
    return 0;
}

void CoinsCounter::Launch(Scope& scope, unsigned coins, unsigned rest, Point from, Done onComplete,
                          const Flying& how) {
    const AtlasPtr sheet = Hub().CoinsAtlas();
    const auto flight = CoinFlight::Launch(scope,
                                           {.texture = sheet ? sheet->texture(coinTextureName) : nullptr,
                                            .coins = coins,
                                            .from = how.parent ? how.parent->toGlobal(from) : from,
                                            .target = weak_from_this(),
                                            .worth = how.increaseBy,
                                            .rest = rest,
                                            .purse = how.increaseCounter ? state_ : nullptr,
                                            .scale = GameInfo::gloablGameInfo().scale()},
                                           std::move(onComplete));
    if (!flight->flying()) return;
    if (isDisposed_) return flight->Cut();

    flights_.push_back(flight);
    Approach();
    flight->started.listen(life(), [this] { Approach(); });
    if (how.increaseCounter) ShowLandings(*flight);
    flight->landed.listen(life(), [this] {
        PlayCoinsSound();
        face_->Bump();
    });
    flight->ended.listen(life(), [this] { FlightEnded(); });
}

std::shared_ptr<CoinFlight> CoinsCounter::Fly(Scope& scope, const CoinsCounterPtr& counter,
                                              CoinFlight::Plan plan) {
    plan.purse = counter ? counter->state_ : CoinsCounterState::Instance();
    plan.target = counter;
    const auto flight = CoinFlight::Launch(scope, std::move(plan));
    if (counter) counter->ShowLandings(*flight);
    return flight;
}

void CoinsCounter::ShowLandings(CoinFlight& flight) {
    for (Notice<>* paid : {&flight.landed, &flight.ended})
        paid->listen(life(), [this] { face_->Roll(Value()); });
}

void CoinsCounter::Approach() {
    Loop::current().time().call(approaching_, SPARKS_DELAY, [this] { Sparkle(); });
}

void CoinsCounter::Sparkle() {
    ParticleAnimator* sparks = Hub().globalParticles("coins_counter");
    if (!sparks || !stage()) return;
    sparks->Animate(Loop::current().time(), shared_from_this(), SPARKS_SECONDS, {.animateOnStage = true});
    if (const auto& system = sparks->ParticleSystem()) {
        const Rect place = boundsIn(*stage());
        system->setX(place.x + place.width / 7);  // behind the coin on the pill
        system->setScale(GameInfo::gloablGameInfo().scale());
    }
    face_->Lift();
}

void CoinsCounter::FlightEnded() {
    std::erase_if(flights_, [](const auto& flight) { return !flight->flying(); });
    if (!flights_.empty()) return;
    approaching_.end();
    face_->Lower();
}

void CoinsCounter::CutFlights() {
    for (const auto& flight : std::vector(flights_)) flight->Cut();
}

void CoinsCounter::PlayCoinsSound() { Hub().PlayCoinsSound(); }

void CoinsCounter::ShowMoreCoinsDialog() {
    if (!isDisposed_) offer_->Show();
}

// As a display object

std::string CoinsCounter::text() const { return face_->text(); }

Rect CoinsCounter::boundsBy(const Matrix& matrix) const { return matrix.bounds(face_->restingBounds()); }

void CoinsCounter::dispose() {
    const DisplayPtr self = shared_from_this();
    isDisposed_ = true;
    CutFlights();
    offer_->Close();
    OnMoreCoinsShowed.dropAll();
    OnMoreCoinsClosed.dropAll();
    Container::dispose();
}

}  // namespace game
