/*
 * Tests what appears on the road, how it moves and what happens when the car, a magnet or a rocket
 * meets it. A test registers pools of pictures by type, fixes the dice, releases items with add(),
 * moves them with put() and lets time pass with step(). What the road reports is written down by
 * Told, and take() hands it over and clears it. The pictures belong to pools and are used again,
 * so many tests also check that they come back, off the stage and at full scale.
 */
#include "racing/road/ObstaclesManager.h"

#include <gtest/gtest.h>

#include <deque>

#include "framework/stage/pictures/AtlasLoader.h"
#include "racing/GameScore.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using Types = ObstacleTypes;
// STEP is the length of one round in seconds. SLOW is the time of one page, so the road moves at
// 1280 / 2.2, about 582 a second or 9.3 a step.
constexpr double STEP = 0.016, SLOW = 2.2;
constexpr double LANES[] = {290, 477};

/// Writes down what the road tells the race.
struct Told : RoadEvents {
    // A coin that the magnet has pulled in arrives with animate false, and this keeps it apart
    // from one that the car drove over.
    void AddCoin(const DisplayObject&, bool animate) override { add(animate ? "coin" : "pulled coin"); }
    void AddRocket() override { add("rocket"); }
    void AddSpeed() override { add("speed"); }
    void AnimatePulse(const DisplayObject&) override { add("pulse"); }
    void SetMagnetMode() override { add("magnet"); }
    void ClearMagnetMode() override { add("no magnet"); }
    void AddShieldEffect() override { add("shield"); }
    void RemoveShieldEffect(const DisplayObject& item) override { add("no shield", item); }
    void RocketHit(const DisplayObject& item) override { add("hit", item); }
    void GameOver(const DisplayObject& item) override { add("crash", item); }

    // Several events of one step are joined in the order in which they came, so the expected
    // strings check the order as well.
    void add(const std::string& what) { all += all.empty() ? what : ", " + what; }
    void add(const std::string& what, const DisplayObject& item) {
        // Whoever is told must still find the item on the stage, so the road may take it away only
        // after the call.
        EXPECT_TRUE(item.stage()) << "it is still where it was";
        add(what);
    }
    // Empties the record, so that each check covers only what has been told since the last one.
    std::string take() { return std::exchange(all, ""); }
    std::string all;
};

/// A car of 120 x 200 in the first lane of an empty road.
class ObstaclesManagerTest : public testing::Test {
protected:
    ObstaclesManagerTest() {
        app_.info->Globals()["selected_veh_type"] = "car";
        sheet_.Load(app_.scope);
        app_.waitFor([this] { return sheet_.Atlas() != nullptr; });
        app_.loop.stage().addChild(layer_);
        layer_->addChild(car_);
        // With the pivot in its middle the car covers 230 to 350 across and 924 to 1124 down,
        // which leaves the second lane at 477 clear.
        car_->setPivot(60, 100);
        car_->setPlace(LANES[0], 1024);
        road_ = std::make_unique<ObstaclesManager>(car_, std::vector(LANES, LANES + 2), clock_, told_);
    }

