#include <gtest/gtest.h>

#include <set>

#include "framework/screens/scenes/GameBase.h"
#include "tests/activities/rooms/RoomsApp.h"

namespace game::rooms {
namespace {

constexpr const char* CARD = "objects_puzzles";

struct Stock {
    std::size_t items, furniture;
};
const std::map<std::string, Stock> ROOMS = {{"kids_1", {6, 0}},
                                            {"kids_2", {7, 0}},
                                            {"kids_3", {7, 1}},
                                            {"dino_1", {5, 0}},
                                            {"dino_2", {5, 0}},
                                            {"dino_3", {5, 0}},
                                            {"dino_4", {6, 0}},
                                            {"dino_5", {5, 0}},
                                            {"dino_6", {5, 0}},
                                            {"dino_7", {4, 0}},
                                            {"dino_8", {6, 0}},
                                            {"dino_9", {4, 0}},
                                            {"animals_1", {6, 0}},
                                            {"animals_2", {6, 0}},
                                            {"animals_3", {7, 0}},
                                            {"animals_4", {6, 0}},
                                            {"animals_5", {6, 0}},
                                            {"animals_6", {6, 0}},
                                            {"superhero_1", {6, 0}},
                                            {"superhero_2", {6, 0}},
                                            {"superhero_3", {6, 0}},
                                            {"princess_room_1", {20, 5}},
                                            {"princess_room_2", {10, 3}},
                                            {"princess_room_4", {13, 3}},
                                            {"princess_room_5", {12, 2}},
                                            {"princess_room_6", {12, 4}},
                                            {"princess_room_7", {20, 2}},
                                            {"princess_room_8", {11, 3}},
                                            {"cars_1", {8, 1}},
                                            {"cars_2", {7, 1}},
                                            {"cars_5", {7, 3}}};

std::set<std::string> Names(const std::vector<DisplayPtr>& objects) {
    std::set<std::string> names;
    for (const DisplayPtr& object : objects) names.insert(object->name);
    return names;
}

class AllRooms : public testing::TestWithParam<Device> {};

TEST_P(AllRooms, ComeInTurnAndCanBeFilled) {
    RoomsApp app("", {.device = GetParam()});
    std::set<std::string> seen;
    for (std::size_t visit = 0; visit < ROOMS.size(); ++visit) {
        app.open(CARD);
        const std::string id = app.room().name, room = id.substr(0, id.rfind('_'));
        SCOPED_TRACE(room);
        seen.insert(room);
        const auto [items, furniture] = ROOMS.at(room);
        EXPECT_EQ(Names(app.inRoom()).size(), items);
        const auto layerOf = [&app](const char* name) { return app.room().indexOf(*app.shown(name)); };
        EXPECT_EQ(layerOf("banner") - layerOf("back"), 1 + static_cast<int>(furniture));
        for (const DisplayPtr& item : app.inRoom()) {
            EXPECT_FALSE(item->bounds().overlaps(app.shown("back")->bounds())) << item->name;
            EXPECT_LE(item->bounds().bottom(), app.shown("banner")->y()) << item->name;
        }
        EXPECT_EQ(app.fill(), std::min<std::size_t>(items, 10));
        ASSERT_TRUE(app.comesBackToGames(2));
    }
    EXPECT_EQ(seen.size(), ROOMS.size());
}

INSTANTIATE_TEST_SUITE_P(BuiltInRoom, AllRooms, testing::Values(Phone(), Phone("linux", 1080, 2340)),
                         [](const auto& phone) { return phone.index ? "Tall" : "Design"; });

TEST(BuiltInRoom, TheRibbonRefillsFromTheEndOfTheOrderAndThenThinsOut) {
    RoomsApp app(CARD, RoomsApp::Only("kids_2"));
    const std::vector<DisplayPtr> order = app.inRoom();
    for (const int waiting : {6, 5}) {
        app.drop(app.inRibbon()[1]);
        ASSERT_EQ(app.inRibbon().size(), 5u);
        EXPECT_EQ(app.inRibbon()[1]->name, order[waiting]->name);
        EXPECT_NEAR(app.placeOf(app.inRibbon()[1]).centre().x, 168 + 130.2 / 2, 0.1);
    }
    app.drop(app.inRibbon()[1]);
    ASSERT_EQ(app.inRibbon().size(), 4u);
    EXPECT_NEAR(app.placeOf(app.inRibbon()[1]).centre().x, 318 + 130.2 / 2, 0.1);
}

TEST(BuiltInRoom, OnlyMoreThanHalfOfItsOwnShadowTakesAnObject) {
    RoomsApp app(CARD, RoomsApp::Only("dino_1"));
    const DisplayPtr flyer = app.shown("4");
    const Rect slot = app.placeOf(flyer), shadow = app.placeOf(app.shadowOf(flyer));

    const Rect other = app.placeOf(app.room().childNamed("0"));
    app.player.press(slot.centre());
    app.player.move(other.centre());
    EXPECT_NEAR(app.placeOf(flyer).width, shadow.width, 0.01);
    EXPECT_NEAR(app.placeOf(flyer).bottom(), other.centre().y, 0.01);
    app.player.lift();
    EXPECT_NEAR(app.placeOf(flyer).x, slot.x, 0.01);

    app.drop(flyer, shadow.width / 2);
    EXPECT_NEAR(app.placeOf(flyer).width, slot.width, 0.01);
    app.drop(flyer, shadow.width / 2 - 1);
    EXPECT_EQ(app.room().children().back(), flyer);
    EXPECT_NEAR(flyer->x(), shadow.x, 0.01);

    app.player.drag(shadow.centre(), Point{400, 900}, 0.1);
    EXPECT_NEAR(flyer->x(), shadow.x, 0.01) << "it stays";
}

TEST(BuiltInRoom, AThinThingNeedsNoBetterAimThanOthers) {
    RoomsApp app(CARD, RoomsApp::Only("cars_1"));
    const auto isWrench = [](const DisplayPtr& item) { return item->name == "5"; };
    while (std::ranges::none_of(app.inRibbon(), isWrench)) app.drop(app.inRibbon().front());
    const std::vector<DisplayPtr> ribbon = app.inRibbon();
    const DisplayPtr wrench = *std::ranges::find_if(ribbon, isWrench);
    const Rect shadow = app.placeOf(app.shadowOf(wrench));
    ASSERT_LT(shadow.height, 60);
    for (const double beside : {41, 39}) {
        app.player.press(app.placeOf(wrench).centre());
        app.player.move({shadow.centre().x, shadow.bottom() - beside});
        app.player.lift();
        EXPECT_EQ(wrench->parent() == &app.room(), beside < 40) << beside;
    }
}

TEST(BuiltInRoom, AThinThingIsCaughtAnywhereInItsSlot) {
    RoomsApp app(CARD, RoomsApp::Only("cars_1"));
    const std::string trafficLight = "0";
    for (int drops = 0; drops < 7; ++drops) {
        const std::vector<DisplayPtr> waiting = app.inRibbon();
        app.drop(waiting[waiting[0]->name == trafficLight ? 1 : 0]);
    }
    const DisplayPtr light = app.inRibbon().at(0);
    const Point middle = app.placeOf(light).centre();
    for (const auto& [beside, isCaught] : {std::pair{-60, true}, {60, true}, {70, false}}) {
        app.player.press({middle.x + beside, middle.y});
        EXPECT_EQ(app.placeOf(light).height > 400, isCaught) << beside;
        app.player.lift();
    }
}

TEST(BuiltInRoom, OfManyItemsEachVisitTakesAnotherTenOut) {
    RoomsApp app(CARD, RoomsApp::Only("princess_room_1"));
    const auto takenOut = [&app] {
        EXPECT_EQ(app.inRoom().size(), 20u);
        app.fill();
        const std::vector<DisplayPtr> all = app.inRoom();
        EXPECT_EQ(all.size(), 30u);
        return Names({all.end() - 10, all.end()});
    };
    const auto first = takenOut();
    app.open(CARD);
    EXPECT_NE(takenOut(), first);
}

TEST(BuiltInRoom, EndsASecondAfterTheLastDropOrOnceByItsBackButton) {
    RoomsApp app(CARD, RoomsApp::Only("dino_9", Phone("android")));
    app.fill();
    EXPECT_EQ(app.events("activity_completion"), 1);
    app.play({"seconds 0.9"});
    EXPECT_FALSE(GameBase::CurrentGame().IsMovePending() || tools::WayFinder::IsAtGames());
    EXPECT_TRUE(app.comesBackToGames(0.5));

    app.open(CARD);
    app.fill();
    app.play({"tap back"});
    EXPECT_TRUE(app.comesBackToGames(0.5));
    EXPECT_FALSE(app.waitFor([] { return !tools::WayFinder::IsAtGames(); }, 2));
    EXPECT_EQ(app.events("activity_exit"), 0);
}

TEST(BuiltInRoom, APictureThatItsSheetLacksIsNamed) {
    RoomsApp app("", {.change = [](const Xml& data) {
                     for (const Xml& entry : BuiltInEntries(data)) entry.set("item_prefix", "toy_");
                 }});
    EXPECT_THROW(app.open(CARD), Error);
    EXPECT_TRUE(tools::WayFinder::IsAtGames());
    const std::vector<std::string> errors = app.takeErrors();
    ASSERT_FALSE(errors.empty());
    EXPECT_NE(errors.front().find("toy_"), std::string::npos) << errors.front();
}

}  // namespace
}  // namespace game::rooms
