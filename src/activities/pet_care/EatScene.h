#pragma once

#include <memory>
#include <vector>

#include "activities/pet_care/FoodShop.h"
#include "activities/pet_care/Plate.h"
#include "framework/stage/strips/CardsGrid.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::pet_care {

/// Whether enough of a food lies over the mouth to be eaten.
bool IsInMouth(const Rect& food, const Rect& mouth);

/// The kitchen: the child lifts a food off its plate and into the pet's mouth. The fridge leads to the shop.
class EatScene : public MiniSceneInterface {
public:
    EatScene(GamePlay& play, PetPtr pet);

    void Start() override;
    void End() override;

private:
    /// A food that can be dragged. Its tracker moves it only once it has been lifted.
    struct Portion {
        PlatePtr plate;
        ImagePtr image;
        std::unique_ptr<DragDropTracker> drag = nullptr;
        Point held = {};   // where it was touched, in its own units
        double scale = 1;  // on its plate

        bool isOnPlate() const { return image->parent() == plate.get(); }
    };

    void Furnish();
    void BuildStrip(const std::string& slideTo = "");  // "": the first food
    void AddPlus(Plate& plate);
    void AskForGift();
    void GiveGift(const std::string& food);

    void Offer(const PlatePtr& plate, const ImagePtr& image);
    void Lift(Portion& portion, const Touch& touch);
    void Drop(Portion& portion);
    void Eat(const Portion& portion);
    void ClearPlate(const Portion& portion);
    void Chew(bool isHot);
    void PutBack(Portion& portion);
    std::string Looking(const char* action) const { return play_.AnimalWashStatus() + "_" + action; }

    GamePlay& play_;
    Clock& clock_;
    const PetPtr pet_;
    FoodStock stock_;
    FoodShop shop_;
    std::shared_ptr<FillBar> progressbar_;
    ImagePtr table_;
    std::shared_ptr<CardsGrid> strip_;
    std::vector<std::unique_ptr<Portion>> portions_;
    bool isEating_ = false;
    Scope served_{&life()};  // as long as this strip stands
};

}  // namespace game::pet_care
