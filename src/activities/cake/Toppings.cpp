/*
 * Lets fingers move candies that lie on a cake, or throw them away. Each candy has a tracker that
 * calls Lift, Move and Release. A start point is set exactly while the candy is held, and
 * UpdateTrash goes by these points to decide when the shared trash can disappears.
 */
#include "activities/cake/Toppings.h"

#include <algorithm>

#include "activities/common/Placing.h"

namespace game::cake {

namespace {

constexpr double TRASH_SCALE = 1.2;
constexpr double TRASH_LEFT = 10;  // design units
// These are indices into trashFrames_, so the constructor must list the textures in the same
// order.
enum TrashFrame { WAITING, TAKING };

}  // namespace

Toppings::Toppings(const NeededSheet& base, Rect cake, Container& layer, std::function<void()> onThrownAway)
    : trashFrames_{base.texture("trash_opened"), base.texture("trash_locked")},
      cake_(cake),
      layer_(layer),
      onThrownAway_(std::move(onThrownAway)) {}

Toppings::~Toppings() {
    for (Topping& topping : toppings_)
        if (topping.start) PutDown(topping);
}

void Toppings::Add(const DisplayPtr& candy) {
    // The callbacks below keep this pointer. A list never moves its elements when others come or
    // go, as a vector would.
    Topping* topping = &toppings_.emplace_back();
    topping->candy = candy;
    layer_.addChild(pile_);
    pile_->addChild(candy);
    topping->drag.emplace([this, topping] { Lift(*topping); }, [this, topping] { Release(*topping); },
                          [this, topping] { Move(*topping); });
    topping->drag->StartTracking(candy);
}

void Toppings::Lift(Topping& topping) {
    topping.start = Point{topping.candy->x(), topping.candy->y()};
    if (!trash_) trash_ = MakeTrash();
    // At index 0 the can lies beneath all candies of the pile.
    pile_->addChildAt(trash_, 0);
}

void Toppings::Move(Topping& topping) {
    // The candy has to cover the middle of the can; touching its edge isn't enough.
    topping.isOverTrash = topping.candy->bounds().contains(trash_->bounds().centre());
    UpdateTrash();
}

void Toppings::Release(Topping& topping) {
    // Read first, because PutDown clears the flag.
    const bool isThrownAway = topping.isOverTrash;
    PutDown(topping);
    if (!isThrownAway) return;
    topping.candy->dispose();
    // Compares addresses to find this very entry. The reference is dead afterwards, so nothing
    // below may use topping.
    toppings_.remove_if([&topping](const Topping& other) { return &other == &topping; });
    onThrownAway_();
}

void Toppings::PutDown(Topping& topping) {
    // A candy let go beside the cake returns to where it was picked up. One that still touches the
    // cake stays where it is.
    if (!topping.candy->bounds().overlaps(cake_)) topping.candy->setPlace(topping.start->x, topping.start->y);
    topping.start.reset();
    topping.isOverTrash = false;
    UpdateTrash();
}

ClipPtr Toppings::MakeTrash() const {
    const ClipPtr trash = Scaled(std::make_shared<Clip>(trashFrames_, 1), TRASH_SCALE);
    trash->name = "trash";
    trash->touchable = false;
    trash->setPlace(TRASH_LEFT * DesignScale(), cake_.y - trash->height());
    return trash;
}

void Toppings::UpdateTrash() {
    // Needs a can, so it may be called only after a Lift and before the last held candy is down.
    // PutDown therefore clears the start point first and calls this last.
    trash_->setCurrentFrame(std::ranges::any_of(toppings_, &Topping::isOverTrash) ? TAKING : WAITING);
    const auto isHeld = [](const Topping& topping) { return topping.start.has_value(); };
    if (std::ranges::none_of(toppings_, isHeld)) std::exchange(trash_, nullptr)->dispose();
}

}  // namespace game::cake
