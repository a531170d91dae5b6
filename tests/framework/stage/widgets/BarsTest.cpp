#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/widgets/ProgressBar.h"
#include "framework/stage/widgets/TimeProgressBar.h"
#include "framework/stage/widgets/TimeProgressBarVertical.h"
#include "tests/support/Colours.h"
#include "tests/support/ShelfApp.h"

namespace game {
namespace {

constexpr unsigned GROUND = 0x0000ff, FILL = 0x00ff00, WHITE = 0xffffff;

struct BarsTest : testing::Test, support::ShelfApp {
    BarsTest() { stage().addChild(std::make_shared<Quad>(768, 1280, WHITE)); }

    std::shared_ptr<ProgressBar> show(unsigned steps, const ProgressBarStyle& style = {}) {
        const auto bar =
            std::make_shared<ProgressBar>(350, 50, steps, texture("fill"), texture("ground"), nullptr, style);
        bar->ProgressChangeCallback = [this](unsigned count) { told += std::to_string(count) + " "; };
        stage().addChild(bar);
        return bar;
    }
    std::function<void()> note(const std::string& what) {
        return [this, what, start = loop.time().time()] {
            told += what + textFrom(std::round(loop.time().time() - start)) + " ";
        };
    }
    std::string heard() { return std::exchange(told, ""); }

