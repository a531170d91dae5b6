#include "activities/fishing/ShadowFishMovements.h"

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"

namespace game::fishing {

namespace {

using Utils::RandomRange;

constexpr int PICTURES = 4;
constexpr std::array FIRST_DEPTHS = {0.55, 0.60, 0.65, 0.70, 0.75, 0.80};
constexpr double FASTEST_SHADOW = 30, SLOWEST_SHADOW = 60;  // seconds of a pass

double AnyDepth() { return RandomRange(0.65 * StageHeight(), 0.8 * StageHeight()); }

void TurnAround(Image& shadow) { shadow.setScaleX(-shadow.scaleX()); }

}  // namespace

ShadowFishMovements::ShadowFishMovements(const Kit& kit, Clock& clock, Container& layer) : clock_(clock) {
    const int count = static_cast<int>(RandomRange(1, PICTURES)), bottom = layer.childCount();
    const auto someDepths = [] { return Utils::GetRandomIndexes(FIRST_DEPTHS.size() - 1, PICTURES / 2); };
    const std::vector<unsigned> depths[] = {someDepths(), someDepths()};  // of each side
    for (int i = 1; i <= count; ++i) {
        const bool fromRight = i % 2 == 1;
        const ImagePtr shadow = kit.MakeImage("shadow_" + std::to_string(1 + i % PICTURES));
        if (fromRight) TurnAround(*shadow);
        shadow->setPlace(fromRight ? StageWidth() : 0,
                         FIRST_DEPTHS[depths[fromRight][(i - 1) / 2]] * StageHeight());
        layer.addChildAt(shadow, bottom);
        Pass(shadow);
    }
}

void ShadowFishMovements::Pass(const ImagePtr& shadow) {
    const bool facesRight = shadow->scaleX() > 0;
    const double x = facesRight ? StageWidth() + shadow->width() : -shadow->width() * RandomRange(1, 3);
    clock_.tween(drifting_, *shadow, RandomRange(FASTEST_SHADOW, SLOWEST_SHADOW))
        .x(x)
        .y(AnyDepth())
        .then([this, shadow] {
            shadow->setY(AnyDepth());
            TurnAround(*shadow);
            Pass(shadow);
        });
}

}  // namespace game::fishing
