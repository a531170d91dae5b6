/*
 * Flies a coin across a container with two tweens that run side by side, and disposes of it on
 * landing. The list of flying coins holds weak references, so removeCoins can end them early
 * without keeping any alive.
 */
#include "framework/utils/Coins.h"

#include "framework/utils/Completion.h"

namespace game::Utils {

namespace {

std::vector<std::weak_ptr<DisplayObject>> coinsInFlight;

class Coin : public Image {
public:
    using Image::Image;

    void Fly(double toX, double toY, double seconds, std::function<void()> landed) {
        Clock& clock = Loop::current().clock();
        clock.tween(life(), *this, seconds).y(toY).scale(0.3 * scale()).then(std::move(landed));
        clock.tween(life(), *this, seconds, easeInBack).x(toX);
    }
};

}  // namespace

void AnimateCoin(Scope& scope, const TexturePtr& texture, Container& parent, double fromX, double fromY,
                 double toX, double toY, std::function<void()> onComplete, double scale, double seconds) {
    const auto coin = std::make_shared<Coin>(texture);
    // The callback hangs on the caller's scope, the tweens on the coin's own life: if the caller
    // ends first, the coin still lands and nobody is told.
    const auto landed = std::make_shared<Completion<>>();
    landed->Keep(scope, std::move(onComplete));
    coin->setScale(scale);
    coin->setPivot(coin->ownBounds().width / 2, coin->ownBounds().height / 2);
    coin->setPlace(fromX, fromY);
    parent.addChild(coin);
    std::erase_if(coinsInFlight, [](const auto& gone) { return gone.expired(); });
    coinsInFlight.push_back(coin);
    coin->Fly(toX, toY, seconds, [coin = coin.get(), landed] {
        coin->dispose();
        landed->Tell();
    });
}

void removeCoins() {
    // The list is emptied before the first coin is disposed of.
    for (const auto& flying : std::exchange(coinsInFlight, {})) {
        if (const DisplayPtr coin = flying.lock()) coin->dispose();
    }
}

}  // namespace game::Utils
