#include "activities/whack_levels/Supplies.h"

#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "framework/base/utils/Required.h"

namespace game::whack_levels {

namespace {

/// They may have a sheet of their own.
NeededSheet CharactersSheet(Needs& needs, const Xml& entry, const NeededSheet& main) {
    for (const Xml& sheet : entry.child("spritesheets").children("spritesheet"))
        if (sheet.attribute("id") == "characters") return needs.Sheet(sheet);
    return main;
}

}  // namespace

AnimalsHunterSoundManager::AnimalsHunterSoundManager(Needs& needs, const std::string& folder)
    : slip(needs.Sound(folder + "/audio/slip.mp3")),
      hammer(needs.Sound(folder + "/audio/swoosh.mp3")),
      moleKicked(needs.Sound(folder + "/audio/whack.mp3")),
      friendKicked(needs.Sound(folder + "/audio/friend_kicked.mp3")),
      bomb(needs.Sound(folder + "/audio/bomb.mp3")),
      success(needs.Sound(folder + "/audio/magical_game_win_03_01.mp3")),
      failed(needs.Sound(folder + "/audio/fail.mp3")),
      lostHeart(needs.Sound(folder + "/audio/beep_heart.mp3")),
      thunder(needs.Sound(folder + "/audio/thunder.mp3")),
      coin(needs.Sound(folder + "/audio/coin.mp3")),
      applause(needs.Sound(folder + "/audio/applause.mp3")),
      toturialSuccess(needs.Sound(folder + "/audio/toturial_success.mp3")),
      timeCollected(needs.Sound(folder + "/audio/time_collected.mp3")) {}

void AnimalsHunterSoundManager::PlayAnimalKickedSound(const Kind& kind) const {
    (kind.role == Kind::mole ? moleKicked : kind.role == Kind::bomb ? bomb : friendKicked).Play();
}

Garden::Garden(Needs& needs, const Xml& entry) : ground_(needs, entry) {
    const Xml scenery = entry.child("scenery");
    int number = 0;
    for (Needs& season : ground_.each()) {
        const std::string sheet = scenery.attribute("prefix") + std::to_string(++number);
        plants_.emplace_back(scenery ? season.Sheet(sheet) : NeededSheet(), scenery);
    }
}

ImagePtr Garden::Show(Clock& clock, Scope& scope, Container& layer) const {
    const ImagePtr ground = OverStage(MakeGround());
    layer.addChild(ground);
    plants_[ground_.index()].Show(clock, scope, layer);
    return ground;
}

Supplies::Supplies(Needs& needs, const Xml& entry)
    : xml(entry),
      main(ListedSheet(needs, entry, "main")),
      characters(CharactersSheet(needs, entry, main)),
      thunder(ListedSheet(needs, entry, "thunder")),
      feedback(ListedSheet(needs, entry, "feedback")),
      coins(ListedSheet(needs, entry, "coins_counter")),
      sounds(needs, entry.attribute("folder")),
      successParticle(needs.Particles("activities/hunt_animals/success_particle")),
      coinParticle(needs.Particles("activities/hunt_animals/coin_particle")),
      holesMatrix(needs.Layout(Required(entry, "holes_matrix"))),
      garden(needs, entry) {}

}  // namespace game::whack_levels
