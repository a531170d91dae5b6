/*
 * Checks a scene in which a tap on one card of a paged grid makes the choice, by running it inside
 * a small test app with simulated touches and time. A subclass opens protected members and records
 * what its two overrides are called for; the tests compare that record, the event log and the
 * bounds of shown objects with fixed values. Scene descriptions are XML text, built by one helper
 * or written out in the test. Time moves when a test runs the loop, so a wait stands between
 * entering a screen and a tap that should count.
 */
#include "framework/screens/selection/ChallengesSliderScene.h"

#include <gtest/gtest.h>

#include "framework/screens/scenes/SceneSequence.h"
#include "tests/support/ChoiceApp.h"

namespace game {
namespace {

/// Opens what subclasses see, and writes down what they are asked.
class Slider : public ChallengesSliderScene {
public:
    using ChallengesSliderScene::challengeSelectionGrid;
    using ChallengesSliderScene::ChallengeSprite;
    using ChallengesSliderScene::ChallengesSliderScene;

    /// "name:width" of each card's picture.
    std::string cards() const {
        // The picture is the last child of its card, so this holds with and without a background
        // under it. Every entry ends in a space, which the expected texts repeat.
        std::string all;
        for (const ContainerPtr& card : ChallengeSprite())
            all += card->name + ":" + textFrom(card->children().back()->width()) + " ";
        return all;
    }
    std::string notes;

protected:
    // Notes each question and claims only the second card, so a list needs at least two cards to
    // have one that belongs to another app.
    bool IsChallengeBelongToVelnor(const std::string& id, unsigned index) override {
        notes += id + " ";
        return index == 1;
    }
    // Opens the gate at the card's place on the stage. The note is written by the callback and not
    // here, so "gate open" shows that the gate itself has called back.
    void VelnorAdLongTouchStart(const DisplayPtr& obj) override {
        const Rect place = obj->boundsIn(gameInfo().gameStage());
        gameInfo().parentsControl()->StartShow(visit(), static_cast<unsigned>(place.x),
                                               static_cast<unsigned>(place.y), 100, 100,
                                               [this] { notes += "gate open"; });
    }
};

using SliderApp = support::ChoiceApp<Slider>;
using support::ChoiceGame;

// The attributes go into the spritesheet element, while the second text becomes its siblings, such
// as a grid or page dots.
std::string sheet(const std::string& attributes, const std::string& more = "") {
    return "<pick><challenges_spritesheet name='picks' path='choice' challenges_prefix='card_' " +
           attributes + "/>" + more + "</pick>";
}

TEST(ChallengesSliderScene, CardsShowTheirPicturesOfTheSheet) {
    // In text order they are 1, 10, 11, 12, 2 ...; each is 100 + its number wide.
    const struct {
        // The count takes in the ignored indexes: five pictures without 1 and 3 leave the cards 0,
        // 2 and 4, which keep their numbers as names. An order counts from one and changes the
        // pictures but not the names: '3,1,2' gives card 0 the third picture, number 11, which is
        // 111 wide.
        const char* attributes;
        const char* cards;
    } cases[] = {
        {"num_challenges='3'", "0:101 1:110 2:111 "},
        {"num_challenges='5' ignored_indexes='1,3'", "0:101 2:111 4:102 "},
        {"num_challenges='3' challenges_order='3,1,2'", "0:111 1:101 2:110 "},
    };
    for (const auto& [attributes, cards] : cases) {
        SliderApp app(sheet(attributes));
        app.enter();
        EXPECT_EQ(app.scene().cards(), cards) << attributes;
    }
}

// The background is 200 wide and high and the picture 101 x 100, so it lies at (200 - 101) / 2 =
// 49.5 and (200 - 100) / 2 = 50.
TEST(ChallengesSliderScene, ACardLiesInTheMiddleOfItsBackground) {
    SliderApp app(sheet("num_challenges='1' card_bg='behind'"));
    app.enter();
    const ContainerPtr card = app.scene().ChallengeSprite()[0];
    EXPECT_EQ(card->childAt(0)->width(), 200);
    EXPECT_EQ(card->childAt(1)->bounds(), (Rect{49.5, 50, 101, 100}));
}

// Only the background grows, from 200 to 300. The picture keeps its 101 x 100 and is centred anew:
// (300 - 101) / 2 = 99.5 and (300 - 100) / 2 = 100.
TEST(ChallengesSliderScene, ABackgroundHasAScaleOfItsOwn) {
    SliderApp app(sheet("num_challenges='1' card_bg='behind' bg_scale='1.5'"));
    app.enter();
    const ContainerPtr card = app.scene().ChallengeSprite()[0];
    EXPECT_EQ(card->childAt(0)->width(), 300);
    EXPECT_EQ(card->childAt(1)->bounds(), (Rect{99.5, 100, 101, 100}));
}

TEST(ChallengesSliderScene, TheGridMakesRoomForABanner) {
    SliderApp app(
        sheet("num_challenges='3'", "<grid height='.9' starting_y='.1' num_rows='3' num_cols='1'/>"));
    // Measures the lower edge of the last card, in the third of three rows. It enters and leaves
    // the scene each time, so the height set between the two calls is seen by a fresh visit.
    const auto bottom = [&app] {
        app.enter();
        const double lowest = app.shown("2")->boundsIn(app.loop.stage()).bottom();
        app.goBack();
        return lowest;
    };
    EXPECT_GT(bottom(), 1280 - 200);
    app.scene().AdjustGridHeight(200);
    // The small allowance is for rounding in the floating point layout.
    EXPECT_LE(bottom(), 1280 - 200 + 1e-6);
}

// Covers both sources of a card, a file of its own and a picture of a sheet. In the second card
// the inner picture is 180 x 180 on 300 x 200, so its place is (300 - 180) / 2 = 60 and (200 -
// 180) / 2 = 10.
TEST(ChallengesSliderScene, CardsOfAListHoldTheirPictures) {
    SliderApp app(R"(<pick>
        <spritesheets><spritesheet id="all" path="choice"/></spritesheets>
        <challenges name="picks">
            <challenge id="file" file="alone.png"><image file="alone.png"/></challenge>
            <challenge id="sheet" spritesheet_id="all" name="behind" width="300" height="200">
                <image spritesheet_id="all" name="coin_1"/>
            </challenge>
        </challenges></pick>)");
    // The second visit must find the same sizes, so fitting a picture may not start from the
    // result of the visit before.
    for (int visit = 0; visit < 2; ++visit) {
        app.enter();
        const auto& cards = app.scene().ChallengeSprite();
        EXPECT_EQ(cards[0]->name, "file");
        const Rect inner = cards[0]->childAt(1)->bounds();  // alone.png: 120 x 90
        EXPECT_NEAR(inner.width, 102, 0.001);
        EXPECT_NEAR(inner.x, 9, 0.001);
        EXPECT_EQ(inner.y, 10);
        EXPECT_EQ(cards[1]->childAt(0)->width(), 300);
        EXPECT_EQ(cards[1]->childAt(1)->bounds(), (Rect{60, 10, 180, 180}));
        app.goBack();
    }
}

// The order is checked while the scene is created, before anything is loaded or shown. The whole
// message is compared, so a change of its wording has to be made here too.
TEST(ChallengesSliderScene, ATooShortOrderIsAnError) {
    support::TestApp app;
    support::ChoiceGame game(app.data, *app.info, nullptr);
    try {
        CreateScene<Slider>(1, Xml::parse(sheet("num_challenges='3' challenges_order='1,2'")), game,
                            *app.info);
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(
            error.what(),
            "Unexpected challenges_order length '2'; it should be a list with '3' ids separated by ','");
    }
    // A description with neither a sheet nor a list of challenges is refused as well.
    EXPECT_THROW(CreateScene<Slider>(1, Xml::parse("<pick/>"), game, *app.info), Error);
}

TEST(ChallengesSliderScene, ATapIsTheChoice) {
    SliderApp app(
        sheet("num_challenges='3'", "<grid height='.5' num_rows='1' num_cols='3' margin_percent='.1'/>"));
    app.enter();
    // The place is measured in a first visit, because the next tap is made on the screen before,
    // where no card is shown.
    const Point card = app.shown("2")->boundsIn(app.loop.stage()).centre();
    app.goBack();
    app.player.tap(card);
    app.enter();
    // A value is set beforehand so that the choice can be seen to clear it.
    app.info->lastUnlockedChallengeId = "7";
    // With the music silent, the one sound counted below can only come from the choice.
    app.info->musicMngr().Stop();
    // Both fingers are down before a round of the loop and both are up before the next, so the
    // scene meets the two touches together. Finger 0, on card 2, is the first to press and to
    // lift.
    const auto tapBoth = [&app] {
        const Rect first = app.shown("0")->boundsIn(app.loop.stage());
        const Rect last = app.shown("2")->boundsIn(app.loop.stage());
        app.loop.press(last.centre().x, last.centre().y, 0);
        app.loop.press(first.centre().x, first.centre().y, 1);
        app.loop.round();
        app.loop.lift(0);
        app.loop.lift(1);
        app.loop.round();
    };
    // Reading the events also empties them, so the next check sees only what the tap below causes.
    app.events();
    app.player.tap(card);
    EXPECT_EQ(app.events(), "") << "the last screen was tapped twice";
    app.run(0.5);
    tapBoth();
    EXPECT_EQ(app.events(), "picks id=2; ") << "the second finger chooses nothing";
    EXPECT_EQ(app.loop.sounds().playing().size(), 1u);
    EXPECT_EQ(app.info->challengeId, "2");
    EXPECT_EQ(app.info->gameState, 0u);
    EXPECT_EQ(app.info->lastUnlockedChallengeId, "");
    app.arrive(ChoiceGame::after);
    // Two entries and one choice make three moves; a choice by the second finger would have added
    // another.
    EXPECT_EQ(app.game->moves, 3);
}

/// Each of its rooms is a grid of cards.
class Rooms : public SceneSequence {
public:
    // The base class needs no GameInfo of its own, so the last argument is left unused.
    Rooms(unsigned id, const Xml& xml, GameBase& game, GameInfo&) : SceneSequence(id, xml, game) {}

protected:
    // The rooms get the ids 20 and 21, and the sequence passes itself along, so that a choice in a
    // room can lead on to the next one.
    std::unique_ptr<Scene> InstantiateScene(const Xml& dataXml, unsigned index) override {
        return CreateScene<Slider>(20 + index, dataXml, game(), gameInfo(), this);
    }
};

TEST(ChallengesSliderScene, ATapLeadsFromRoomToRoomAndOutOfTheLast) {
    const std::string room = "<scene><challenges><challenge id='a' file='alone.png'/></challenges></scene>";
    support::ChoiceApp<Rooms> app("<house><scenes>" + room + room + "</scenes></house>");
    app.enter();
    for (const unsigned shown : {0u, 1u}) {
        ASSERT_EQ(app.scene().currentSceneIndex(), shown);
        // A tap right after a room has opened would not count, so each room is given time first.
        app.run(0.6);
        app.player.tap("a");
    }
    app.arrive(ChoiceGame::after);
}

// The page must outlive a visit. Each swipe goes 300 to the left, with a round of the loop between
// press, move and lift so that it is seen as a movement, and the second that follows lets the page
// come to rest.
TEST(ChallengesSliderScene, OpensThePageThatWasLeft) {
    SliderApp app(sheet("num_challenges='4'"));
    std::string pages;
    app.scene().onCurrentPageIndexChange([&pages](const auto& cards, unsigned page) {
        pages += std::to_string(page) + "/" + std::to_string(cards.size()) + " ";
    });
    app.enter();
    EXPECT_EQ(app.scene().currentPageIndex(), 0u);
    for (int swipe = 0; swipe < 2; ++swipe) {
        app.loop.press(600, 700);
        app.loop.round();
        app.loop.move(300, 700);
        app.loop.round();
        app.loop.lift();
        app.run(1);
    }
    // The page shown on the first entry is not reported, only the changes to 1 and 2. The second
    // number is the count of cards handed to the listener.
    EXPECT_EQ(pages, "1/4 2/4 ");
    const double x = app.shown("2")->boundsIn(app.loop.stage()).x;
    app.goBack();
    EXPECT_EQ(app.scene().currentPageIndex(), 2u);
    app.game->LoadNextScene();
    // Waits just until the card is there and no longer, so that a grid still sliding from page 0
    // to page 2 would be caught out of place.
    app.waitFor([&app] { return app.shown("2") != nullptr; });
    EXPECT_NEAR(app.shown("2")->boundsIn(app.loop.stage()).x, x, 1) << "in its first frame";
    // Opening at a page other than the first is reported once more, which adds the third entry.
    EXPECT_EQ(pages, "1/4 2/4 2/4 ");
}

// The picture's number is the start index plus the page: page 0 shows 3 + 0 = num_3 and page 1
// shows 3 + 1 = num_4. The old dot has to go when the new one comes, and the last one leaves with
// the scene.
TEST(ChallengesSliderScene, DotsShowThePage) {
    SliderApp app(
        sheet("num_challenges='4'",
              "<spritesheets><spritesheet id='all' path='choice'/></spritesheets>"
              "<page_dots name='num_' spritesheet_id='all' start_page_index='3' x='10' y='1200' width='40' "
              "height='60'/>"));
    app.enter();
    EXPECT_TRUE(app.shown("num_3"));
    app.scene().challengeSelectionGrid()->SetCurrentPage(1);
    EXPECT_FALSE(app.shown("num_3"));
    ASSERT_TRUE(app.shown("num_4"));
    EXPECT_EQ(app.shown("num_4")->bounds(), (Rect{10, 1200, 40, 60}));
    app.goBack();
    EXPECT_EQ(app.loop.stage().childCount(), 0);
}

TEST(ChallengesSliderScene, AsksForAReviewAtEveryVisit) {
    SliderApp app(sheet("num_challenges='1'"), {.manufacturer = "android"}, [](const Xml& data) {
        data.add("game_utils").add("in_app_rate");  // due at once, and again
    });
    // Drops what the start of the app has written, so that only lines of the visits are counted.
    app.loop.journal().take();
    int reviews = 0;
    for (int visit = 0; visit < 2; ++visit) {
        app.enter();
        EXPECT_FALSE(app.ads().isBlocked);
        for (const std::string& line : app.loop.journal().take()) reviews += line.starts_with("review");
        app.goBack();
    }
    EXPECT_EQ(reviews, 2);
}

TEST(ChallengesSliderScene, AnotherAppsCardWaitsBehindTheGate) {
    const std::string list = R"(<pick>
        <grid height="0.5" num_rows="1" num_cols="2" margin_percent="0.1"/>
        <challenges name="picks"><challenge id="ours" file="alone.png"/><challenge id="other" file="alone.png"/>
        </challenges></pick>)";
    // The questions are asked while the scene is created, so no visit is needed to see that there
    // are none.
    EXPECT_EQ(SliderApp(list).scene().notes, "") << "without a gate nobody asks";

