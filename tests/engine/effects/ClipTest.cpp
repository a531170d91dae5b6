#include "engine/effects/Clip.h"

#include <gtest/gtest.h>

#include <string>

using namespace engine;

namespace {

struct ClipTest : testing::Test {
    Clock clock;
    Scope scope{nullptr};
    std::string told;

    static std::vector<TexturePtr> frames(int count) {
        std::vector<TexturePtr> made;
        for (int i = 0; i < count; ++i) made.push_back(Texture::from(std::make_shared<Bitmap>(8, 8)));
        return made;
    }
    /// One that writes down its frames' numbers, "!" for the last frame and "." at the end of a pass.
    ClipPtr clip(int count, double rate) {
        auto made = std::make_shared<Clip>(frames(count), rate);
        for (int i = 0; i < count; ++i) made->onFrame(i, scope, [this, i] { told += std::to_string(i); });
        made->lastFrameShown.listen(scope, [this] { told += "!"; });
        made->passed.listen(scope, [this] { told += "."; });
        clock.add(scope, *made);
        return made;
    }
    std::string steps(int count, double seconds) {
        told = "";
        for (int i = 0; i < count; ++i) clock.advance(seconds);
        return told;
    }
};

TEST_F(ClipTest, TellsTheLastFrameAndTheEndOfEachPass) {
    auto clip = std::make_shared<Clip>(frames(11), 2);
    std::string times;
    clip->lastFrameShown.listen(scope,
                                [&] { times += "shown " + std::to_string(clock.time()).substr(0, 4) + " "; });
    clip->passed.listen(scope, [&] { times += "over " + std::to_string(clock.time()).substr(0, 4) + " "; });
    clock.add(scope, *clip);
    steps(110, 0.1);
    EXPECT_EQ(times, "shown 5.00 over 5.50 shown 10.5 over 11.0 ");
    EXPECT_EQ(clip->currentFrame(), 0);
}

TEST_F(ClipTest, CallsEachFrameInTurnHoweverLongTheStep) {
    const ClipPtr looping = clip(3, 10);
    EXPECT_EQ(steps(1, 0.05), "0");  // as play begins
    EXPECT_EQ(steps(1, 0.05), "1");
    EXPECT_EQ(steps(1, 0.45), "2!.012!");
    EXPECT_EQ(looping->texture(), looping->frameTexture(2));
    looping->setLoop(false);  // it still plays to its end, and stays there
    EXPECT_EQ(steps(3, 1), ".");
    EXPECT_TRUE(looping->playing() && looping->complete() && looping->currentFrame() == 2);
}

TEST_F(ClipTest, StandsStopsAndJumps) {
    const ClipPtr one = clip(4, 1);
    steps(1, 1.5);
    one->pause();
    EXPECT_EQ(steps(5, 1), "");
    EXPECT_EQ(one->currentFrame(), 1);
    one->play();
    EXPECT_EQ(steps(1, 0.5), "2");
    one->stop();
    EXPECT_EQ(one->currentFrame(), 0);
    EXPECT_EQ(steps(1, 1), "");
    one->play();
    EXPECT_EQ(steps(1, 0.5), "0");
    one->leaveClock();
    one->setCurrentFrame(99);  // also off the clock
    EXPECT_EQ(one->texture(), one->frameTexture(3));
    clock.add(scope, *one);
    EXPECT_EQ(steps(1, 0.5), "3!");

    const TexturePtr second = one->frameTexture(1), third = one->frameTexture(2);
    one->setFrames({second, third});
    EXPECT_EQ(one->texture(), second) << "from the first one on";
    EXPECT_EQ(one->totalTime(), 2);
    one->setFrameTexture(0, third);
    EXPECT_EQ(one->texture(), third);
}

TEST_F(ClipTest, FramesMayLastDifferently) {
    const ClipPtr one = clip(3, 0.5);
    one->setFrameDuration(1, 0.5);
    EXPECT_NEAR(one->totalTime(), 4.5, 1e-9);
    EXPECT_EQ(steps(1, 2), "01");
    EXPECT_EQ(steps(1, 0.5), "2!");
    one->setFramesPerSecond(10);
    EXPECT_EQ(steps(1, 0.1), ".0");
    for (int i = 0; i < 3; ++i) one->setFrameDuration(i, 0);
    EXPECT_EQ(steps(1, 1), "12!.0");  // no time at all: one pass a step
}

TEST_F(ClipTest, ItsListenersHaveTheLastWord) {
    ClipPtr one = clip(3, 1);
    one->onFrame(1, scope, [&] { one->setCurrentFrame(0); });
    EXPECT_EQ(steps(1, 9), "01");
    EXPECT_EQ(one->currentFrame(), 0);
    one->onFrame(0, scope, [&] { one->dispose(); });
    EXPECT_EQ(steps(2, 9), "0");

    one = clip(1, 1);
    std::weak_ptr<Clip> life = one;
    one->passed.listen(scope, [&] { one = nullptr; });
    one->passed.listen(scope, [this](Clip& clip) { told += std::to_string(clip.currentFrame()); });
    EXPECT_EQ(steps(2, 1), "0!.0");
    EXPECT_TRUE(life.expired());
}

TEST_F(ClipTest, NeedsFramesAndARate) {
    EXPECT_THROW(Clip({}, 1), Error);
    EXPECT_THROW(Clip(frames(1), 0), Error);
}

}  // namespace