    // The last argument is the number of pages after which a type is overdue. No test lets 99
    // pages pass, so the weight and the dice alone decide about these types.
    void registerOne(unsigned type, const char* texture, int count = 1, double weight = 1) {
        road_->InitObjectsPoolFromTexture(sheet_.Atlas()->texture(texture), type, weight, count, 99);
    }
    // The weights add up to 1.275, and a draw is scaled by that sum. Coins therefore come below
    // 0.392, weapons below 0.451, magnets below 0.510, shields below 0.569, vehicles below 0.882,
    // and obstacles above that.
    void registerAll() {
        const AtlasPtr atlas = sheet_.Atlas();
        road_->InitObjectsPoolFromTexture(atlas->texture("coin_anim_1"), Types::COIN, 0.5, 10, 1);
        road_->InitObjectsPoolFromTexture(atlas->texture("weapon_item"), Types::WEAPON, 0.075, 1, 5);
        road_->InitObjectsPoolFromTexture(atlas->texture("magnet"), Types::MAGNET, 0.075, 1, 5);
        road_->InitObjectsPoolFromTexture(atlas->texture("shield"), Types::SHIELD, 0.075, 1, 5);
        road_->InitObjectsPoolFromTextures(atlas->textures("car_"), Types::VEHICLE, 0.4, 1);
        road_->InitObjectsPoolFromTextures(atlas->textures("obs_"), Types::OBSTACLE, 0.15, 2);
    }
    /// What the dice show next; then always the last one.
    void throwDice(std::deque<double> dice) {
        // The last value stays in the queue and answers all later draws. The list needs at least
        // one value, as front() must not be called on an empty deque.
        app_.loop.dice = [dice]() mutable {
            const double shown = dice.front();
            if (dice.size() > 1) dice.pop_front();
            return shown;
        };
    }

    void step(int count = 1) {
        while (count-- > 0) {
            // The clock goes first, so tweens have moved their objects before the road looks at
            // who meets whom.
            clock_.advance(STEP);
            road_->AdvanceTime(STEP);
        }
    }
    ObstacleInfo& add(int lane = 0, double pageTime = SLOW) {
        ObstacleInfo* item = road_->AddObstacle(pageTime, lane);
        // Stops the test with a message instead of handing out a reference to nothing.
        if (!item) throw Error("Nothing was released");
        return *item;
    }
    /// Moves it there, on the screen, with its timers.
    void put(ObstacleInfo& item, double x, double y) {
        layer_->addChild(item.ObstacleDisplayObject());
        item.ObstacleDisplayObject()->setPlace(x, y);
        // The time until the item leaves stays the same, so its speed is worked out anew from the
        // distance that is left.
        item.UpdateTimers(item.ScreenExitETA());
    }
    // The car is on the layer too and is not counted.
    int shown() const { return layer_->childCount() - 1; }

    support::TestApp app_;
    AtlasLoader sheet_{"race"};
    ContainerPtr layer_ = std::make_shared<Container>();
    std::shared_ptr<Quad> car_ = std::make_shared<Quad>(120, 200);
    Clock clock_;
    Told told_;
    // Declared last and so destroyed first, while the car, the clock and told_ that it was given
    // still exist.
    std::unique_ptr<ObstaclesManager> road_;
};

// How things move

TEST_F(ObstaclesManagerTest, WhatStandsOnTheRoadMovesWithIt) {
    registerOne(Types::COIN, "coin_anim_1");
    const ObstacleInfo& coin = add(1);
    const DisplayObject& image = *coin.ObstacleDisplayObject();
    EXPECT_EQ(image.x(), 477);
    EXPECT_EQ(image.y(), -50);
    // A released item joins the stage with the next step, not at once.
    EXPECT_FALSE(image.stage());
    step();
    EXPECT_EQ(layer_->indexOf(image), 1) << "right above the car";
    EXPECT_NEAR(image.y(), -50 + 1280 / SLOW * STEP, 1e-9);
    // The way out is the screen and the coin's own height, 1280 + 100, at 1280 in 2.2 seconds:
    // about 2.37 seconds, less the step that has passed.
    EXPECT_NEAR(coin.ScreenExitETA(), SLOW * 1380 / 1280 - STEP, 1e-9);
    EXPECT_FALSE(coin.ObsFullyVisible());
    // Eleven steps in all move the coin by 102, just more than its height of 100.
    step(10);
    EXPECT_TRUE(coin.ObsFullyVisible());
    step(150);
    EXPECT_EQ(road_->ObstacleCount(), 0);
    EXPECT_EQ(shown(), 0);
}

