#include "activities/common/falling/FallingSchedule.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"

namespace game {

namespace {

double Gap(const FallingRules& rules) {
    return 0.4 * ((IsStageWide() ? rules.wideGapBase : rules.gapBase) + Between(0, 3));
}

double FallDuration(const FallingRules& rules) {
    const double seconds = (IsStageWide() ? rules.wideFallBase : rules.fallBase) * Between(0.8, 1);
    const bool isSprint = rules.sprints && Loop::current().random() < rules.sprintChance;
    return isSprint ? seconds * Between(0.6, 0.8) : seconds;
}

}  // namespace

void FallingSchedule::Start(Clock& clock, Scope& scope, const FallingRules& rules, const Release& release) {
    left_ = rules.count;
    double time = rules.firstRelease;
    int together = 0;
    for (int slot = 0; slot < rules.count; ++slot) {
        if (slot > 0) {
            if (together < rules.sameTimeCap && Loop::current().random() <= rules.sameTimeChance)
                ++together;
            else
                time += Gap(rules);
        }
        clock.call(scope, time, [rules, release, slot] { release(FallDuration(rules), slot); });
    }
}

bool FallingSchedule::Done() { return left_ > 0 && --left_ == 0; }

bool FallingSchedule::IsSprint() { return Loop::current().random() < SPRINT_CHANCE; }

}  // namespace game
