#pragma once

#include "activities/witch/Difficulty.h"
#include "activities/witch/WitchEntryAnimation.h"
#include "activities/witch/WitchPalace.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/widgets/LifesInfo.h"

namespace game::witch {

/// A witch plays peekaboo in the windows of her palace. The child chooses how many there are, and has to
/// tap her often enough before it has tapped three empty ones. Either result leads back to the cards.
class WitchActivity : public AnimationInterface {
public:
    explicit WitchActivity(const Xml& xml);

    const Difficulty& difficulty() const { return difficulty_; }

protected:
    void Run() override;
    void Stopped() override;

private:
    struct State {
        ContainerPtr levelScreen, field, windowsLayer, witch;
        std::vector<DisplayPtr> windows;  // the open ones
        ImagePtr fill;                    // of her bar
        unsigned successHits = 0;
        HeldSound voice, fireworks;
    };

    NeededSound Audio(const std::string& file, double volume = 1);

    void PlayClicked();
    ContainerPtr InitPlaySpriteObjects();  // gives the palace's front layer
    void AddBackButton();

    void StartGame();
    void ChangeWitchLocation();
    void WitchCatched();
    void WitchClickMissed();
    void MoveOnAfterTap();

    void ShowResult(bool isSuccess);
    void PlayResultSounds(bool isSuccess);
    void Cackle();

    const std::string folderPath_;
    const AtlasItemInfo backButton_;
    const NeededSheet gameSheet_, resultsSheet_, levelsSheet_;
    WitchPalace palace_;
    SoundsGroup& voices_;
    const NeededSound wind_, hurt_[2], missed_, fail_, fireworks_;

    Difficulty difficulty_;
    LifesInfo lifes_;
    WitchEntryAnimation entry_{juggler()};
    State now_;
    Scope peeking_{&run()};  // while she is in one window
};

}  // namespace game::witch