// Traffic gets extra time that grows with the dice: 0.2 seconds for 0 and 0.7 for 0.5. The first
// car needs 2.2 + 0.2 = 2.4 seconds a page. The second would be much faster with its page time of
// 0.5, so it is timed from the exit of the first and cannot run into it.
TEST_F(ObstaclesManagerTest, TrafficLeavesAfterAllThatIsOnTheRoad) {
    registerOne(Types::VEHICLE, "car_1", 3);
    throwDice({0});
    const ObstacleInfo& first = add();
    EXPECT_NEAR(first.Speed(), 1280 / 2.4, 1e-9);
    step(40);
    const double left = first.ScreenExitETA();
    throwDice({0, 0.5});  // its picture, its speed
    EXPECT_NEAR(add(1, 0.5).Speed(), 1280 / (left + 0.7), 1e-9);
}

TEST_F(ObstaclesManagerTest, WhatBlocksTheWayWaitsUntilTheLastThingHasPassed) {
    registerOne(Types::VEHICLE, "car_1");
    const ObstacleInfo& slow = add();
    step(30);
    // Registered after the car was released, so that the first item is certainly a vehicle. With a
    // weight of 1000 against 1, a draw of 0.9 then gives the obstacle.
    registerOne(Types::OBSTACLE, "obs_1", 1, 1000);
    throwDice({0.9});
    const ObstacleInfo& stone = add(1, 1);
    ASSERT_EQ(stone.ObsType(), Types::OBSTACLE);
    // The obstacle reaches the player's area at the moment the vehicle leaves it, so the two never
    // block both lanes there together. To get that delay it starts higher above the screen.
    EXPECT_NEAR(stone.PlayerAreaEntranceDelta(), slow.PlayerAreaExitDelta(), 1e-9);
    EXPECT_LT(stone.ObstacleDisplayObject()->y(), -200);
    step();
    EXPECT_FALSE(stone.ObstacleDisplayObject()->stage()) << "above the screen";
    while (!stone.ObstacleDisplayObject()->stage()) step();
    // The obstacle is 200 high, so at -100 its lower edge touches the top of the screen. It may be
    // late by one step, which is 20.48 at a page a second.
    EXPECT_NEAR(stone.ObstacleDisplayObject()->y(), -100, 1280 * STEP);
}

TEST_F(ObstaclesManagerTest, ItemsFollowTheRoadsSpeed) {
    registerOne(Types::COIN, "coin_anim_1");
    ObstacleInfo& coin = add();
    // The coin is 100 high, so its top is at 880, and 400 in 1 second gives the speed of 400
    // below.
    put(coin, 290, 930);  // its top is 400 above the road's end
    coin.UpdateTimers(1);
    EXPECT_DOUBLE_EQ(coin.Speed(), 400);
    // Items take on the change itself: 400 + 100 = 500, and the 400 that are left then need 0.8
    // seconds.
    road_->ChangeObstaclesSpeed(100, 500);
    EXPECT_DOUBLE_EQ(coin.ScreenExitETA(), 0.8);
    EXPECT_DOUBLE_EQ(coin.Speed(), 500);
    EXPECT_DOUBLE_EQ(coin.FullyVisibleDelta(), 100 / 500.0);
}

// Traffic is scaled with the road instead of taking on the difference. This car needs 0.5 + 0.2 +
// 0.99 = 1.69 seconds a page and drives at about 757. The first change is 1523.8 - 2560 = -1036,
// and adding that would send it backwards.
TEST_F(ObstaclesManagerTest, TrafficDrivesOnWhenTheRoadSlowsDown) {
    registerOne(Types::VEHICLE, "car_1");
    throwDice({0.99});
    const ObstacleInfo& slow = add(0, 0.5);
    double road = 1280 / 0.5;
    for (const double pageTime : {0.84, 1.18, 1.52, 1.86, 2.2}) {
        const double before = slow.Speed(), change = 1280 / pageTime - road;
        road += change;
        road_->ChangeObstaclesSpeed(change, road);
        EXPECT_NEAR(slow.Speed() / before, road / (road - change), 1e-9);
    }
}

