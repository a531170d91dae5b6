#pragma once

#include "activities/common/ChosenGround.h"
#include "activities/common/Scenery.h"
#include "activities/whack_levels/Rules.h"

namespace game::whack_levels {

struct AnimalsHunterSoundManager {
    AnimalsHunterSoundManager(Needs& needs, const std::string& folder);

    void PlayAnimalKickedSound(const Kind& kind) const;

    const NeededSound slip, hammer, moleKicked, friendKicked, bomb, success, failed, lostHeart, thunder, coin,
        applause, toturialSuccess, timeCollected;
};

/// The place of the game, in the season that is drawn for each visit.
class Garden {
public:
    Garden(Needs& needs, const Xml& entry);

    int number() const { return static_cast<int>(ground_.index()) + 1; }
    ImagePtr MakeGround() const { return ground_.MakeImage(); }
    ImagePtr Show(Clock& clock, Scope& scope, Container& layer) const;  // with its plants; gives the ground

private:
    ChosenGround ground_;
    std::vector<Scenery> plants_;
};

/// All that the game loads, for all of its screens.
struct Supplies {
    Supplies(Needs& needs, const Xml& entry);

    const Xml xml;
    const NeededSheet main, characters, thunder, feedback, coins;
    const AnimalsHunterSoundManager sounds;
    ParticleAnimator &successParticle, &coinParticle;
    AssetsPositionerInfo& holesMatrix;
    Garden garden;
};

}  // namespace game::whack_levels
