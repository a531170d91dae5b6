/*
 * Runs the dress-up rules without a screen: a list of steps is played on one wardrobe, and after
 * each step the worn items, the points and the two basic garments are compared with what the step
 * expects. State carries over from step to step, so a row makes sense only after the rows above
 * it. One test takes its rules from the game's own data, another from a small inline list, and the
 * last checks the geometry of a drop.
 */
#include "activities/dress_up_studio/Wardrobe.h"

#include <gtest/gtest.h>

#include "tests/support/RealApp.h"

namespace game::dress_up_studio {
namespace {

struct Step {
    std::string action;  // an item, or "-" and the prefix of a remove tile
    // Worn items in the order of the wardrobe's positions, not in the order they were put on,
    // joined by single spaces.
    const char* worn;
    // The running total since the first step, not what this step adds.
    int points;
    bool basicUp, basicDown;
};

void Follow(const Xml& positions, const std::vector<Step>& steps) {
    Wardrobe wardrobe(positions);
    int points = 0;
    // The listeners add to a local through this pointer, so the total is the balance of both
    // signals: a dress worth 2 that pushes out a shirt worth 1 moves it from 1 to 2.
    int* const sum = &points;
    Scope scope(nullptr);
    wardrobe.pointsAdded.listen(scope, [sum](unsigned more) { *sum += static_cast<int>(more); });
    wardrobe.pointsTaken.listen(scope, [sum](unsigned less) { *sum -= static_cast<int>(less); });
    for (const Step& step : steps) {
        SCOPED_TRACE(step.action);
        if (step.action.starts_with('-'))
            wardrobe.RemoveCategorySelection(step.action.substr(1));
        else
            wardrobe.SelectImage(step.action);
        std::string worn;
        for (const Wardrobe::Position& position : wardrobe.positions())
            if (!position.item.empty()) worn += (worn.empty() ? "" : " ") + position.item;
        EXPECT_EQ(worn, step.worn);
        EXPECT_EQ(points, step.points);
        EXPECT_EQ(wardrobe.ShowsBasic("basic_up"), step.basicUp);
        EXPECT_EQ(wardrobe.ShowsBasic("basic_down"), step.basicDown);
    }
}

Xml OurPositions() {
    const Xml scene = support::RealApp::dataXml().child("scenes").child("animation_activities_scene_1");
    for (const Xml& entry : scene.child("animation_activities").children())
        if (entry.attribute("id") == "style_dressing") return entry.child("body_positioner");
    // Throwing stops the test here; an empty list of positions would instead fail at every step
    // with no hint of the cause.
    throw Error("data.xml has no dress-up studio");
}

TEST(Wardrobe, OurClothesPushEachOtherOutAndSheIsAlwaysDressed) {
    Follow(OurPositions(), {{"shirt_a_1", "shirt_a_1", 1, false, true},
                            {"pant_b_2", "shirt_a_1 pant_b_2", 2, false, false},
                            {"dress_a_1", "dress_a_1", 2, false, false},
                            {"dress_a_2", "dress_a_2", 2, false, false},
                            {"dress_d_1", "dress_d_1", 2, false, false},
                            {"dress_b_1", "dress_b_1", 2, false, false},
                            {"shirt_c_1", "shirt_c_1", 1, false, true},
                            {"dress_c_1", "dress_c_1", 2, false, false},
                            {"pant_a_1", "pant_a_1", 1, true, false},
                            {"crown_b_1", "pant_a_1 crown_b_1", 2, true, false},
                            {"-dress_", "pant_a_1 crown_b_1", 2, true, false},
                            {"-pant_", "crown_b_1", 1, true, true}});
}

TEST(Wardrobe, TheOrderOfAListMattersAndAReplacedItemBringsNoBasicBack) {
    // The list of dress_a is worked through from left to right: basic_up is hidden first, then
    // taking off shirt_a brings it back, so it ends up visible. The unknown name "nowhere" changes
    // nothing. pant_c has no progress and counts 0, hence 3 - 1 + 0 = 2 when it replaces pant_a.
    Follow(Xml::parse(R"(<body_positioner>
                             <object name="shirt_a" progress="1" remove="basic_up"/>
                             <object name="dress_a" progress="2" remove="basic_up,nowhere,shirt_a"/>
                             <object name="pant_a" progress="1" remove="basic_down"/>
                             <object name="pant_b" progress="3"/>
                             <object name="pant_c"/>
                         </body_positioner>)"),
           {{"shirt_a_1", "shirt_a_1", 1, false, true},
            {"dress_a_1", "dress_a_1", 2, true, true},
            {"pant_a_1", "dress_a_1 pant_a_1", 3, true, false},
            {"pant_c_1", "dress_a_1 pant_c_1", 2, true, false},
            {"pant_b_1", "dress_a_1 pant_b_1", 5, true, true}});
}

TEST(Wardrobe, ADropCoversHalfItsTarget) {
    const Rect target{100, 100, 100, 100};
    // From x 150 the overlap is 50 of the target's 100, exactly half, which still counts; from 151
    // it is 49 and fails.
    EXPECT_TRUE(Wardrobe::IsDroppedOn({150, 100, 100, 100}, target));
    EXPECT_FALSE(Wardrobe::IsDroppedOn({151, 100, 100, 100}, target));
    EXPECT_FALSE(Wardrobe::IsDroppedOn({300, 300, 100, 100}, target));
}

}  // namespace
}  // namespace game::dress_up_studio