TEST_F(ObstaclesManagerTest, RocketsCrossTheScreenBehindTheirWarning) {
    registerOne(Types::ROCKET, "weapon_item");
    const auto warning = std::make_shared<Quad>(80, 80);
    for (const int lane : {0, 1}) {
        const ObstacleInfo& item = add(lane);
        const ImagePtr rocket = item.ObstacleDisplayObject();
        bool over = false;
        item.Animate(
            app_.scope, clock_, [&over](const ImagePtr&) { over = true; }, warning);
        // For the first lane the rocket starts beyond the right edge, for the second beyond the
        // left edge and mirrored. Its width is 60, so with 30 more than the screen it is just out
        // of sight.
        EXPECT_EQ(rocket->x(), lane == 0 ? 768 + 30 : -30);
        EXPECT_EQ(rocket->scaleX(), lane == 0 ? 1 : -1);
        EXPECT_EQ(warning->bounds().x, lane == 0 ? 768 - 80 : 0);
        EXPECT_EQ(warning->y(), rocket->bounds().y);
        // This is the whole flight in one go: the rocket ends below the opposite edge, and the
        // warning has followed its top down to 1330 - 50 = 1280.
        clock_.advance(item.ScreenExitETA());
        EXPECT_TRUE(over);
        EXPECT_EQ(rocket->x(), lane == 0 ? -30 : 768 + 30);
        EXPECT_EQ(rocket->y(), 1280 + 50);
        EXPECT_EQ(warning->y(), 1280);
        road_->Reset();
    }
}

// What comes

TEST_F(ObstaclesManagerTest, TheDiceDecideWhatComes) {
    // When a type is barred because its effect is on, its share goes to the next type. A draw of
    // 0.47 is 0.599 of 1.275 and belongs to the magnet; while a magnet works, the shield comes
    // instead.
    registerAll();
    struct Case {
        double drawn;
        unsigned mode, type;
    };
    for (const auto& [drawn, mode, type] : {Case{0, 0, Types::COIN},
                                            {0.39, 0, Types::COIN},
                                            {0.4, 0, Types::WEAPON},
                                            {0.47, 0, Types::MAGNET},
                                            {0.47, Types::MAGNET, Types::SHIELD},
                                            {0.55, 0, Types::SHIELD},
                                            {0.55, Types::SHIELD, Types::VEHICLE},
                                            {0.87, 0, Types::VEHICLE},
                                            {0.99, 0, Types::OBSTACLE}}) {
        if (mode) {  // the car has picked it up
            // The effect is switched on the way it happens in a race: the item is released, put on
            // the car and met in the next step. The lane is given here, so no dice are thrown for
            // it.
            throwDice({mode == Types::MAGNET ? 0.47 : 0.55, 0});
            put(add(), LANES[0], 1024);
            step();
        }
        throwDice({0.5, drawn, 0});  // the lane, the kind, its picture
        const ObstacleInfo* item = road_->AddObstacle(SLOW);
        ASSERT_TRUE(item) << drawn;
        EXPECT_EQ(item->ObsType(), type) << drawn;
        EXPECT_EQ(item->Route(), 1);
        road_->MagnetEffectEnd();
        road_->Reset();
    }
}

TEST_F(ObstaclesManagerTest, WhatHasNotComeForPagesIsNext) {
    registerAll();
    throwDice({0.99});  // obstacles, if chance decides
    const auto next = [this] {
        const unsigned type = add().ObsType();
        road_->Reset();
        return type;
    };
    // A type is overdue when more pages have passed than its limit. Coins and vehicles have a
    // limit of 1, so the first page leaves the choice to the dice and the second makes both due,
    // one after the other.
    road_->BackgroundCompleted();
    EXPECT_EQ(next(), Types::OBSTACLE);
    road_->BackgroundCompleted();
    EXPECT_EQ(next(), Types::COIN);
    EXPECT_EQ(next(), Types::VEHICLE);
    EXPECT_EQ(next(), Types::OBSTACLE);
    // Six pages exceed every limit, up to the 5 of weapon, magnet and shield. Each of the six
    // types comes once, and the seventh answer is an obstacle again because the dice decide once
    // more.
    for (int i = 0; i < 4; ++i) road_->BackgroundCompleted();  // the sixth page without a magnet
    std::string came;
    for (int i = 0; i < 7; ++i) came += std::to_string(next()) + " ";
    EXPECT_EQ(came, "8 1 2 128 16 64 2 ");
}

