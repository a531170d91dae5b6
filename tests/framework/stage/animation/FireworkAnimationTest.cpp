/*
 * Checks a show of three bursting clips with sound: its timing, its ways of stopping, and the
 * count of users that keeps its pictures loaded. Pictures have to be loaded before a show can
 * start, and each load is paired with an unload. The tests move time in small steps and look at
 * two things, the clips on a layer and the sounds that are playing. The last test is about
 * creation, where the newest object becomes the shared one.
 */
#include "framework/stage/animation/FireworkAnimation.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

constexpr unsigned PRAISE = 1;  // half a second long

// Members are built in the order they stand, so the app exists before the firework is created and
// outlives it.
class FireworkAnimationTest : public testing::Test {
protected:
    /// Its colours have 3, 4 and 6 pictures.
    static Xml element() {
        return Xml::parse(R"(
            <firework_animation spriteshet_path="race" persistent_bitmap="true">
                <fireworks_sound file="audio/long.mp3" volume="1"/>
                <firwork_prefixes prefix_1="coin_anim_" prefix_2="car_" prefix_3="exp_"/>
            </firework_animation>)");
    }
    void SetUp() override {
        app_.info->soundMngr().LoadGlobalSounds(app_.scope);
        app_.loop.stage().addChild(layer_);
    }
    void load() {
        bool isLoaded = false;
        fireworks_->Load(app_.scope, [&isLoaded] { isLoaded = true; });
        ASSERT_TRUE(app_.waitFor([&isLoaded] { return isLoaded; }));
    }
    // A cast to a reference throws for any other kind of child, so a wrong object ends the test
    // instead of being read as a clip.
    Clip& clip(int place) { return dynamic_cast<Clip&>(*layer_->childAt(place)); }
    std::vector<double> volumes() {
        std::vector<double> found;
        for (const auto& [path, channel] : app_.loop.sounds().playing()) found.push_back(channel->volume());
        return found;
    }

    support::TestApp app_;
    std::shared_ptr<FireworkAnimation> fireworks_ = FireworkAnimation::Create(element());
    ContainerPtr layer_ = std::make_shared<Container>();
};

TEST_F(FireworkAnimationTest, ThreeColoursBurstInTurn) {
    load();
    // A fixed dice makes the shuffle and the places predictable.
    double dice = 0;
    app_.loop.dice = [&dice] { return dice; };
    fireworks_->StartFireworks(layer_, PRAISE, 0.5);
    // The first burst is put off by 0.5 seconds. The checks come at 0.4, 0.9, 1.4 and 1.9 and find
    // 0, 1, 2 and 3 clips. The firework's own sound runs from the start; the praise is over by the
    // third check.
    for (const int shown : {0, 1, 2, 3}) {
        app_.run(0.4);
        EXPECT_EQ(layer_->childCount(), shown);
        EXPECT_EQ(volumes().size(), shown == 1 ? 2u : 1u) << "the praise comes with the first one";
        app_.run(0.1);
    }
    const int tops[] = {300, 100, 500}, frames[] = {4, 6, 3};  // as the dice shuffled them
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(clip(i).bounds(), (Rect{0, double(tops[i]), 400, 400}));
        EXPECT_EQ(clip(i).frameCount(), frames[i]);
        EXPECT_FALSE(clip(i).touchable);
    }
    // A clip takes a new place after each pass, so with the dice changed all three have moved from
    // x 0 to x 184.
    dice = 0.5;
    app_.run(0.6);  // a pass of the longest lasts half a second
    for (int i = 0; i < 3; ++i) EXPECT_EQ(clip(i).x(), 184);
}

