#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "engine/display/Quad.h"
#include "engine/host/Loop.h"
#include "tools/player/Player.h"

using namespace engine;

namespace tools {
namespace {

class PlayerTest : public testing::Test {
protected:
    std::shared_ptr<Quad> quad(std::string name, double x, double y, double size = 100) {
        const auto object = std::make_shared<Quad>(size, size);
        object->setPlace(x, y);
        object->name = name;
        loop_.stage().addChild(object);
        return object;
    }
    std::string play(std::string script) {
        std::istringstream lines(script);
        out_.str("");
        status_ = player_.play(lines);
        return out_.str();
    }

    Loop loop_{{}};
    std::ostringstream out_;
    Player player_{loop_, out_};
    int status_ = 0;
    Scope scope_{nullptr};
};

TEST_F(PlayerTest, TapsWhatHasThatName) {
    const auto button = quad("play", 100, 100);
    std::string phases;
    button->touched.listen(scope_,
                           [&phases](TouchEvent& event) { phases += "hbmse"[event.touches[0].phase]; });
    quad("cover", 130, 130);  // over its middle
    EXPECT_EQ(play("tap play"), "");
    EXPECT_EQ(phases, "be");
    EXPECT_LE(loop_.statistics().rounds, 3);
    EXPECT_EQ(play("# a comment\n\n  press 110 110\n move 120 110\n lift\n"), "");
    EXPECT_EQ(phases, "bebme");
}

TEST_F(PlayerTest, WaitsForWhatTakesNoTouchesYet) {
    const auto button = quad("play", 100, 100);
    bool isTapped = false;
    button->touched.listen(scope_, [&isTapped] { isTapped = true; });
    button->touchable = false;
    loop_.clock().call(scope_, 0.5, [&button] { button->touchable = true; });
    EXPECT_EQ(play("tap play"), "");
    EXPECT_TRUE(isTapped);
}

TEST_F(PlayerTest, DragsAndRubsAllTheWayHoweverSlowThePhoneIs) {
    std::vector<Touch> way;
    quad("sponge", 100, 100)->touched.listen(scope_, [&way](TouchEvent& event) {
        way.push_back(event.touches[0]);
    });
    quad("plate", 400, 100)->touchable = false;
    const struct {
        const char* script;
        double from, to, length, seconds;
    } cases[] = {
        {"drag sponge plate 0.3", 150, 450, 300, 0.3},
        {"drag 110,110 plate 0", 110, 450, 340, 0},
        {"press 150 150\nslide 450 150 0.3\nlift", 150, 450, 300, 0.3},
        {"rub sponge 0.9", 150, 120, 330, 0.9},
        {"press 150 150\nrub plate 0.9\nlift", 150, 420, 630, 0.9},
    };
    for (const double slow : {5, 40, 70})
        for (const auto& [script, from, to, length, seconds] : cases) {
            const std::string what = script + (" at " + std::to_string(slow));
            way.clear();
            player_.slow(slow);
            const double start = loop_.milliseconds();
            EXPECT_EQ(play(script), "");
            EXPECT_NEAR((loop_.milliseconds() - start) / 1000, seconds, 0.1 + 3 * slow / 1000) << what;
            ASSERT_FALSE(way.empty()) << what;
            EXPECT_EQ(way.front().phase, Touch::began) << what;
            EXPECT_EQ(way.front().global.x, from) << what;
            EXPECT_EQ(way.back().phase, Touch::ended) << what;
            EXPECT_NEAR(way.back().global.x, to, 1) << what;
            double heard = 0;
            for (const Touch& touch : way) heard += std::abs(touch.global.x - touch.previous.x);
            EXPECT_NEAR(heard, length, length / 4) << what;
        }
    EXPECT_EQ(play("drag sponge sink"), "error: drag sponge sink: nothing on the stage is called sink\n");
}

TEST_F(PlayerTest, AThumbRestsAndAnotherFingerSlidesWhileTheNextCommandsArePlayed) {
    int together = 0;
    double tremor = 0;
    const Point thumb{30, 1200};
    loop_.stage().touched.listen(scope_, [&](TouchEvent& event) {
        const auto moves = [](const Touch& touch) { return touch.phase == Touch::moved; };
        together += std::ranges::count_if(event.touches, moves) == 3;
        const Touch& first = event.touches[0];
        tremor = std::max({tremor, std::abs(first.global.x - thumb.x), std::abs(first.global.y - thumb.y)});
    });
    EXPECT_EQ(play("press 30 1200 2\npress 100 500 1\nslide 600 500 0.5 1\ndrag 100,100 600,100"), "");
    EXPECT_GT(together, 20);
    EXPECT_GT(tremor, 0);
    EXPECT_LE(tremor, 1);
}

TEST_F(PlayerTest, AWildChildFindsSmallButtonsWithAllItsFingersAndLetsGo) {
    std::string heard;
    std::size_t mostFingers = 0;
    bool slaps = false;
    quad("tiny", 300, 300, 8)->touched.listen(scope_, [&](TouchEvent& event) {
        mostFingers = std::max(mostFingers, event.touches.size());
        for (const Touch& touch : event.touches) heard += "hbmse"[touch.phase];
        slaps |= std::ranges::count(event.touches, Touch::ended, &Touch::phase) == 3;
    });
    const auto session = [&](double seed) {
        loop_.dice = [seed] { return seed; };
        heard.clear();
        Player(loop_, out_).wild(10);
        return heard;
    };
    const std::string first = session(0.1);
    EXPECT_GT(std::ranges::count(first, 'b'), 10);
    EXPECT_GT(std::ranges::count(first, 'm'), 10);
    EXPECT_EQ(mostFingers, 3u);
    EXPECT_TRUE(slaps);
    EXPECT_EQ(session(0.1), first);
    EXPECT_NE(session(0.2), first);
    heard.clear();
    play("tap tiny");
    EXPECT_EQ(heard, "be") << "no finger is left on the glass";
}

TEST_F(PlayerTest, SaysWhyNothingCanBeTapped) {
    const auto button = quad("play", 100, 100);
    const auto panel = std::make_shared<Container>();
    panel->name = "dialog";
    loop_.stage().addChild(panel);
    const auto cover = quad("", 0, 0, 500);
    const auto why = [this] { return play("tap play\nrounds 5"); };
    panel->addChild(cover);
    EXPECT_EQ(why(), "error: tap play: Quad in Container \"dialog\" covers it\n");
    EXPECT_EQ(status_, 1);
    EXPECT_EQ(loop_.statistics().rounds, 60) << "the script ended";
    cover->name = "cover";
    EXPECT_EQ(why(), "error: tap play: Quad \"cover\" covers it\n");
    cover->removeFromParent();

    panel->addChild(button);
    panel->setMask(std::make_shared<Quad>(100, 500));
    EXPECT_EQ(why(), "error: tap play: the mask of Container \"dialog\" around it hides it\n");
    panel->setMask(nullptr);
    panel->touchable = false;
    EXPECT_EQ(why(), "error: tap play: Container \"dialog\" around it takes no touches\n");
    button->setVisible(false);
    EXPECT_EQ(why(), "error: tap play: it is hidden\n");
    button->setVisible(true);
    panel->touchable = true;
    button->setX(800);
    EXPECT_EQ(why(), "error: tap play: it has no place on the screen\n");
}

TEST_F(PlayerTest, SaysWhatIsWrongWithACommand) {
    const std::pair<const char*, const char*> cases[] = {
        {"fly away", "no such command; help lists them"},
        {"tap", "it is tap NAME or tap X Y"},
        {"rounds 5 6", "it is rounds N"},
        {"rounds -1", "N is below 0"},
        {"rounds 1.5", "N is no whole number"},
        {"press 5 here", "Y is no number"},
        {"press 5 5000", "that is beside the stage"},
        {"tap pause", "nothing on the stage is called pause"},
        {"store coins", "there is no such store"},
        {"lift 1", "finger 1 is not down"},
        {"ads close", "no ad is on the screen"},
    };
    for (const auto& [line, error] : cases)
        EXPECT_EQ(play(line), "error: " + std::string(line) + ": " + error + "\n");
    EXPECT_EQ(play("press 5 5\ntap 9 9"), "error: tap 9 9: finger 0 is down already\n");
    EXPECT_EQ(play("lift\nleave\ntap 9 9"), "error: tap 9 9: the app is not at the front\n");
}

TEST_F(PlayerTest, WaitsForWhatComes) {
    loop_.clock().call(scope_, 2, [this] { quad("late", 0, 0); });
    EXPECT_EQ(play("wait late 1"), "error: wait late 1: after 1 s still not on the stage: late\n");
    EXPECT_EQ(play("wait late 1.5"), "");
    EXPECT_NEAR(loop_.milliseconds(), 2000, 17);
    EXPECT_EQ(play("seconds 1"), "");
    EXPECT_NEAR(loop_.milliseconds(), 3000, 17);
}

TEST_F(PlayerTest, PrintsTheTreeAndTakesMoreCommands) {
    const auto group = std::make_shared<Container>();
    group->name = "road";
    loop_.stage().addChild(group);
    const auto car = quad("car", 10, 20.125);
    car->setScale(0.5);
    car->setAlpha(0.25);
    group->addChild(car);
    EXPECT_EQ(play("tree road"),
              "Container \"road\"  0,0  50x50\n"
              "  Quad \"car\"  10,20.13  50x50  alpha 0.25\n");
    player_.teach("wait scene NAME [S]", "waits", [this](const Given& given) {
        player_.out() << given.text("NAME") << given.has("S") << "\n";
    });
    EXPECT_EQ(play("wait scene start"), "start0\n");
    EXPECT_NE(play("help").find("\nwait scene NAME [S]     waits\n"), std::string::npos);
}

TEST_F(PlayerTest, OrdersAdsAndPrintsTheJournal) {
    std::string told;
    loop_.ads().rewarded.listen(scope_, [&told] { told += "rewarded "; });
    loop_.ads().closed.listen(scope_, [&told] { told += "closed "; });
    loop_.ads().load(AdNetwork::Kind::rewardedVideo, "unit");
    play("rounds 1");
    loop_.ads().show(AdNetwork::Kind::rewardedVideo);
    EXPECT_EQ(play("rounds 1\n ads reward\n tap ad_close\n journal"),
              "ad load rewarded video unit\n"
              "ad shown rewarded video\n"
              "ad rewarded rewarded video\n"
              "ad closed rewarded video\n");
    EXPECT_EQ(told, "rewarded closed ");
    EXPECT_EQ(play("sounds"), "");

    loop_.ads().load(AdNetwork::Kind::interstitial, "unit");
    play("rounds 1");
    loop_.ads().show(AdNetwork::Kind::interstitial);
    EXPECT_EQ(play("rounds 1\n wild 0.1").substr(0, 27), "an ad is on the screen, and");
    EXPECT_EQ(play("ads none\n wild 0.1"), "");
    EXPECT_FALSE(loop_.away());
}

TEST_F(PlayerTest, EndsWithTheApp) {
    loop_.clock().call(scope_, 0.5, [this] { loop_.exit(3); });
    play("seconds 9\nfly");
    EXPECT_EQ(status_, 3);
    EXPECT_NEAR(loop_.milliseconds(), 500, 17);
}

}  // namespace
}  // namespace tools
