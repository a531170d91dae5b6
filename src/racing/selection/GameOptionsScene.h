#pragma once

#include <array>

#include "framework/dialogs/Dialog.h"
#include "framework/scenes/AdScene.h"
#include "framework/strips/FocusSelectionScrollContainer.h"

namespace game {

/// Vehicle and map on one screen, in two steps: car, boat or plane and one of that kind, then where to race.
/// A vehicle that isn't open yet is bought with the race's coins, for all three kinds at once. Maps are free.
class GameOptionsScene : public AdScene {
public:
    GameOptionsScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo);

    void AddSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    bool BackButtonClicked() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;

private:
    void Build();
    ContainerPtr MakeVehicleCard(unsigned vehicle);
    std::vector<TexturePtr> Pictures(const std::string& sheet, const std::string& prefix, std::size_t count);
    TexturePtr Picture(const std::string& sheet, const std::string& pictureName);
    std::string type() const;

    void GeneralHandler(const std::string& control);
    void OnVehicleTypeChange(unsigned newType);
    void OnVehicleSelectionChange(unsigned vehicle);
    void OnNextClick();
    void PurchaseCurrentVehicle();
    void GoToMapSelection();
    void OnBackClick();
    void StartGame();

    void ShowStep(bool isMapStep);
    void HideTypeButtons();
    void ShowTypeButtons();
    bool ClosePopups();  // false: none was open

    Dialog layout_, confirmation_, notEnoughCoins_;
    const std::vector<std::string> costs_;
    const std::string tagPrefix_;
    const std::shared_ptr<FocusSelectionScrollContainer> vehicleStrip_, mapStrip_;

    unsigned type_ = 0, vehicle_ = 0, map_ = 0;  // kept between visits

    struct Loaded {
        std::array<ClipPtr, 3> typeButtons;
        std::vector<ContainerPtr> vehicleCards, mapCards;
        ImagePtr chosen;
    } made_;
    Scope turning_{&visit()};
};

}  // namespace game
