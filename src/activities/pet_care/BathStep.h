#pragma once

#include <functional>

#include "activities/pet_care/GamePlay.h"
#include "activities/pet_care/PetHint.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/stage/strips/CardsGrid.h"

namespace game::pet_care {

/// What the steps of a bath work on.
struct Bath {
    GamePlay& play;
    Container& scene;
    const PetPtr pet;
    const ImagePtr tub;
    PetHint hint;
    ItemsCostManager costs;
    std::function<void()> offerGo;
    std::shared_ptr<FillBar> bar = nullptr;  // from the soaping on
    ContainerPtr drops = nullptr;            // in the pet, from the end of the shower on
    Scope dripping{nullptr};

    static constexpr double TUB_WIDTH = 590, TUB_HEIGHT = 409, WATER_LINE = 152;  // in a tub's picture
    double WaterLine() const { return tub->y() + tub->height() * WATER_LINE / TUB_HEIGHT; }
    bool IsOnPet(const DisplayObject& tool) const;  // on what of it is above the water
};

/// One step of the bath, with its strip of things to choose from. What it shows goes with it.
class BathStep {
public:
    static constexpr double STRIP_HEIGHT = 0.15;  // of the stage, at its bottom
    virtual ~BathStep();

protected:
    struct Strip {
        const char* prefix;  // of its pictures
        int columns;
        double margin = 0.1;
        bool alignLeft = true, clickHint = true;
        double tagWidth = 0.75;
        double lift = 0;  // of a picture that is empty at its top, as a part of its height
    };
    BathStep(Bath& bath, const Strip& strip);

    virtual void Selected(const Image& item) = 0;
    void Done();  // the first time, it offers the go button
    void SlideStripAway(std::function<void()> then = nullptr);
    void Own(const DisplayPtr& object) { owned_.push_back(object); }
    void PlayToolSound(const NeededSound& sound);  // unless it still plays

    Bath& bath_;
    Scope& life() { return life_; }

private:
    void InitSelector(const Strip& strip);

    std::shared_ptr<CardsGrid> strip_;
    std::vector<DisplayPtr> owned_;
    bool isPicked_ = false, isDone_ = false, isSounding_ = false;
    HeldSound toolSound_;
    Scope life_{nullptr}, sliding_{&life_};
};

}  // namespace game::pet_care
