// The two ways to choose a photo's background.
#include <gtest/gtest.h>

#include "activities/dress_up_studio/BackgroundPopupSelector.h"
#include "activities/dress_up_studio/BackgroundSelector.h"
#include "framework/stage/needs/Needs.h"
#include "tests/support/Colours.h"
#include "tests/support/RealApp.h"

namespace game::dress_up_studio {
namespace {

BitmapPtr Plain(unsigned colour, int side = 100) {
    return std::make_shared<Bitmap>(side, side, 0xff000000 | colour);
}

struct Booth : support::RealApp {
    explicit Booth(Screen screen = Screen::none)
        : RealApp("", {.device = {.manufacturer = "linux"}, .screen = screen}) {}

    void showPopup(const std::vector<BitmapPtr>& backgrounds) {
        needs.emplace();
        const NeededSheet sheet = needs->Sheet("dress_up_studio/buttons");
        needs->Load(scope, [] {});
        ASSERT_TRUE(waitFor([&] { return needs->isLoaded(); }));
        popup = std::make_shared<BackgroundPopupSelector>(
            loop.clock(), backgrounds, picture, sheet,
            [this](Container& content) { handed.push_back(content.boundsIn(loop.stage())); });
        popup->Show(loop.stage());
    }
    BitmapPtr place() const { return std::static_pointer_cast<Image>(shown("place"))->texture()->bitmap(); }

    const std::vector<BitmapPtr> colours{Plain(0xff0000), Plain(0x00ff00), Plain(0x0000ff)};
    const DisplayPtr picture = std::make_shared<Quad>(40, 90, 0xffff00);
    std::optional<Needs> needs;
    std::shared_ptr<BackgroundPopupSelector> popup;
    std::vector<Rect> handed;
    Scope scope{nullptr};
};

TEST(BackgroundPopupSelector, GoesRoundItsBackgroundsAndKeepsASingleOne) {
    for (const std::size_t count : {3, 1}) {
        Booth app;
        app.showPopup({app.colours.begin(), app.colours.begin() + static_cast<int>(count)});
        app.play({"seconds 0.6"});
        for (std::size_t i = 1; i <= 3; ++i) {
            app.play({"tap change_bg", "seconds 1.1"});
            EXPECT_EQ(app.place(), app.colours[i % count]);
        }
    }
}

TEST(BackgroundPopupSelector, DoneWhileItSpringsOpenHandsOverTheFullSizeOnce) {
    Booth app;
    app.showPopup(app.colours);
    app.play({"seconds 0.27", "tap done"});
    ASSERT_EQ(app.handed.size(), 1u);
    EXPECT_NEAR(app.handed[0].width, 0.88 * 620, 0.01);
    app.play({"seconds 0.6", "tap done", "tap change_bg", "seconds 1.1"});
    EXPECT_EQ(app.handed.size(), 1u);
    EXPECT_EQ(app.place(), app.colours[0]);
}

TEST(BackgroundSelector, ShowsTheChosenBackgroundUnderThePictureAndGoesOnOnce) {
    Booth app(Screen::invisible);
    std::vector<TexturePtr> colours;
    for (const BitmapPtr& colour : app.colours) colours.push_back(Texture::from(colour));
    const TexturePtr black = Texture::from(Plain(0));
    const auto selector = std::make_shared<BackgroundSelector>(
        BackgroundSelector::Pictures{colours, colours, black, Texture::from(Plain(0, 150)), black},
        app.picture);
    std::string heard;
    selector->BackButtonHandler = [log = &heard] { *log += "back "; };
    selector->NextButtonHandler = [log = &heard] { *log += "next "; };
    app.loop.stage().addChild(selector);
    app.play({"seconds 1.1"});
    EXPECT_TRUE(looksLike(Bitmap::decode(selector->SceneByteArray()), {5, 5}, 0xff0000));
    EXPECT_TRUE(app.shown("hint_hand"));
    EXPECT_EQ(app.shown("next")->height(), app.shown("back")->height());

    app.play({"tap 2", "seconds 0.5", "tap 2"});
    EXPECT_EQ(app.shown("0")->scale(), 1);
    EXPECT_EQ(app.shown("2")->scale(), 1.1);
    const BitmapPtr photo = Bitmap::decode(selector->SceneByteArray());
    EXPECT_TRUE(looksLike(photo, {5, 5}, 0x0000ff));
    EXPECT_TRUE(looksLike(photo, {photo->width() / 2.0, photo->height() / 2.0}, 0xffff00));
    EXPECT_NEAR(app.shown("preview")->height(), 0.95 * (app.shown("next")->y() - 175), 0.01)
        << "it shrinks to fit";

    app.play({"tap back", "seconds 0.5", "tap back", "tap next", "seconds 0.5", "tap next"});
    EXPECT_EQ(heard, "back back next ");
    EXPECT_FALSE(app.shown("hint_hand"));
    selector->Destroy();
    EXPECT_FALSE(app.shown("preview"));
}

}  // namespace
}  // namespace game::dress_up_studio
