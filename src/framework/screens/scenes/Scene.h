#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/features/info/GameInfo.h"
#include "framework/features/info/Screens.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/pictures/SceneAssets.h"

namespace game {

class AtlasBackgroundImages;
class AtlasInfo;
class AtlasItemInfo;
class GameBase;
class IconBaseControl;
class IconsControls;
class LanguageSelectionDialog;
class SceneLoadingPage;
class SceneSequence;
class SettingsDialog;
class SkeletonGroupLoader;
class SkeletonLoader;
class SkeletonSprite;

/// A screen of the app, built once from its element and shown as often as the child comes.
/// `CreateScene` builds it. A subclass overrides what it adds to, and calls its base's version there.
class Scene : public AtlasSource, public ShownScene {
public:
    // Attributes: one that is set stays set.
    static constexpr unsigned ATTRIBUTE_INTERSITIAL_AD_ENABLE = 1;
    static constexpr unsigned ATTRIBUTE_VELNOR_ADS_POPUP_REQUIRED = 2;
    static constexpr unsigned ATTRIBUTE_PARENTS_CONTROL_REQUIRED = 8;
    static constexpr unsigned ATTRIBUTE_STORE_BADGES_REQUIRED = 16;
    /// Given at construction, any bit of it puts the scene's sounds under its number + 100.
    static constexpr unsigned ATTRIBUTE_USE_VIRTUAL_ID = 20;

    Scene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes = 0,
          unsigned virtualSceneId = 0);
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;
    ~Scene() override;

    virtual std::string name() const { return name_; }
    void SetName(const std::string& name) { name_ = name; }
    std::string analyticsReportName() const;  // "start_scene" is "start"
    unsigned sceneId() const { return sceneId_; }
    unsigned virtualSceneId() const { return virtualSceneId_; }  // of its sounds
    GameBase& game() const { return game_; }
    GameInfo& gameInfo() const { return gameInfo_; }
    void SetAttributes(unsigned attributes) { attributes_ |= attributes; }
    bool IsAnyAttributeSet(unsigned attributes) const { return attributes_ & attributes; }

    /// As the app starts: some of what would take too long at once; whether more is left.
    virtual bool BuildSome() { return false; }

    // Before a visit, in this order. Callbacks come once, perhaps before the call returns.
    virtual void LoadStartupAssets(Scope& scope, std::function<void()> onLoadComplete);  // before all visits
    void Load(Scope& scope, std::function<void()> onLoadComplete);  // without a callback: Preload
    virtual void LoadAtlasesAsync(Scope& scope, std::function<void()> onLoadComplete);
    void IncrementLoadingProgress(unsigned value);  // the loading page's bar, of 100; NONE fills it
    /// Tells of files that failed; the next load reads them anew. An error for those that it can't do
    /// without.
    virtual void CheckFiles();

    // The visit.
    virtual void AddSceneObjects();
    virtual void AddEventsListners();
    virtual void RemoveEventsListners();  // harmless when they are off
    void ListenUnlessLeaving();           // where the game has nowhere to go, the screen stays alive
    virtual void Suspend() {}             // the app leaves the front
    virtual void Resume();
    virtual bool BackButtonClicked();  // false: the scene has handled the key itself
    virtual unsigned HardwareBackButtonStepDistance() const { return 1; }

    // Its end. The old screen stays visible until the next one is loaded.
    virtual void UnloadUnneccessaryAssets();
    virtual void MoveGivenUp();  // the next one can't be loaded: this one stays after all
    virtual void RemoveSceneObjects();
    virtual void Unload(bool peformSafeUnloadOnly);  // safely: what others share stays; also amid a load

    bool isLoaded() const { return assets_.isLoaded(); }
    bool IsSceneActive() const { return isActive_; }
    /// Visits so far, from the end of AddSceneObjects on.
    unsigned currentLoad() const { return currentLoad_; }
    /// False: it plays mini-games, but not this one.
    virtual bool Hosts(const std::string& /*activityId*/) const { return true; }
    virtual bool interstitialWasShown() const { return false; }
    void SetSceneCompletionStatus(bool value) override { sceneCompletionStatus_ = value; }

    // Its icon bar.
    IconBaseControl* GetControl(const std::string& name) const;  // or none
    virtual void AddIconControls();
    virtual void RemoveIconControls();

    // The dialogs that its icons open; none without their elements.
    SettingsDialog* SettingsPopup() const { return settingsDialog_.get(); }
    LanguageSelectionDialog* SceneLangSelectionDialog() const { return languageSelectionDialog_.get(); }

    // Its files.
    SceneAssets& files() { return assets_; }
    unsigned AddSceneAsset(const SceneAssetInfo& asset, bool alwaysDisplayed = true);
    void AddSceneSkeletonAsset(const SkeletonAsset& asset);
    void ReplaceSceneAsset(unsigned assetIndex, const SceneAssetInfo& asset);
    SceneAssetInfo& AssetInfo(unsigned assetIndex) { return assets_.AssetInfo(assetIndex); }
    AssetPtr Asset(unsigned assetIndex) const { return assets_.Asset(assetIndex); }
    ImagePtr image(unsigned assetIndex) const { return assets_.image(assetIndex); }
    const std::map<std::string, unsigned>& SoundsMap() const { return soundsMap_; }  // name to number

