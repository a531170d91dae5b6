#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"

namespace game {

class ActivitySelectionDialog;
class AnimationActivities;
class BitmapOverlay;
class BonusPlayer;
class CoinsCounter;
class EntryFee;
class ExitDialog;
class FireworkShow;
class ItemsShop;
class PopupsCollection;
class PriceLists;
class RateUsDialog;
class Screens;
class StarBursts;
class WatchVideoActivity;
class WatchVideoFeedbackPopup;

/// The switches of the `testing` element.
struct TestUtils {
    explicit TestUtils(const Xml& xml) : ExceptionPopupEnabled(xml.has("enable_exception_popups")) {}
    bool ExceptionPopupEnabled;
};

/// The hub: it owns and loads what many screens share, as `game_utils` describes it. Every piece is optional;
/// asked for one that the app lacks, the hub does nothing and calls back at once. What it holds for others to
/// take is in its base, which the features see too.
///
/// No screen shows before it has loaded, but scenes and activities are built earlier: ask for a sheet when
/// there is something to show, not in a constructor.
class GameUtils final : public Supplies {
public:
    GameUtils(const Xml& xml, GameInfo& gameInfo, Screens& screens, unsigned activitySceneIndex = NONE);
    ~GameUtils();

    static GameUtils* instance();  // none before the game has built it

    /// `globals` "GameUtilsLoaded" is true from its end on, which the stage hears as
    /// "gameutils_load_complete". What can't be loaded is passed over.
    void Load(Scope& scope, Done onLoadComplete = nullptr);
    void AddLoadCompleteListener(Scope& scope, Done onLoadComplete);
    bool IsLoaded() const;
    void Unload();

    // Coins.
    PriceLists* CentralCostManager() const { return priceLists_.get(); }
    /// Asks for the entry fee when one is due. The callback hears whether a video has paid; it doesn't come
    /// when the child declines.
    void PlayActivity(Scope& scope, Callback<bool> onComplete,
                      const std::shared_ptr<CoinsCounter>& coinsCounter);

    // Offers. False: the app has no such popup; the done callback has come then, `onClose` never does.
    bool HasWatchVideoFeedbackPopup() const override;
    bool HasWatchVideoActivity() const;
    bool ShowWatchVideoFeedbackPopup(Scope& scope, const std::string& rewardedEventName,
                                     Done doneCallback = nullptr,
                                     bool playFeedbackSoundOnOpen = true) override;
    bool ShowWatchVideoActivityPopup(Scope& scope, const std::string& rewardedEventName,
                                     Done doneCallback = nullptr, int baseCoins = 100);
    bool ShowSpinsAndCoinsShop(Scope& scope, const std::string& view = "", Done onClose = nullptr,
                               const std::string& focusItem = "") override;
    bool ShowSpinsAndCoinsShop() { return ShowSpinsAndCoinsShop(life_); }
    ItemsShop* GetItemsShop() const;
    PopupsCollection& popups() const { return *popups_; }

    // Dialogs.
    Xml exitDialogXml() const { return xml_.child("exit_dialog"); }
    std::shared_ptr<ExitDialog>& exitDialog() { return exitDialog_; }  // the place of the app's only one
    bool ShowRateUsDialog();                                           // false: the app has none
    ActivitySelectionDialog* ActivitySelectionPopup() const { return activitySelection_.get(); }

    // Bonus games between levels: each scene counts down to its next one.
    AnimationActivities* FeedbackAnimationActivities() const;
    void ResetBonusParams(int bonusFreqMinLevelCount = 3, int bonusFreqMaxLevelCount = 5,
                          const std::string& sceneId = "global");
    bool CheckNeedForBonus(const std::string& sceneId = "global") const;
    bool CheckAndUpdateNeedForBonus(const std::string& sceneId = "global");
    bool CheckAndPlayBonus(Scope& scope, Done onComplete, const std::string& sceneId = "global");
    void PlayBonus(Scope& scope, Done onComplete) { StartActivity(scope, std::move(onComplete)); }
    void StartActivity(Scope& scope, Done onComplete, const std::string& id = "");  // "": the next in turn
    void StopActivity();                                                            // without the callback

    // Effects.
    void PlayFireworks(Scope& scope, Done onComplete, double time);  // calls back a second after their end
    void StopFireworks();
    void AnimateStars(const DisplayObject& obj);
    void AddBitmapOverlay();  // a still picture of the stage, over it
    void RemoveBitmapOverlay();

    TestUtils TestKnobs() const { return TestUtils(xml_.child("testing")); }

private:
    using Step = std::function<void(Done next)>;

    void PlanLoad();
    void LoadFrom(std::size_t step);
    void Loaded();

    GameInfo& gameInfo_;

    std::unique_ptr<PriceLists> priceLists_;
    std::unique_ptr<EntryFee> entryFee_;
    std::unique_ptr<BonusPlayer> bonus_;
    std::unique_ptr<FireworkShow> fireworks_;
    std::unique_ptr<StarBursts> stars_;
    std::unique_ptr<BitmapOverlay> overlay_;
    std::shared_ptr<ExitDialog> exitDialog_;
    std::shared_ptr<RateUsDialog> rateUs_;
    std::unique_ptr<ActivitySelectionDialog> activitySelection_;
    std::unique_ptr<WatchVideoFeedbackPopup> videoOffer_;
    std::unique_ptr<WatchVideoActivity> multiplier_;
    std::unique_ptr<PopupsCollection> popups_;

    std::vector<Step> steps_;  // of the load under way
    Notice<> asked_, loaded_;  // who asked for the load hears of its end first
    Scope life_{nullptr}, loading_{&life_};
};

}  // namespace game
