#include "framework/base/sound/SoundMngr.h"

#include <gtest/gtest.h>

#include "framework/base/sound/SoundsGroupPlayer.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

// The app's sounds, each half a second long.
constexpr unsigned PRAISE = 1, FAIL_1 = 2, FAIL_2 = 3, CLICK = 5;  // 4 is the music

class SoundMngrTest : public testing::Test {
protected:
    void SetUp() override {
        sounds().LoadGlobalSounds(app_.scope);
        sounds().LoadGlobalSoundsGroup(app_.scope, "activity_fail_sounds");
        ASSERT_TRUE(app_.waitFor([this] { return sounds().isCriticalSoundsReady(); }));
        app_.run(0.2);
    }
    SoundMngr& sounds() { return app_.info->soundMngr(); }
    auto write(std::string what) {
        return [this, what] { heard_ += what + " "; };
    }
    std::string heard() { return std::exchange(heard_, ""); }
    /// What sounds now, by the names of the files.
    std::string playing() {
        std::string names;
        for (const auto& [path, channel] : app_.loop.sounds().playing()) {
            names += std::filesystem::path(path).stem().string() + " ";
        }
        return names;
    }

    support::TestApp app_;
    std::string heard_;
};

TEST_F(SoundMngrTest, TheOrderOfTheFileGivesTheNumbers) {
    const char* files[] = {"praise ", "fail_1 ", "fail_2 ", "music ", "click "};
    for (unsigned index = PRAISE; index <= CLICK; ++index) {
        const ChannelPtr channel = sounds().PlaySound(index);
        EXPECT_EQ(playing(), files[index - 1]);
        channel->stop();
    }
    EXPECT_EQ(sounds().NewVirtalSceneId(), 50001u);
    EXPECT_DOUBLE_EQ(sounds().PlaySound(PRAISE)->volume(), 0.8 * 0.6);
    EXPECT_EQ(sounds().GetVolume(sounds().AddXmlSound(Xml::parse("<sound file='audio/click.mp3'/>"), 9)), 0);
}

TEST_F(SoundMngrTest, WhenACallbackComes) {
    const unsigned unloaded = sounds().AddSound("audio/click.mp3", sounds().NewVirtalSceneId());
    const struct {
        const char* what;
        bool isSoundOn;
        unsigned index;
        bool stopped;
        const char *atOnce, *later;
    } cases[] = {
        {"plays to its end", true, CLICK, false, "", "done "},
        {"stopped", true, CLICK, true, "", ""},
        {"switch off", false, CLICK, false, "done ", ""},
        {"not loaded", true, unloaded, false, "done ", ""},
        {"no sound", true, 0, false, "", ""},
        {"unknown number", true, NONE, false, "", ""},
    };
    for (const auto& one : cases) {
        if (app_.info->setting().isSoundOn() != one.isSoundOn) app_.info->setting().SwitchSoundState();
        const ChannelPtr channel = sounds().PlaySound(app_.scope, one.index, write("done"));
        EXPECT_EQ(heard(), one.atOnce) << one.what;
        if (one.stopped) channel->stop();
        app_.run(1);
        EXPECT_EQ(heard(), one.later) << one.what;
    }
}

TEST_F(SoundMngrTest, PraiseIsOneOfItsGroup) {
    EXPECT_TRUE(sounds().isFeedbackSoundAvailable());
    sounds().PlayFeedbackSound(app_.scope, write("done"));
    EXPECT_EQ(playing(), "praise ");
    sounds().StopFeedbackSound();
    EXPECT_EQ(playing(), "");
    EXPECT_FALSE(sounds().PlayFeedbackSound(app_.scope, write("none"), 5));
    EXPECT_EQ(heard(), "none ");
    EXPECT_FALSE(sounds().PlayCorrectSound()) << "the app has none";
}