    // Its sheets. Whoever asks for a picture means to show it: one that a sheet lacks is reported.
    AtlasPtr Atlas(const std::string& atlasId) override;  // or none
    TexturePtr AtlasTexture(const AtlasItemInfo& info);
    TexturePtr AtlasTextureFromName(const std::string& atlasId, const std::string& name);
    std::vector<TexturePtr> AtlasTextures(const std::string& atlasId, const std::string& prefix);
    unsigned AtlasSceneAssetId(const std::string& atlasId) const;
    std::shared_ptr<AtlasInfo> GetAtlasLoader(const std::string& atlasId) const;  // or none
    bool HasAtlasLoader(const std::string& atlasId) const { return atlases_.contains(atlasId); }
    void SetAtlasLoader(const std::string& atlasId, std::shared_ptr<AtlasInfo> atlasInfo);

    // Its animated figures, from `db_animations`; none without that.
    std::shared_ptr<SkeletonSprite> GetSkeletonAnimation(const std::string& id, bool createNew = false);
    SkeletonLoader* GetSkeletonLoader(const std::string& id) const;

    // Its backgrounds.
    ImagePtr GetBackground(const std::string& name) const;  // or none
    void ReorderAssets();  // those marked "front" to the top, those marked "back" to the bottom
    void MarkBackgroundsAsNonTouchable();
    void UpdateBackgroundVisibility();  // day or night

    // A change of language, while the scene is shown and does not listen.
    virtual void LanguageChanged();
    virtual void AddLanguageSceneObjects();  // after it has loaded again

    // Bonus games between levels.
    void CheckAndPlayBonus(Scope& scope, std::function<void()> onComplete);
    void StopBonus();
    bool IsBonusExpected() const;

    // Told by others.
    virtual void SoundStateChanged() {}
    virtual void NextGameControlClicked() {}
    virtual void UIBackButtonClicked() {}

    // Within a sequence.
    virtual Xml XMLTag() const { return {}; }  // with `lazyload`
    SceneSequence* RelatedSceneSequence() const { return relatedSceneSequence_; }
    void SetRelatedSceneSequence(SceneSequence* sequence) { relatedSceneSequence_ = sequence; }

protected:
    /// Reads the element. A subclass runs its base's first, and registers its own files after that.
    virtual void Init();

    /// What `Load` does. A subclass calls its base's and goes on in that callback:
    ///     AdScene::LoadContent([this, onLoadComplete] { race_->Load(loading(), onLoadComplete); });
    virtual void LoadContent(std::function<void()> onLoadComplete);
    virtual void Preload();  // its files, and nothing else

    Scope& loading() { return loading_; }  // one load: begins anew with the next
    Scope& visit() { return visit_; }      // from AddSceneObjects to RemoveSceneObjects
    using Atlases = std::map<std::string, std::shared_ptr<AtlasInfo>>;
    const Atlases& atlases() const { return atlases_; }  // by their ids

    virtual std::string CurrentSceneName() const;  // for analytics: the name of the class
    const Xml& xml() const { return xml_; }

private:
    template <class S, class... Args>
    friend std::unique_ptr<S> CreateScene(Args&&... args);

    void ReadSheets();
    void ReadSounds();
    void ReadBackgrounds(const Xml& backgrounds);
    void AddBackgroundImages(const Xml& background, const AssetDimensions& dim);
    unsigned AddBackgroundImage(const std::string& file, const AssetDimensions& dim);
    void ReadBackgroundSound(const Xml& sound);
    void ReportGap(const std::string& atlasId, const std::string& picture);
    void AddSceneNonControlObjects();
    void PlayRandomBackgroundSound();
    void ReportSceneCompletionStatus();

    const unsigned sceneId_;
    const Xml xml_;
    GameBase& game_;
    GameInfo& gameInfo_;
    unsigned attributes_;
    const unsigned virtualSceneId_;
    std::string name_;

    SceneAssets assets_;
    std::unique_ptr<SceneLoadingPage> loadingPage_;
    std::vector<unsigned> alwaysDisplayed_;
    Atlases atlases_;
    std::map<std::string, unsigned> soundsMap_;

    struct Backgrounds {
        std::vector<unsigned> regular, lightOn, lightOff, front, back;
        std::map<std::string, unsigned> named;
    };
    Backgrounds backgrounds_;
    std::unique_ptr<AtlasBackgroundImages> backgroundAtlas_;
    std::unique_ptr<SkeletonGroupLoader> skeletons_;

    struct BackgroundSound {
        std::string group;
        double minFreq = 0, maxFreq = 0;  // seconds
    };
    BackgroundSound backgroundSound_;

    std::unique_ptr<LanguageSelectionDialog> languageSelectionDialog_;
    std::unique_ptr<SettingsDialog> settingsDialog_;
    std::unique_ptr<IconsControls> iconsControls_;
    bool iconsAdded_ = false;
    bool characterFsmEnable_ = false;
    SceneSequence* relatedSceneSequence_ = nullptr;

    bool isActive_ = false;
    unsigned currentLoad_ = 0;
    bool sceneCompletionStatus_ = false;  // its task was done in this visit

    Completion<> loaded_;
    Scope loading_{nullptr}, visit_{nullptr};
};

/// Builds a scene and sets it up.
template <class S, class... Args>
std::unique_ptr<S> CreateScene(Args&&... args) {
    auto scene = std::make_unique<S>(std::forward<Args>(args)...);
    static_cast<Scene&>(*scene).Init();
    return scene;
}

}  // namespace game
