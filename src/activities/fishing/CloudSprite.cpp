/*
 * Shows a level's goals and keeps their counts. The constructor copies each goal and builds a
 * group for it, with the current number kept in counts_ under the fish's kind. A catch then goes
 * through updateValue, which raises the count, refreshes that number and reports whether the whole
 * set is now met.
 */
#include "activities/fishing/CloudSprite.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/fishing/PlaceBy.h"

namespace game::fishing {

namespace {

constexpr double GAP = 10, MARGIN = 5;  // design units
constexpr double FISH_SIZE = 1 / 2.7, DIGIT_SIZE = 1 / 1.2;
constexpr double LONE_DIGIT_INSET = 0.4 / DIGIT_SIZE;  // of its width

}  // namespace

CloudSprite::CloudSprite(const Kit& kit, std::span<const Goal> goals) {
    for (const Goal& goal : goals) {
        goals_.push_back({goal.fish, goal.goal});
        AddGroup(kit, goals_.back());
    }
}

void CloudSprite::AddGroup(const Kit& kit, const CloudFishSprite& goal) {
    const ImagePtr ground = kit.MakeImage("scorebg_1");
    const ImagePtr fish = kit.MakeImage(goal.GetName(), FISH_SIZE);
    const ImagePtr slash = kit.MakeImage("slash", DIGIT_SIZE);
    const DisplayPtr required = kit.MakeNumber(std::to_string(goal.required), DIGIT_SIZE);
    const DisplayPtr current = counts_[goal.kind] = kit.MakeNumber("0", DIGIT_SIZE);
    fish->setSmoothing(Smoothing::trilinear);
    slash->setTint(Kit::INK);
    current->name = "caught_" + std::to_string(goal.kind);

    const double middle = ground->height() / 2;
    // The parts are placed from right to left, each against the one before. A lone digit is moved
    // in by 0.4 * 1.2 = 0.48 of its width, so one 20 wide sits 9.6 from the edge.
    const double inset = goal.required < 10 ? LONE_DIGIT_INSET * required->width() : 0;
    PlaceBy(*fish, LEFT_MIDDLE, {MARGIN * DesignScale(), middle});
    PlaceBy(*required, RIGHT_MIDDLE, {ground->width() - inset, middle});
    PlaceBy(*slash, RIGHT_MIDDLE, {required->bounds().x, middle});
    PlaceBy(*current, RIGHT_MIDDLE, {slash->bounds().x, middle});

    const ContainerPtr group = NamedContainer(goal.GetName());
    group->setX(childCount() == 0 ? 0 : ownBounds().right() + GAP * DesignScale());
    for (const DisplayPtr& part : std::initializer_list<DisplayPtr>{ground, fish, required, slash, current})
        group->addChild(part);
    addChild(group);
}

bool CloudSprite::updateValue(int kind) {
    const auto goal = std::ranges::find(goals_, kind, &CloudFishSprite::kind);
    // The count rises even past the goal, but then neither the number nor the result changes. With
    // 2 required, the third catch makes it 3 and returns false, so a finished set is not reported
    // twice.
    if (goal == goals_.end() || ++goal->current > goal->required) return false;
    counts_[kind]->UpdateSprite(std::to_string(goal->current), true);
    return std::ranges::all_of(goals_,
                               [](const CloudFishSprite& one) { return one.current >= one.required; });
}

}  // namespace game::fishing
