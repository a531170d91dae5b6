#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/standard/GiftsScene.h"
#include "framework/stage/strips/CardsGrid.h"
#include "tests/activities/common/GiftGames.h"
#include "tests/support/Folder.h"
#include "tests/support/RealApp.h"

namespace game {
namespace {

using Names = std::vector<std::string>;

struct GiftsApp : support::RealApp {
    explicit GiftsApp(const Setup& setup = {}) : RealApp("", setup) { player.seconds(1); }

    static GameBase& base() { return GameBase::CurrentGame(); }
    void arrive(const std::string& scene) {
        ASSERT_TRUE(
            waitFor([&] { return !base().IsMovePending() && base().CurrentScene()->name() == scene; }));
        way.CloseAds();
        waitFor([] { return false; }, 0.6);
    }
    void tapTo(const std::string& button, const std::string& scene) {
        player.tap(button);
        arrive(scene);
    }
    /// Asks until one is due, with a die that falls for stickers or for the other kind.
    void give(bool sticker = true, bool backToCurrentScene = true) {
        loop.dice = [sticker] { return sticker ? 0.1 : 0.9; };
        while (!base().GiveGift(backToCurrentScene, false)) continue;
        loop.dice = nullptr;
        arrive("gifts_scene");
    }

    Value stored(const char* key = "userStickersName") { return loop.stores().named("AppSetting").get(key); }
    void collect(int stickers) {
        for (int i = 0; i < stickers; ++i) stored().asList().push_back(std::to_string(i % 30 + 1));
    }

