#pragma once

#include <functional>

#include "activities/common/corners/TopBar.h"
#include "activities/pet_care/Kit.h"
#include "activities/pet_care/MiniSceneInterface.h"
#include "activities/pet_care/Pet.h"
#include "engine/effects/FillBar.h"
#include "framework/features/activity/PhaseGuard.h"
#include "framework/features/info/GameInfo.h"

namespace game::pet_care {

/// One play: it changes the scenes, and keeps what lies below them. From the bottom: the background, the back
/// button and the coins, the progress bar, the scene.
class GamePlay {
public:
    /// What the activity lends to it.
    struct Host {
        const Kit& kit;
        GlobalGameInfo& info;
        ContainerPtr layer;
        Clock& clock;      // stands behind a question
        Clock& mainClock;  // the kitchen's, which makes it jump
        PhaseGuard orGiveUp;
        std::function<void()> reportStart, reportCompletion;
    };
    explicit GamePlay(Host lent) : host(std::move(lent)) {}

    void Start();
    void SceneManager(const Event& event);  // one of those that start a scene
    void End();

    // For the scenes.
    const Host host;
    const AssetManger& images() const { return host.kit.images; }
    const CoinsCounterPtr& coinsCounter() const { return topBar_.counter; }
    PetPtr NewPet() const;
    void UpdateAnimal(Pet& pet);                                        // its saved outfit, and its look
    const std::string& AnimalWashStatus() const { return look_; }       // "dirty" or "clean"
    std::shared_ptr<FillBar> InitProgressbar(const std::string& type);  // by its icon; it goes with the scene
    void ShowScenery(const char* name, Scope& scope, Container& scene) const;

private:
    void ChangeScene(const NeededPicture& background, std::shared_ptr<MiniSceneInterface> scene);
    void EndScene();
    void InitBackground(const NeededPicture& picture);
    ContainerPtr AddBackgroudObjects();
    void RemoveProgressbar();
    void BackClicked();
    void GoBack();

    ImagePtr currentbg_;
    TopBar topBar_;
    ContainerPtr progressbarSprite_;
    std::shared_ptr<MiniSceneInterface> currentScene_;
    std::string look_ = "dirty";
    Scope play_{nullptr}, scene_{&play_};
};

}  // namespace game::pet_care
