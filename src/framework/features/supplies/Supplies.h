#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

class ClipGroup;
class LoadingPage;
class ParticleAnimator;
class SharedSounds;
class SkeletonGroupLoader;
class SoundMngr;

/// What the hub has loaded for all, as `game_utils` describes it. The features that the hub is made of know
/// it by this side only.
class Supplies {
public:
    using Done = std::function<void()>;

    Supplies(const Supplies&) = delete;
    Supplies& operator=(const Supplies&) = delete;

    static Supplies* instance() { return instance_; }  // none before the game has built the hub

    // The page that covers everything while something long loads. There is one at most.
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
    void PlayCoinsSound();
    void PlayCoinsDecreaseSound();

    // Sheets, particles, clips and figures; each may be none.
    AtlasLoader* globalSpritesheets(const std::string& id) const;
    ParticleAnimator* globalParticles(const std::string& id) const;
    ClipGroup* Clips() const { return clips_.get(); }
    SkeletonGroupLoader* Animations() const { return figures_.get(); }
    /// The figures, the first time behind the loading page, which the caller removes.
    void LoadAnimations(Scope& scope, Done onLoadComplete);

    // Coins.
    AtlasPtr CoinsAtlas() const {  // none until it has loaded
        return coinsSheet_ ? coinsSheet_->Atlas() : nullptr;
    }
    /// Its hand for a `HintManager`, which shows nothing when there is none: "hand_pointer" points up,
    /// "hand_pointer_side" to the side.
    TexturePtr HandPointer(std::string_view picture = "hand_pointer") const {
        const AtlasPtr coins = CoinsAtlas();
        return coins ? coins->texture(picture) : nullptr;
    }
    unsigned InitialCoinsValue() const { return xml_.child("coins").natural("initial_value"); }
    Xml GetNoVideoXML() const { return xml_.child("no_video"); }

    // The popups that a coin counter opens. False: the app has no such popup; the done callback has come
    // then, `onClose` never does.
    virtual bool HasWatchVideoFeedbackPopup() const = 0;
    virtual bool ShowWatchVideoFeedbackPopup(Scope& scope, const std::string& rewardedEventName,
                                             Done doneCallback, bool playFeedbackSoundOnOpen) = 0;
    virtual bool ShowSpinsAndCoinsShop(Scope& scope, const std::string& view, Done onClose,
                                       const std::string& focusItem = "") = 0;

    /// The first object below `root` (none: the stage) whose `className()` contains the text, depth first.
    static DisplayPtr FindObjectOfType(std::string_view type, const Container* root = nullptr);

protected:
    Supplies(const Xml& gameUtils, SoundMngr& soundMngr);
    ~Supplies();

    const Xml xml_;

    // The hub loads them.
    const std::unique_ptr<SharedSounds> sounds_;
    const std::unique_ptr<LoadingPage> loadingPage_;
    std::map<std::string, std::unique_ptr<AtlasLoader>> sheets_;  // the price lists add theirs
    std::map<std::string, std::unique_ptr<ParticleAnimator>> particles_;
    std::unique_ptr<AtlasLoader> coinsSheet_;  // or none
    std::unique_ptr<ClipGroup> clips_;

private:
    static inline Supplies* instance_ = nullptr;

    SoundMngr& soundMngr_;
    std::unique_ptr<SkeletonGroupLoader> figures_;
    bool areFiguresLoaded_ = false;
};

}  // namespace game