TEST_F(SoundMngrTest, ASoundSceneIsLoadedAndUnloadedTogether) {
    const unsigned scene = sounds().NewVirtalSceneId();
    const unsigned first = sounds().AddSound("audio/fail_1.mp3", scene);
    const unsigned again = sounds().AddSound("audio/fail_1.mp3", scene);
    const unsigned other = sounds().AddSound("audio/fail_2.mp3", scene);
    sounds().LoadSounds(app_.scope, scene, write("loaded"));
    EXPECT_THROW(sounds().LoadSounds(app_.scope, scene), Error);
    app_.run(0.3);
    EXPECT_TRUE(sounds().GetSound(other));
    sounds().LoadSounds(app_.scope, scene, write("ready"));
    EXPECT_EQ(heard(), "ready ") << "the later callback took the place of the first";

    sounds().UnloadSounds(scene);
    EXPECT_TRUE(sounds().GetSound(first) && sounds().GetSound(again)) << "shared: stays";
    EXPECT_FALSE(sounds().GetSound(other));
    EXPECT_THROW(sounds().UnloadSounds(SoundMngr::GLOBAL_SCENE_ID), Error);

    sounds().LoadSounds(app_.scope, scene, write("never"));
    sounds().UnloadSounds(scene);
    app_.run(0.3);
    EXPECT_EQ(heard(), "");
    sounds().LoadGlobalSoundsGroup(app_.scope, "no such group", write("done"));
    EXPECT_EQ(heard(), "done ");
}

TEST_F(SoundMngrTest, WhatIsLoadedStaysWhenTheLanguageChanges) {
    sounds().ResetLoadIndication();
    EXPECT_TRUE(sounds().GetSound(CLICK));
    sounds().LoadGlobalSounds(app_.scope, write("loaded"));
    EXPECT_EQ(heard(), "loaded ") << "and is only counted";
}

TEST(SoundLanguages, AnotherLanguageLoadsItsSounds) {
    namespace fs = std::filesystem;
    const support::TemporaryFolder folder;
    fs::copy(support::TestApp::folder(), folder.path, fs::copy_options::recursive);
    for (const char* language : {"en", "de"})
        fs::copy(folder.path / "assets/global/audio/short.mp3",
                 folder.path / "assets" / language / "hello.mp3");
    support::TestApp app({.application = folder.path});
    SoundMngr& sounds = app.info->soundMngr();
    const unsigned scene = sounds.NewVirtalSceneId(), hello = sounds.AddSound("hello.mp3", scene);
    sounds.LoadGlobalSounds(app.scope);
    for (const std::string language : {"de", "en"}) {
        app.info->setting().SwitchLanguage(language);
        sounds.LoadSounds(app.scope, scene, [&sounds, hello] { sounds.PlaySound(hello); });
        ASSERT_TRUE(app.waitFor([&app] { return !app.loop.sounds().playing().empty(); }));
        const auto [path, channel] = app.loop.sounds().playing().front();
        EXPECT_EQ(fs::path(path).parent_path().filename(), language);
        const ChannelPtr praise = sounds.PlayFeedbackSound();
        const double underWords = praise->volume();
        channel->stop();
        app.loop.round();
        EXPECT_GT(praise->volume(), 3 * underWords) << "which are cut";

        const ChannelPtr again = sounds.PlaySound(hello), muted = sounds.PlayFeedbackSound();
        sounds.MuteFeedbackSound();
        again->stop();
        app.loop.round();
        EXPECT_EQ(muted->volume(), 0);
        for (const ChannelPtr& each : {praise, muted}) each->stop();
        sounds.UnloadSounds(scene);
    }
}

TEST_F(SoundMngrTest, AListEndsWithItsScope) {
    SoundsGroupPlayer player(sounds());
    for (const double seconds : {0.2, 0.7}) {  // in its first sound, and in the pause after it
        Scope run{nullptr};
        player.Play(run, {FAIL_1, CLICK}, 0.5, write("done"));
        app_.run(seconds);
        run.end();
        player.Resume();
        app_.run(1.2 - seconds);
        EXPECT_EQ(playing() + heard(), "") << seconds;
    }
    Scope run{nullptr};
    player.Play(run, {FAIL_1, CLICK});
    app_.run(0.3);
    run.end();
    player.Play(run, {FAIL_2}, 0, write("next"));
    app_.run(0.35);
    EXPECT_EQ(playing() + heard(), "fail_2 ");
    app_.run(0.3);
    EXPECT_EQ(heard(), "next ");
}

TEST_F(SoundMngrTest, SequencesWaitBeforeEachSound) {
    sounds().PlaySounds(app_.scope, {FAIL_1, FAIL_2}, write("done"), {0.5, 1});
    app_.run(0.4);
    EXPECT_EQ(playing(), "");
    app_.run(0.2);
    EXPECT_EQ(playing(), "fail_1 ");
    EXPECT_TRUE(sounds().SoundsPlayerChannel());
    app_.run(1);
    EXPECT_EQ(playing(), "");
    app_.run(0.6);
    EXPECT_EQ(playing(), "fail_2 ");
    app_.run(0.6);
    EXPECT_EQ(heard(), "done ");
}

