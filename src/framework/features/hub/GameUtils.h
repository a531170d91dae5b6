#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/features/info/GameInfo.h"

namespace game {

class ActivitySelectionDialog;
class AnimationActivities;
class AtlasLoader;
class BitmapOverlay;
class BonusPlayer;
class ClipGroup;
class CoinsCounter;
class EntryFee;
class ExitDialog;
class FireworkShow;
class GameBase;
class HubSheet;
class ItemsShop;
class LoadingPage;
class ParticleAnimator;
class PopupsCollection;
class PriceLists;
class RateUsDialog;
class SharedSounds;
class SkeletonGroupLoader;
class StarBursts;
class WatchVideoActivity;
class WatchVideoFeedbackPopup;

/// The switches of the `testing` element.
struct TestUtils {
    explicit TestUtils(const Xml& xml) : ExceptionPopupEnabled(xml.has("enable_exception_popups")) {}
    bool ExceptionPopupEnabled;
};

/// The hub: it owns and loads what many screens share, as `game_utils` describes it. Every piece is optional;
/// asked for one that the app lacks, the hub does nothing and calls back at once. The pieces are in ../hub.
///
/// No screen shows before it has loaded, but scenes and activities are built earlier: ask for a sheet when
/// there is something to show, not in a constructor.
class GameUtils {
public:
    using Done = std::function<void()>;

    GameUtils(const Xml& xml, GameInfo& gameInfo, GameBase& game, unsigned activitySceneIndex = NONE);
    GameUtils(const GameUtils&) = delete;
    GameUtils& operator=(const GameUtils&) = delete;
    ~GameUtils();

    static GameUtils* instance();  // none before the game has built it

    /// `globals` "GameUtilsLoaded" is true from its end on, which the stage hears as
    /// "gameutils_load_complete". What can't be loaded is passed over.
    void Load(Scope& scope, Done onLoadComplete = nullptr);
    void AddLoadCompleteListener(Scope& scope, Done onLoadComplete);
    bool IsLoaded() const;
    void Unload();

    // The page that covers everything while something long loads. A second one replaces the first.
    void AddLoadingAnimation();
    void RemoveLoadingAnimation();
    AtlasLoader* LoadingAtlas() const;
    std::string loadingFunction() const;  // the scenes' own page; "": none

    // Sounds, by their names in `sounds`.
    void LoadGlobalSounds(Scope& scope, Done onComplete = nullptr);
    unsigned globalSounds(const std::string& name) const;                              // 0: none
    std::vector<unsigned> SoundAssetIds(const std::vector<std::string>& names) const;  // of the known ones
    /// One after another. Unknown names are dropped before the delays (seconds) are paired with the rest.
    void PlaySounds(Scope& scope, const std::vector<std::string>& names, std::vector<double> delays = {},
                    Done onComplete = nullptr, const std::string& soundsId = "");
    ChannelPtr PlayRandomSound(Scope& scope, const std::vector<std::string>& names,
                               Done onComplete = nullptr);
    void PlayBubbleSound();
    void PlayCorrectDropSound();
    void PlayInorrectDropSound();

    // Sheets, particles, clips and figures; each may be none.
    AtlasLoader* globalSpritesheets(const std::string& id) const;
    ParticleAnimator* globalParticles(const std::string& id) const;
    ClipGroup* Clips() const { return clips_.get(); }
    SkeletonGroupLoader* Animations() const { return figures_.get(); }
    /// The figures, the first time behind the loading page, which the caller removes.
    void LoadAnimations(Scope& scope, Done onLoadComplete);

    // Coins.
    AtlasPtr CoinsAtlas() const;  // none until it has loaded
    unsigned InitialCoinsValue() const { return xml_.child("coins").natural("initial_value"); }
    void PlayCoinsSound();
    void PlayCoinsDecreaseSound();
    Xml GetNoVideoXML() const { return xml_.child("no_video"); }
    PriceLists* CentralCostManager() const { return priceLists_.get(); }
    /// Asks for the entry fee when one is due. The callback hears whether a video has paid; it doesn't come
    /// when the child declines.
    void PlayActivity(Scope& scope, Callback<bool> onComplete,
                      const std::shared_ptr<CoinsCounter>& coinsCounter);

    // Offers. False: the app has no such popup; the done callback has come then, `onClose` never does.
    bool HasWatchVideoFeedbackPopup() const;
    bool HasWatchVideoActivity() const;
    bool ShowWatchVideoFeedbackPopup(Scope& scope, const std::string& rewardedEventName,
                                     Done doneCallback = nullptr, bool playFeedbackSoundOnOpen = true);
    bool ShowWatchVideoActivityPopup(Scope& scope, const std::string& rewardedEventName,
                                     Done doneCallback = nullptr, int baseCoins = 100);
    bool ShowSpinsAndCoinsShop(Scope& scope, const std::string& view = "", Done onClose = nullptr,
                               const std::string& focusItem = "");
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

    /// The first object below `root` (none: the stage) whose `className()` contains the text, depth first.
    static DisplayPtr FindObjectOfType(std::string_view type, const Container* root = nullptr);

    TestUtils TestKnobs() const { return TestUtils(xml_.child("testing")); }

private:
    using Step = std::function<void(Done next)>;

    /// Makes a hub the `instance` for as long as it lives, also when its construction fails.
    struct Instance {
        explicit Instance(GameUtils& hub);
        ~Instance();
    };

    void BuildOwnPieces(unsigned activitySceneIndex);
    void BuildPiecesThatUseTheHub();
    void PlanLoad();
    void LoadFrom(std::size_t step);
    void Loaded();

    const Xml xml_;
    GameInfo& gameInfo_;
    GameBase& game_;
    std::unique_ptr<Instance> instance_;

    std::unique_ptr<SharedSounds> sounds_;
    std::map<std::string, std::unique_ptr<HubSheet>> sheets_;
    std::map<std::string, std::unique_ptr<ParticleAnimator>> particles_;
    std::unique_ptr<HubSheet> coinsSheet_;
    std::unique_ptr<ClipGroup> clips_;
    std::unique_ptr<SkeletonGroupLoader> figures_;
    bool areFiguresLoaded_ = false;

    std::unique_ptr<LoadingPage> loadingPage_;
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
