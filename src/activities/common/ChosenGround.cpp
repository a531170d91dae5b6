#include "activities/common/ChosenGround.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game {

ChosenGround::ChosenGround(Needs& needs, const Xml& entry) {
    const Xml backgrounds = Required(entry, "backgrounds");
    const std::string prefix = backgrounds.attribute("folder") + "/" + backgrounds.attribute("prefix");
    for (int n = 1; n <= std::max(1, backgrounds.whole("count")); ++n)
        pictures_.push_back(needs_.emplace_back().Picture(prefix + std::to_string(n) + ".png"));
    needs.Chosen([this]() -> Needs& { return needs_[index_ = Utils::RandomIndex(needs_.size())]; });
}

}  // namespace game