// The second registration replaces the first instead of adding to it. The pool holds one picture,
// so it also has to come back with each Reset() to be released three times.
TEST_F(ObstaclesManagerTest, ATypeThatIsRegisteredAgainComesAgainAndAgain) {
    registerOne(Types::VEHICLE, "car_1");
    registerOne(Types::VEHICLE, "car_2");
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(add().ObstacleDisplayObject()->texture(), sheet_.Atlas()->texture("car_2"));
        road_->Reset();
    }
}

// A normal release waits until the last coin is fully on the screen, which takes 11 steps, and
// stops at 8 items. The 88 steps are 1.4 seconds, too short for a coin to leave, so the limit is
// really reached.
TEST_F(ObstaclesManagerTest, ThereAreNeverMoreThanEightAndABurst) {
    registerOne(Types::COIN, "coin_anim_1", 12);
    int released = 0;
    const ObstacleInfo* coin = nullptr;
    for (int i = 0; i < 8 * 11; ++i, step()) {
        const ObstacleInfo* next = road_->AddObstacle(SLOW, 0);
        if (next) ++released, coin = next;
        EXPECT_EQ(next != nullptr, i % 11 == 0) << "not before the last one is on the screen";
    }
    EXPECT_EQ(released, 8);
    EXPECT_FALSE(road_->AddObstacle(SLOW));
    for (int i = 0; i < 3; ++i) {
        // A release that names a coin to follow passes by both rules. The copy gets the same lane
        // and speed, 150 above the coin, and leaves later by the time for that distance.
        const ObstacleInfo* copy = road_->AddObstacle(SLOW, 0, coin);
        ASSERT_TRUE(copy);
        const DisplayObject &above = *copy->ObstacleDisplayObject(), &below = *coin->ObstacleDisplayObject();
        EXPECT_EQ(above.x(), below.x());
        EXPECT_NEAR(below.y() - above.y(), 150, 1e-9);
        EXPECT_NEAR(copy->ScreenExitETA() - coin->ScreenExitETA(), 150 / coin->Speed(), 1e-9);
        coin = copy;
    }
    EXPECT_EQ(road_->ObstacleCount(), 11);
    EXPECT_TRUE(road_->AddObstacle(SLOW, 0, coin));
    EXPECT_FALSE(road_->AddObstacle(SLOW, 0, coin)) << "there are only twelve coins";
}

// The type of a failed release is kept for the next try: with dice of 0 a coin would come, but the
// obstacle does. After a second failure it is dropped, so a type that does not fit cannot hold up
// the road.
TEST_F(ObstaclesManagerTest, WhatCanNotBeReleasedIsTriedAgain) {
    registerAll();
    throwDice({0.99});
    EXPECT_FALSE(road_->AddObstacle(0)) << "a page in no time";
    throwDice({0});
    EXPECT_EQ(add().ObsType(), Types::OBSTACLE);
    road_->Reset();
    throwDice({0.99});
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(road_->AddObstacle(0));
    throwDice({0});
    EXPECT_EQ(add().ObsType(), Types::COIN) << "but not for ever";
}

