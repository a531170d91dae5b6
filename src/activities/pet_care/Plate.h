#pragma once

#include <functional>

#include "activities/pet_care/AssetManger.h"
#include "activities/pet_care/Box.h"

namespace game::pet_care {

/// A card of the kitchen's strip: a plate with a food and its number of portions, with the gift box, or with
/// a plus.
class Plate : public Box {
public:
    static constexpr double SIDE = 0.2;  // of the stage's height
    Plate(const AssetManger& images, Clock& clock, const std::string& food);

    ImagePtr Serve();                 // a new picture of its food, at its home
    ImagePtr ServeGrowing();          // the next portion
    void ShowPortions(int portions);  // on a badge; nothing for 0
    void ShowPlus(std::function<void()> onTap);
    void ShowGift(std::function<void()> onTap);
    void Wobble(int degrees = 10);

    const std::string food;  // "": none
    Point home() const;      // of the food's foot

private:
    const AssetManger& images_;
    Clock& clock_;
    const ImagePtr dish_;
    ContainerPtr badge_;
    Scope wobble_{&life()};
};

using PlatePtr = std::shared_ptr<Plate>;

}  // namespace game::pet_care
