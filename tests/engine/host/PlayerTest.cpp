#include <gtest/gtest.h>

#include <sstream>

#include "engine/display/Quad.h"
#include "engine/host/Loop.h"
#include "engine/play/Player.h"

namespace engine {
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

TEST_F(PlayerTest, SaysWhyNothingCanBeTapped) {
    const auto button = quad("play", 100, 100);
    const auto cover = quad("cover", 0, 0, 500);
    EXPECT_EQ(play("tap play\nrounds 5"), "error: play can't be tapped: Quad \"cover\" covers it\n");
    EXPECT_EQ(status_, 1);
    EXPECT_EQ(loop_.statistics().rounds, 0) << "the script ended";
    cover->setVisible(false);
    EXPECT_EQ(play("tap cover"), "error: cover can't be tapped: it is hidden\n");
    EXPECT_EQ(play("tap pause"), "error: nothing on the stage is called pause\n");
    EXPECT_EQ(play("tap"), "error: tap: the name is missing\n");
    EXPECT_EQ(play("press 5 here"), "error: press: y is no number: here\n");
    EXPECT_EQ(play("fly"), "error: there is no command fly\n");
}

TEST_F(PlayerTest, WaitsForWhatComes) {
    loop_.clock().call(scope_, 2, [this] { quad("late", 0, 0); });
    EXPECT_EQ(play("wait late 1"), "error: after 1 s still not on the stage: late\n");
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
    player_.teach("wait scene", [this](const Player::Words& words) { player_.out() << words[2] << "\n"; });
    EXPECT_EQ(play("wait scene start"), "start\n");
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
    EXPECT_EQ(play("ads close"), "error: no ad is on the screen\n");
}

TEST_F(PlayerTest, EndsWithTheApp) {
    loop_.clock().call(scope_, 0.5, [this] { loop_.exit(3); });
    play("seconds 9\nfly");
    EXPECT_EQ(status_, 3);
    EXPECT_NEAR(loop_.milliseconds(), 500, 17);
}

}  // namespace
}  // namespace engine
