#include "framework/base/settings/AppSetting.h"

#include <gtest/gtest.h>

#include <cmath>

#include "framework/base/settings/SettingsObject.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

class AppSettingTest : public testing::Test {
protected:
    /// Starts the app anew on the same device.
    AppSetting& start(std::vector<std::string> languages = {"en"}, const std::string& system = "en") {
        app_ = nullptr;
        app_ = std::make_unique<support::TestApp>(
            Device{.languages = std::move(languages), .systemLanguage = system, .storage = folder_.path});
        return app_->info->setting();
    }
    Store& store() { return app_->loop.stores().named("AppSetting"); }

    support::TemporaryFolder folder_;
    std::unique_ptr<support::TestApp> app_;
};

TEST_F(AppSettingTest, TheFirstStartWritesItsDefaults) {
    start({"de-DE"});
    const Dictionary expected = {
        {"language", "de"},         {"isSoundOn", true},
        {"isMusicOn", true},        {"soundVolumeScale", 0.6},
        {"musicVolumeScale", 0.6},  {"isLightModeOn", false},
        {"gamePlayingCounter", 0},  {"gameInvokationCounter", 1},
        {"isRateUsClicked", false}, {"pendingAppInstallaion", 4294967295u},
    };
    EXPECT_EQ(store().values(), expected);
}

TEST_F(AppSettingTest, TheDeviceChoosesTheFirstLanguage) {
    const struct {
        std::vector<std::string> preferred;
        const char *system, *expected;
    } cases[] = {
        {{"de-DE", "en"}, "en", "de"}, {{"en-GB"}, "de", "en"}, {{"en_GB"}, "de", "en_gb"},
        {{"sw"}, "DE", "de"},          {{"sw"}, "sw", "en"},    {{}, "de", "de"},
    };
    for (const auto& [preferred, system, expected] : cases) {
        std::filesystem::remove(folder_.path / "stores.db");
        EXPECT_EQ(start(preferred, system).language().language, expected);
    }
}

TEST_F(AppSettingTest, SettingsOutliveTheRunButTheSwitchesAreOn) {
    AppSetting& first = start();
    EXPECT_FALSE(first.SwitchSoundState());
    EXPECT_TRUE(first.SwitchLightModeState());
    first.SetSoundVolumeScale(0.25);
    first.IncPlayingCounter();
    first.MarkSpinnerUsed();
    first.rateUsButtonClicked();
    first.SetPendingAppInstallation(12);
    EXPECT_EQ(first.SwitchLanguage().language, "de");

    AppSetting& second = start();
    EXPECT_TRUE(second.isSoundOn());
    EXPECT_EQ(store().get("isSoundOn"), false);
    EXPECT_TRUE(second.isLightModeOn() && second.WasSpinnerUsed() && second.isRateUsClicked());
    EXPECT_EQ(second.SoundVolumeScale(), 0.25);
    EXPECT_EQ(second.lastGamePlayingCounter(), 1u);
    EXPECT_EQ(second.pendingAppInstallation(), 12u);
    EXPECT_EQ(second.language().language, "de");
    EXPECT_FALSE(second.isRateUsButtonEnabled());

    AppSetting& third = start();
    EXPECT_EQ(third.gameInvokationCounter(), 3u);
    EXPECT_EQ(third.lastGamePlayingCounter(), 0u);
    EXPECT_TRUE(third.isRateUsButtonEnabled());
}

TEST_F(AppSettingTest, AnOldStoreIsFilledUp) {
    start();
    store().clear();
    store().set("language", "sv");  // no longer offered
    store().flush();
    EXPECT_EQ(start().language().language, "en");
    EXPECT_EQ(store().get("language"), "sv");
    EXPECT_EQ(store().get("musicVolumeScale"), 0.6);
    EXPECT_FALSE(store().has("soundVolumeScale"));
    EXPECT_EQ(app_->info->setting().SoundVolumeScale(), 0.6);
}

TEST_F(AppSettingTest, AVolumeThatCanNotBeCountsAsAbsentAndOneIsAlwaysHeard) {
    const std::pair<Value, double> cases[] = {{-0.1, 0.6},   {1.5, 0.6},           {std::nan(""), 0.6},
                                              {"loud", 0.6}, {Value::list(), 0.6}, {0.02, 0.05}};
    for (const auto& [stored, volume] : cases) {
        start();
        store().set("soundVolumeScale", stored);
        store().set("musicVolumeScale", stored);
        store().flush();
        EXPECT_EQ(start().SoundVolumeScale(), volume);
        EXPECT_EQ(start().MusicVolumeScale(), volume);
    }
}

TEST_F(AppSettingTest, AValueIsSharedByItsName) {
    start();
    SettingsObject first("fish", 3), second("fish", 5);
    EXPECT_EQ(second.value(), 3);
    second.SetValue("cod");
    EXPECT_EQ(first.value(), "cod");
    start();
    EXPECT_EQ(SettingsObject("fish").value(), "cod");
}

TEST_F(AppSettingTest, AnInstallationIsPendingUntilItIsCleared) {
    EXPECT_FALSE(start().isPendingAppInstallationValid());
    start().SetPendingAppInstallation(0);
    EXPECT_TRUE(start().isPendingAppInstallationValid());
    start().ClearPendingAppInstallation();
    EXPECT_FALSE(start().isPendingAppInstallationValid());
}

}  // namespace
}  // namespace game