    CardsGrid& board() const { return dynamic_cast<CardsGrid&>(*shown("gifts")); }
    CardsGrid& strip() {
        for (const DisplayPtr& child : loop.stage().children()) {
            if (auto* grid = dynamic_cast<CardsGrid*>(child.get())) return *grid;
        }
        throw Error("no strip");
    }
    Rect offer(std::size_t place) { return strip().items().at(place)->boundsIn(loop.stage()); }
    Names onBoard() const { return support::GiftsOnBoard(*this); }
};

auto Edges(const Rect& place) { return std::array{place.x, place.y, place.right(), place.bottom()}; }

TEST(GiftsScene, TheLayoutFillsTheStage) {
    const GiftsLayout design(768, 1280, 1, 0);
    EXPECT_EQ(Edges(design.title), Edges({129, 50, 510, 160}));
    EXPECT_EQ(Edges(design.board), Edges({0, 150, 768, 880}));
    EXPECT_EQ(Edges(design.grid), Edges({0, 240, 768, 690}));
    EXPECT_EQ(Edges(design.dots), Edges({0, 960, 768, 30}));
    EXPECT_EQ(Edges(design.strip), Edges({0, 1080, 768, 200}));

    EXPECT_EQ(GiftsLayout(768, 1280, 1, 100).board.height, 780);
    for (const Point stage : {Point{480, 800}, {1080, 2340}, {2048, 2732}}) {
        const double scale = std::min(stage.x / 768, stage.y / 1280);
        EXPECT_NEAR(GiftsLayout(stage.x, stage.y, scale, 0).strip.height, 200 * scale, 0.01) << stage.x;
    }
    const GiftsLayout lying(1280, 768, 0.6, 0);
    EXPECT_EQ(std::pair(lying.columns, lying.rows), std::pair(6, 2));
}

TEST(GiftsScene, OneOfEachKindIsOnItsBoardAfterARestart) {
    const struct {
        GiftKind kind;
        const char *button, *key;
        Names gifts;
    } boards[] = {
        {GiftKind::animatedStickers, "animated_stickers_gallery_button", "userAnimatedStickersName", {"1"}},
        {GiftKind::awards, "awards_gallery_button", "userAwardsName", {"2"}},
        {GiftKind::stickers, "stickers_gallery_button", "userStickersName", {"3"}}};
    const support::TemporaryFolder storage;
    GiftsApp::Setup setup;
    setup.device.storage = storage.path;
    {
        GiftsApp app(setup);
        for (std::size_t i = 0; i < std::size(boards); ++i) {
            // What is given in place of a sticker is of the kind that the child has looked at last.
            app.tapTo(boards[i].button, "gifts_scene");
            app.tapTo("back_button", "start_scene");
            app.give(boards[i].kind == GiftKind::stickers);
            EXPECT_EQ(app.onBoard(), Names{});
            app.player.tap(app.offer(i).centre());
            EXPECT_EQ(app.onBoard(), boards[i].gifts);
            app.tapTo("back_button", "start_scene");
        }
    }
    GiftsApp app(setup);
    for (const auto& board : boards) {  // the awards right after the animated stickers
        app.tapTo(board.button, "gifts_scene");
        EXPECT_EQ(app.onBoard(), board.gifts) << board.button;
        EXPECT_EQ(app.board().items().size(), 1u);
        EXPECT_EQ(app.stored(board.key), Value(Value::List{board.gifts[0]}));
        app.tapTo("back_button", "start_scene");
    }
}

TEST(GiftsScene, ADropCountsOnlyWhollyOnTheBoardAndOnceAVisit) {
    GiftsApp app;
    app.give();
    const auto dropAt = [&app](double rightEdge) {
        const Rect offer = app.offer(1);
        const Point from = offer.centre(), above = {from.x, 600};
        app.player.press(from);
        for (const Point place : {above, Point{rightEdge - offer.width / 2, 600}}) {
            app.player.rounds(1);
            app.player.move(place);
        }
        app.play({"rounds 1", "lift", "rounds 2"});
    };
    dropAt(769);
    EXPECT_EQ(app.stored().size(), 0);
    EXPECT_FALSE(app.shown("veil"));

    dropAt(767);
    EXPECT_EQ(app.onBoard(), Names{"2"});
    EXPECT_TRUE(app.shown("veil"));
    EXPECT_EQ(static_cast<Container&>(*app.shown("fireworks")).childCount(), 0);
    app.player.seconds(1.8);
    EXPECT_FALSE(app.shown("hint_hand"));
    app.player.seconds(0.4);
    EXPECT_TRUE(app.shown("hint_hand"));

    app.base().CurrentScene()->AddEventsListners();  // as after a move that was refused
    app.player.tap(app.offer(0).centre());
    dropAt(500);
    EXPECT_EQ(app.stored().size(), 1);
}

TEST(GiftsScene, TheSeventeenthTurnsToANewPage) {
    GiftsApp app;
    app.collect(16);
    app.stored().asList().push_back("gone");  // no picture, no place
    app.give();
    EXPECT_EQ(app.board().GetCurrentPage(), 0u);
    app.player.tap(app.offer(0).centre());
    app.player.seconds(1);

    EXPECT_EQ(app.onBoard().back(), "17");  // what the child lacks is offered first
    const Rect gift = app.board().items().back()->boundsIn(app.loop.stage());
    EXPECT_NEAR(gift.x, 25, 2);
    EXPECT_NEAR(gift.width, app.board().items().front()->width(), 0.01);
    EXPECT_EQ(app.stored().size(), 18);
}

TEST(GiftsScene, AGalleryOnlyShowsAlsoMorePagesThanDotsFit) {
    GiftsApp app;
    app.collect(13 * 16 + 1);
    app.tapTo("stickers_gallery_button", "gifts_scene");
    EXPECT_EQ(app.events("button id=stickers_gallery"), 1);
    EXPECT_EQ(app.board().numPages(), 14u);
    EXPECT_TRUE(app.shown("veil"));
    EXPECT_FALSE(app.shown("fireworks"));

    app.player.tap(app.offer(0).centre());
    app.play({"drag 600,600 100,600", "seconds 8"});
    EXPECT_EQ(app.stored().size(), 13 * 16 + 1);
    EXPECT_EQ(app.board().GetCurrentPage(), 1u);
    EXPECT_FALSE(app.shown("hint_hand"));
    app.player.seconds(1.5);
    EXPECT_TRUE(app.shown("hint_hand"));
}

TEST(GiftsScene, BackSkipsTheGiverOnlyInTheVisitThatAskedForIt) {
    GiftsApp app;
    for (const char* back : {"back", "tap back_button"}) {
        app.tapTo("activity_selection", "activity_selection_scene");
        app.give(true, false);
        app.play({back});
        app.arrive("start_scene");
    }
    app.tapTo("activity_selection", "activity_selection_scene");
    OpenGallery(app.base(), GiftKind::awards);
    app.arrive("gifts_scene");
    app.tapTo("back_button", "activity_selection_scene");
}

TEST(GiftsScene, TheFireworksAreGivenBackWhateverTheModeIsByThen) {
    GiftsApp app;
    for (int visit = 0; visit < 6; ++visit) {
        app.give();
        GameInfo::Instance().Globals()[GlobalVariables::GIFT_GALLERY_MODE_ENABLED] = "true";
        app.tapTo("back_button", "start_scene");
    }
    app.give();
    EXPECT_GT(static_cast<Container&>(*app.shown("fireworks")).childCount(), 0);
}

TEST(GiftsScene, TheCoinsCounterShowsUnlessItIsSwitchedOff) {
    GiftsApp app({.change = [](const Xml& data) {
        data.child("scenes").child("gifts_scene").child("coins_counter").remove();
    }});
    app.give();
    const DisplayPtr top = app.loop.stage().children().back();
    EXPECT_EQ(top->className(), "CoinsCounter");
    EXPECT_EQ(top->bounds().right(), 768 - 25);
    EXPECT_EQ(top->y(), app.shown("back_button")->y());
}

TEST(GiftsScene, TheEggsBalloonOpensTheShelf) {
    GiftsApp app;
    app.play({"tap zuroda_gift", "seconds 1", "tap gifts_board"});
    EXPECT_TRUE(app.shown("gft_12"));
    app.play({"tap 20 640", "seconds 1"});
    EXPECT_FALSE(app.shown("gifts_board"));
    app.tapTo("awards_gallery_button", "gifts_scene");
}

}  // namespace
}  // namespace game
