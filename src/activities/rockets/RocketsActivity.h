#pragma once

#include <string>
#include <vector>

#include "activities/common/Scenery.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::rockets {

/// A row of rockets rises, each at its own time and pace, and a tap shoots one off the top. It is over when
/// the last one has left.
class RocketsActivity : public AnimationInterface {
public:
    explicit RocketsActivity(const Xml& xml);

protected:
    void Run() override;

private:
    void MakeRocket(int slot);
    void OnRocketClick(const DisplayPtr& rocket);
    Tween FlyOut(const DisplayPtr& rocket, double seconds, Transition transition);
    void RocketAnimationComplete(DisplayObject& rocket);

    const int slots_;  // the last one stays empty
    const double scale_;
    const NeededSheet sheet_;
    const Scenery scenery_;
    SoundsGroup& sounds_;
    std::vector<std::string> prefixes_;

    int left_ = 0;
};

}  // namespace game::rockets
