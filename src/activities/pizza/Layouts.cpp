#include "activities/pizza/Layouts.h"

#include <span>

#include "framework/features/info/GameInfo.h"
#include "framework/stage/layout/AddPosition.h"

namespace game::pizza {

namespace {

struct Row {
    std::string_view name;
    Rect wide, upright = wide;  // in 1280 x 768, and in 768 x 1280
};

constexpr Row BACK[] = {{"back", {25, 20, 100, 100}}};
constexpr Row DOUGH[] = {
    {"pizza_dough_1", {0, 0, 300, 300}},
    {"pizza_dough_2", {350, 0, 300, 300}},
    {"pizza_dough_3", {0, 350, 300, 300}},
    {"pizza_dough_4", {350, 350, 300, 300}},
};
constexpr Row TOOLS[] = {
    {"plate_pizza", {0, 0, 660, 660}},
    {"pizza_peel", {5, 56, 1291, 566}},
    {"dough_animation", {80, 80, 500, 500}},
};
constexpr Row BOTTLE[] = {{"tomato_sauce_tool", {0, 0, 212, 220}}};
constexpr Row PLATES[] = {
    {"plate_1", {159, 577, 183, 191}, {40, 985, 183, 191}},
    {"plate_2", {936, 577, 183, 191}, {292, 985, 183, 191}},
    {"plate_3", {1050, 302, 183, 191}, {545, 985, 183, 191}},
    {"plate_4", {941, 8, 183, 191}, {545, 122, 183, 191}},
    {"plate_5", {29, 298, 183, 191}, {292, 122, 183, 191}},
    {"plate_6", {125, 9, 183, 191}, {40, 122, 183, 191}},
    {"fwd", {1155, 25, 100, 100}, {643, 20, 100, 100}},
};
constexpr Row OVEN[] = {
    {"coal_2", {0, 0, 272, 768}, {0, 0, 120, 1280}},
    {"coal_3", {0, 620, 1280, 148}, {0, 1060, 768, 220}},
    {"coal_4", {0, 0, 1280, 178}, {0, 0, 768, 240}},
    {"timer_animation", {50, 50, 135, 135}, {299, 35, 170, 170}},
};
constexpr Row SALADS[] = {
    {"salat_1", {63, 314, 172, 176}, {40, 120, 172, 176}},
    {"salat_2", {166, 498, 172, 176}, {40, 985, 172, 176}},
    {"salat_3", {1077, 293, 172, 176}, {556, 985, 172, 176}},
    {"salat_4", {980, 92, 172, 176}, {556, 120, 172, 176}},
    {"salat_5", {1074, 532, 97, 102}, {431, 1040, 97, 102}},
    {"salat_6", {949, 659, 97, 102}, {240, 1040, 97, 102}},
    {"salat_7", {237, 40, 97, 102}, {431, 150, 97, 102}},
    {"salat_8", {119, 159, 97, 102}, {240, 150, 97, 102}},
};

struct PopIn {
    int earliest, latest, duration;  // milliseconds
};

bool IsUpright() { return GameInfo::gloablGameInfo().isPortrait(); }

void AddBackdrop(const Xml& layout, std::string_view name, const std::string& file) {
    const Xml object = layout.add("object");
    object.set("name", name);
    object.set("image", "activity_pizza/backgrounds/" + file);
    object.set("align", "fill");
}

/// Gives the new objects by their names.
std::map<std::string_view, Xml> Add(const Xml& layout, std::span<const Row> rows,
                                    std::optional<PopIn> popIn = {}) {
    std::map<std::string_view, Xml> objects;
    for (const Row& row : rows) {
        const Xml& object = objects[row.name] =
            AddPosition(layout, std::string(row.name), IsUpright() ? row.upright : row.wide);
        if (!popIn) continue;
        object.set("animation", "resize_in");
        object.set("animation_transition", "linear");
        object.set("min_delay_ms", std::to_string(popIn->earliest));
        object.set("max_delay_ms", std::to_string(popIn->latest));
        object.set("animation_time_ms", std::to_string(popIn->duration));
    }
    return objects;
}

}  // namespace

Xml BackgroundLayout(const Xml& entry) {
    if (const Xml own = entry.child("background_elements")) return own;
    const Xml layout = Xml::make("controls_dialog_positioner");
    AddBackdrop(layout, "background", "pizza_background.png");
    Add(layout, BACK);
    return layout;
}

Xml DoughLayout() {
    const Xml layout = Xml::parse(
        IsUpright()
            ? R"(<controls_dialog_positioner mode="relative" x="59" y="315" width="650" height="650"/>)"
            : R"(<controls_dialog_positioner mode="relative" x="315" y="59"/>)");
    Add(layout, DOUGH, PopIn{0, 1000, 500});
    return layout;
}

Xml ToolsLayout() {
    const Xml layout = Xml::parse(R"(<controls_dialog_positioner mode="relative"/>)");
    Add(layout, TOOLS);
    Add(layout, BOTTLE, PopIn{2000, 2000, 1000});
    return layout;
}

Xml PlatesLayout(const Xml& entry) {
    if (const Xml own = entry.child("plates_positioner")) return own;
    const Xml layout = Xml::make("plates_positioner");
    Add(layout, PLATES, PopIn{1000, 2000, 300})["fwd"].set("image", "buttons/fwd.png");
    return layout;
}

Xml OvenLayout(const Xml& entry) {
    if (const Xml own = entry.child("oven_positioner")) return own;
    const Xml layout = Xml::make("oven_positioner");
    AddBackdrop(layout, "background", "oven_background_1.png");
    auto objects = Add(layout, OVEN);
    objects["coal_2"].set("align", "left_top");
    objects["coal_2"].set("scale_height", "y");
    objects["coal_3"].set("align", "left_bottom");
    objects["coal_3"].set("scale_width", "x");
    objects["coal_4"].set("align", "left_top");
    objects["coal_4"].set("scale_width", "x");
    return layout;
}

Xml GardenLayout(const Xml& entry) {
    if (const Xml own = entry.child("garden_table")) return own;
    const Xml layout = Xml::make("oven_positioner");
    AddBackdrop(layout, "background", "background_4.png");
    AddBackdrop(layout, "table", "table.png");
    Add(layout, SALADS, PopIn{3000, 5000, 300});
    return layout;
}

}  // namespace game::pizza