// The child's own car is left out of the traffic. With one picture nothing remains, and a missing
// texture adds no type either, so five pages bring neither a vehicle nor a weapon, just coins.
TEST_F(ObstaclesManagerTest, AMapWithTheChildsCarAloneHasNoTraffic) {
    const TexturePtr car = sheet_.Atlas()->texture("car_1");
    GameScore::Instance().SetSelectedCar(7);  // there is no such one: the first is driven
    road_->InitObjectsPoolFromTextures({car}, Types::VEHICLE, 1, 1);
    road_->InitObjectsPoolFromTexture(nullptr, Types::WEAPON, 1, 1, 1);
    registerOne(Types::COIN, "coin_anim_1", 10);
    for (int i = 0; i < 5; ++i) road_->BackgroundCompleted();
    EXPECT_EQ(add().ObsType(), Types::COIN);
    road_->Reset();

    // The number counts from 0, so 1 takes car_2 out and leaves car_1 for the traffic.
    GameScore::Instance().SetSelectedCar(1);
    road_->InitObjectsPoolFromTextures({car, sheet_.Atlas()->texture("car_2")}, Types::VEHICLE, 1, 1);
    throwDice({0.99, 0});
    const ObstacleInfo& vehicle = add();
    EXPECT_EQ(vehicle.ObsType(), Types::VEHICLE);
    EXPECT_EQ(vehicle.ObstacleDisplayObject()->texture(), car);
}

// What the car meets

TEST_F(ObstaclesManagerTest, EachKindIsMetInItsWay) {
    struct Case {
        unsigned type;
        const char* told;
        unsigned mode;
    };
    // The order matters. The shield is picked up before the vehicle, which uses it up instead of
    // crashing, and the rocket after it finds no shield and ends the race. The magnet comes last,
    // as its effect stays on.
    for (const auto& [type, told, mode] : {Case{Types::COIN, "coin", 0},
                                           {Types::WEAPON, "rocket", 0},
                                           {Types::SPEED, "speed, pulse", 0},
                                           {Types::OBSTACLE, "crash", 0},
                                           {Types::SHIELD, "shield, pulse", PlayerMode::SHEILD_ACTIVE},
                                           {Types::VEHICLE, "no shield", 0},
                                           {Types::ROCKET, "crash", 0},
                                           {Types::MAGNET, "magnet, pulse", PlayerMode::MAGNET_ACTIVE}}) {
        registerOne(type, "obs_1", 1, 1e9);
        // All the types have the same weight, so 0.999 falls into the share of the one registered
        // last.
        throwDice({0.999, 0});
        ObstacleInfo& item = add();
        ASSERT_EQ(item.ObsType(), type);
        put(item, LANES[1], 1024);
        step();
        EXPECT_EQ(told_.take(), "") << "in the other lane";
        put(item, LANES[0], 1024);
        step();
        EXPECT_EQ(told_.take(), told);
        EXPECT_EQ(road_->playerMode(), mode);
        EXPECT_EQ(road_->ObstacleCount(), 0);
        step();
        EXPECT_EQ(shown(), 0);
    }
}

// Two obstacles and a coin lie on the car in the same step. The coin still counts, but only one
// crash is told, and the second obstacle must not bring another one later.
TEST_F(ObstaclesManagerTest, ARaceEndsOnce) {
    registerOne(Types::OBSTACLE, "obs_1", 2);
    registerOne(Types::COIN, "coin_anim_1", 1, 1000);
    throwDice({0});
    ObstacleInfo& left = add(0);
    step(20);
    ObstacleInfo& right = add(1);
    while (!right.ObsFullyVisible()) step();
    throwDice({0.9, 0});
    ObstacleInfo& coin = add(0);
    ASSERT_EQ(coin.ObsType(), Types::COIN);
    put(left, 280, 1024);
    put(right, 300, 1024);
    put(coin, 290, 1024);
    step();
    EXPECT_EQ(told_.take(), "coin, crash");
    EXPECT_EQ(shown(), 2) << "the wrecks are seen while the race stands";
    step(3);
    EXPECT_EQ(told_.take(), "") << "nothing is left that would end it again";
    EXPECT_EQ(shown(), 0);
}

