#include "framework/features/coins/Coins.h"

#include "framework/features/coins/CoinFlight.h"

namespace game::Utils {

namespace {

void AbandonFlights(const Container& root) {
    for (const DisplayPtr& child : std::vector(root.children())) {
        if (const auto flight = std::dynamic_pointer_cast<CoinFlight>(child))
            flight->Abandon();
        else if (const auto container = std::dynamic_pointer_cast<Container>(child))
            AbandonFlights(*container);
    }
}

}  // namespace

void AnimateCoin(Scope& scope, const TexturePtr& texture, Container& parent, double fromX, double fromY,
                 double toX, double toY, std::function<void()> onComplete, double scale, double seconds) {
    CoinFlight::Launch(scope,
                       {.texture = texture,
                        .from = {fromX, fromY},
                        .to = {toX, toY},
                        .seconds = seconds,
                        .scale = scale,
                        .parent = &parent},
                       std::move(onComplete));
}

void removeCoins() { AbandonFlights(Loop::current().stage()); }

}  // namespace game::Utils
