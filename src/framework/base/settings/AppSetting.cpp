/*
 * Holds the user's settings and usage counters in members, backed by a store. The constructor
 * fills in missing keys, reads the store into the members and then writes back what a new start
 * changes. After that the getters answer from the members, while the setters change the member
 * first, then the store, and call a handler last, so that it already sees the new value. The
 * AppLanguages must outlive this object, which keeps a pointer into its list.
 */
#include "framework/base/settings/AppSetting.h"

namespace game {

namespace {

constexpr double DEFAULT_VOLUME = 0.6;

// A value that is no number or lies outside 0 to 1 is replaced, a small one only raised: 1.5 gives
// 0.6, but 0.02 and 0 give 0.05.
double Volume(const Value& stored) {
    const double volume = stored.toNumber();
    const bool isPossible = stored.isNumber() && volume >= 0 && volume <= 1;
    return isPossible ? std::max(volume, AppSetting::LEAST_VOLUME) : DEFAULT_VOLUME;
}

unsigned Count(const Value& stored) { return static_cast<unsigned>(stored.toWhole()); }

/// "de" of "de-DE" and of "zh_Hant".
std::string LanguagePart(const std::string& locale) { return locale.substr(0, locale.find_first_of("-_")); }

}  // namespace

AppSetting::AppSetting(const AppLanguages& languages)
    : languages_(languages), store_(Loop::current().stores().named("AppSetting")) {
    const auto isAbsent = [this](std::string_view key) { return store_.get(key).missing(); };
    // The language key marks a store that was set up before; the defaults below must not overwrite
    // the user's choices at later starts.
    const bool isFirstRun = isAbsent("language");
    if (isFirstRun) {
        store_.set("language", LanguageOfDevice().language);
        store_.set("isSoundOn", true);
        store_.set("isMusicOn", true);
        store_.set("soundVolumeScale", DEFAULT_VOLUME);
        store_.set("musicVolumeScale", DEFAULT_VOLUME);
        store_.set("isLightModeOn", false);
    }
    // Tested apart from the language, so that a store which has a language but no counters gets
    // them as well.
    if (isFirstRun || isAbsent("gamePlayingCounter")) {
        store_.set("gamePlayingCounter", 0u);
        store_.set("gameInvokationCounter", 0u);
    }
    if (isAbsent("isRateUsClicked")) store_.set("isRateUsClicked", false);
    if (isAbsent("pendingAppInstallaion")) store_.set("pendingAppInstallaion", NONE);

    // The two switches are on at every start, whatever the store says.
    language_ = &languages_.Language(store_.get("language").toText());
    soundVolumeScale_ = Volume(store_.get("soundVolumeScale"));
    musicVolumeScale_ = Volume(store_.get("musicVolumeScale"));
    isLightModeOn_ = store_.get("isLightModeOn").toBool();
    isRateUsClicked_ = store_.get("isRateUsClicked").toBool();
    // No default is written for this key, so a missing one has to read as false.
    wasSpinnerUsed_ = store_.get("wasSpinnerUsed").toBool();
    pendingAppInstallation_ = Count(store_.get("pendingAppInstallaion"));
    lastGamePlayingCounter_ = Count(store_.get("gamePlayingCounter"));
    // The present start is included: a stored 2 becomes 3, which is enough for
    // isRateUsButtonEnabled().
    gameInvokationCounter_ = Count(store_.get("gameInvokationCounter")) + 1;

    store_.set("musicVolumeScale", musicVolumeScale_);
    // The count of the run before was taken into lastGamePlayingCounter_ above; resetting the key
    // any earlier would lose it.
    store_.set("gamePlayingCounter", 0u);
    store_.set("gameInvokationCounter", gameInvokationCounter_);
    store_.flush();
}

// Tries the first preferred language in full, then only its leading part: "de-AT" is looked up as
// "de-at", then as "de". If neither is offered, the system language decides, and Language() falls
// back by itself when that is unknown, too.
const LanguageInfo& AppSetting::LanguageOfDevice() const {
    const Device& device = Loop::current().device();
    if (!device.languages.empty()) {
        const std::string preferred = lowerCase(device.languages.front());
        for (const std::string& code : {preferred, LanguagePart(preferred)}) {
            if (languages_.IsLanguageExist(code)) return languages_.Language(code);
        }
    }
    return languages_.Language(lowerCase(device.systemLanguage));
}

void AppSetting::Write(std::string_view key, const Value& value) {
    store_.set(key, value);
    store_.flush();
}

// An unknown code ends up at the fallback of Language(), and the store receives the code of the
// language found, not the one asked for.
const LanguageInfo& AppSetting::SwitchLanguage(std::string_view code) {
    language_ = code.empty() ? &languages_.NextLanguage(*language_) : &languages_.Language(code);
    Write("language", language_->language);
    if (LanguageChangedHanlder) LanguageChangedHanlder();
    return *language_;
}

bool AppSetting::SwitchSoundState() {
    isSoundOn_ = !isSoundOn_;
    Write("isSoundOn", isSoundOn_);
    return isSoundOn_;
}

bool AppSetting::SwitchMusicState() {
    isMusicOn_ = !isMusicOn_;
    Write("isMusicOn", isMusicOn_);
    return isMusicOn_;
}

bool AppSetting::SwitchLightModeState() {
    isLightModeOn_ = !isLightModeOn_;
    Write("isLightModeOn", isLightModeOn_);
    return isLightModeOn_;
}

// Takes the scale as given; range and least volume are applied when the next start reads it back.
void AppSetting::SetSoundVolumeScale(double scale) {
    soundVolumeScale_ = scale;
    Write("soundVolumeScale", scale);
}

void AppSetting::SetMusicVolumeScale(double scale) {
    musicVolumeScale_ = scale;
    Write("musicVolumeScale", scale);
    if (MusicVolumeChangedHandler) MusicVolumeChangedHandler();
}

void AppSetting::IncPlayingCounter() { Write("gamePlayingCounter", ++gamePlayingCounter_); }

// Either is enough: the third start, or the sixth IncPlayingCounter() of this run, as that counter
// begins at 0 each time.
bool AppSetting::isRateUsButtonEnabled() const {
    return gameInvokationCounter_ >= 3 || gamePlayingCounter_ >= 6;
}

void AppSetting::rateUsButtonClicked() {
    // The exchange returns the old flag, so only the first click writes to the store.
    if (std::exchange(isRateUsClicked_, true)) return;
    Write("isRateUsClicked", true);
}

void AppSetting::MarkSpinnerUsed() {
    if (std::exchange(wasSpinnerUsed_, true)) return;
    Write("wasSpinnerUsed", true);
}

void AppSetting::SetPendingAppInstallation(unsigned app) {
    pendingAppInstallation_ = app;
    Write("pendingAppInstallaion", app);
}

}  // namespace game
