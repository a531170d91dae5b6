// The guide in the real app, with toys for games.
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/host/Words.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "framework/features/coins/Spins.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/ExitDialog.h"
#include "racing/DashwayGame.h"
#include "tests/racing/ToyGames.h"
#include "tests/support/HarmedContent.h"

namespace game {
namespace {

using support::RealApp;
using Change = std::function<void(const Xml& dataXml)>;

constexpr const char* FIRST_TASK = "task_films";

/// On the games screen, with a toy for each of the given tasks and one kind of reward.
struct GuideApp : RealApp {
    explicit GuideApp(const std::vector<std::string>& games = {"images_animation"},
                      const std::string& reward = "3_coins", const Change& change = {})
        : RealApp("", With(games, reward, change)) {
        play({"ads none", "games"});
        coinsAtFirst = CoinsCounterState::Instance()->Value();
    }

    Character& guide() const { return Character::instance(); }
    bool isInView() { return guide().stage() && guide().x() < loop.stage().stageWidth() - 1; }
    unsigned earned() const { return CoinsCounterState::Instance()->Value() - coinsAtFirst; }
    bool sounds(std::string_view file) {
        for (const auto& [path, channel] : loop.sounds().playing())
            if (path.find(file) != std::string::npos) return true;
        return false;
    }
    /// The name of the picture in its bubble, while that is open.
    std::string message() const {
        const auto bubble = std::dynamic_pointer_cast<Container>(shown("Bubble"));
        if (!bubble || !bubble->visible() || bubble->scale() <= 0 || bubble->childCount() < 2) return "";
        return static_cast<Container&>(*bubble->childAt(1)).children().back()->name;
    }
    bool shows(std::string_view beginning) {
        return waitFor([&] { return message().starts_with(beginning); }, 8);
    }

    std::string nextTask() {
        guide().InitiateNewTask();
        player.seconds(4.5);  // it slides in and says it
        return message();
    }
    void tapIntoGame() {
        play({"tap parrot"});
        ASSERT_TRUE(waitFor([] { return tools::WayFinder::RunningActivity() != nullptr; }));
    }
    void endGame(bool isDone) {
        GameBase::CurrentGame().CurrentScene()->SetSceneCompletionStatus(isDone);
        game<support::ToyGame>().onAnimComplete();
        ASSERT_TRUE(comesBackToGames());
    }
    void earnPraise() {
        nextTask();
        tapIntoGame();
        endGame(true);
        ASSERT_TRUE(shows("praise_"));
    }
    void earnReward(std::string_view picture = "coin") {
        earnPraise();
        ASSERT_TRUE(shows(picture));
        player.seconds(1.1);
    }
    void goAndComeBack() { play({"back", "wait scene start_scene", "games"}); }

