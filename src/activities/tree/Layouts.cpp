#include "activities/tree/Layouts.h"

#include <algorithm>

namespace game::tree {

namespace {

constexpr const char* TREE = R"(
    <tree_dialog mode="relative" tuning_mode="false" x="0" y="0" width="725" height="654">
        <object name="boy_3" x="542" y="-42" width="290" height="339"/>
        <object name="boy_4" x="-164" y="-21" width="296" height="284"/>
        <object name="tree_down" x="0" y="0" width="725" height="654"/>
        <object name="boy_2" x="190" y="-81" width="296" height="353"/>
        <object name="tree_up" x="0" y="0" width="725" height="654" image="activity_tree/tree_up.png"/>
    </tree_dialog>)";
constexpr const char* PICTURE = R"(
    <object width="110" height="110" animation="resize_in" animation_time_ms="300" animation_transition="linear"/>)";
constexpr struct {
    int x, y, delayMs;
} PICTURES[PLACES] = {{395, 298, 2000}, {58, 299, 2250},  {114, 153, 2500}, {254, 80, 2750},
                      {434, 112, 3000}, {575, 213, 3250}, {527, 355, 3500}, {460, 485, 3750},
                      {192, 332, 4000}, {285, 222, 4250}, {87, 450, 4500}};

constexpr const char* PAGE = R"(
    <page_dialog align_pivots="false" tuning_mode="false">
        <object name="back" x="18" y="18" width="104" height="104"/>
    </page_dialog>)";

Xml BuiltInTree() {
    const Xml tree = Xml::parse(TREE);
    for (std::size_t place = 0; place < PLACES; ++place) {
        const Xml object = tree.add(Xml::parse(PICTURE));
        object.set("name", PlaceName(place));
        object.set("x", std::to_string(PICTURES[place].x));
        object.set("y", std::to_string(PICTURES[place].y));
        for (const char* delay : {"min_delay_ms", "max_delay_ms"})
            object.set(delay, std::to_string(PICTURES[place].delayMs));
    }
    return tree;
}

void RequirePosition(const Xml& layout, const std::string& name) {
    const auto isIt = [&](const Xml& object) { return object.attribute("name") == name; };
    if (std::ranges::none_of(layout.children("object"), isIt))
        throw Error("<" + layout.name() + "> lacks the position \"" + name + "\"");
}

}  // namespace

Xml TreeLayout(const Xml& entry) {
    const Xml tree = entry.child("tree_dialog");
    if (!tree) return BuiltInTree();
    if (tree.attribute("mode") != "relative") throw Error("<tree_dialog> needs mode=\"relative\"");
    for (const char* name : {"tree_down", "boy_2", "boy_3", "boy_4"}) RequirePosition(tree, name);
    for (std::size_t place = 0; place < PLACES; ++place) RequirePosition(tree, PlaceName(place));
    return tree;
}

Xml PageLayout(const Xml& entry) {
    const Xml page = entry.child("page_dialog");
    if (!page) return Xml::parse(PAGE);
    RequirePosition(page, "back");
    return page;
}

}  // namespace game::tree