// The rocket lies on a vehicle in the very step in which the car crashes. The crash is told alone,
// and the hit follows one step later, when the road goes on.
TEST_F(ObstaclesManagerTest, NoRocketHitsWhileTheRaceStands) {
    registerOne(Types::VEHICLE, "car_1", 2);
    ObstacleInfo& crashed = add(0);
    while (!crashed.ObsFullyVisible()) step();
    ObstacleInfo& ahead = add(1);
    put(crashed, LANES[0], 1024);
    put(ahead, LANES[1], 500);
    const auto rocket = std::make_shared<Quad>(60, 100);
    rocket->setPlace(LANES[1], 500);
    layer_->addChild(rocket);
    road_->TriggeredRocket(rocket);
    step();
    EXPECT_EQ(told_.take(), "crash");
    step();
    EXPECT_EQ(told_.take(), "hit");
}

TEST_F(ObstaclesManagerTest, TheMagnetPullsWhatIsNear) {
    registerOne(Types::MAGNET, "magnet");
    put(add(), LANES[0], 1024);
    step();
    EXPECT_EQ(told_.take(), "magnet, pulse");

    registerOne(Types::COIN, "coin_anim_1", 2, 1000);
    ObstacleInfo& coin = add(1);
    const DisplayObject& image = *coin.ObstacleDisplayObject();
    const double carsTop = 924, half = 50;
    // Here the top of the coin is 400 above the car's top, too far to be pulled. At 250 it shrinks
    // and leaves its lane towards the car.
    put(coin, LANES[1], carsTop - 400 + half);
    step(2);
    EXPECT_EQ(image.scale(), 1);
    put(coin, LANES[1], carsTop - 250 + half);
    step(2);
    EXPECT_LT(image.scale(), 1);
    EXPECT_LT(image.x(), LANES[1]);
    // The pull follows the car and not the place where it was when the pull began, so the coin
    // still arrives after the change of lane.
    car_->setX(LANES[1]);  // the child steers away
    step(60);
    EXPECT_EQ(told_.take(), "pulled coin");
    // The picture goes back to the pool, and a coin that stayed small would come small the next
    // time.
    EXPECT_EQ(image.scale(), 1) << "ready for the next time";

    ObstacleInfo& passed = add(0);
    put(passed, LANES[0], 1200);
    step(5);
    EXPECT_EQ(passed.ObstacleDisplayObject()->scale(), 1) << "behind the car";
    road_->MagnetEffectEnd();
    EXPECT_EQ(told_.take(), "no magnet");
}

TEST_F(ObstaclesManagerTest, RocketsHitTheFirstVehicleThatTheyMeet) {
    registerOne(Types::VEHICLE, "car_1", 2);
    // The rocket flies from the car's height to above the screen in 1 second, and 64 steps are
    // 1.024 seconds, so its flight is over when the stage is checked.
    const auto fire = [this](double x) {
        const auto rocket = std::make_shared<Quad>(60, 100);
        rocket->setPivot(30, 50);
        rocket->setPlace(x, 1024);
        layer_->addChild(rocket);
        clock_.tween(app_.scope, *rocket, 1).y(-50);
        road_->TriggeredRocket(rocket);
        step(64);
        EXPECT_FALSE(rocket->stage()) << "hit, or out of sight";
        return told_.take();
    };
    car_->setX(-1000);  // out of their way
    const auto addTwo = [this] {
        ObstacleInfo& first = add();
        while (!first.ObsFullyVisible()) step();
        return std::pair<ObstacleInfo&, ObstacleInfo&>(first, add());
    };
    addTwo();
    EXPECT_EQ(fire(LANES[1]), "");
    // One rocket takes one vehicle: both stand in this lane, one is left after the first shot, and
    // the second shot clears the road.
    EXPECT_EQ(fire(LANES[0]), "hit");
    EXPECT_EQ(road_->ObstacleCount(), 1);
    EXPECT_EQ(fire(LANES[0]), "hit");
    EXPECT_EQ(shown(), 0);

    const auto [overtaken, ahead] = addTwo();
    // This vehicle is already below the rocket, which starts at 1024 and flies up. It must not
    // keep the rocket from the other one at 800.
    put(overtaken, LANES[0], 1250);
    put(ahead, LANES[0], 800);
    EXPECT_EQ(fire(LANES[0]), "hit");
}