    unsigned coinsAtFirst = 0;

private:
    static Setup With(const std::vector<std::string>& games, const std::string& reward,
                      const Change& change) {
        support::ToyGames toys{{"id='toy'"}, {"unique_id='toy'"}};
        for (const std::string& id : games) toys.entries.push_back("unique_id='" + id + "'");
        Setup setup = toys.setup();
        setup.change = [withToys = setup.change, reward, change](const Xml& data) {
            withToys(data);
            for (const Xml& content : data.child("game_utils").child("character").children("bubble_content"))
                for (const Xml& each : content.children())
                    if (each.has("amount") && each.attribute("id") != reward) each.remove();
            if (change) change(data);
        };
        return setup;
    }
};

// Tasks

TEST(Guide, OffersThePictureShowPraisesAndBringsARewardThatArrives) {
    RealApp app("");
    const auto wealth = [] { return CoinsCounterState::Instance()->Value() + Spins().count(); };
    const unsigned before = wealth();
    app.play({"ads none", "games", "wait task_films 70", "seconds 1", "tap task_films", "wait film"});
    ASSERT_TRUE(app.comesBackToGames());
    app.play({"seconds 5", "tap Bubble", "seconds 2"});
    EXPECT_GT(wealth(), before);
    EXPECT_EQ(app.events("character_bubble_task"), 1);
    EXPECT_EQ(app.events("characher_click"), 2);
}

TEST(Guide, DrawsOnlyTasksThatOpenSomethingAndNoneTwiceRunning) {
    GuideApp app({"images_animation", "frog", "pizza"});
    std::string last = app.nextTask();
    EXPECT_EQ(last, FIRST_TASK);
    std::set<std::string> seen;
    for (int i = 0; i < 12; ++i) {
        const std::string task = app.nextTask();
        EXPECT_NE(task, std::exchange(last, task));
        seen.insert(task);
    }
    EXPECT_EQ(seen, (std::set<std::string>{FIRST_TASK, "task_frog", "task_pizza"}));
}

TEST(Guide, OffersAPricedTaskOnlyAsTheFirstOfARun) {
    GuideApp app({"images_animation", "frog"}, "", [](const Xml& data) {
        data.child("game_utils")
            .child("character")
            .child("bubble_content")
            .child("message")
            .set("cost_id", "a");
        data.child("scenes")
            .child("activity_selection_scene")
            .add(Xml::parse("<costs><asset name='a' type='coins' price='40'/></costs>"));
    });
    for (const char* task : {FIRST_TASK, "task_frog", "task_frog"}) EXPECT_EQ(app.nextTask(), task);
}

TEST(Guide, SaysWhyItsFigureCannotBeSeen) {
    const support::HarmedContent content(engine::builtContent());
    const auto errors = [&content] {
        RealApp app("", {.device = {.application = content.folder()}});
        app.play({"games"});
        return app.takeErrors();
    };
    using Errors = std::vector<std::string>;
    content.rename("guide/parrot.xml", "name=\"", "name=\"-");
    EXPECT_EQ(errors(), Errors{"The guide's sheet has no picture of its figure parrot"});
    content.heal("guide/parrot.xml");
    content.harm("skeletons/parrot_ske.json", support::HarmedContent::missing);
    EXPECT_EQ(errors(), Errors{"Missing or damaged: skeletons/parrot_ske.json"});
}

TEST(Guide, StaysAwayWithoutATaskUntilTheCakesHaveTheirScreen) {
    GuideApp app(std::vector<std::string>{});
    GameInfo::Instance().Globals().erase(GlobalVariables::CAKES_SELECTION_SCENE_ID);
    app.guide().InitiateNewTask();
    EXPECT_FALSE(app.waitFor([&] { return app.isInView(); }, 4));

    GameInfo::Instance().Globals()[GlobalVariables::CAKES_SELECTION_SCENE_ID] =
        unsigned{SceneIndex::CAR_SELECTION_SCENE_INDEX};
    EXPECT_EQ(app.nextTask(), "task_cake");
    app.play({"tap parrot", "wait scene car_selection_scene"});
}

TEST(Guide, ATaskWaitsOverOtherScreensUntilItIsTappedAndGivenUp) {
    GuideApp app;
    app.goAndComeBack();
    EXPECT_FALSE(app.waitFor([&] { return app.isInView(); }, 2));

    app.nextTask();
    app.open("toy");
    app.endGame(true);  // not the one that was asked for
    app.play({"seconds 4"});
    EXPECT_EQ(app.message(), FIRST_TASK);
    EXPECT_TRUE(app.isInView());

    app.tapIntoGame();
    EXPECT_EQ(app.game<support::ToyGame>().name(), "images_animation");
    app.endGame(false);
    EXPECT_FALSE(app.waitFor([&] { return app.isInView(); }, 4));
    EXPECT_EQ(app.events("character_bubble_task"), 1);
}

TEST(Guide, ATaskThatComesWhileTheShopIsOpenWaitsUnderIt) {
    GuideApp app;
    app.play({"tap coins_counter", "wait stall", "seconds 1"});
    EXPECT_EQ(app.nextTask(), FIRST_TASK);
    const Stage& stage = app.loop.stage();
    EXPECT_LT(stage.indexOf(app.guide()), stage.indexOf(*app.shown("dialog_ground")));
    app.play({"tap exit", "seconds 1"});
    EXPECT_TRUE(app.sounds("guide_task"));
    app.tapIntoGame();
}

TEST(Guide, ASpeechThatIsCutBlocksNothing) {
    for (const bool byAnotherScreen : {true, false}) {
        GuideApp app;
        app.earnPraise();
        app.play({"seconds 0.3"});
        ASSERT_TRUE(app.sounds("guide_praise"));
        byAnotherScreen ? app.goAndComeBack() : app.play({"leave", "return", "seconds 0.2"});
        EXPECT_EQ(app.sounds("guide_praise"), !byAnotherScreen);
        EXPECT_TRUE(app.shows("coin"));
    }
}

// Rewards

TEST(Guide, ARewardTappedDuringItsSpeechPaysOnceAsItLands) {
    GuideApp app;
    app.earnReward();
    ASSERT_TRUE(app.sounds("guide_reward"));
    app.play({"tap parrot"});
    EXPECT_FALSE(app.sounds("guide_reward"));
    app.play({"tap parrot", "tap parrot", "seconds 1.4"});
    EXPECT_EQ(app.earned(), 0u);
    app.play({"seconds 0.4"});
    EXPECT_EQ(app.earned(), 30u);
    app.goAndComeBack();
    EXPECT_EQ(app.earned(), 30u);
    EXPECT_FALSE(app.isInView());
}

TEST(Guide, NoCoinOfARewardHidesAnother) {
    GuideApp app;
    app.earnReward();
    const auto& heap = app.shown("coin")->parent()->children();
    ASSERT_EQ(heap.size(), 4u);  // the first is the backing
    for (std::size_t a = 1; a < heap.size(); ++a) {
        for (std::size_t b = 1; b < a; ++b) {
            const double distance = std::hypot(heap[a]->x() - heap[b]->x(), heap[a]->y() - heap[b]->y());
            EXPECT_GT(distance, 0.75 * heap[a]->width());
        }
    }
}

TEST(Guide, ATapBeforeTheRewardShowsDoesNotLoseIt) {
    GuideApp app;
    app.play({"back", "wait scene start_scene"});
    for (int second = 0; second < 271; ++second) app.loop.round(1);
    app.play({"games"});
    ASSERT_TRUE(
        app.waitFor([&] { return app.isInView() && app.guide().touchable && app.guide().x() < 400; }));
    ASSERT_EQ(app.message(), "");
    app.play({"tap parrot"});
    ASSERT_TRUE(app.shows("coin"));
    app.goAndComeBack();
    ASSERT_TRUE(app.shows("coin"));
    app.play({"tap parrot", "seconds 2"});
    EXPECT_EQ(app.earned(), 30u);
}

TEST(Guide, ARewardThatIsLeftInTheAirIsPaidAtOnceAndOnce) {
    const struct {
        const char *leaving, *reward, *picture;
        unsigned worth;
    } cases[] = {
        {"back", "3_coins", "coin", 30}, {"leave", "3_coins", "coin", 30}, {"back", "1_spins", "spin", 1}};
    for (const auto& [leaving, reward, picture, worth] : cases) {
        GuideApp app({"images_animation"}, reward);
        app.earnReward(picture);
        const unsigned spins = Spins().count();
        const auto earned = [&] { return app.earned() + Spins().count() - spins; };
        app.play({"tap parrot", "seconds 0.5", leaving, "seconds 0.5"});
        EXPECT_EQ(earned(), worth) << reward << leaving;
        if (app.loop.away()) app.play({"return"});
        app.play({"seconds 2"});
        EXPECT_EQ(earned(), worth) << reward << leaving;
    }
}

TEST(Guide, CoinsWithoutACounterGoToTheBalance) {
    GuideApp app({"images_animation"}, "2_coins", [](const Xml& data) {
        data.child("scenes")
            .child("activity_selection_scene")
            .child("icons_control")
            .child("coins_counter")
            .remove();
    });
    app.earnReward();
    app.play({"tap parrot", "seconds 2"});
    EXPECT_EQ(app.earned(), 20u);
}

// Lines

TEST(Guide, SlidesIntoAGameSaysItsLineAndSlidesOut) {
    GuideApp app;
    app.nextTask();
    app.open("toy");
    Scope scope{nullptr};
    int said = 0;
    app.guide().SetY(320);
    EXPECT_TRUE(app.guide().PlaySound(scope, "make_fancy_cake", [&said] { ++said; }));
    app.play({"seconds 0.65"});
    EXPECT_FALSE(app.isInView());
    app.play({"seconds 0.8"});
    EXPECT_EQ(app.guide().bounds(), (Rect{348, 320, 420, 200}));
    EXPECT_EQ(app.message(), "");
    EXPECT_FALSE(app.loop.stage().under({680, 450})->within(app.guide())) << "the game keeps its touches";
    EXPECT_FALSE(app.guide().PlaySound("lets_go_party"));
    app.play({"seconds 0.5"});
    EXPECT_FALSE(app.sounds("make_fancy_cake"));
    app.play({"seconds 0.15"});
    EXPECT_TRUE(app.sounds("make_fancy_cake"));

    app.play({"leave", "return"});
    EXPECT_FALSE(app.waitFor([&] { return app.sounds("make_fancy_cake"); }, 3));
    EXPECT_EQ(said, 1);
    EXPECT_FALSE(app.isInView());
}

TEST(Guide, ALineWaitsUntilTheExitQuestionIsAnswered) {
    for (const char* before : {"seconds 0.5", "seconds 2.5"}) {  // its beginning, and its end
        GuideApp app;
        app.open("toy");
        Scope scope{nullptr};
        const auto isSaid = [&] { return app.sounds("make_fancy_cake"); };
        app.guide().PlaySound("make_fancy_cake");
        app.play({"leave", "return"});          // an ad comes and goes,
        app.guide().SetViewMode(false, false);  // after which the screen is late with this
        app.play({before});
        ExitDialog::Show(scope, [] {});
        EXPECT_FALSE(app.waitFor(isSaid, 3)) << before;
        app.play({"tap cancel"});
        EXPECT_TRUE(app.waitFor(isSaid, 3)) << before;
        EXPECT_TRUE(app.waitFor([&] { return !app.isInView(); }, 6)) << before;

        ExitDialog::Show(scope, [&] { app.game<support::ToyGame>().onAnimComplete(); });
        app.play({"seconds 1", "tap ok"});
        ASSERT_TRUE(app.comesBackToGames());
        app.guide().InitiateNewTask();
        EXPECT_TRUE(app.waitFor([&] { return app.sounds("guide_task"); }, 6)) << before;
    }
}

TEST(Guide, ALineEndsWithItsScreenAlsoBeforeItSounds) {
    GuideApp app;
    app.open("toy");
    Scope scope{nullptr};
    int said = 0;
    app.guide().PlaySound(scope, "lets_sort_clothes", [&said] { ++said; });
    app.endGame(false);
    EXPECT_FALSE(app.waitFor([&] { return app.sounds("lets_sort_clothes") || app.isInView(); }, 3));
    EXPECT_EQ(said, 1);
}

TEST(Guide, OnItsOwnScreenACutLineIsSaidAgainAndNoneWhileAMessageShows) {
    GuideApp app;
    EXPECT_TRUE(app.guide().PlaySound("lets_help_wash_dishes"));
    app.play({"seconds 2.5", "leave", "return", "seconds 1.9"});
    EXPECT_FALSE(app.sounds("lets_help_wash_dishes"));
    app.play({"seconds 0.2"});
    EXPECT_TRUE(app.sounds("lets_help_wash_dishes"));

    app.play({"seconds 5"});
    EXPECT_EQ(app.nextTask(), FIRST_TASK);
    EXPECT_FALSE(app.guide().PlaySound("lets_go_party"));
    app.play({"seconds 0.2"});
    EXPECT_TRUE(app.sounds("guide_task"));
}

TEST(Guide, WithoutItsElementNothingShowsAndNobodyWaits) {
    GuideApp app({"images_animation"}, "",
                 [](const Xml& data) { data.child("game_utils").child("character").remove(); });
    Scope scope{nullptr};
    int said = 0;
    EXPECT_FALSE(app.guide().PlaySound(scope, "lets_go_party", [&said] { ++said; }));
    EXPECT_EQ(said, 1);
    app.nextTask();
    app.play({"leave", "return"});
    EXPECT_FALSE(app.shown("Character"));
}

}  // namespace
}  // namespace game
