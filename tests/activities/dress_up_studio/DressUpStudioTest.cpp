#include <fstream>

#include "activities/dress_up_studio/StyleDressingActivity.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/activities/common/FullAlbum.h"
#include "tests/support/Colours.h"
#include "tests/support/Folder.h"
#include "tests/support/RealApp.h"

namespace game::dress_up_studio {
namespace {

constexpr const char* PHOTO = "assets/global/Dressing/0.png";

struct Studio : support::TemporaryFolder, support::RealApp {
    explicit Studio(const char* device = "linux", Screen screen = Screen::none)
        : Studio({.device = {.manufacturer = device}, .screen = screen}) {}
    explicit Studio(Setup setup) : RealApp("", (setup.device.storage = path, setup)) {}

    /// Ads on the way are closed.
    void reach(const std::string& name) {
        player.rounds(2);
        ASSERT_TRUE(waitFor([&] { return offers(name) && !loop.away(); })) << name;
        player.seconds(0.6);
    }
    void enter(const std::string& princess = "prn_1") {
        open("style_dressing");
        reach(princess);
        player.tap(princess);
        reach("hair_strip");
    }
    void putOn(std::initializer_list<std::string> items) {
        for (const std::string& item : items) play({"tap " + item.substr(0, item.find('_')), "tap " + item});
        player.seconds(0.4);
    }
    void takePhoto() {
        putOn({"dress_a_2", "shoes_a_1", "crown_a_1"});
        play({"tap camera", "seconds 1.5"});
        reach("change_bg");
    }
    bool offers(const std::string& name) const { return shown(name) && shown(name)->visible(); }
    Rect place(const std::string& name) { return shown(name)->boundsIn(loop.stage()); }
    unsigned points() const { return std::static_pointer_cast<ProgressBar>(shown("progress"))->value(); }
    unsigned coins() const { return game<StyleDressingActivity>().dressing().collectedCoins(); }
    /// Of the princess, from the bottom.
    std::string layers() const {
        std::string names;
        for (const DisplayPtr& layer : std::static_pointer_cast<Container>(shown("princess"))->children())
            if (layer->alpha() > 0) names += (names.empty() ? "" : " ") + layer->name;
        return names;
    }
};

TEST(DressUpStudio, APrincessIsDressedAndPhotographedAndTheNextVisitHasHerInTheGallery) {
    Studio app("android", Screen::invisible);
    app.enter();
    EXPECT_FALSE(app.offers("gallery_btn"));
    app.takePhoto();
    EXPECT_EQ(app.events("dress_complete_stage id=dressing"), 1);
    app.play({"tap change_bg", "seconds 0.15", "tap change_bg", "seconds 0.15", "tap done"});
    app.reach("gallery_btn");

    std::ifstream file(app.path / PHOTO, std::ios::binary);
    const BitmapPtr photo = Bitmap::decode(Bytes(std::istreambuf_iterator<char>(file), {}));
    ASSERT_TRUE(photo);
    EXPECT_EQ(photo->width(), 545);
    EXPECT_EQ(photo->height(), 545);
    for (const double x : {1, 543})
        EXPECT_TRUE(looksLike(photo, {x, 1}, 0xcc2e56)) << "the ballroom's valance";
    const std::uint32_t gown = photo->pixel(300, 440);
    EXPECT_GT(gown & 0xff, (gown >> 16 & 0xff) + 30) << "blue";

    ASSERT_TRUE(app.waitFor([&] { return app.events("activity_completion") == 1; }));
    app.play({"wait no_thanks", "seconds 4", "tap no_thanks"});
    ASSERT_TRUE(app.comesBackToGames());

    app.enter();
    EXPECT_EQ(app.layers(), "body hair_a basic_up basic_down");
    app.putOn({"shirt_a_1"});
    app.play({"tap gallery_btn"});
    app.reach("0");
    EXPECT_FALSE(app.shown("princess"));
    app.player.press(app.place("0").centre());
    app.play({"seconds 2", "lift", "tap delete", "seconds 0.6", "tap gallery_back"});
    EXPECT_EQ(app.layers(), "body hair_a shirt_a basic_down");
    EXPECT_FALSE(app.offers("gallery_btn"));
}

TEST(DressUpStudio, WithoutVideosTheResultShowsTheCoinsOfDressingAndOfBubbles) {
    Studio app("linux", Screen::invisible);
    app.enter();
    const unsigned before = CoinsCounter::OnStage()->Value();
    app.takePhoto();
    app.play({"tap done", "wait bubble", "seconds 1.5", "tap bubble"});
    app.reach("points");
    const unsigned earned = CoinsCounter::OnStage()->Value() - before;
    EXPECT_GT(earned, app.coins());
    EXPECT_EQ(std::static_pointer_cast<NumberSprite>(app.shown("points"))->text(), std::to_string(earned));
    app.play({"tap next"});
    EXPECT_TRUE(app.comesBackToGames());
}

TEST(DressUpStudio, LeavingRightAfterDoneKeepsThePhotoAndBringsNoPopup) {
    Studio app("android", Screen::invisible);
    app.enter();
    app.takePhoto();
    app.play({"tap done"});
    app.game<StyleDressingActivity>().StopAnimation();
    ASSERT_FALSE(app.loop.files().exists(Folder::storage, PHOTO)) << "it is still being encoded";
    app.play({"seconds 15"});
    EXPECT_TRUE(app.loop.files().exists(Folder::storage, PHOTO));
    EXPECT_EQ(app.events("activity_completion"), 0);
    EXPECT_FALSE(app.shown("coin_bubbles"));
}

TEST(DressUpStudio, EachShareButtonSendsThePictureToItsAppAndIsReported) {
    Studio app("android");
    app.loop.files().write(Folder::storage, PHOTO, Bitmap(70, 70, 0xff0000ff).png());
    app.loop.outsideStandIn()->installedApps = {"com.facebook.katana", "com.instagram.android",
                                                "com.whatsapp"};
    app.enter();
    app.play({"tap gallery_btn"});
    app.reach("0");
    app.play({"tap 0"});
    const struct {
        std::string button, way, id;
    } cases[] = {{"share", "", "global_share_tool"},
                 {"share_facebook", "to com.facebook.katana ", "facebook"},
                 {"share_instagram", "to com.instagram.android ", "instagram"},
                 {"share_whatsup", "to com.whatsapp ", "whatsapp"}};
    for (const auto& [button, way, id] : cases) {
        app.out.str("");
        app.play({"tap " + button, "journal", "seconds 5"});
        EXPECT_NE(app.out.str().find("share " + way + "a picture: Check up my amazing outfit!"),
                  std::string::npos);
        EXPECT_NE(app.out.str().find("share_press_tool id=" + id), std::string::npos);
    }
}

TEST(DressUpStudio, WithAFullAlbumOnATallPhoneItsTexturesStayWellBelowTheLimit) {
    Studio app({.device = support::TallPhone()});
    support::FillAlbum(app, "Dressing", 767);
    app.enter();
    app.takePhoto();
    app.play({"tap change_bg", "seconds 0.5"});
    EXPECT_LT(support::MegabytesGivenBack(app), 70) << "the mipmaps of the wardrobe's sheets add 8";
}

TEST(DressUpStudio, WithoutALayoutThePrincessesHaveTheirUsualPlaces) {
    support::RealApp app("style_dressing",
                         {.device = {.manufacturer = "linux"},
                          .changeEntry = [](const Xml& entry) { entry.child("bodies").remove(); }});
    app.play({"wait prn_2", "seconds 0.6"});
    EXPECT_EQ(app.shown("prn_2")->boundsIn(app.loop.stage()).centre().x, 424 + 304 / 2);
    app.play({"tap prn_2", "wait hair_strip"});
}

TEST(DressUpStudio, AnItemSoundOfTheHubIsLetFinishBeforeTheNextAndEndsWithTheVisit) {
    support::RealApp app("");
    Needs needs;
    ItemSounds sounds(
        needs,
        Xml::parse("<item_match_sound_group gameutils_sounds='guide_praise_clap,guide_praise_star'/>"));
    const auto heard = [&] {
        int count = 0;
        for (const auto& [path, channel] : app.loop.sounds().playing())
            count += path.find("guide_praise") != std::string::npos ? 1 : 0;
        return count;
    };
    for (int round = 0; round < 2; ++round) {
        for (int item = 0; item < 3; ++item) sounds.Play();
        EXPECT_EQ(heard(), 1);
        ASSERT_TRUE(app.waitFor([&] { return heard() == 0; }));
        app.player.rounds(2);
    }
    sounds.Play();
    sounds.Stop();
    EXPECT_EQ(heard(), 0);
    sounds.Play();
    EXPECT_EQ(heard(), 1);
    EXPECT_THROW(ItemSounds(needs, Xml::parse("<item_match_sound_group/>")), Error);
}

TEST(DressUpStudio, EachStripPaysOnceAndHairNever) {
    Studio app;
    app.enter();
    EXPECT_EQ(app.points(), 1u);
    app.putOn({"hair_b_1"});
    EXPECT_EQ(app.coins(), 0u);
    app.putOn({"shoes_a_1"});
    const unsigned paid = app.coins();
    EXPECT_TRUE(paid >= 1 && paid <= 3) << paid;
    app.play({"tap shoes_b_1", "tap remove_shoes_", "tap shoes_a_2", "seconds 3"});
    EXPECT_EQ(app.coins(), paid);
    EXPECT_EQ(CoinsCounter::OnStage()->Value(), 100 + paid);
}

TEST(DressUpStudio, TheCameraAndItsHandComeAndGoWithTheFifthPoint) {
    Studio app;
    app.enter();
    app.putOn({"crown_a_1", "jewel_a_1", "dress_b_1"});
    EXPECT_TRUE(app.offers("camera") && app.offers("hint_hand"));
    app.putOn({"shoes_a_1", "hair_b_1"});
    EXPECT_EQ(app.points(), 6u);
    EXPECT_EQ(app.layers(), "body hair_b shoes_a dress_b crown_a jewel_a");
    app.play({"tap shoes", "tap remove_shoes_", "seconds 0.4"});
    EXPECT_TRUE(app.offers("camera"));
    app.play({"tap jewel", "tap remove_jewel_", "seconds 0.4"});
    EXPECT_FALSE(app.offers("camera") || app.offers("hint_hand"));
    app.putOn({"jewel_a_2"});
    EXPECT_TRUE(app.offers("camera") && app.offers("hint_hand"));
}

TEST(DressUpStudio, AnItemIsPutOnWhereItIsDroppedOnItsPlaceAndNeverByScrolling) {
    Studio app;
    app.enter();
    const Rect body = app.place("body");
    const Point feet{body.centre().x, body.bottom()};
    app.play({"tap shoes"});
    app.player.drag("shoes_a_1", body.centre());
    app.player.drag("shoes_b_1", Point{100, 1230});
    app.player.drag(Point{100, 1230}, Point{700, 1230});
    app.play({"seconds 1"});
    EXPECT_EQ(app.points(), 1u);
    app.player.drag("shoes_a_1", feet);
    EXPECT_EQ(app.layers(), "body shoes_a hair_a basic_up basic_down");
}

TEST(DressUpStudio, EveryVisitHasItsButtonsInTheSamePlacesAboveTheBannerAndPaysFromItsOwnCounter) {
    Studio app("android");
    app.enter();
    const Rect button = app.place("jewel");
    EXPECT_NEAR(app.place("hair_strip").bottom(), 1180, 0.01);
    for (const char* category : {"jewel", "crown", "jewel", "dress"}) app.player.tap(category);
    app.play({"seconds 1"});
    EXPECT_EQ(app.place("jewel"), button);
    app.leave();
    EXPECT_EQ(app.events("activity_exit"), 0);

    app.open("style_dressing");
    app.reach("prn_3");
    app.play({"tap prn_3", "seconds 2"});
    EXPECT_EQ(CoinsCounter::OnStage()->text(), "00040");
    app.play({"tap prn_3"});
    app.reach("hair_strip");
    EXPECT_EQ(app.place("jewel"), button);
}

TEST(DressUpStudio, EveryItemHasOnePositionOfItsOwnShapeAndEveryFirstPageIsFree) {
    Xml entry;
    support::RealApp app("style_dressing",
                         {.changeEntry = [found = &entry](const Xml& own) { *found = own; }});
    Needs needs;
    const Kit kit(needs, entry);
    Scope scope(nullptr);
    needs.Load(scope, [] {});
    ASSERT_TRUE(app.waitFor([&] { return needs.isLoaded(); }));
    ItemsCostManager costs("dressing", entry.child("cost"));
    costs.Parse();

    std::size_t priced = 0;
    for (const auto& [key, category] : kit.categories) {
        const std::vector<std::string> items = category.Items();
        EXPECT_GE(items.size(), 8u) << key;
        for (std::size_t i = 0; i < items.size(); ++i) {
            SCOPED_TRACE(items[i]);
            const auto position = kit.body.GetAssetPosition(Wardrobe::FindPositionName(items[i]));
            ASSERT_TRUE(position);
            const TexturePtr picture = category.sheet.texture(items[i]);
            EXPECT_NEAR(position->dim.width * picture->height() / picture->width(), position->dim.height, 1);
            EXPECT_TRUE(costs.IsFree(items[i]) || i >= (key == "hair" ? 6u : 5u));
            priced += costs.IsFree(items[i]) ? 0 : 1;
        }
    }
    EXPECT_EQ(priced, costs.assets().size()) << "a price names no item";
    needs.Unload();
}

}  // namespace
}  // namespace game::dress_up_studio
