#include "activities/whack_levels/AnimalsHunterNew.h"

#include <gtest/gtest.h>

#include "activities/whack_levels/AnimalHunterInfo.h"
#include "engine/host/Words.h"
#include "tests/support/Folder.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/RealApp.h"

namespace game::whack_levels {
namespace {

constexpr double HIGH = 0.65;  // a throw that takes the first free hole, and raises a chick in it

/// The game with three levels, each of that many brown moles.
class Child : public support::RealApp {
public:
    explicit Child(int moles, double seconds = 45, const Device& device = {.manufacturer = "linux"})
        : RealApp("hunt_animals_new", {.device = device, .changeEntry = [=](const Xml& entry) {
                                           const Xml levels = entry.child("levels");
                                           for (const Xml& level : levels.children()) level.remove();
                                           for (int i = 0; i < 3; ++i) {
                                               const Xml level = levels.add("level");
                                               level.set("mole_1", std::to_string(moles));
                                               level.set("time", std::to_string(seconds));
                                           }
                                       }}) {}

    void tap(const std::string& name) {
        ASSERT_TRUE(waitFor([&] { return !loop.away() && shown(name); })) << name;
        pass(0.8);
        player.tap(name);
    }
    void pass(double seconds) {
        waitFor([] { return false; }, seconds);
    }
    void watchVideo() { play({"rounds 2", "ads reward"}); }
    void startLevel() {
        AnimalHunterInfo::SetIsFirstPlay();
        for (const char* name : {"Play", "level_1", "start_task"}) tap(name);
    }

    DisplayPtr waitUntilUp(const std::string& name) {
        EXPECT_TRUE(waitFor([&] { return shown(name) && shown(name)->y() < 20; }, 45)) << name;
        return shown(name);
    }
    void touch(const DisplayPtr& object) {
        if (!object) return;
        const Rect place = object->boundsIn(loop.stage());
        player.tap(Point{place.centre().x, place.y + place.height / 3});
    }
    void bop(const std::string& name) { touch(waitUntilUp(name)), pass(0.7); }

