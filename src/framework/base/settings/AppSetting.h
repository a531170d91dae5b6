#pragma once

#include <functional>
#include <string_view>

#include "framework/Common.h"
#include "framework/base/settings/AppLanguages.h"

namespace game {

/// The settings and a few counters, in the store "AppSetting". Every change is written at once.
class AppSetting {
public:
    explicit AppSetting(const AppLanguages& languages);

    const LanguageInfo& language() const { return *language_; }
    const LanguageInfo& SwitchLanguage(std::string_view code = {});  // without a code: the next one
    std::function<void()> LanguageChangedHanlder;                    // after every switch

    bool isSoundOn() const { return isSoundOn_; }  // on at every start
    bool isMusicOn() const { return isMusicOn_; }
    bool isLightModeOn() const { return isLightModeOn_; }
    bool SwitchSoundState();  // give the new state
    bool SwitchMusicState();
    bool SwitchLightModeState();

    static constexpr double LEAST_VOLUME = 0.05;  // less looks like none on a slider, and is none
    double SoundVolumeScale() const { return soundVolumeScale_; }
    double MusicVolumeScale() const { return musicVolumeScale_; }
    void SetSoundVolumeScale(double scale);
    void SetMusicVolumeScale(double scale);
    std::function<void()> MusicVolumeChangedHandler;

    unsigned gameInvokationCounter() const { return gameInvokationCounter_; }  // starts, with this one
    unsigned lastGamePlayingCounter() const { return lastGamePlayingCounter_; }
    void IncPlayingCounter();

    bool isAdsEnabled() const { return true; }
    bool isVideosEnabled() const { return true; }

    bool isRateUsButtonEnabled() const;
    bool isRateUsClicked() const { return isRateUsClicked_; }
    void rateUsButtonClicked();
    bool WasSpinnerUsed() const { return wasSpinnerUsed_; }
    void MarkSpinnerUsed();

    void SetPendingAppInstallation(unsigned app);
    void ClearPendingAppInstallation() { SetPendingAppInstallation(NONE); }
    bool isPendingAppInstallationValid() const { return pendingAppInstallation_ != NONE; }
    unsigned pendingAppInstallation() const { return pendingAppInstallation_; }

    Store& appSettingObject() const { return store_; }  // others keep keys of their own in it

private:
    const LanguageInfo& LanguageOfDevice() const;
    void Write(std::string_view key, const Value& value);

    const AppLanguages& languages_;
    Store& store_;
    const LanguageInfo* language_;
    bool isSoundOn_ = true, isMusicOn_ = true, isLightModeOn_ = false;
    double soundVolumeScale_, musicVolumeScale_;
    unsigned gameInvokationCounter_, gamePlayingCounter_ = 0, lastGamePlayingCounter_;
    bool isRateUsClicked_, wasSpinnerUsed_;
    unsigned pendingAppInstallation_;
};

}  // namespace game
