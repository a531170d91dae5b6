#include "framework/base/sound/MusicMngr.h"

#include <gtest/gtest.h>

#include <cmath>

#include "tests/support/TestApp.h"

namespace game {
namespace {

constexpr unsigned FAIL_SOUND = 2;

class MusicMngrTest : public testing::Test {
protected:
    void SetUp() override {
        app_.info->soundMngr().LoadGlobalSounds(app_.scope);
        app_.info->soundMngr().LoadGlobalSoundsGroup(app_.scope, "activity_fail_sounds");
        app_.run(0.3);
    }
    MusicMngr& music() { return app_.info->musicMngr(); }
    std::vector<double> volumes() {
        std::vector<double> found;
        for (const auto& [path, channel] : app_.loop.sounds().playing()) {
            found.push_back(std::round(channel->volume() * 1e6) / 1e6);
        }
        return found;
    }
    using Volumes = std::vector<double>;

    support::TestApp app_;
};

TEST_F(MusicMngrTest, PlaysOnceAtItsVolume) {
    music().Play();
    music().Play();
    EXPECT_EQ(volumes(), Volumes{0.3});
    app_.run(5);
    EXPECT_EQ(volumes(), Volumes{0.3}) << "without end";
    app_.info->setting().SetMusicVolumeScale(0.2);
    EXPECT_EQ(volumes(), Volumes{0.1});
    music().UpdateMusicState(false);
    EXPECT_EQ(volumes(), Volumes{});
    EXPECT_EQ(music().CurrentVolume(), 0);
}

TEST_F(MusicMngrTest, SilentMusicKeepsItsVolume) {
    app_.info->setting().SetMusicVolumeScale(1);  // the slider moves while the music is off
    music().Play();
    EXPECT_EQ(volumes(), Volumes{0.5});
    music().Stop();
    music().ChangeVolume(0.2);
    music().Play();
    EXPECT_EQ(volumes(), Volumes{0.2});
}

TEST_F(MusicMngrTest, MusicOnTopQuietensTheRest) {
    music().Play();
    music().PushMusic(FAIL_SOUND, true);
    EXPECT_EQ(volumes(), (Volumes{0.135, 0.6}));
    music().PopMusic(true, 1);
    EXPECT_THROW(music().PopMusic(true, 1), Error);
    app_.run(0.5);
    EXPECT_NEAR(volumes().back(), 0.3, 0.02);
    app_.run(0.6);
    EXPECT_EQ(volumes(), Volumes{0.3});

    music().PushMusic(FAIL_SOUND, true);
    music().PopMusic(true, 1);
    music().Stop();
    EXPECT_EQ(volumes(), Volumes{});
    music().Play();
    EXPECT_EQ(volumes(), Volumes{0.3}) << "the fading one is gone";
    music().PopMusic(true);
    EXPECT_EQ(volumes(), Volumes{0.3}) << "the last one stays";
}

TEST_F(MusicMngrTest, PlaysAgainAfterAllSoundsWereCut) {
    music().Play();
    app_.loop.leave();
    app_.loop.comeBack();
    app_.run(0.1);
    music().Play();
    EXPECT_EQ(volumes(), Volumes{0.3});
}

TEST(MusicUnderWords, IsQuieterUntilTheyEndOrAreCut) {
    namespace fs = std::filesystem;
    const support::TemporaryFolder folder;
    fs::copy(support::TestApp::folder(), folder.path, fs::copy_options::recursive);
    fs::create_directory(folder.path / "assets/en/audio");
    fs::rename(folder.path / "assets/global/audio/praise.mp3", folder.path / "assets/en/audio/praise.mp3");
    support::TestApp app({.application = folder.path});
    SoundMngr& sounds = app.info->soundMngr();
    sounds.LoadGlobalSounds(app.scope);
    ASSERT_TRUE(app.waitFor([&] { return sounds.isCriticalSoundsReady(); }));
    app.info->musicMngr().Play();
    const ChannelPtr music = app.loop.sounds().playing().front().second;
    sounds.PlayClickSound();
    EXPECT_NEAR(music->volume(), 0.3, 1e-9);
    for (const bool areCut : {true, false}) {
        sounds.PlayFeedbackSound();
        EXPECT_NEAR(music->volume(), 0.09, 1e-9);
        areCut ? sounds.StopFeedbackSound() : app.run(0.6);
        EXPECT_NEAR(music->volume(), 0.3, 1e-9) << areCut;
    }
}

}  // namespace
}  // namespace game
