#include "activities/fishing/SuccessDialog.h"

#include "framework/base/utils/Random.h"
#include "framework/stage/layout/AddPosition.h"

namespace game::fishing {

namespace {

// Design units.
constexpr Rect GOAL_FISH[] = {{142.174, 598.474, 105, 91}, {395.174, 598.474, 105, 91}};
constexpr Rect TITLES[] = {
    {284.574, 255.9, 197, 57}, {207.774, 253.829, 353, 54}, {223.774, 237.829, 331, 86}};
constexpr Point GOAL_STARS[] = {{148.174, 471.274}, {311.774, 450.474}, {476.574, 472.874}};
constexpr Point POINTS_STARS[] = {{149.774, 474.474}, {311.774, 455.274}, {474.974, 472.874}};
constexpr double STAR_WIDTH = 132, STAR_HEIGHT = 114;
constexpr Rect VIDEO = {235.393, 962.57, 331, 124};
constexpr Rect UNSEEN = {VIDEO.x, VIDEO.y, 0.001, 0.001};  // the video's picture shows its amount itself
constexpr Rect FLAG = {289.374, 384.274, 177, 45};

void AddVideo(const Xml& layout) {
    const bool isSmall = Utils::RandomRange(1, 4) == 1;
    const std::string coins = isSmall ? "10" : "20";
    const Xml button = AddPosition(layout, isSmall ? "feedback_plus_1" : "feedback_plus_2", VIDEO);
    button.set("type", "rewarded_video_button");
    button.set("rewarded_numeric_field", coins);
    button.set("pump", "true");
    const Xml amount = AddPosition(layout, coins, UNSEEN);
    amount.set("type", "numeric");
    amount.set("values", coins);
}

Xml LayoutOf(const Kit& kit, const LevelResult& result) {
    const Xml layout = Kit::OwnLayout(result.goals.empty() ? kit.pointsSuccess : kit.goalsSuccess);
    for (std::size_t i = 0; i < result.goals.size(); ++i)
        AddPosition(layout, result.goals[i].GetName(), GOAL_FISH[i]);
    const std::size_t title = result.stars < 2 ? 2 : Utils::RandomIndex(std::size(TITLES));
    AddPosition(layout, "title_" + std::to_string(title + 1), TITLES[title]);
    for (int i = 0; i < result.stars; ++i) {
        const Point at = (result.goals.empty() ? POINTS_STARS : GOAL_STARS)[i];
        AddPosition(layout, "score_star_" + std::to_string(i + 1), {at.x, at.y, STAR_WIDTH, STAR_HEIGHT});
    }
    AddVideo(layout);
    AddPosition(layout, "level_" + std::to_string(result.level), FLAG);
    return layout;
}

}  // namespace

SuccessDialog::SuccessDialog(const Kit& kit, const LevelResult& result,
                             const std::shared_ptr<CoinsCounter>& counter,
                             const std::function<void()>& onLeft)
    : dialog_(LayoutOf(kit, result), counter, [onLeft](const DisplayPtr& pressed) {
          if (pressed->name == "exit" || pressed->name.empty()) onLeft();
      }) {
    if (result.goals.empty()) dialog_.updateNumericField("totalPoints", result.points);
    for (std::size_t i = 0; i < result.goals.size(); ++i)
        dialog_.updateNumericField("totalFish" + std::to_string(i + 1), result.goals[i].current);
    dialog_.updateNumericField("totalCoinsPerLevel", result.coins);
    dialog_.updateNumericField("totalTime", result.seconds);
    dialog_.SetAtlas(kit.sheet.atlas());
    dialog_.ShowDialog({.onRewardedHanlder = onLeft});
}

}  // namespace game::fishing
