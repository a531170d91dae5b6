#include "activities/laundry/BuiltInLayouts.h"

#include <cmath>

#include "activities/laundry/Garments.h"
#include "framework/features/info/GameInfo.h"

namespace game::laundry {

namespace {

// Four shorthands stand for several objects. <garments state="dirty"/> is all 25, scattered up to `spread_x`
// and `spread_y` around the place; <frames name="box_" count="3"/> is "box_1" to "box_3"; <baskets/> is back
// and front of both baskets; <scenery/> is what the game's element has for this layout, for the eye only.
// What has scale="fit" grows by the width as with "x", but on a tablet evenly, about the middle.

constexpr const char* BACKGROUND = R"(<background_positioner>
    <object name="bg" image="activities/washer/backgrounds/bg.png" align="fill"/>
    <scenery/>
</background_positioner>)";

constexpr const char* HOME_BUTTON = R"(<home_button_positioner>
    <object name="btn_home" image="activities/washer/backgrounds/btn_home.png" x="25" y="25" width="104" height="104"/>
    <object name="basket_top_mask" image="activities/washer/backgrounds/basket_top_mask.png" width="300" height="230"/>
    <object name="full_basket_mask" image="activities/washer/backgrounds/full_basket_mask.png" width="300" height="230"/>
</home_button_positioner>)";

// The arrow waits at the baskets' foot: a banner must leave that edge free.
constexpr const char* HEAP =
    R"(<dividing_scene_positioner mode="relative" x="0" y="0" width="768" height="1280">
    <object name="window" x="390" y="122" width="320" height="250"/>
    <scenery/>
    <garments state="dirty" x="284" y="664" width="200" height="200" spread_x="250" spread_y="66"
              animation="resize_in" min_delay_ms="800" max_delay_ms="1000" animation_time_ms="300" animation_transition="linear"/>
    <object name="point_arrow" x="329" y="1060" width="110" height="110"/>
</dividing_scene_positioner>)";

// A bottle's place is that of its neck.
constexpr const char* SHELF =
    R"(<partial_dividing_scene_positioner mode="relative" x="0" y="0" width="768" height="1280">
    <object name="shelve" x="14" y="346" width="290" height="70"/>
    <object name="color_detergent_open" x="92" y="195" width="124" height="190" pivotX="62" pivotY="33"/>
    <object name="color_detergent_cover" x="60" y="160" width="64" height="44"/>
    <object name="white_detergent_open" x="224" y="195" width="124" height="190" pivotX="62" pivotY="33"/>
    <object name="white_detergent_cover" x="192" y="160" width="64" height="44"/>
    <object name="color_basket_down" x="36" y="935" width="306" height="235"/>
    <object name="color_basket_up" x="36" y="935" width="306" height="235"/>
    <object name="white_basket_down" x="426" y="935" width="306" height="235"/>
    <object name="white_basket_up" x="426" y="935" width="306" height="235"/>
</partial_dividing_scene_positioner>)";

constexpr const char* MACHINE =
    R"(<washing_machine_positioner mode="relative" x="0" y="0" width="768" height="1280">
    <object name="machine_up" x="296" y="366" width="440" height="570"/>
    <object name="machine_down" x="386" y="612" width="260" height="260"/>
    <object name="machine_closed" x="356" y="582" width="320" height="320"/>
    <object name="machine_opened" x="236" y="582" width="150" height="320"/>
    <frames name="box_" count="3" x="312" y="392" width="150" height="120"/>
    <frames name="color_" count="3" x="312" y="392" width="150" height="120"/>
    <frames name="white_" count="3" x="312" y="392" width="150" height="120"/>
    <frames name="color_liquid_" count="6" x="312" y="290" width="120" height="160"/>
    <frames name="white_liquid_" count="6" x="312" y="290" width="120" height="160"/>
    <object name="btn_off" x="616" y="384" width="100" height="100"/>
    <object name="btn_on" x="616" y="384" width="100" height="100"/>
    <object name="gray" x="570" y="413" width="42" height="42"/>
    <object name="green" x="570" y="413" width="42" height="42"/>
    <object name="red" x="570" y="413" width="42" height="42"/>
    <frames name="timer_" count="11" x="472" y="388" width="92" height="92"/>
    <object name="choosen_basket" x="36" y="935" width="306" height="235"
            animation="resize_in" min_delay_ms="500" max_delay_ms="500" animation_time_ms="300" animation_transition="linear"/>
</washing_machine_positioner>)";

