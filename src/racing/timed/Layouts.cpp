#include "racing/timed/Layouts.h"

#include <span>

#include "framework/features/info/GameInfo.h"
#include "framework/stage/layout/AddPosition.h"

namespace game::timed {

namespace {

struct Box {
    const char* name;
    double x, y, width, height;  // design units
};

// Beside the road, against the left or the right edge of the stage.
constexpr Box PAGE_1[] = {{"tree_1", 0, 0, 141, 189},     {"house_1", 0, 304, 82, 219},
                          {"tree_2", 0, 638, 126, 174},   {"tree_3", 0, 927, 92, 42},
                          {"tree_4", 0, 1084, 110, 196},  {"tree_5", 549, 0, 106, 64},
                          {"tree_6", 549, 164, 127, 209}, {"tree_7", 549, 473, 132, 157},
                          {"house_2", 549, 730, 82, 219}, {"tree_8", 549, 1049, 116, 149}};
constexpr Box PAGE_2[] = {{"tree_9", 0, 0, 146, 100},      {"house_3", 0, 319, 82, 219},
                          {"tree_10", 0, 638, 158, 173},   {"tree_11", 0, 911, 92, 202},
                          {"tree_12", 0, 1213, 67, 66},    {"tree_13", 549, 0, 105, 80},
                          {"tree_14", 549, 180, 124, 214}, {"tree_15", 549, 494, 147, 186},
                          {"house_4", 549, 780, 82, 219},  {"tree_16", 549, 1030, 88, 203}};

// In both dialogs x and y are the middle.
constexpr Box CONTROLS[] = {{"play_bt", 384, 750, 295, 295},   {"car_shop", 384, 455, 150, 150},
                            {"back_bt", 82.5, 74.5, 150, 150}, {"speed_bg", 670, 750, 150, 250},
                            {"speed_mc", 645, 750, 100, 250},  {"speed_up", 715, 665, 50, 50},
                            {"speed_down", 715, 835, 50, 50}};
constexpr Box SHOP[] = {{"shop_bg", 384, 640, 768, 1280},        {"shop_bg_coins_banner", 384, 60, 366, 94},
                        {"selected_car_bg", 118, 300, 171, 261}, {"car_01", 118, 291, 125, 240},
                        {"car_02", 384, 291, 125, 240},          {"car_03", 650, 291, 110, 162},
                        {"car_04", 118, 570, 110, 170},          {"car_05", 384, 570, 110, 191},
                        {"car_06", 650, 570, 110, 169},          {"car_07", 118, 849, 110, 184},
                        {"car_08", 384, 849, 90, 143},           {"car_09", 650, 849, 110, 179},
                        {"car_10", 118, 1128, 125, 240},         {"car_11", 384, 1128, 125, 215},
                        {"car_12", 650, 1128, 110, 207},         {"coins_count", 350, 60, 270, 65}};

constexpr const char* PAGE = R"(<page_positioner>
    <object name="gamplay_bg" x="0" y="0" width="768" height="1280" align="fill" fill="true"
            image_scale="false" image_center="false"/>
</page_positioner>)";
constexpr const char* DIALOG =
    R"(<timed_race mode="relative" width="768" height="1280" align_pivots="true"/>)";
constexpr std::pair<const char*, const char*> PULSING[] = {
    {"animation", "resize_in"},   {"loop", "true"},        {"loop_delay_sec", "0.1"},
    {"animation_time_ms", "900"}, {"start_value", "0.85"}, {"animation_align_pivot", "false"},
    {"min_delay_ms", "0"},        {"max_delay_ms", "0"},   {"animation_transition", "linear"}};

Xml Add(const Xml& layout, const Box& box) {
    return AddPosition(layout, box.name, {box.x, box.y, box.width, box.height});
}

void AddPage(const Xml& road, std::span<const Box> roadside) {
    const Xml page = road.add(Xml::parse(PAGE));
    for (const Box& box : roadside) Add(page, box).set("align", box.x == 0 ? "left" : "right");
}

}  // namespace

Xml RoadLayout(const std::string& folder) {
    const Xml road = Xml::parse(R"(<background dy_change_per_frame="3"/>)");
    road.set("spritesheet_path", folder + "/background");
    AddPage(road, PAGE_1);
    AddPage(road, PAGE_2);
    return road;
}

Xml ControlsLayout() {
    const Xml controls = Xml::parse(DIALOG);
    for (const Box& box : CONTROLS) {
        const Xml object = Add(controls, box);
        if (box.name == std::string_view("car_shop"))
            for (const auto& [attribute, value] : PULSING) object.set(attribute, value);
    }
    return controls;
}

Xml ShopLayout(const std::string& folder) {
    const Xml shop = Xml::parse(DIALOG);
    shop.set("spritesheet_path", folder + "/shop");
    // A copy of its own: an app may have this game twice.
    shop.set("image_asset_id",
             "toy shop " + std::to_string(GameInfo::gloablGameInfo().soundMngr().NewVirtalSceneId()));
    for (const Box& box : SHOP) Add(shop, box);
    return shop;
}

}  // namespace game::timed
