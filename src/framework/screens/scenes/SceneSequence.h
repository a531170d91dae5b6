#pragma once

#include "framework/screens/scenes/Scene.h"
#include "framework/stage/needs/LoadWatch.h"

namespace game {

/// One scene for the game, of which one of several sub-scenes shows at a time. This app has none.
class SceneSequence : public Scene {
public:
    SceneSequence(unsigned id, const Xml& xml, GameBase& game, unsigned attributes = 0)
        : Scene(id, xml, game, GameInfo::Instance(), attributes) {}

    void GoToScene(unsigned sceneIndex);
    void GoToSpecificScene(unsigned index) { GoToScene(index); }
    bool GoToNextScene();  // false: this is the last
    unsigned currentSceneIndex() const { return currentSceneIndex_; }
    const std::vector<std::unique_ptr<Scene>>& scenes() const { return scenes_; }
    unsigned ScenesNumber() const { return static_cast<unsigned>(scenes_.size()); }
    bool IsScenesLoaded() const { return scenesLoaded_; }

    void CheckFiles() override;
    void AddSceneObjects() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;
    void LanguageChanged() override;

    // For the one that shows.
    void AddEventsListners() override { Shown().AddEventsListners(); }
    void RemoveEventsListners() override { Shown().RemoveEventsListners(); }
    void MoveGivenUp() override { Shown().MoveGivenUp(); }
    void Suspend() override;
    void Resume() override;
    bool BackButtonClicked() override { return Shown().BackButtonClicked(); }
    void UIBackButtonClicked() override { Shown().UIBackButtonClicked(); }
    void ExitDialogShown() override { Shown().ExitDialogShown(); }
    void ExitDialogDismissed() override { Shown().ExitDialogDismissed(); }
    void OnMoreCoinsShowed() override { Shown().OnMoreCoinsShowed(); }
    void OnMoreCoinsClosed() override { Shown().OnMoreCoinsClosed(); }

protected:
    /// Builds one sub-scene, and may tell it of the sequence (SetRelatedSceneSequence).
    virtual std::unique_ptr<Scene> InstantiateScene(const Xml& dataXml, unsigned sceneIndex) = 0;

    void Init() override;
    void LoadContent(std::function<void()> onLoadComplete) override;

private:
    Scene& Shown() const { return *scenes_.at(currentSceneIndex_); }
    void LoadFrom(unsigned position, std::function<void()> onLoadComplete);
    void ShareSheets();
    void Stay(Scene& failed);
    void Show(unsigned sceneIndex);

    std::vector<std::unique_ptr<Scene>> scenes_;
    unsigned currentSceneIndex_ = 0;
    bool scenesLoaded_ = false;
    Scope going_{nullptr};  // to a sub-scene that loads first
    LoadWatch watch_;
};

}  // namespace game
