#include "activities/honey_levels/Drops.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"

namespace game::honey_levels {

namespace {

constexpr Point DROP_SIZE{50, 58};  // design units
constexpr double SHORTEST_FALL = 1.5, LONGEST_FALL = 3.5;
constexpr double FLY_ATTEMPTS = 6.0 / 11;  // the share of them that counts

}  // namespace

void Drops::ShootHonney(const Clip& insect, bool isFly) {
    if (isFly && Between(0, 1) >= FLY_ATTEMPTS) return;
    if (!rule_.Attempt(falling_.size())) return;
    const double w = insect.width();
    if (insect.x() < w / 2 || insect.x() > StageWidth() - 1.5 * w) return;

    const ImagePtr drop = supplies_.MakeImage(isFly ? "drop_poison" : "drop_honey", DROP_SIZE);
    drop->setPlace(insect.bounds().centre().x, insect.y() + insect.height() / 1.5);
    air_.addChild(drop);
    falling_.push_back(drop);
    supplies_.play.tween(falls_, *drop, Between(SHORTEST_FALL, LONGEST_FALL))
        .y(StageHeight())
        .each([this, drop, isFly] { HoneyDropingDown(drop, isFly); })
        .then([this, drop] { Remove(drop); });
}

void Drops::RemoveDropsFromScreen() {
    falls_.end();
    for (const ImagePtr& drop : std::exchange(falling_, {})) drop->dispose();
}

void Drops::HoneyDropingDown(const ImagePtr& drop, bool isPoison) {
    const Rect box = drop->bounds();
    if (!box.overlaps(catcher_.Basket()) && !(isPoison && box.overlaps(catcher_.Head()))) return;
    Remove(drop);
    isPoison ? hit.tell() : caught.tell(box.centre());
}

void Drops::Remove(const ImagePtr& drop) {
    supplies_.play.removeTweens(*drop);
    drop->dispose();
    std::erase(falling_, drop);
}

}  // namespace game::honey_levels
