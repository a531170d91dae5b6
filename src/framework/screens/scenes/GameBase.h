#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/features/info/Screens.h"
#include "framework/screens/scenes/Gifts.h"
#include "framework/screens/scenes/Scene.h"
#include "framework/stage/needs/LoadWatch.h"

namespace game {

class GameUtils;

/// Owns all screens: builds them one a frame, moves between them one move at a time, and hears the back key.
class GameBase : public Screens {
public:
    struct SceneTable {
        unsigned size;
        unsigned start = 0;
        unsigned home = 0;
        unsigned gifts = NONE;
    };
    GameBase(const Xml& dataXml, GameInfo& gameInfo, const SceneTable& table);
    virtual ~GameBase();

    static GameBase& CurrentGame();  // an error when there is none

    /// One beyond the table, under its own virtual id. From then on it is a scene like any other.
    void AddScene(std::unique_ptr<Scene> scene);

    // The start.
    bool IsGameReady() const;
    void ActivateStartScene();
    unsigned startSceneId() const { return table_.start; }

    // Moves. While one is under way, all others are ignored. One to an empty slot is refused, and the
    // present scene listens again; so it does when the next one fails to load. A scene that fails to show is
    // left for the one before it.
    void LoadNextScene();
    void LoadCurrScene();
    void LoadPreviousScene(unsigned distance = 1);  // 2 with "DoubleBack" in `globals`
    void LoadHomeScene();
    void LoadPlayScene();
    void LoadScene(unsigned index, bool pushScene) override;
    virtual void LoadSettingsScene() {}  // a game with a settings scene goes there
    bool IsMovePending() const override { return pendingIndex_ != NONE; }
    void ReturnFare();      // the shown scene has failed: what was paid for it comes back
    Notice<> fareReturned;  // just before

    Scene* CurrentScene() const override;
    const std::map<unsigned, std::unique_ptr<Scene>>& Scenes() const { return scenes_; }  // by their ids
    bool IsSceneAvailable(unsigned sceneIndex) const override;
    bool Hosts(unsigned sceneIndex, const std::string& activityId) const override;
    unsigned giftsSceneId() const { return table_.gifts; }

    // The device.
    bool BackButtonHandler();  // whether the app is to end
    void AppActiveHandler();
    void AppDeactiveHandler();

    // Rewards.
    /// Whether a gift was due, and so handed out: only if not, the caller moves on by itself.
    bool GiveGift(bool backToCurrentScene, bool isClick, bool stickersOnly = false) {
        return gifts_.Give(backToCurrentScene, isClick, stickersOnly);
    }
    bool isGiftExpected() const { return gifts_.AreDue(); }
    void OnShopPurchaseSuccess(ItemsShop& shopPopup, DisplayObject& clickedButton,
                               const std::string& itemType, const std::string& itemValue) override;

    // Changed settings.
    void LanguageChanged();  // releases what is specific to a language
    /// Loads a shown scene in its new language. No move starts meanwhile, and the back key is ignored.
    void ReloadScene(Scene& scene, Scope& scope, std::function<void()> onLoadComplete);
    void SoundStateChanged();  // switches the sounds

protected:
    virtual void Pre_Scenes_Instantiation(const Xml& /*dataXml*/) {}
    /// Builds the scene of one slot, with CreateScene, or leaves it empty.
    virtual std::unique_ptr<Scene> Instantiate_Scene(const Xml& dataXml, unsigned sceneIndex) = 0;
    virtual unsigned NextSceneIndex(unsigned currSceneIndex) = 0;
    virtual unsigned PlaySceneIndex() = 0;
    virtual void PreSceneActivation(unsigned /*sceneIndex*/) {}
    virtual void PostSceneActivation(unsigned sceneIndex);  // a developer sees statistics

    GameInfo& gameInfo() const { return gameInfo_; }
    void giftsThreshold(unsigned threshold) { gifts_.threshold = threshold; }

private:
    enum class StartUp { hook, scenes, sounds, waiting };
    void StartUpStep();
    void LoadStartScene();
    void LoadStartupAssets();

    bool CanMove() const { return currentIndex_ != NONE && !IsMovePending(); }
    bool Refuse(unsigned target);
    void ListenAgain();
    void PopTo(unsigned target);
    void MoveTo(unsigned target);
    void LoadPending();
    void ShowPending();
    void RemoveCurrentScene(bool unload);
    void ActivateScene(unsigned index);
    void GiveUpMove();
    void LeaveBrokenScene();
    bool AnswerBackKey();
    bool StartSceneKey();
    void Silence();

    const Xml dataXml_;
    GameInfo& gameInfo_;
    SceneTable table_;
    std::map<unsigned, std::unique_ptr<Scene>> scenes_;
    std::shared_ptr<GameUtils> gameUtils_;
    Gifts gifts_{*this};

    StartUp phase_ = StartUp::hook;
    unsigned nextSlot_ = 0;
    bool firstSceneReady_ = false;
    unsigned startupAssetsLeft_ = NONE;  // scenes that still load theirs; NONE: not begun
    double waitDelay_ = 0.1;             // seconds

    unsigned currentIndex_ = NONE, pendingIndex_ = NONE;
    std::vector<unsigned> history_;  // of visited scenes, the newest last
    std::vector<unsigned> historyBeforeMove_;
    unsigned fare_ = 0;  // that was paid for the shown scene

    Completion<> reloaded_;
    Scope startUp_{nullptr}, steps_{&startUp_}, move_{nullptr}, waitingKey_{nullptr};
    LoadWatch watch_;  // over the load of a scene
};

}  // namespace game