    SliderApp app(list, {.manufacturer = "ios"}, [](const Xml& data) {
        const Xml gate = data.add("parents_control");
        gate.set("spritesheet_path", "choice");
        const Xml area = gate.add("popup").add("answers_area");
        area.set("cols_count", "1");
        area.set("rows_count", "1");
    });
    // One question for each card, asked at creation. The later checks find no second round of
    // them, so the visits do not ask again.
    EXPECT_EQ(app.scene().notes, "ours other ");
    app.enter();
    app.run(0.4);
    const Point other = app.shown("other")->boundsIn(app.loop.stage()).centre();
    app.player.tap(other);
    app.run(1);
    // The one move is the entry itself.
    EXPECT_EQ(app.game->moves, 1) << "a tap is not enough";

    // The finger stays down for five seconds in all, longer than the 3.1 that open the gate below,
    // but the scene is left after the first. Leaving has to end the waiting, or the gate would
    // open over another screen.
    app.loop.press(other.x, other.y);
    app.run(1);
    app.goBack();  // with the finger still down
    app.run(4);
    EXPECT_EQ(app.scene().notes, "ours other ");

    app.loop.lift();
    app.enter();
    app.run(0.6);
    app.loop.press(other.x, other.y);
    app.run(3.1);
    EXPECT_EQ(app.scene().notes, "ours other gate open");
}

// Twelve cards at four a page fill three pages. The first visit is the measure for the others,
// since it may create things that are rightly kept; from then on the counts of objects, kept items
// and textures may not grow.
TEST(ChallengesSliderScene, LeavesNothingBehind) {
    SliderApp app(
        sheet("num_challenges='12'", "<grid height='.5' num_rows='2' num_cols='2' margin_percent='.1'/>"));
    Loop::Statistics first;
    for (int visit = 0; visit < 6; ++visit) {
        app.enter();
        app.run(0.5);
        EXPECT_EQ(app.scene().ChallengeSprite().size(), 12u);
        app.goBack();
        app.run(0.5);
        const Loop::Statistics now = app.loop.statistics();
        if (visit == 0) first = now;
        EXPECT_EQ(now.displayObjects, first.displayObjects);
        EXPECT_EQ(now.kept, first.kept);
        EXPECT_EQ(now.textures, first.textures);
    }
}

}  // namespace
}  // namespace game