TEST_F(SoundMngrTest, ASequenceEndsTheOneWithItsKey) {
    sounds().PlaySounds(app_.scope, {FAIL_1, FAIL_1}, write("first"), {}, "voice");
    app_.run(0.1);
    sounds().PlaySounds(app_.scope, {FAIL_2}, write("second"), {}, "voice");
    app_.run(0.1);
    EXPECT_EQ(playing(), "fail_2 ");
    app_.run(2);
    EXPECT_EQ(heard(), "second ");
}

TEST_F(SoundMngrTest, APlayerSkipsWhatItCantPlay) {
    SoundsGroupPlayer player(sounds());
    player.Play(app_.scope, {FAIL_1, 0, CLICK}, 0.5, write("done"));
    EXPECT_THROW(player.Play(app_.scope, {CLICK}), Error);
    EXPECT_EQ(playing(), "fail_1 ");
    app_.run(0.8);
    EXPECT_EQ(playing(), "") << "the pause";
    app_.run(0.4);
    EXPECT_EQ(playing(), "click ");
    app_.run(0.6);
    EXPECT_EQ(heard(), "done ");

    player.Play(app_.scope, {FAIL_1, CLICK}, 0.5, write("stopped"));
    app_.run(0.8);
    player.Stop();
    app_.run(2);
    EXPECT_EQ(playing() + heard(), "");

    player.Play(app_.scope, {FAIL_2}, 0, write("resumed"));
    app_.run(0.2);
    app_.loop.leave();
    app_.loop.comeBack();
    player.Resume();
    app_.run(0.2);
    EXPECT_EQ(playing(), "fail_2 ") << "goes on where it was";
    app_.run(0.2);
    EXPECT_EQ(playing() + heard(), "resumed ");
}

TEST_F(SoundMngrTest, AFolderNumbersItsFiles) {
    SoundsFolder fails(
        9, Xml::parse("<a folder='audio' prefix='fail_' num_sounds='2' start_index='1' volume='1'/>"),
        sounds());
    sounds().LoadSounds(app_.scope, 9);
    app_.run(0.3);
    EXPECT_EQ(fails.numSounds(), 2u);
    EXPECT_TRUE(fails.PlaySound(1));
    EXPECT_EQ(playing(), "fail_2 ");
    EXPECT_FALSE(fails.PlaySound(2));
    EXPECT_TRUE(fails.PlayRandomSound());
    EXPECT_THROW(SoundsFolder(9, Xml::parse("<a folder='audio'/>"), sounds()), Error);
}

TEST(GlobalSounds, ABrokenClickHoldsUpNobody) {
    support::TestApp app({}, [](const Xml& data) {
        data.child("global_sounds").child("icon_click").set("file", "audio/gone.mp3");
    });
    SoundMngr& sounds = app.info->soundMngr();
    EXPECT_FALSE(sounds.isCriticalSoundsReady());
    sounds.LoadGlobalSounds(app.scope);
    EXPECT_TRUE(app.waitFor([&] { return sounds.isCriticalSoundsReady(); }));
    EXPECT_FALSE(sounds.PlayClickSound());
}

TEST(GlobalSounds, OnlyAStartUpGroupComesWithThem) {
    for (const std::string atStart : {"true", "false"}) {
        support::TestApp app({}, [&](const Xml& data) {
            const Xml groups = data.child("global_sounds").child("shared_global_sounds");
            groups.child("sounds_group").set("is_startup_group", atStart);
        });
        SoundMngr& sounds = app.info->soundMngr();
        bool isLoaded = false;
        sounds.LoadGlobalSounds(app.scope, [&] { isLoaded = true; });
        ASSERT_TRUE(app.waitFor([&] { return isLoaded; }));
        const ChannelPtr played = sounds.GlobalSoundsGroup("activity_fail_sounds")->PlayRandomSound();
        EXPECT_EQ(played != nullptr, atStart == "true");
    }
}

TEST(GlobalSounds, WhatIsWrongInTheFileStopsTheStart) {
    const struct {
        const char* what;
        support::TestApp::Change change;
    } cases[] = {
        {"an unknown element", [](const Xml& data) { data.child("global_sounds").add("bang"); }},
        {"no music", [](const Xml& data) { data.child("global_sounds").child("background_music").remove(); }},
        {"no click", [](const Xml& data) { data.child("global_sounds").child("icon_click").remove(); }},
    };
    for (const auto& one : cases) EXPECT_THROW(support::TestApp({}, one.change), Error) << one.what;
}

}  // namespace
}  // namespace game
