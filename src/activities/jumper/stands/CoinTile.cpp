/*
 * Gives out a coin once: CollectCoin() hides the picture, and a hidden picture means the coin is
 * gone. On a stand, both a landing and a mere pass through the coin lead there. A flying coin is
 * taken inside WillCollide(), which never answers with a landing.
 */
#include "activities/jumper/stands/CoinTile.h"

#include "activities/jumper/Events.h"
#include "activities/jumper/character/JumpyJumper.h"

namespace game::jumper {

namespace {

constexpr double REACH = 5;  // design units beside a flying coin

}  // namespace

CoinTile::CoinTile(JumperGameInfo& info, TileType type) : TileBase(info, type) {
    Decorate(info.MakeImage("coin"), COIN_GAP);
}

CollisionResult CoinTile::WillCollide(Jumper& jumper) {
    // With the stand at y 300, a coin 40 high and a character 100 high, the coin is taken once
    // jumper.y() passes 195, while the feet are still above the stand's bottom edge.
    if (jumper.y() < y() && IsAcrossDecoration(jumper) &&
        y() - decoration_->height() < jumper.y() + 0.65 * jumper.height() &&
        jumper.y() + jumper.height() < y() + height())
        CollectCoin();
    return TileBase::WillCollide(jumper);
}

void CoinTile::OnCollision(CollisionResult result, Jumper& jumper) {
    CollectCoin();
    TileBase::OnCollision(result, jumper);
}

void CoinTile::CollectCoin() {
    if (!decoration_->visible()) return;
    decoration_->setVisible(false);
    SendAboutItself(TilesEvents::COIN_COLLECTED);
    info_.sounds.PlayCoinSound();
}

CollisionResult FlyingCoin::WillCollide(Jumper& jumper) {
    const auto* flier = dynamic_cast<const JumpyJumper*>(&jumper);
    // A tenth of the jetpack's flame counts as part of the body.
    const double tail = flier ? flier->GetJetpackFireHeight() / 10 : 0, reach = REACH * info_.constants.scale;
    const Rect coin = DecorationArea();
    if (jumper.y() <= y() && jumper.y() + jumper.height() + tail >= y() - coin.height &&
        jumper.x() + jumper.width() >= coin.x - reach && jumper.x() <= coin.right() + reach) {
        Collided = true;
        CollectCoin();
    }
    return CollisionResult::NO_COLLISION;
}

}  // namespace game::jumper
