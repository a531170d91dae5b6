#pragma once

#include <functional>
#include <list>
#include <optional>

#include "framework/assets/Needed.h"
#include "framework/touch/DragDropTracker.h"

namespace game::cake {

/// The candies on the cake, which a finger moves about on it. While one is held a trash can waits for it.
class Toppings {
public:
    Toppings(NeededSheet base, Rect cake, std::function<void()> onThrownAway);
    ~Toppings();  // all stay where they are, and one that is held is put down

    void Add(const DisplayPtr& candy);

private:
    struct Topping {
        DisplayPtr candy;
        std::optional<DragDropTracker> drag;
        Point start;    // where it lay at the touch
        ClipPtr trash;  // while it is held
    };
    void Lift(Topping& topping) const;
    static void Move(const Topping& topping);
    void Release(Topping& topping);
    void PutDown(Topping& topping) const;

    const NeededSheet base_;
    const Rect cake_;
    const std::function<void()> onThrownAway_;
    std::list<Topping> toppings_;
};

}  // namespace game::cake