// The items are taken off the road at once, while their pictures shrink for a few steps more. In
// the second pass the clock is purged during that, so Reset() itself has to remove the picture and
// give it back its scale.
TEST_F(ObstaclesManagerTest, AtTheFinishEverythingShrinksAway) {
    registerOne(Types::COIN, "coin_anim_1");
    bool released = false;
    clock_.call(app_.scope, 1, [&released] { released = true; });
    for (const bool brokenOff : {false, true}) {
        const ObstacleInfo& coin = add();
        const DisplayObject& image = *coin.ObstacleDisplayObject();
        step(20);
        road_->FinishlineScreenReached();
        EXPECT_EQ(road_->ObstacleCount(), 0);
        step(3);
        EXPECT_LT(image.scale(), 0.6);
        if (brokenOff) {
            clock_.purge();
            road_->Reset();
        }
        step(5);
        EXPECT_EQ(shown(), 0);
        EXPECT_EQ(image.scale(), 1);
    }
    step(100);
    EXPECT_FALSE(released) << "what the race had planned is off";
}

/// Whatever happens, every item and picture comes back, and nothing stays on the screen.
TEST_F(ObstaclesManagerTest, FiftyWildRacesLoseNothing) {
    // Plays 50 races of 1500 steps, 24 seconds each, with random speeds, lanes, pages and ends of
    // the magnet. The loop's own random numbers are used, since no dice are fixed here.
    registerAll();
    const auto dice = [this] { return app_.loop.random(); };
    int coins = 0, crashes = 0;
    for (int race = 0; race < 50; ++race) {
        double pageTime = 0.5 + 1.7 * dice();
        for (int i = 0; i < 1500; ++i) {
            if (i % 13 == 0) {
                const ObstacleInfo* item = road_->AddObstacle(pageTime);
                // A coin draws up to three copies after it. With 8 normal items and a burst of 3
                // behind the last, 11 is the most that may be on the road.
                for (int copies = 3; item && item->ObsType() == Types::COIN && copies > 0; --copies)
                    item = road_->AddObstacle(pageTime, item->Route(), item);
            }
            if (i % 31 == 0) car_->setX(LANES[0] + dice() * 187);
            if (dice() < 0.002) {
                const double next = 0.5 + 1.7 * dice();
                road_->ChangeObstaclesSpeed(1280 / next - 1280 / pageTime, 1280 / next);
                pageTime = next;
            }
            if (dice() < 0.01) road_->BackgroundCompleted();
            if (dice() < 0.005) road_->MagnetEffectEnd();
            step();
            ASSERT_LE(road_->ObstacleCount(), 11);
            const std::string told = told_.take();
            // This counts steps in which a coin was told and not coins, and a pulled coin matches
            // too.
            coins += told.find("coin") != std::string::npos;
            crashes += told.find("crash") != std::string::npos;
        }
        // The race ends in a random mix of finish, some more steps and a purged clock. Whatever
        // has run before it, Reset() must leave nothing but the car.
        if (dice() < 0.5) road_->FinishlineScreenReached();
        if (dice() < 0.5) step(2);
        if (dice() < 0.5) clock_.purge();
        road_->Reset();
        EXPECT_EQ(shown(), 0);
    }
    // Without enough coins and crashes the checks above would have proved little, so the races
    // must have been lively.
    EXPECT_GT(coins, 1000);
    EXPECT_GT(crashes, 100);
}

}  // namespace
}  // namespace game