    std::string told;
};

TEST_F(BarsTest, StepsCountOnBeyondAFullBar) {
    const auto bar = show(5);
    const auto step = [&](int by) {
        by > 0 ? bar->Increment(by, [this] { told += "max "; }) : bar->Decrement(-by);
        run(0.35);
        return heard() + textFrom(std::round(bar->fgImage()->width()));
    };
    EXPECT_EQ(step(-1), "0");
    EXPECT_EQ(step(4), "4 280");
    EXPECT_EQ(step(3), "max 7 350");
    EXPECT_EQ(step(-1), "350");
    EXPECT_EQ(step(-2), "4 280");
    EXPECT_EQ(step(1), "5 350");
    EXPECT_EQ(step(-9), "0 0");
    EXPECT_EQ(step(1), "1 70");
    EXPECT_EQ(bar->bounds(), (Rect{0, 0, 350, 50}));
}

TEST_F(BarsTest, AMaskedBarFillsWithinItsGroundFromTheLeftOrTheTop) {
    for (const unsigned alignment : {ProgressBar::HORIZONTAL_ALIGNMENT, ProgressBar::VERTICAL_ALIGNMENT}) {
        const auto bar = show(2, {.maskable = true, .alignment = alignment});
        bar->setPlace(400, 100);
        bar->useTweens = false;
        bar->Increment();
        EXPECT_EQ(heard(), "1 ");
        const BitmapPtr picture = loop.picture();
        EXPECT_TRUE(looksLike(picture, {450, 110}, FILL));
        EXPECT_TRUE(looksLike(picture, {700, 140}, GROUND));
        EXPECT_TRUE(looksLike(picture, {700, 110}, alignment ? FILL : GROUND));
        EXPECT_TRUE(looksLike(picture, {402, 102}, WHITE));  // the round corner
        EXPECT_EQ(bar->bounds(), (Rect{400, 100, 350, 50}));
        bar->dispose();
    }
}

TEST_F(BarsTest, SparklesWhileItMovesThenShowsItsNumbers) {
    const auto sparkle = ParticleAnimator::GenerateParticle("particles/fountain");
    sparkle->LoadParticleSystem();
    run(0.5);
    const auto bar = show(3, {.addPercent = true,
                              .addProgress = true,
                              .numbersAtlas = sheet,
                              .numbersTextureAlias = "s_",
                              .percentTextureName = "percent"});
    bar->particle = sparkle.get();
    bar->Increment();
    run(0.2);
    ASSERT_TRUE(sparkle->ParticleSystem());
    EXPECT_EQ(sparkle->ParticleSystem()->parent(), bar.get());
    run(0.2);
    EXPECT_FALSE(sparkle->ParticleSystem());

    std::vector<TexturePtr> shown, wanted;
    const std::function<void(const DisplayPtr&)> collect = [&](const DisplayPtr& object) {
        if (const auto image = std::dynamic_pointer_cast<Image>(object))
            return shown.push_back(image->texture());
        for (const DisplayPtr& child : static_cast<Container&>(*object).children()) collect(child);
    };
    collect(bar);
    for (const char* name : {"ground", "fill", "s_3", "s_3", "percent", "s_1", "slash", "s_3"}) {
        wanted.push_back(texture(name));
    }
    EXPECT_EQ(shown, wanted);
}

TEST_F(BarsTest, AnUprightCountdownTellsItsStarsPulsesOnceAndGoesOnWithMoreTime) {
    SoundMngr& sounds = info->soundMngr();
    const unsigned hurry = sounds.AddSound("audio/short.mp3", 77);
    sounds.LoadSounds(scope, 77);
    run(0.5);
    const auto bar = std::make_shared<TimeProgressBarVertical>(sheet, loop.clock(), 90, 0, 3, &sounds, hurry);
    const DisplayPtr clock = bar->childNamed("clock");
    bar->Start(stage(), note("end "), note("star "));
    run(62.9);
    EXPECT_EQ(heard(), "star 9 star 30 star 51 ");
    EXPECT_FALSE(loop.clock().hasTweens(*clock));
    run(0.15);
    EXPECT_TRUE(loop.clock().hasTweens(*clock));
    player.command("sounds");
    EXPECT_NE(printed.str().find("short"), std::string::npos);
    run(30);
    EXPECT_EQ(heard(), "end 90 ");
    EXPECT_FALSE(bar->HasStarted());
    EXPECT_NEAR(clock->scale(), 2.0 / 3, 1e-9);

    bar->AddTime(20);
    run(2);
    EXPECT_FALSE(loop.clock().hasTweens(*clock));
    run(20);
    EXPECT_EQ(heard(), "end 113 ");
}

TEST_F(BarsTest, ACountdownStandsWhileItIsOffTheStage) {
    const auto bar = std::make_shared<TimeProgressBar>(sheet, loop.clock(), 10, 0);
    const auto layer = std::make_shared<Container>();
    bar->Start(*layer, note("end "));
    run(3);
    stage().addChild(layer);
    run(5);
    layer->removeFromParent();
    run(20);
    EXPECT_TRUE(bar->HasStarted());
    EXPECT_EQ(heard(), "");
    stage().addChild(layer);
    run(5.1);
    EXPECT_EQ(heard(), "end 33 ");
    EXPECT_FALSE(bar->HasStarted());
}

TEST_F(BarsTest, ACountdownWithoutAClockOnItStillShowsTheTime) {
    const Xml list = Xml::parse(R"(<sheet><part name="progress_bar_bg" width="300" height="30"/>
                                          <part name="progress_bar" width="300" height="30"/></sheet>)");
    testing::internal::CaptureStderr();
    const auto bar =
        std::make_shared<TimeProgressBar>(std::make_shared<Atlas>(sheet->sheet(), list), loop.clock(), 10, 0);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("has no picture clock"), std::string::npos);
    bar->Start(stage(), note("end "));
    run(5);
    EXPECT_EQ(bar->bounds().height, 30);
    run(5.1);
    EXPECT_EQ(heard(), "end 10 ");
}

TEST_F(BarsTest, StarsCanBeStoppedAndNeedNoListener) {
    const auto mute = std::make_shared<TimeProgressBarVertical>(sheet, loop.clock(), 10, 0);
    const auto stopped = std::make_shared<TimeProgressBarVertical>(sheet, loop.clock(), 10, 0);
    mute->Start(stage(), note("end "));
    stopped->Start(stage(), nullptr, note("star "));
    run(2);
    stopped->setStarDisable(false);
    run(9);
    EXPECT_EQ(heard(), "star 1 end 10 ");
}

TEST_F(BarsTest, ALyingCountdownShowsTheTimeUsedPausesAndTakesWholeSeconds) {
    const auto bar = std::make_shared<TimeProgressBar>(sheet, loop.clock(), 90, 100);
    const auto at = [&](double share) { return bar->toGlobal({500 * share, 15}); };
    bar->Start(
        stage(), [this](bool failed, bool noLives) { told += failed && !noLives ? "late" : "?"; }, 10);
    run(5);
    EXPECT_TRUE(looksLike(loop.picture(), at(0.2), FILL));
    EXPECT_TRUE(looksLike(loop.picture(), at(0.7), GROUND));

    bar->Pause();
    bar->Pause();
    EXPECT_FALSE(bar->HasStarted());
    run(3);
    for (const double left : {8, 10, 13}) {
        bar->AddTime(2.5);
        run(0.1);
        EXPECT_NEAR(bar->GetRemainingTime(), left, 0.3);
    }
    EXPECT_TRUE(looksLike(loop.picture(), at(0.987), GROUND));  // more time than it began with
    run(13);
    EXPECT_EQ(heard(), "late");
}

}  // namespace
}  // namespace game
