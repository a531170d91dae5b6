#pragma once

#include <functional>
#include <list>
#include <optional>

#include "engine/display/Pile.h"
#include "framework/stage/needs/Needed.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::cake {

/// The candies on the cake, which fingers move about on it. While any is held a trash can waits for it.
class Toppings {
public:
    Toppings(const NeededSheet& base, Rect cake, Container& layer, std::function<void()> onThrownAway);
    ~Toppings();  // all stay where they are, and one that is held is put down

    void Add(const DisplayPtr& candy);  // on top of all in the layer

private:
    struct Topping {
        DisplayPtr candy;
        std::optional<DragDropTracker> drag;
        std::optional<Point> start;  // while it is held: where it lay at the touch
        bool isOverTrash = false;
    };
    void Lift(Topping& topping);
    void Move(Topping& topping);
    void Release(Topping& topping);
    void PutDown(Topping& topping);
    ClipPtr MakeTrash() const;
    void UpdateTrash();

    const std::vector<TexturePtr> trashFrames_;
    const Rect cake_;
    Container& layer_;
    const ContainerPtr pile_ = std::make_shared<Pile>();
    const std::function<void()> onThrownAway_;
    std::list<Topping> toppings_;
    ClipPtr trash_;  // one for all fingers
};

}  // namespace game::cake
