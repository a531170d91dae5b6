#include "framework/features/coins/CoinFlight.h"

namespace game {

namespace {

constexpr double LANDING_SCALE = 0.3;

/// Not the main clock: a purge of that would leave coins hanging in the air, unpaid.
Clock& FlightClock() { return Loop::current().time(); }

}  // namespace

Tween CoinFlight::Swing(Clock& clock, Scope& scope, Image& coin, Point to, double seconds) {
    clock.tween(scope, coin, seconds, easeInBack).x(to.x);
    return clock.tween(scope, coin, seconds).y(to.y).scale(LANDING_SCALE * coin.scale());
}

CoinFlight::CoinFlight(Plan plan) : plan_(std::move(plan)), owed_(plan_.coins * plan_.worth + plan_.rest) {
    name = "coin_flight";
    touchable = false;
}

std::shared_ptr<CoinFlight> CoinFlight::Launch(Scope& scope, Plan plan, std::function<void()> onComplete) {
    Container& parent = plan.parent ? *plan.parent : Loop::current().stage();
    const auto flight = std::make_shared<CoinFlight>(std::move(plan));
    if (flight->plan_.purse) flight->plan_.purse->Launch(flight->owed_);
    if (flight->plan_.coins == 0) {
        flight->Pay(flight->owed_);
        if (onComplete) onComplete();
        return flight;
    }
    if (onComplete) {
        flight->completion_ = FlightClock().call(scope, 0, std::move(onComplete));
        flight->completion_.pause();
    }
    flight->flying_ = true;
    parent.addChild(flight);

    CoinFlight* self = flight.get();
    for (Notice<DisplayObject&>* gone : {&self->removed, &self->removedFromStage})
        gone->listen(self->life(), [self] { self->Cut(); });
    Loop::current().left.listen(self->life(), [self] { self->Cut(); });

    self->StartCoin();
    for (unsigned k = 1; k < self->plan_.coins; ++k)
        FlightClock().call(self->life(), k * self->plan_.gap, [self] { self->StartCoin(); });
    return flight;
}

void CoinFlight::StartCoin() {
    const auto coin = std::make_shared<Image>(plan_.texture);
    coin->name = "flying_coin";
    coin->setPivot(coin->width() / 2, coin->height() / 2);
    coin->setScale(plan_.scale);
    coin->setPlace(plan_.from.x, plan_.from.y);
    addChild(coin);
    plan_.path(FlightClock(), life(), *coin, Destination(), plan_.seconds).then([this, coin] {
        Land(*coin);
    });
    started.tell();
}

Point CoinFlight::Destination() const {
    const DisplayPtr target = plan_.target.lock();
    return target ? target->boundsIn(*this).centre() : plan_.to;
}

void CoinFlight::Land(DisplayObject& coin) {
    coin.dispose();
    Pay(plan_.worth);
    const bool isLast = ++landings_ == plan_.coins;
    landed.tell();
    if (!isLast || !flying_) return;
    const Tween completion = completion_;
    End();
    completion.finish();
}

void CoinFlight::Pay(unsigned amount) {
    owed_ -= amount;
    if (plan_.purse) plan_.purse->Land(amount);
}

void CoinFlight::Cut() {
    if (flying_) End();
}

void CoinFlight::Abandon() {
    completion_.remove();
    Cut();
}

void CoinFlight::End() {
    const DisplayPtr self = shared_from_this();
    flying_ = false;
    Pay(owed_);
    completion_.resume();
    dispose();
    ended.tell();
}

}  // namespace game