constexpr const char* GARDEN =
    R"(<clothes_hanging_scene_positioner spritesheet_path="activities/washer/stage_2/stage_2">
    <object name="bg_outside" image="activities/washer/backgrounds/bg_outside.png" align="fill"/>
    <object name="rope_up" x="0" y="220" width="768" height="60" scale="x"/>
    <object name="rope_down" x="0" y="480" width="768" height="60" scale="x"/>
    <scenery/>
    <object name="hanger_1" x="84" y="216" width="40" height="76" scale="x"/>
    <object name="hanger_2" x="270" y="234" width="40" height="76" scale="x"/>
    <object name="hanger_3" x="458" y="234" width="40" height="76" scale="x"/>
    <object name="hanger_4" x="644" y="216" width="40" height="76" scale="x"/>
    <object name="hanger_5" x="84" y="476" width="40" height="76" scale="x"/>
    <object name="hanger_6" x="270" y="494" width="40" height="76" scale="x"/>
    <object name="hanger_7" x="458" y="494" width="40" height="76" scale="x"/>
    <object name="hanger_8" x="644" y="476" width="40" height="76" scale="x"/>
    <object name="plant_1" width="230" height="400" align="left_bottom"/>
    <object name="plant_2" width="220" height="420" align="right_bottom"/>
    <object name="plant_3" width="260" height="280" align="right_bottom"/>
    <object name="vapor" width="80" height="110"/>
    <object name="check" width="100" height="100"/>
    <garments state="clean" x="294" y="960" width="180" height="180"
              animation="resize_in" min_delay_ms="400" max_delay_ms="800" animation_time_ms="300" animation_transition="linear"/>
    <baskets x="224" y="905" width="320" height="245"
             animation="resize_in" min_delay_ms="500" max_delay_ms="500" animation_time_ms="300" animation_transition="linear"/>
</clothes_hanging_scene_positioner>)";

constexpr const char* BOARD = R"(<before_ironing_phase_positioner>
    <object name="bg_before_ironing" image="activities/washer/backgrounds/bg_before_ironing.png" align="fill"/>
    <object name="ironing board" x="34" y="400" width="700" height="500"/>
    <scenery/>
    <garments state="ironed" x="160" y="980" width="180" height="180"
              animation="resize_in" min_delay_ms="10" max_delay_ms="10" animation_time_ms="10" animation_transition="linear"/>
    <baskets x="130" y="925" width="300" height="230"
             animation="resize_in" min_delay_ms="10" max_delay_ms="10" animation_time_ms="10" animation_transition="linear"/>
</before_ironing_phase_positioner>)";

constexpr const char* TABLE = R"(<ironing_phase_positioner>
    <object name="bg_ironing" image="activities/washer/backgrounds/bg_ironing.png" align="fill"/>
    <object name="ironing table" x="34" y="270" width="700" height="860"/>
    <object name="load2" x="124" y="200" width="520" height="52" scale="x"/>
    <object name="load1" x="124" y="200" width="520" height="56" scale="x"/>
    <object name="loading" x="124" y="200" width="520" height="56" scale="x"/>
    <object name="wrinkle_template" x="159" y="415" width="450" height="450"/>
    <object name="iron" x="520" y="850" width="180" height="250"/>
</ironing_phase_positioner>)";

constexpr const char* CLOSET =
    R"(<closet_phase_positioner spritesheet_path="activities/washer/stage_4/stage_4">
    <object name="bg_closet" image="activities/washer/backgrounds/bg_closet.png" align="fill"/>
    <object name="closet" x="14" y="100" width="740" height="900" scale="fit"/>
    <scenery/>
    <object name="clothes banner" x="0" width="768" height="216" scale="x" align="bottom"/>
    <object name="iron_1" x="50" y="268" width="668" height="24" scale="fit"/>
    <object name="iron_2" x="50" y="568" width="668" height="24" scale="fit"/>
    <object name="clothes_hanger" x="60" y="264" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_2" x="222" y="264" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_3" x="384" y="264" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_4" x="546" y="264" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_5" x="60" y="564" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_6" x="222" y="564" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_7" x="384" y="564" width="162" height="101" scale="fit"/>
    <object name="clothes_hanger_8" x="546" y="564" width="162" height="101" scale="fit"/>
    <garments state="closet" x="60" y="264" width="162" height="216"/>
</closet_phase_positioner>)";

