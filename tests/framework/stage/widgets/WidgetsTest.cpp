#include <gtest/gtest.h>

#include "framework/stage/widgets/ClipGroup.h"
#include "framework/stage/widgets/DotsProgressBar.h"
#include "framework/stage/widgets/FrameWorker.h"
#include "framework/stage/widgets/OnOffImage.h"
#include "framework/stage/widgets/ToggleButtonCounter.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::TestApp;

/// A sheet of white pictures, 10 x 10 each.
AtlasPtr sheetOf(const std::vector<std::string>& names) {
    const Xml list = Xml::make("TextureAtlas");
    for (const std::string& name : names) {
        const Xml entry = list.add("SubTexture");
        entry.set("name", name);
        entry.set("width", "10");
        entry.set("height", "10");
    }
    return std::make_shared<Atlas>(Texture::from(std::make_shared<Bitmap>(10, 10, 0xffffffffu)), list);
}

TEST(ToggleButtonCounter, ShowsWhatIsLeftAndKeepsIt) {
    TestApp app;
    const AtlasPtr sheet = sheetOf({"dot_1", "dot_2", "dot_9_plus"});
    const TexturePtr face = Texture::from(std::make_shared<Bitmap>(80, 40, 0xffffffffu));
    const auto make = [&] { return std::make_shared<ToggleButtonCounter>("spins", face, face, 2, sheet); };
    const auto badge = [](Container& counter) {
        const auto image = std::dynamic_pointer_cast<Image>(counter.childNamed("CounterImage"));
        return image ? image->texture() : nullptr;
    };
    auto counter = make();
    EXPECT_EQ(badge(*counter), sheet->texture("dot_2"));
    EXPECT_EQ(counter->childNamed("CounterImage")->bounds(), (Rect{60, 20, 20, 20}));
    EXPECT_TRUE(counter->DecreaseCounter());
    EXPECT_EQ(badge(*counter), sheet->texture("dot_1"));
    EXPECT_TRUE(counter->DecreaseCounter());
    EXPECT_FALSE(badge(*counter));
    EXPECT_FALSE(counter->DecreaseCounter());
    counter->name = "its_place_in_a_dialog";
    counter->IncreseCounter(12);
    EXPECT_EQ(badge(*counter), sheet->texture("dot_9_plus"));
    EXPECT_EQ(make()->Counter(), 12u);
    counter->ResetCounter();
    EXPECT_EQ(make()->Counter(), 2u);

    EXPECT_FALSE(counter->isSelected());
    counter->SetSelected(true);
    EXPECT_TRUE(counter->isSelected());
}

TEST(ToggleButtonCounter, SaysThatItsCountHasNoPicture) {
    TestApp app;
    std::string error;
    app.loop.crashed.listen(app.scope, [&error](const std::string& told) { error += told; });
    const TexturePtr face = Texture::from(std::make_shared<Bitmap>(80, 80, 0xffffffffu));
    const auto counter = std::make_shared<ToggleButtonCounter>("spins", face, face, 2, sheetOf({"dot_1"}));
    EXPECT_EQ(error, "The sheet of the button spins has no picture dot_2");
    EXPECT_TRUE(counter->DecreaseCounter());
    EXPECT_EQ(counter->children().back()->name, "CounterImage");
}

TEST(DotsProgressBar, FillsAndTellsItOnce) {
    TestApp app;
    DotsProgressBar bar(Xml::parse(R"(<bar width="500" height="50" points="5" border="b" bg="g" dot="d"/>)"));
    int completed = 0;
    bar.completed.listen(app.scope, [&] { ++completed; });
    bar.Increment();  // not shown yet
    bar.AddSceneObjects(app.loop.stage(), sheetOf({"b", "g", "d"}), 3);
    EXPECT_EQ(bar.remainingPoints(), 2u);
    for (int i = 0; i < 4; ++i) bar.Increment();
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(bar.currectPoints(), 5u);
    bar.RemoveSceneObjects();
    EXPECT_EQ(app.loop.stage().childCount(), 0);
    bar.AddSceneObjects(app.loop.stage(), sheetOf({"b", "g", "d"}));
    EXPECT_EQ(bar.currectPoints(), 0u);
}

TEST(FrameWorker, RunsOneTaskAFrame) {
    TestApp app;
    FrameWorker worker;
    std::string ran;
    const auto frames = [&](int count) {
        for (int i = 0; i < count; ++i) {
            app.loop.round();
            ran += ' ';
        }
        return std::exchange(ran, {});
    };
    worker.Start(
        "a", [&] { ran += 'a'; }, 1);
    worker.Start(
        "b", [&] { ran += 'b'; }, 1);
    EXPECT_EQ(frames(4), "a b a b ");
    worker.StopAll();
    worker.Start(
        "c", [&] { ran += 'c', worker.WorkDone(); }, 3);
    EXPECT_EQ(frames(7), "  c     ");
}

TEST(OnOffImage, Blinks) {
    TestApp app;
    const auto image = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(8, 8, 0xffffffffu)));
    OnOffImage blink;
    blink.Start(image, 500);
    app.run(0.6);
    EXPECT_FALSE(image->visible());
    blink.Start(image, 500);  // anew, from a visible image
    EXPECT_TRUE(image->visible());
    app.run(0.6);
    EXPECT_FALSE(image->visible());
    blink.Stop();
    app.run(2);
    EXPECT_FALSE(image->visible());
}

TEST(ClipGroup, HandsOutClipsOfItsSheets) {
    TestApp app;
    ClipGroup group(Xml::parse(R"(
        <movieclip_group spritesheet_id="shapes">
            <movieclip id="spot" textures_prefix="spot_"/>
            <spritesheets><spritesheet id="shapes" path="shapes"/></spritesheets>
        </movieclip_group>)"));
    EXPECT_THROW(group.GetClip("spot"), Error);
    bool isLoaded = false;
    group.Load(app.scope, [&] { isLoaded = true; });
    ASSERT_TRUE(app.waitFor([&] { return isLoaded; }));

    bool isDone = false;
    const ClipPtr clip =
        group.AddClip({.x = 30, .y = 40, .duration = 0.5, .id = "spot"}, app.scope, [&] { isDone = true; });
    EXPECT_EQ(clip->frameCount(), 3);
    app.run(0.2);
    EXPECT_EQ(clip->currentFrame(), 2);
    app.run(0.4);
    EXPECT_TRUE(isDone);
    EXPECT_TRUE(clip->stage());
    EXPECT_FALSE(clip->onClock());

    group.AnimateClipAt(*clip);
    app.run(1);
    EXPECT_FALSE(clip->stage());
    group.Unload();
}

}  // namespace
}  // namespace game
