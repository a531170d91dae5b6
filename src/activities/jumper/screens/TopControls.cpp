/*
 * Puts the back button and the coin counter in the top bar and counts the coins whose collection
 * is announced on the stage. A coin from a stand also flies to the counter as a throwaway picture;
 * one taken in the air is just counted. The count rises at once, without waiting for the flight.
 */
#include "activities/jumper/screens/TopControls.h"

#include "activities/jumper/Events.h"
#include "activities/jumper/stands/CoinTile.h"

namespace game::jumper {

namespace {

constexpr double FLIGHT_SECONDS = 0.2, LANDED_SIZE = 2;

}  // namespace

TopControls::TopControls(const JumperGameInfo& info, std::function<void()> onBack)
    : TopCoinsCounter(TopBar::Show(life(), *this, info.MainAtlas.texture("back"), std::move(onBack)).counter),
      info_(info) {
    Loop::current().stage().listenTo(TilesEvents::COIN_COLLECTED, life(), [this](Event& event) {
        OnCoinCollected(*event.data["tile"].as<TileBase>());
    });
}

void TopControls::OnCoinCollected(const TileBase& tile) {
    if (!tile.IsFlying()) FlyCoin(tile);
    TopCoinsCounter->Increase(1);
    ++coinsCollected_;
}

void TopControls::FlyCoin(const TileBase& tile) {
    const ImagePtr coin = info_.MakeImage("coin");
    // Centred over the stand: a coin 20 wide on a stand 100 wide at x 50 starts at x 90.
    coin->setPlace(tile.x() + (tile.width() - coin->width()) / 2,
                   tile.y() - coin->height() - CoinTile::COIN_GAP);
    coin->touchable = false;
    addChild(coin);
    info_.AnimationJuggler.tween(life(), *coin, FLIGHT_SECONDS)
        .x(TopCoinsCounter->x())
        .y(TopCoinsCounter->y())
        .width(LANDED_SIZE)
        .height(LANDED_SIZE)
        .then([coin] { coin->dispose(); });
}

}  // namespace game::jumper
