#pragma once

#include <optional>

#include "activities/common/DropRule.h"
#include "activities/common/RisingNumber.h"
#include "activities/common/Scenery.h"
#include "activities/common/corners/OwnBackButton.h"
#include "activities/common/hints/SidewaysHint.h"
#include "activities/honey_run/Catcher.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::honey_run {

/// A bee flies to and fro and lets honey fall; the child drags a bear under it until his pot is full.
/// On every second visit a red bee flies too, and catching its drop is the only way to lose.
class NelboNahol : public AnimationInterface {
public:
    explicit NelboNahol(const Xml& xml);

    void Resume() override;

protected:
    void Run() override;
    void Stopped() override;

private:
    struct Bee {
        ClipPtr clip;  // mirrored while it flies right: its x is always at its head
        bool isRed;
    };

    void AddBee(bool isRed, double x, bool facesRight);
    void AddRedBee();
    void AddBigNumber();
    void Fly(const Bee& bee);

    void ShootHonney(const Bee& bee);
    void HoneyDropingDown(DisplayObject& drop, bool isRed);
    void ShowCatch(Point drop);
    void HoneyDropMissed(DisplayObject& drop, bool isRed);
    void RemoveDrop(DisplayObject& drop);

    void GameCompleted(bool isSuccess);
    void HonneyActivityIsDone();

    const NeededSheet sheet_;
    const Scenery scenery_;
    const OwnBackButton back_;
    const NeededSound buzz_, dropSound_;
    SoundsGroupInterface& failSounds_;
    SidewaysHint hint_{sheet_, "hand"};

    int currRedBeeCounter_ = 0;
    struct Now {
        int dropsToCollect = 0, collectedDrops = 0, missedDrops = 0;
        std::size_t fallingDrops = 0;
        bool hasRedBee = false;
        DropRule dropRule;
        ImagePtr bigNumber;
        RisingNumber popup;
        HeldSound finalSound;
    } now_;
    std::optional<Catcher> catcher_;
    Scope playing_{&run()};  // what freezes at the end
    Scope pending_{&run()};  // the wait for the final sound
};

}  // namespace game::honey_run