constexpr const char* VICTORY =
    R"(<victory name="washer_double_coins" mode="relative" x="0" y="0" width="768" height="1280"
         digits_prefix="s_" entrance_effect="pump">
    <object name="result" x="74" y="310" width="620" height="620"/>
    <object name="exit" type="exit_button" x="604" y="270" width="120" height="120"/>
    <object name="drop_count" type="numeric" color="0x7d4238" x="400" y="435" width="220" height="110"/>
    <object name="coins_count" type="numeric" color="0x7d4238" x="400" y="590" width="220" height="110"/>
    <object name="plus" type="rewarded_video_button" rewarded_numeric_field="plus_number" pump="true"
            x="234" y="765" width="300" height="113"/>
    <object name="plus_number" type="numeric" values="10,15,20" pump="true" digits_prefix="m_"
            x="346" y="783" width="110" height="66"/>
    <object name="done" type="exit_button" image="backgrounds/done.png" fill="false"
            x="229.5" y="752" width="309" height="140"/>
</victory>)";

constexpr std::pair<std::string_view, const char*> BUILT_IN[] = {
    {"background", BACKGROUND},        {"btn_home", HOME_BUTTON},    {"dividing_scene", HEAP},
    {"partial_dividing_scene", SHELF}, {"washing_machine", MACHINE}, {"clothes_hanging_scene", GARDEN},
    {"before_ironing_phase", BOARD},   {"ironing_phase", TABLE},     {"closet_phase", CLOSET},
    {"feedback_dialog", VICTORY},
};

std::vector<std::string> NamesOf(const Xml& line) {
    if (line.name() == "garments") return AllGarments(line.attribute("state"));
    if (line.name() == "baskets")
        return {"color_basket_down", "color_basket_up", "white_basket_down", "white_basket_up"};
    if (line.name() != "frames") return {line.attribute("name")};
    std::vector<std::string> frames;
    for (int frame = 1; frame <= line.whole("count"); ++frame)
        frames.push_back(line.attribute("name") + std::to_string(frame));
    return frames;
}

/// Like the seeds of a sunflower, evenly; in strides, so that the white ones don't all lie in the middle.
void Scatter(const Xml& object, std::size_t index, std::size_t count) {
    constexpr double GOLDEN_ANGLE = 2.39996;
    constexpr std::size_t STRIDE = 3;
    const auto seed = static_cast<double>(index * STRIDE % count + 1);
    const double turn = GOLDEN_ANGLE * seed;
    const double reach = std::sqrt(seed / static_cast<double>(count));
    object.set("x", textFrom(object.number("x") + reach * std::cos(turn) * object.number("spread_x")));
    object.set("y", textFrom(object.number("y") + reach * std::sin(turn) * object.number("spread_y")));
}

void Fit(const Xml& object) {
    constexpr double MIDDLE = 384;
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    const double part = info.scale() / info.scaleX();  // 1 on a phone
    object.set("x", textFrom(MIDDLE + part * (object.number("x") - MIDDLE)));
    for (const char* key : {"y", "width", "height"}) object.set(key, textFrom(part * object.number(key)));
    object.set("scale", "x");
}

void WriteOut(const Xml& line, const Xml& layout) {
    const std::vector<std::string> names = NamesOf(line);
    for (std::size_t index = 0; index < names.size(); ++index) {
        const Xml object = layout.add("object");
        for (const std::string& key : line.attributes()) object.set(key, line.attribute(key));
        object.set("name", names[index]);
        if (line.has("spread_x")) Scatter(object, index, names.size());
        if (line.attribute("scale") == "fit") Fit(object);
    }
}

Xml WrittenOut(const char* text, const Xml& scenery) {
    const Xml layout = Xml::parse(text);
    for (const Xml& line : layout.children()) {
        if (line.name() == "scenery") {
            for (const Xml& prop : scenery.children("prop")) WriteOut(prop, layout);
        } else {
            WriteOut(line, layout);
        }
        line.remove();
    }
    return layout;
}

}  // namespace

Xml LayoutOf(const Xml& entry, std::string_view child) {
    if (const Xml own = entry.child(child)) return own;
    for (const auto& [name, text] : BUILT_IN)
        if (name == child) return WrittenOut(text, entry.child("scenery").child(child));
    throw Error("The laundry has no layout <" + std::string(child) + ">");
}

Xml ScrollerConfig() {
    return Xml::parse(R"(<scroller_config x="0" y="962.6" width="768" height="216" orientation="horizontal"
                                          scale_width="x" align="left_bottom"/>)");
}

}  // namespace game::laundry
