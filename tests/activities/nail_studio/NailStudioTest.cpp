/*
 * Goes through the whole nail studio: filing, painting, the photo, its bubbles and the gallery.
 * Studio supplies the steps and a temporary storage folder, which joins the two halves: a photo
 * taken in the studio is written there, and the gallery shows the pictures it finds there. The
 * tests therefore look at files, pixels and reported events as well as at the screen.
 */
#include <fstream>

#include "tests/activities/common/FullAlbum.h"
#include "tests/activities/common/GuideTask.h"
#include "tests/activities/nail_studio/Studio.h"

namespace game::nail_studio {
namespace {

// Reads the saved file rather than the screen. Wait until the photo exists before using the
// result, since a missing file gives decode no bytes at all.
BitmapPtr FirstPhoto(const Studio& app) {
    std::ifstream file(app.path / Studio::photo("0"), std::ios::binary);
    return Bitmap::decode(Bytes(std::istreambuf_iterator<char>(file), {}));
}

TEST(NailStudio, FiveNailsAreFiledPaintedAndPhotographedAndEachPhaseIsReportedOnce) {
    Studio app(Screen::invisible);
    app.enter();
    EXPECT_FALSE(app.offers("gallery_btn"));
    app.fileAll();
    app.play({"tap back_btn", "tap coloring_btn"});  // Back acts as Done
    app.reach("btn_color");
    app.paintAll();
    // Finishing a nail a second time must not report a phase again.
    app.play({"tap nail_2"});
    app.reach("done");
    app.play({"tap done", "seconds 1", "leave"});
    app.loop.loseGraphics();
    app.play({"return", "seconds 1"});

    const Point nail = app.place("nail_3").centre();
    // The photo's top left is the origin of the hand's parent, so a height on the stage less this
    // corner's y is a row in the photo.
    const Point corner = app.shown("hand")->parent()->toGlobal({0, 0});
    app.play({"tap camera_btn", "seconds 0.6"});
    EXPECT_TRUE(app.shown("flash") && app.offers("gallery_btn"));
    const BitmapPtr photo = FirstPhoto(app);
    ASSERT_TRUE(photo);
    EXPECT_EQ(photo->width(), 700);
    EXPECT_EQ(photo->height(), 700);
    int pink = 0;
    // Scans the one row through the middle of nail 3 over the full width, so it does not matter
    // where across the photo the nail lies.
    for (int x = 0; x < 700; ++x) pink += looksLike(photo, {double(x), nail.y - corner.y}, 0xff4f9a) ? 1 : 0;
    EXPECT_GE(pink, 3);

    app.play({"wait bubble", "seconds 1.5", "tap bubble"});
    ASSERT_TRUE(app.waitFor([&] { return app.events("activity_completion") == 1; }));
    for (const char* event : {"manicure_editor shapring_phase=first", "manicure_editor shapring_phase=all",
                              "manicure_editor coloring_phase=first", "manicure_editor coloring_phase=all",
                              "manicure_complete_stage id=sharpening", "manicure_complete_stage id=manicure"})
        EXPECT_EQ(app.events(event), 1) << event;
    app.play({"wait no_thanks", "seconds 4", "tap no_thanks"});
    EXPECT_TRUE(app.comesBackToGames());

    app.enter();
    // A new visit starts with unfiled nails, but the photo of the last one stays in the gallery.
    EXPECT_FALSE(app.finger(1).IsSharp());
    app.play({"tap gallery_btn"});
    app.reach("0");
}

TEST(NailStudio, TheRingsLieTurnedLikeTheirNails) {
    Studio app;
    app.enter();
    const double turn = app.shown("nail_5")->rotation();
    // Rules out that the angles below are equal only because both are zero.
    EXPECT_GT(turn, 0.4);
    EXPECT_EQ(app.shown("click_hint")->rotation(), turn);  // the last one
}

TEST(NailStudio, OnATabletTheButtonsThatReachIntoThePhotoAreNotOnIt) {
    Studio app({.device = {.manufacturer = "android", .stageWidth = 1536, .stageHeight = 2048},
                .screen = Screen::invisible});
    app.enterColouring();
    app.paintAll();
    const Container& hand = *app.shown("hand")->parent();
    // Makes sure that Back really covers the photo's corner here; otherwise the pixel test below
    // would prove nothing.
    ASSERT_TRUE(app.place("back_btn").contains({hand.x() + hand.width() / 2 - 560 + 6, hand.y() + 6}));
    app.play({"tap camera_btn"});
    ASSERT_TRUE(app.waitFor([&] { return app.hasPhoto("0"); }));
    // Shifting by 16 and masking with 255 takes the red part, which is high in pink and low in
    // blue.
    EXPECT_GT(FirstPhoto(app)->pixel(6, 6) >> 16 & 255, 0xe0u) << "the curtain is pink, the button blue";
    EXPECT_TRUE(app.shown("back_btn")->parent()->visible());
}

TEST(NailStudio, LeavingWhileTheBubblesRiseKeepsThePhotoAndBringsNoPopup) {
    Studio app;
    app.enterColouring();
    app.paintAll();
    app.play({"tap camera_btn", "wait bubble", "back", "seconds 15", "tap ok"});
    EXPECT_TRUE(app.comesBackToGames());
    // Gives anything still pending time to show up after the studio is closed.
    app.play({"seconds 15"});
    EXPECT_EQ(app.events("activity_completion"), 0);
    EXPECT_FALSE(app.shown("coin_bubbles"));
    EXPECT_TRUE(app.hasPhoto("0"));
}

TEST(NailStudio, TheGuideLeadsToItAndPraisesThePhoto) {
    Studio app({.change = support::OnlyGuideTask("style_manicure")});
    support::FollowGuide(app, "task_nails");
    app.reach("nail_type");
    app.fileAll();
    app.play({"tap done", "tap coloring_btn"});
    app.reach("btn_color");
    app.paintAll();
    app.play({"tap camera_btn", "wait bubble"});
    app.leave();
    EXPECT_TRUE(support::IsPraised(app));
}

TEST(NailStudio, WithAFullAlbumOnATallPhoneItsTexturesStayBelowTheLimit) {
    Studio app({.device = support::TallPhone()});
    support::FillAlbum(app, "manicure", 984);
    app.enter();
    app.fileAll();
    app.play({"tap done", "seconds 0.6", "tap gallery_btn"});
    app.reach("0");
    app.play({"tap 0", "wait framed_picture"});
    EXPECT_LT(support::MegabytesGivenBack(app), 80);
}

/// In the gallery, with two blue pictures and a damaged one.
struct Gallery : Studio {
    // The files have to be there before the gallery is opened. Picture 1 is three bytes that are
    // no PNG.
    explicit Gallery(Screen screen = Screen::none) : Studio(screen) {
        for (const char* name : {"0", "2"})
            loop.files().write(Folder::storage, photo(name), Bitmap(70, 70, 0xff0000ff).png());
        loop.files().write(Folder::storage, photo("1"), Bytes{1, 2, 3});
        enter();
        play({"tap gallery_btn"});
        reach("gallery_back");
    }
    // The card has to be on show, as its place is read from the stage. A press of 1.1 s counts as
    // a hold, not as a tap that would open the picture.
    void hold(const std::string& card) {
        player.press(place(card).centre());
        play({"seconds 1.1", "lift"});
    }
};

TEST(NailGallery, TheTrashDeletesOnlyThePictureThatItWasLastOfferedFor) {
    Gallery app;
    EXPECT_FALSE(app.shown("1"));
    app.hold("0");
    EXPECT_FALSE(app.shown("framed_picture"));
    // A tap elsewhere comes between the two offers, so the later delete must apply to picture 2
    // alone.
    app.play({"tap 400 1100"});
    app.hold("2");
    app.play({"tap delete"});
    EXPECT_TRUE(app.hasPhoto("0"));
    EXPECT_FALSE(app.hasPhoto("2") || app.shown("2"));
    app.play({"tap gallery_back"});
    EXPECT_TRUE(app.offers("nail_type"));
}

TEST(NailGallery, APictureIsSharedInTheChosenFrameToTheAppsThatAreThere) {
    Gallery app(Screen::invisible);
    app.loop.outsideStandIn()->installedApps = {"com.whatsapp"};
    app.play({"tap 0"});
    const Rect first = app.place("share"), second = app.place("share_whatsup");
    EXPECT_FALSE(app.shown("share_facebook"));
    // The space left of, between and right of the two buttons is the same, so the absent third one
    // leaves no hole.
    EXPECT_NEAR(second.x - first.right(), first.x, 1e-6);
    EXPECT_NEAR(768 - second.right(), first.x, 1e-6);

    const double framed = app.place("image").width;
    EXPECT_FALSE(looksLike(pictureOf(*app.shown("framed_picture")), {20, 300}, 0x0000ff));
    app.play({"tap 00"});
    // In its first frame the picture has 0.85 of the full width; frame 00 gives it all, and the
    // blue reaches the corner.
    EXPECT_NEAR(app.place("image").width, framed / 0.85, 1e-6);
    EXPECT_TRUE(looksLike(pictureOf(*app.shown("framed_picture")), {2, 2}, 0x0000ff));

    app.play({"tap share_whatsup", "journal"});
    EXPECT_NE(app.out.str().find("share to com.whatsapp a picture: I'm nailing"), std::string::npos);
    EXPECT_NE(app.out.str().find("dressing_shared_whatsapp"), std::string::npos);

    // Frame 00 was chosen for picture 0 only; picture 2 opens in frame 01.
    app.play({"seconds 5", "tap picture_back", "tap 2"});
    EXPECT_TRUE(app.shown("frm_01_up"));
    EXPECT_TRUE(app.shown("01")->filter());
}

}  // namespace
}  // namespace game::nail_studio
