#pragma once

#include <array>

#include "activities/common/Scenery.h"
#include "activities/common/corners/OwnBackButton.h"
#include "activities/common/hints/SidewaysHint.h"
#include "activities/helicopter/Basket.h"
#include "activities/helicopter/Helicopter.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game::helicopter {

/// A helicopter drops six gifts and a bomb, sooner when it is tapped, and the child catches with a basket.
/// Three gifts earn fireworks. The bomb is dodged or tapped away: in the basket it ends the run.
class HelicopterBombAnimation : public AnimationInterface {
public:
    explicit HelicopterBombAnimation(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    ImagePtr MakeBackground() const;
    ImagePtr MakeImage(const AtlasItemInfo& item, const std::string& suffix = "") const;
    ClipPtr MakeClip(const AtlasItemInfo& item) const;
    void ShowHelicopter();

    void DropGift();
    DisplayPtr NextGift();
    DisplayPtr MakeBomb();
    void FallingObjectAnimationUpdate(const DisplayPtr& object, int slot);
    void FallingObjectCompleted(DisplayObject& object);
    void GiftCaught(const DisplayPtr& gift, int slot);
    void BombCaught(const DisplayPtr& bomb);
    void BombClicked(DisplayObject& bomb);
    void ShowBoom(DisplayObject& bomb, std::function<void()> then = nullptr);

    void ObjectFinished();
    void CarsActivityCompleted();
    void ActiveGameEndTimer();
    void FinishGame();

    const NeededSheet sheet_;
    const Scenery scenery_;
    const OwnBackButton back_;
    const AtlasItemInfo background_, basketBack_, basketFront_, helicopterMovie_, bombMovie_, boomMovie_;
    std::optional<NeededPicture> backgroundFile_;  // in place of the sheet's
    const AtlasItemInfo gift_;                     // its name is what all their names begin with
    const int giftKinds_;
    const NeededSound helicopterSound_, boomSound_, fallingSound_, captureSound_;
    const NeededFireworks fireworks_;
    const double passSeconds_;
    SidewaysHint hint_{sheet_, "hand"};

    static constexpr int NUM_OBJECTS_TO_DROP = 7;
    struct Now {
        int dropped = 0, finished = 0;
        int bombSlot = 0, nextGift = 0;
        bool bombCaught = false;
        std::shared_ptr<Basket> basket;
        std::unique_ptr<Helicopter> helicopter;
        ContainerPtr air;  // what falls, and the explosion
        std::array<HeldSound, NUM_OBJECTS_TO_DROP> fallingSounds;
        HeldSound boomSound;
    } now_;
    Scope falling_{&run()};
};

}  // namespace game::helicopter