TEST_F(FireworkAnimationTest, NothingComesAfterAStop) {
    const struct {
        const char* what;
        double after;  // seconds since the start
        std::function<void()> stop;
        // Seconds that a soft stop takes; zero means that clips and sounds have to be gone at
        // once.
        double fading;
    } cases[] = {
        {"before the pictures are ready", 0, [this] { fireworks_->StopAnimation(); }, 0},
        {"before the first burst", 0.3, [this] { fireworks_->StopAnimation(); }, 0},
        {"between them", 0.8, [this] { fireworks_->StopAnimation(); }, 0},
        {"unloaded at once", 0, [this] { fireworks_->Unload(); }, 0},
        {"unloaded", 0.8, [this] { fireworks_->Unload(); }, 0},
        {"softly", 1.2, [this] { fireworks_->StopAnimationSoftly(); }, 1},
        {"softly, then at once", 1.2,
         [this] {
             fireworks_->StopAnimationSoftly();
             fireworks_->StopAnimation();
         },
         0},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        load();
        fireworks_->StartFireworks(layer_, NONE, 0.5);
        app_.run(one.after);
        one.stop();
        if (one.fading > 0) {
            EXPECT_EQ(volumes(), std::vector{0.3}) << "half as loud";
            // Looks 0.1 seconds before the end of the fading and 0.1 after it.
            app_.run(one.fading - 0.1);
            EXPECT_GT(layer_->childCount(), 0);
            app_.run(0.2);
        }
        // Two seconds of silence outlast the time in which all three bursts would have come, so a
        // forgotten timer would show itself.
        for (int i = 0; i < 20; ++i) {
            EXPECT_EQ(layer_->childCount(), 0);
            EXPECT_TRUE(volumes().empty());
            app_.run(0.1);
        }
        // These cases have given up their load already, and an unload without a user throws.
        if (std::string(one.what).starts_with("unloaded")) continue;
        fireworks_->Unload();
    }
}

TEST_F(FireworkAnimationTest, AFadingShowDoesNotEndTheNext) {
    load();
    fireworks_->StartFireworks(layer_);
    app_.run(0.6);
    fireworks_->StopAnimationSoftly();
    // The fading takes a second, so the old show ends half a second into the new one. Its end may
    // take away only what belongs to it, and all three new clips have to be there.
    app_.run(0.5);
    fireworks_->StartFireworks(layer_);
    app_.run(2);
    EXPECT_EQ(layer_->childCount(), 3);
}

TEST_F(FireworkAnimationTest, UsersShareWhatIsLoaded) {
    std::string heard;
    const auto load = [&](const char* who) { fireworks_->Load(app_.scope, [&heard, who] { heard += who; }); };
    EXPECT_THROW(fireworks_->Unload(), Error);
    load("a");
    app_.loop.round();
    fireworks_->Unload();
    // The first user has left before its load was done, so it is never told, while the two that
    // came after it are told together. A user who comes when all is loaded is told within the
    // call.
    load("b");  // while the picture of the first load is on its way
    load("c");
    EXPECT_EQ(heard, "") << "nobody is told before it is there";
    app_.run(0.5);
    EXPECT_EQ(heard, "bc");
    load("d");
    EXPECT_EQ(heard, "bcd");
    load("e");
    EXPECT_THROW(load("f"), Error) << "somebody forgets to unload";

    // Five users are counted here, b, c, d, e and also f, whose load threw. Four unloads leave
    // one.
    for (int users = 5; users > 1; --users) fireworks_->Unload();
    fireworks_->StartFireworks(layer_);
    app_.run(0.1);
    EXPECT_EQ(layer_->childCount(), 1) << "one user is left";
    fireworks_->Unload();
    EXPECT_THROW(fireworks_->Unload(), Error);
    // Starting with nothing loaded is allowed and shows nothing.
    fireworks_->StartFireworks(layer_);
    app_.run(1);
    EXPECT_EQ(layer_->childCount(), 0);
}

TEST_F(FireworkAnimationTest, TheNewestIsTheSharedOne) {
    EXPECT_EQ(FireworkAnimation::Shared(), fireworks_);
    EXPECT_THROW(FireworkAnimation::Create(element()), Error) << "a sheet has one owner";
    for (const char* needed : {"fireworks_sound", "firwork_prefixes"}) {
        const Xml broken = element();
        // The path is changed as well, since the sheet already in use would be refused for that
        // reason and hide the missing element.
        broken.set("spriteshet_path", needed);
        broken.child(needed).remove();
        EXPECT_THROW(FireworkAnimation::Create(broken), Error) << needed;
    }
    const Xml other = element();
    other.set("spriteshet_path", "shapes");  // has none of the pictures
    const auto newest = FireworkAnimation::Create(other);
    EXPECT_EQ(FireworkAnimation::Shared(), newest);

    newest->Load(app_.scope);
    app_.run(0.5);
    app_.loop.journal().take();
    newest->StartFireworks(layer_);
    app_.run(0.5);
    EXPECT_EQ(layer_->childCount(), 0);
    EXPECT_EQ(app_.loop.journal().take().size(), 1u) << "it is reported";
}

}  // namespace
}  // namespace game