    const GamePlay& gamePlay() const { return *game<AnimalsHunterNew>().play(); }
    int molesLeft() const { return Total(gamePlay().bar().task->left()); }
    int lives() const { return gamePlay().bar().lifes.currLifesNum_; }
    double secondsLeft() const { return gamePlay().bar().time->GetRemainingTime(); }
    bool offers(const std::string& name) const { return shown(name) && shown(name)->visible(); }
};

unsigned Coins() { return CoinsCounter::OnStage()->Value(); }

TEST(WhackLevels, AChildLearnsWinsAndFindsItsStarsOnTheDisk) {
    const support::TemporaryFolder storage;
    Child child(
        3, 45, {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340, .storage = storage.path});
    for (const char* name : {"Play", "level_2", "level_1", "start_task", "instruction_image"})
        child.tap(name);
    child.pass(5);
    child.tap("back");
    child.tap("cancel");
    child.pass(0.6);
    EXPECT_TRUE(child.shown("hint_hand"));
    EXPECT_EQ(child.secondsLeft(), 45);
    const unsigned coins = Coins();
    child.bop("mole_1_");
    child.pass(4);
    EXPECT_TRUE(AnimalHunterInfo::IsFirstPlay());
    child.touch(child.shown("mole_coin"));
    EXPECT_EQ(Coins(), coins + 1);
    EXPECT_FALSE(AnimalHunterInfo::IsFirstPlay());

    child.bop("mole_1_");
    ASSERT_TRUE(child.waitFor([&] { return child.shown("rising_star") != nullptr; }));
    const Rect star = child.shown("rising_star")->boundsIn(child.loop.stage());
    const Point hole{star.centre().x, star.y + star.height / 3};
    child.player.tap(hole);
    child.pass(0.6);
    child.player.tap(hole);  // its flight begins anew
    child.bop("mole_1_");
    ASSERT_TRUE(child.waitFor([&] { return child.offers("next"); }, 1));
    EXPECT_EQ(child.events("activity_completion"), 1);

    const support::TemporaryFolder killed(storage.path);
    Stores disk(killed.path / "stores.db");
    EXPECT_EQ(disk.named("MOLE_LEVELS_DATA").get("currLevel").toWhole(), 1);
    EXPECT_EQ(disk.named("MOLE_LEVELS_DATA").get("levelToStars")[0].toWhole(), 1);
    EXPECT_EQ(disk.named("ANIMAL_HUNT_INFO").get("bestScore").toWhole(), 30);

    child.tap("next");
    child.tap("start_task");
    EXPECT_EQ(child.molesLeft(), 3);
    EXPECT_EQ(child.gamePlay().score(), 30);
    child.leave();
}

TEST(WhackLevels, AMoleMustBeOutToBeHitAndCountsOnce) {
    Child child(5);
    child.startLevel();
    ASSERT_TRUE(child.waitFor([&] { return child.shown("mole_1_") != nullptr; }));
    const DisplayPtr mole = child.shown("mole_1_");
    const Point face = mole->parent()->toGlobal({mole->width() / 2, mole->height() / 2});
    const auto waitUntilOut = [&](double share) {  // above the lip, which is 48 above its cut line
        child.waitFor([&] { return mole->height() - mole->y() - 48 > share * mole->height(); });
    };
    waitUntilOut(0.1);
    child.player.tap(face);
    EXPECT_TRUE(child.shown("hammer1"));
    waitUntilOut(0.35);
    EXPECT_EQ(child.gamePlay().score(), 0);

    child.player.press({700, 1000}, 1);  // the heel of the hand lands first
    child.player.tap(face);
    child.player.tap(face);
    EXPECT_EQ(child.gamePlay().score(), 0);
    child.pass(0.7);
    EXPECT_EQ(child.gamePlay().score(), 10);
    EXPECT_EQ(child.molesLeft(), 4);
    child.pass(2.7);
    EXPECT_TRUE(child.shown("mole_coin"));
    child.pass(0.4);
    EXPECT_FALSE(child.shown("mole_coin"));
}

TEST(WhackLevels, ALevelThatLacksABombLeadsBackToTheCardsWithOneMessage) {
    const support::HarmedContent content(engine::builtContent());
    content.rename("activities/whack_levels/characters.xml", "name=\"explosion_", "name=\"-");
    Child child(5, 90, {.manufacturer = "ios", .application = content.folder()});
    child.startLevel();
    EXPECT_TRUE(child.comesBackToGames(60));
    EXPECT_EQ(child.takeErrors().size(), 1u);
}

TEST(WhackLevels, FriendsAndBombsCostHeartsAndAVideoGivesOneBack) {
    Child child(5, 90, {.manufacturer = "android"});
    child.startLevel();
    child.touch(child.waitUntilUp("explosion_"));
    child.pass(0.3);
    EXPECT_EQ(child.lives(), 3);
    child.pass(0.3);
    EXPECT_EQ(child.lives(), 2);
    EXPECT_EQ(child.gamePlay().score(), -50);

    child.loop.dice = [] { return HIGH; };
    const DisplayPtr friendly = child.waitUntilUp("friend_2");
    child.touch(friendly), child.touch(friendly);
    EXPECT_EQ(child.lives(), 1) << "a double tap costs one heart";
    child.pass(0.7);
    child.touch(child.waitUntilUp("friend_2"));
    EXPECT_EQ(child.lives(), 0);
    EXPECT_FALSE(child.offers("replay"));
    const double seconds = child.secondsLeft();
    child.play({"leave", "return", "seconds 2"});
    EXPECT_EQ(child.secondsLeft(), seconds);

    child.tap("add_life");
    child.watchVideo();
    ASSERT_TRUE(child.waitFor([&] { return child.lives() == 1; }));
    EXPECT_TRUE(child.shown("friend_2"));
    child.pass(1);
    EXPECT_EQ(child.gamePlay().score(), -70);
    EXPECT_LT(child.secondsLeft(), seconds);
    EXPECT_EQ(std::static_pointer_cast<Container>(child.shown("hearts"))->childCount(), 3);
}

TEST(WhackLevels, AHeartBoughtIsNotLostToABombThatWasHitBefore) {
    Child child(5, 90, {.manufacturer = "android"});
    child.startLevel();
    for (const int left : {2, 1}) {
        child.bop("explosion_");
        EXPECT_EQ(child.lives(), left);
    }
    const auto isUp = [&child](const char* name) { return child.shown(name) && child.shown(name)->y() < 20; };
    ASSERT_TRUE(child.waitFor([&] { return isUp("explosion_") && isUp("friend_2"); }, 60));
    child.touch(child.shown("explosion_"));
    child.touch(child.shown("friend_2"));
    EXPECT_EQ(child.lives(), 0);
    child.tap("add_life");
    child.watchVideo();
    ASSERT_TRUE(child.waitFor([&] { return child.lives() == 1; }));
    child.pass(1);
    EXPECT_EQ(child.lives(), 1);
}

TEST(WhackLevels, TwoClocksAPlayAndThenTheTimeRunsOut) {
    Child child(5, 8, {.manufacturer = "android"});
    child.startLevel();
    int clocks = 0;
    const auto clockOrEnd = [&] { return child.shown("time_powerup") || child.offers("replay"); };
    while (child.waitFor(clockOrEnd) && !child.offers("replay")) {
        const double seconds = child.secondsLeft();
        EXPECT_LT(seconds, 4);
        child.touch(child.shown("time_powerup"));
        child.pass(1);
        EXPECT_NEAR(child.secondsLeft(), seconds + 5, 0.2);
        ++clocks;
    }
    EXPECT_EQ(clocks, 2);
    EXPECT_FALSE(child.offers("add_life"));

    child.tap("replay");
    child.tap("start_task");
    ASSERT_TRUE(child.waitFor(clockOrEnd));
    EXPECT_TRUE(child.offers("replay"));
    EXPECT_EQ(child.events("activity_completion"), 2);
    child.tap("exit");
    EXPECT_TRUE(child.waitFor([&] { return child.shown("Play") != nullptr; }));
}

TEST(WhackLevels, TheThunderIsFreeOnceAndCountsAMoleThatWasJustHitOnce) {
    Child child(9);
    child.startLevel();
    CoinsCounter::OnStage()->SetValue(0);
    child.touch(child.waitUntilUp("mole_1_"));
    child.pass(0.2);
    const DisplayPtr button = child.shown("thor_hammer");
    EXPECT_FALSE(child.offers("hammer_price"));
    child.touch(button);
    EXPECT_TRUE(child.offers("hammer_price"));
    ASSERT_TRUE(child.shown("thunder"));
    CoinsCounter::OnStage()->SetValue(30);
    child.pass(0.7);
    EXPECT_FALSE(child.shown("mole_coin"));
    child.pass(0.2);
    EXPECT_TRUE(child.shown("mole_coin"));
    EXPECT_EQ(child.molesLeft(), 8);

    for (const unsigned left : {15u, 0u, 0u}) {
        child.touch(button);
        child.pass(1);
        EXPECT_EQ(Coins(), left);
    }
    EXPECT_TRUE(button->parent()->filter());
    EXPECT_EQ(child.lives(), 3);
    EXPECT_EQ(child.gamePlay().score(), 10);

    child.play({"tap coins_counter", "seconds 1", "tap rewarded_video_coins_20", "seconds 4"});
    EXPECT_FALSE(button->parent()->filter()) << "the child can pay it again";
    child.touch(button);
    EXPECT_EQ(Coins(), 5u);
}

TEST(WhackLevels, NothingGoesOnBehindTheExitQuestion) {
    Child child(1);
    child.startLevel();
    child.play({"tap back", "seconds 2"});
    EXPECT_FALSE(child.shown("hole_1") || child.shown("hole_2") || child.shown("hole_3"));
    child.tap("cancel");

    child.touch(child.waitUntilUp("mole_1_"));
    child.play({"seconds 0.2", "tap back", "seconds 1", "leave", "return", "seconds 2"});
    EXPECT_FALSE(child.shown("goodjob"));
    child.tap("ok");
    child.pass(2);
    EXPECT_TRUE(child.shown("Play"));
    EXPECT_FALSE(child.shown("goodjob"));
    EXPECT_EQ(child.loop.stores().named("MOLE_LEVELS_DATA").get("currLevel").toWhole(), 1) << "it was won";
    EXPECT_EQ(AnimalHunterInfo::GetBestScore(), 10);
}

TEST(WhackLevels, TheOpeningScreenShowsTheBestScoreOfThePlayJustLeft) {
    Child child(1);
    child.startLevel();
    child.bop("mole_1_");
    child.out.str("");
    child.tap("exit");
    child.play({"sounds"});
    const std::string heard = child.out.str();
    EXPECT_NE(heard.find("click.mp3"), std::string::npos);
    EXPECT_EQ(heard.find("click.mp3"), heard.rfind("click.mp3")) << "one tap clicks once";
    ASSERT_TRUE(child.waitFor([&] { return child.shown("Play") != nullptr; }));
    EXPECT_EQ(std::static_pointer_cast<NumberSprite>(child.shown("score"))->text(), "10");
}

TEST(WhackLevels, AFinishedTaskCannotBeLostAndTheLastLevelHasNoNext) {
    for (const double left : {0.4, 0.1}) {  // the last blow falls before the time is up, and after
        Child child(1, 2);
        child.loop.stores().named("MOLE_LEVELS_DATA").set("currLevel", 2);
        AnimalHunterInfo::SetIsFirstPlay();
        for (const char* name : {"Play", "level_3", "start_task"}) child.tap(name);
        child.loop.dice = [throws = 0]() mutable {
            return throws++ == 0 ? HIGH : 0.0;
        };  // a hole, and a mole in it
        const DisplayPtr mole = child.waitUntilUp("mole_1_");
        child.pass(child.secondsLeft() - left);
        child.touch(mole);
        child.pass(2);
        EXPECT_TRUE(child.shown("goodjob")) << left;
        EXPECT_FALSE(child.offers("replay") || child.offers("next"));
        EXPECT_EQ(child.shown("exit")->boundsIn(child.loop.stage()).centre().x, 384);
    }
}

TEST(WhackLevels, HammersAreBoughtOrEarnedAndSwung) {
    const support::TemporaryFolder storage;
    Child child(3, 45, {.manufacturer = "android", .storage = storage.path});
    const auto isLocked = [&child](const char* hammer) {
        return std::static_pointer_cast<Container>(child.shown(hammer))->childCount() > 1;
    };
    child.tap("hammer1");
    child.tap("hammer5");
    EXPECT_TRUE(isLocked("hammer5"));
    child.watchVideo();
    EXPECT_TRUE(child.waitFor([&] { return !isLocked("hammer5"); }, 0.5));
    EXPECT_TRUE(isLocked("hammer4"));
    ASSERT_TRUE(child.waitFor([&] { return child.shown("Play") != nullptr; }, 1.5));
    child.tap("hammer1");
    EXPECT_EQ(AnimalHunterInfo::GetCurrentHammer(), "hammer5");
    EXPECT_EQ(child.events("rewarded_video_completion"), 1);

    CoinsCounter::OnStage()->SetValue(99);
    child.tap("hammer3");
    EXPECT_EQ(Coins(), 99u);
    CoinsCounter::OnStage()->SetValue(100);
    child.tap("hammer3");
    EXPECT_EQ(Coins(), 0u);
    const support::TemporaryFolder killed(storage.path);
    Stores disk(killed.path / "stores.db");
    EXPECT_EQ(disk.named("ANIMAL_HUNT_INFO").get("openedHammersArray").toJson(),
              R"(["hammer1","hammer5","hammer3"])");
    EXPECT_EQ(disk.named("ANIMAL_HUNT_INFO").get("currentHammer").toText(), "hammer3");

    child.startLevel();
    child.pass(1.5);
    child.player.tap(Point{384, 300});
    EXPECT_TRUE(child.shown("hammer3"));
}

TEST(WhackLevels, TheShopsLayoutMayAskForThePictureOfTheGardenAndThatMayBeBare) {
    support::RealApp app("hunt_animals_new", {.changeEntry = [](const Xml& entry) {
                             entry.child("scenery").remove();
                             entry.child("hammer_shop")
                                 .add(Xml::parse("<object name='bg' y='1180' width='60' height='100'/>"));
                         }});
    app.play({"wait hammer1", "seconds 1", "tap hammer1", "wait hammer6"});
    const auto picture = std::dynamic_pointer_cast<Image>(app.shown("bg"));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->texture(), static_cast<Image&>(*picture->parent()->childAt(0)).texture());
}

TEST(WhackLevels, AHammerWhoseRewardIsToldLateOutlastsASecondTap) {
    Child child(3, 45, {.manufacturer = "android"});
    child.tap("hammer1");
    child.tap("hammer5");
    child.play({"rounds 2", "ads none"});
    child.tap("hammer5");
    EXPECT_EQ(AnimalHunterInfo::GetCurrentHammer(), "hammer1");
    child.loop.ads().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    EXPECT_EQ(AnimalHunterInfo::GetCurrentHammer(), "hammer5");
}

}  // namespace
}  // namespace game::whack_levels
