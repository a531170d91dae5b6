#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/host/Words.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

/// The app's own data.xml: what would go wrong without a message.
class ContentTest : public testing::Test {
protected:
    static Xml read(const std::string& name) {
        std::ifstream file(engine::builtContent() / name);
        std::ostringstream text;
        text << file.rdbuf();
        return Xml::parse(text.str());
    }
    static Xml data() { return read("data.xml"); }
    unsigned cards(const char* scene) const {
        return scenes_.child(scene).child("challenges_spritesheet").natural("num_challenges");
    }
    unsigned cardsInPage(const char* scene) const {
        const Xml grid = scenes_.child(scene).child("grid");
        return grid.natural("num_rows") * grid.natural("num_cols");
    }

    const Xml scenes_ = data().child("scenes");
    const Xml race_ = scenes_.child("play_scene");
};

TEST_F(ContentTest, AGuessingChildSeldomPassesTheGrownUpsQuestion) {
    const Xml answers = data().child("parents_control").child("popup").child("answers_area");
    EXPECT_GE(answers.whole("cols_count") * answers.whole("rows_count"), 12);
}

TEST_F(ContentTest, EveryCardLeadsToItsRoad) {
    const auto maps = race_.children("game_skin");
    ASSERT_EQ(maps.size(), cards("car_bg_selection_scene"));
    for (std::size_t i = 0; i < maps.size(); ++i) {
        EXPECT_EQ(maps[i].attribute("area"), std::to_string(i));
        EXPECT_EQ(maps[i].children("background").size(), cards("level_selection_scene"));
    }
    EXPECT_GE(cardsInPage("level_selection_scene"), cards("level_selection_scene"))
        << "on a second page a lock would break unseen";
    EXPECT_GE(cardsInPage("car_bg_selection_scene"), cards("car_bg_selection_scene"))
        << "no dots lead to a second page";
}

TEST_F(ContentTest, EveryVehicleAndMapHasItsCardAndItsPrice) {
    for (const char* scene : {"car_selection_scene", "car_bg_selection_scene"}) {
        const Xml list = scenes_.child(scene).child("challenges_spritesheet");
        const auto pictures = read("assets/global/" + list.attribute("path") + ".xml").children("SubTexture");
        const auto isCard = [&](const Xml& picture) {
            return picture.attribute("name").starts_with(list.attribute("challenges_prefix"));
        };
        EXPECT_EQ(std::ranges::count_if(pictures, isCard), cards(scene)) << scene;
        const std::string costs = scenes_.child(scene).child("items_costs_info").attribute("costs");
        EXPECT_EQ(std::ranges::count(costs, ',') + 1, cards(scene)) << scene;
    }
}

TEST_F(ContentTest, EveryScreenHasAWayBack) {
    for (const char* scene : {"car_selection_scene", "car_bg_selection_scene", "level_selection_scene"})
        EXPECT_TRUE(scenes_.child(scene).child("icons_control").child("back_button")) << scene;
    for (const char* dialog : {"pause_dialog", "game_over_dialog"}) {
        std::set<std::string> names;
        for (const Xml& object : race_.child(dialog).children()) names.insert(object.attribute("name"));
        EXPECT_TRUE(names.contains("backward_btn") && names.contains("replay_btn")) << dialog;
    }
}

/// Fast taps on the road must neither end the drive nor leave the app.
TEST_F(ContentTest, NothingDangerousLiesOverTheRoad) {
    for (const char* banner : {"ad_banner", "velnor_banner"}) EXPECT_FALSE(race_.child(banner));
    const std::set<std::string> beforeTheDrive = {"play_bt",  "tts",      "speed_bg",
                                                  "speed_mc", "speed_up", "speed_down"};
    for (const Xml& object : race_.child("controls_dialog").children()) {
        const std::string name = object.attribute("name");
        if (beforeTheDrive.contains(name)) continue;
        EXPECT_TRUE(name != "back_bt" && name != "car_shop") << name;
        const double left = object.number("x"), right = left + object.number("width");
        const double bottom = object.number("y") + object.number("height");
        EXPECT_TRUE(right <= 250 || left >= 480 || bottom <= 100) << name << " takes the taps in the middle";
    }
}

}  // namespace
}  // namespace game
