#pragma once

#include "framework/screens/selection/SectionSelectionScene.h"

namespace game {

class ItemsCostManager;

/// The screen on which the child picks a mini-game. A card may be new, ask for a video at every tap, cost
/// coins for some minutes of play, or have a price in the scene's `costs`.
class ActivitySelectionScene : public SectionSelectionScene {
public:
    static constexpr double ACTIVITY_NEXT_PAY = 180000;  // milliseconds that a payment lasts

    /// The map has a `SelectedActivityInfo` for each card. It joins the one in `globals` "ActivitiesMap".
    ActivitySelectionScene(unsigned sceneId, const Xml& xml, GameBase& game, GameInfo& gameInfo,
                           const Dictionary& activitiesMap);
    ~ActivitySelectionScene() override;

    void AddSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void RemoveSceneObjects() override;
    void OnMoreCoinsShowed() override;
    void OnMoreCoinsClosed() override;
    void GoToActivity(const DisplayPtr& obj);  // where the card leads nowhere, the screen stays alive

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void SectionClicked(const DisplayPtr& obj) override;

private:
    void Decorate(SectionInfo& section);
    void AddNewSticker(const SectionInfo& section);
    void AddVideoBadge(const SectionInfo& section);
    ImagePtr CornerBadge(const SectionInfo& section, const char* name);
    void RefreshCostTags();

    void AskForVideo(const SectionInfo& section);
    bool IsPaymentDue(const SectionInfo& section) const;
    bool Pay(const SectionInfo& section);

    unsigned SceneBehind(const std::string& id) const;  // or NONE
    bool LeadsSomewhere(const std::string& id);

    void Write(const std::string& key, const Value& value);
    Value Remembered(const std::string& key, const Value& atFirst);

    Value activitiesMap_ = Value::map();
    Store& store_;
    std::unique_ptr<ItemsCostManager> costs_;  // or none
    std::string paid_;  // the store's key of the card whose game was paid for and opens, or ""
    Timer refresh_{10000};
    Scope life_{nullptr};
};

}  // namespace game
