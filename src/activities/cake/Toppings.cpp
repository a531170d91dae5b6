#include "activities/cake/Toppings.h"

#include "activities/common/Placing.h"

namespace game::cake {

namespace {

constexpr double TRASH_SCALE = 1.2;
constexpr double TRASH_LEFT = 10;  // design units
enum TrashFrame { WAITING, TAKING };

}  // namespace

Toppings::Toppings(NeededSheet base, Rect cake, std::function<void()> onThrownAway)
    : base_(std::move(base)), cake_(cake), onThrownAway_(std::move(onThrownAway)) {}

Toppings::~Toppings() {
    for (Topping& topping : toppings_)
        if (topping.trash) PutDown(topping);
}

void Toppings::Add(const DisplayPtr& candy) {
    Topping* topping = &toppings_.emplace_back();
    topping->candy = candy;
    topping->drag.emplace([this, topping] { Lift(*topping); }, [this, topping] { Release(*topping); },
                          [topping] { Move(*topping); });
    topping->drag->StartTracking(candy);
}

void Toppings::Lift(Topping& topping) const {
    topping.start = {topping.candy->x(), topping.candy->y()};
    const std::vector<TexturePtr> frames = {base_.texture("trash_opened"), base_.texture("trash_locked")};
    const ClipPtr trash = topping.trash = Scaled(std::make_shared<Clip>(frames, 1), TRASH_SCALE);
    trash->name = "trash";
    trash->touchable = false;
    trash->setPlace(TRASH_LEFT * DesignScale(), cake_.y - trash->height());
    Container& layer = *topping.candy->parent();
    layer.addChildAt(trash, layer.indexOf(*topping.candy) - 1);
}

void Toppings::Move(const Topping& topping) {
    const bool isOver = topping.candy->bounds().contains(topping.trash->bounds().centre());
    topping.trash->setCurrentFrame(isOver ? TAKING : WAITING);
}

void Toppings::Release(Topping& topping) {
    const bool isThrownAway = topping.trash->currentFrame() == TAKING;
    PutDown(topping);
    if (!isThrownAway) return;
    topping.candy->dispose();
    toppings_.remove_if([&topping](const Topping& other) { return &other == &topping; });
    onThrownAway_();
}

void Toppings::PutDown(Topping& topping) const {
    std::exchange(topping.trash, nullptr)->dispose();
    if (!topping.candy->bounds().overlaps(cake_)) topping.candy->setPlace(topping.start.x, topping.start.y);
}

}  // namespace game::cake
