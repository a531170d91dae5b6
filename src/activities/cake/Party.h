#pragma once

#include <functional>
#include <vector>

#include "framework/stage/needs/Needed.h"

namespace game::cake {

/// The birthday over a finished cake: bunting, a garland, falling streamers and the song, then balloons
/// until ten are popped. It begins as it is made, and goes on for as long as it lives.
class Party {
public:
    static constexpr int BALLOONS_TO_POP = 10;

    struct Setup {
        NeededSheet sheet;
        NeededSound pop;
        DisplayPtr cake;               // the garland hangs behind it
        std::function<void()> onSong;  // it is time for it
        std::function<void(Point balloonTop)> onPop = nullptr;
        std::function<void()> onComplete;  // once, at the tenth pop
    };
    Party(Clock& clock, ContainerPtr layer, Setup setup);

private:
    void HangGarland();
    void UnrollBunting();
    void DropStreamers();
    void ShowBallons();
    void AddBalloon();
    void Pop(const DisplayPtr& balloon);

    Clock& clock_;
    const ContainerPtr layer_;
    const Setup setup_;
    const std::vector<TexturePtr> balloons_;
    int ballonsExploded_ = 0;
    Scope life_{nullptr};
};

}  // namespace game::cake
