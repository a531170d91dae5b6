#include "activities/tree/Riddle.h"

#include "activities/tree/Layouts.h"
#include "framework/base/utils/Random.h"

namespace game::tree {

Riddle DrawRiddle(std::size_t items) {
    const std::size_t framed = Utils::RandomIndex(items);
    std::vector<std::size_t> hanging(COPIES, framed);
    while (hanging.size() < PLACES) hanging.push_back((framed + 1 + Utils::RandomIndex(items - 1)) % items);
    Utils::RandomizeArray(hanging);
    return {framed, hanging};
}

}  // namespace game::tree
