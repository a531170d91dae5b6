#pragma once

#include "framework/features/activity/AnimationActivities.h"
#include "framework/screens/scenes/AdScene.h"

namespace game {

/// Plays one activity a visit, and goes back when that is done: the one that `globals` "SelectedActivityID"
/// names, or else the next of its list.
/// Its `back_button` stays above the game, which stands still while the button asks. An entry with
/// `own_back_button="true"` gets none.
class ActivityScene : public AdScene {
public:
    /// Without a registry it builds one from its `animation_activities`.
    ActivityScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo,
                  std::shared_ptr<AnimationActivities> activities = nullptr, unsigned attributes = 0);

    bool BuildSome() override { return activities_->BuildSome(); }
    bool Hosts(const std::string& activityId) const override {
        return activities_->Activity(activityId) != nullptr;
    }
    AnimationInterface* CurrentActivity() const { return activity_; }  // from its load on; or none
    std::string name() const override { return activity_ ? activity_->name() : AdScene::name(); }

    void AddSceneObjects() override;
    void AddLanguageSceneObjects() override;
    void ExitDialogShown() override;
    void ExitDialogDismissed() override;
    void OnMoreCoinsShowed() override;
    void OnMoreCoinsClosed() override;
    void MoveGivenUp() override;
    void Suspend() override;
    void Resume() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;

protected:
    void Init() override;
    void LoadContent(std::function<void()> onLoadComplete) override;
    std::string CurrentSceneName() const override;
    virtual Value SelectedId() const;  // missing: the next of its list

private:
    void StartActivity();
    void RaiseBackButton();
    void AskForInterstitial();
    void FeedbackIsDone();
    void ReleaseActivity();

    std::shared_ptr<AnimationActivities> activities_;
    AnimationInterface* activity_ = nullptr;
    Scope playing_{nullptr};  // from the activity's start until it is released
};

}  // namespace game
