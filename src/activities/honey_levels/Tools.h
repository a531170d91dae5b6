#pragma once

#include "activities/honey_levels/Insects.h"
#include "framework/features/coins/CoinsCounter.h"

namespace game::honey_levels {

/// The two buttons at the right edge: the smasher kills one fly, the poison all. Each costs coins, but only
/// when it finds a fly, and both are gone with the last one.
class Tools {
public:
    Tools(const Supplies& supplies, Container& panel, Container& air, Insects& insects, CoinsCounter& counter,
          unsigned poisonPrice);

    void Disable() { isEnabled_ = false; }
    void Enable();  // only now do the buttons show what the balance covers

private:
    ImagePtr AddButton(const char* name, double y, unsigned price, void (Tools::*use)());
    void Use(unsigned price, void (Tools::*use)());
    void OnSmasherClick();
    void OnPoisonClick();

    const Supplies& supplies_;
    Container& air_;
    Insects& insects_;
    CoinsCounter& counter_;
    const unsigned poisonPrice_;
    const ContainerPtr shelf_ = std::make_shared<Container>();
    ImagePtr smasher_, poison_, smasherTool_;
    bool isEnabled_ = true;
    Scope life_{nullptr}, smashing_{&life_};
};

}  // namespace game::honey_levels
