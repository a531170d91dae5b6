#pragma once

#include "activities/fishing/Kit.h"
#include "framework/base/sound/HeldSound.h"

namespace game::fishing {

/// The open sea with a tile for each level, the sum of all stars, and a dolphin that leaps now and then.
class LevelMap {
public:
    struct Setup {
        int rows, columns;
        std::function<void(int level)> onLevel;  // an open one was tapped
        std::function<void()> onBack;
    };
    LevelMap(const Kit& kit, Clock& clock, Container& parent, const Setup& setup);

    void Close();

private:
    void ShowTiles(const Setup& setup);
    void ShowTotal();
    void Leap();

    const Kit& kit_;
    const ContainerPtr layer_ = std::make_shared<Container>();
    const SkeletonSpritePtr dolphin_;
    Timer leaps_;
    HeldSound splash_;
    Scope life_{nullptr};
};

}  // namespace game::fishing
