#pragma once

#include <array>

#include "framework/screens/scenes/AdScene.h"
#include "framework/stage/dialogs/Dialog.h"
#include "framework/stage/strips/FocusSelectionScrollContainer.h"

namespace game {

/// Vehicle and map on one screen, in two steps: car, boat or plane and one of that kind, then where to race.
/// What isn't open yet is bought with the race's coins, for all three kinds at once. Without
/// `maps_costs_info` all maps are free. This app has no `game_selection_scene`.
class GameOptionsScene : public AdScene {
public:
    GameOptionsScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo);

    void AddSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;

private:
    struct Prices {
        Prices(const Xml& info, std::size_t count);  // none: all is free
        unsigned of(unsigned index) const { return unsignedFrom(costs[index]); }

        std::vector<std::string> costs;  // as they are written: they name the tags
        std::string tagPrefix;
    };

    void Build();
    ContainerPtr MakeVehicleCard(unsigned vehicle);
    void AddPrice(Container& card, const Prices& prices, unsigned index);
    std::vector<TexturePtr> Pictures(const std::string& sheet, const std::string& prefix, std::size_t count);
    TexturePtr Picture(const std::string& sheet, const std::string& pictureName);
    std::string type() const;

    void OnVehicleTypeChange(unsigned newType);
    void OnVehicleSelectionChange(unsigned vehicle);
    void OnNextClick();
    void GoToMapSelection();
    void OnBackClick();
    void OnPlayClick();
    void StartGame();

    bool IsVehicleLocked(unsigned vehicle) const;
    bool IsMapLocked(unsigned map) const;
    void OfferFor(unsigned price);
    void GeneralHandler(const std::string& control);
    void PurchaseCurrentVehicle();
    void PurchaseCurrentMap();
    void ShowPurchase(Container& card);

    void ShowStep(bool isMapStep);
    void HideTypeButtons();
    void ShowTypeButtons();
    void ClosePopups();

    Dialog layout_, confirmation_, notEnoughCoins_;
    const Prices vehiclePrices_, mapPrices_;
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
