/*
 * Runs the splash screens of several brands on pictures drawn by the test and measures how long
 * they take. The fixture writes grey PNG files and lists of sheet parts to a temporary folder that
 * serves as the loop's app folder, so each test decides which pictures exist. A splash reports
 * when it is ready, the fixture then starts its animation, and the test counts rounds until it is
 * done. Splashes with absent or broken pictures must get through the same steps quickly and leave
 * the stage empty.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <fstream>

#include "framework/app/splash/Brisel.h"
#include "framework/app/splash/PlomaSplash.h"
#include "framework/app/splash/TambuMain.h"
#include "framework/app/splash/TambuSplash1.h"
#include "framework/app/splash/VelnorTiger.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

/// A screen of 720 x 1280, and an app folder with nothing but pictures for splashes.
struct Splashes : testing::Test {
    // The folder comes first because the loop is built with its path, and the splash comes after
    // the loop so that it is destroyed before the stage it was given.
    support::TemporaryFolder folder;
    engine::Loop loop{{.device = {.stageWidth = 720, .stageHeight = 1280, .application = folder.path}}};
    std::unique_ptr<ISplashScreen> splash;
    int ready = 0;

    void draw(const std::string& file, int width, int height) {
        const auto path = folder.path / "assets/global" / file;
        std::filesystem::create_directories(path.parent_path());
        const Bytes png = Bitmap(width, height, 0xff808080).png();
        // The stream is a temporary and closes with this statement, so the file is complete before
        // a splash reads it.
        std::ofstream(path, std::ios::binary).write(reinterpret_cast<const char*>(png.data()), png.size());
    }
    /// A sheet whose parts are all 100 x 100, but the first, which is as large as the design.
    void drawSheet(const std::string& file, std::initializer_list<const char*> names) {
        // The parts all start at the same corner and overlap, since the tests need their names and
        // sizes and not their looks.
        draw(file + ".png", 768, 1280);
        std::ofstream list(folder.path / "assets/global" / (file + ".xml"));
        list << "<TextureAtlas>";
        for (const char* name : names)
            list << "<SubTexture name='" << name << "' x='0' y='0' width='"
                 << (name == *names.begin() ? 768 : 100) << "' height='"
                 << (name == *names.begin() ? 1280 : 100) << "'/>";
        list << "</TextureAtlas>";
    }
    template <class S>
    void start() {
        // The callback goes through the member, so it must come after the constructor has returned
        // and the pointer is set. An earlier splash is destroyed once the new one has been made.
        splash = std::make_unique<S>(loop.stage(), [this] {
            ++ready;
            splash->StartAnimation();
        });
    }
    void run(double seconds) {
        // Rounded, so that a product a hair below a whole number does not lose a round.
        for (int i = 0; i < std::lround(seconds * 60); ++i) loop.round();
    }
    double secondsUntilDone() {
        double seconds = 0;
        // Gives up after 20 seconds, so a splash that never finishes fails the comparison and does
        // not hang the test.
        for (; seconds < 20 && !splash->IsAnimationDone(); seconds += 1.0 / 60) loop.round();
        return seconds;
    }
};

TEST_F(Splashes, TheLightMovesAlongTheDotsOnce) {
    draw("splash/logo.png", 300, 300);
    draw("splash/dot_blue.png", 25, 25);
    draw("splash/dot_orange.png", 25, 25);
    draw("splash/loading.png", 300, 60);
    draw("splash/category.png", 600, 400);
    TambuMain logo("assets/global/splash/logo.png");
    start<TambuSplash1>();
    // The logo needs a round to appear, and it stands in the layer above the stage, apart from the
    // splash's own three children.
    loop.round();
    EXPECT_EQ(loop.stage().over().childCount(), 1);
    TambuMain::RemoveLogo();
    EXPECT_EQ(loop.stage().over().childCount(), 0);

    EXPECT_NEAR(secondsUntilDone(), 2.2, 0.05);
    ASSERT_EQ(loop.stage().childCount(), 3);
    EXPECT_EQ(ready, 1);
    // 720 / 768, the screen's width over the design's. The category picture is therefore 562.5
    // wide and 375 high, and a third of the 905 left over is above it.
    const double scale = 0.9375;
    const DisplayPtr category = loop.stage().childAt(0);
    EXPECT_NEAR(category->y(), (1280 - 400 * scale) / 3, 1e-6);
    EXPECT_NEAR(category->width(), 600 * scale, 1e-6);
    const auto row = std::dynamic_pointer_cast<Container>(loop.stage().childAt(2));
    // 47.5 in the design times 0.9375. The row as a whole is centred at half of 720.
    EXPECT_NEAR(row->childAt(1)->x() - row->childAt(0)->x(), 44.53125, 1e-6);
    EXPECT_NEAR(row->bounds().centre().x, 360, 1e-6);
    splash->Dispose();
    EXPECT_EQ(loop.stage().childCount(), 0);
}

TEST_F(Splashes, ALogoThatComesTooLateStaysAway) {
    draw("logo.png", 300, 300);
    TambuMain logo("assets/global/logo.png");
    // Removed before any round has run, so a picture that arrives afterwards must not put the logo
    // up.
    TambuMain::RemoveLogo();
    run(0.1);
    EXPECT_EQ(loop.stage().over().childCount(), 0);
}

TEST_F(Splashes, OtherBrandsHaveTheirOwn) {
    drawSheet("velnor_tiger/velnor", {"bg", "open_eyes", "close_eyes", "velnor_1", "velnor_2", "velnor_3",
                                      "velnor_4", "velnor_5", "velnor_6", "velnor_7", "presents"});
    start<VelnorTiger>();
    EXPECT_NEAR(secondsUntilDone(), 7.5, 0.2);
    splash->Dispose();

    drawSheet("ploma_splash/ploma_splash", {"background", "anm_1", "anm_2", "anm_3", "ploma_icon", "sun",
                                            "ploma_studios_2", "star_1", "presents"});
    start<PlomaSplash>();
    // The two parts add up to about 9.05 seconds.
    EXPECT_NEAR(secondsUntilDone(), 2.0 / 6 + 8.72, 0.2);
    splash->Dispose();

    draw("brisel/tree.png", 200, 300);
    draw("brisel/presents.png", 200, 80);
    start<Brisel>();
    run(4.1);
    // 468 is 65 percent of the screen's 720. The time measured next starts from here, so 4.1 is
    // taken off the whole seven seconds.
    EXPECT_NEAR(loop.stage().childAt(0)->width(), 468, 0.5);
    EXPECT_NEAR(secondsUntilDone(), 7 - 4.1, 0.2);
    splash->Dispose();
    EXPECT_EQ(loop.stage().childCount(), 0);
}

TEST_F(Splashes, WithoutItsPicturesASplashIsDoneAtOnce) {
    drawSheet("velnor_tiger/velnor", {"bg"});
    // Replaces the good list with one that cannot be parsed, while the sheet's picture stays. The
    // cases after it have no files at all, or a sheet with one part of those needed.
    std::ofstream(folder.path / "assets/global/velnor_tiger/velnor.xml") << "<broken";
    start<VelnorTiger>();
    EXPECT_LT(secondsUntilDone(), 0.5);
    start<Brisel>();
    EXPECT_LT(secondsUntilDone(), 0.5);
    drawSheet("ploma_splash/ploma_splash", {"anm_1"});
    start<PlomaSplash>();
    EXPECT_LT(secondsUntilDone(), 0.5);
    // Ready is told even when the pictures fail. The animation is started from that callback, so
    // without it the splash would not get to its end.
    EXPECT_EQ(ready, 3);
    start<TambuSplash1>();
    EXPECT_LT(secondsUntilDone(), 0.5);
    // None of the four was disposed of by hand, and still nothing remains on the stage.
    EXPECT_EQ(loop.stage().childCount(), 0);
}

}  // namespace
}  // namespace game
