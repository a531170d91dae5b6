#include "activities/frog/Supplies.h"

#include "activities/common/SheetsAndSounds.h"

namespace game::frog {

Supplies::Supplies(Needs& needs, const Xml& entry)
    : folder(entry.attribute("folder")),
      sheet(needs.Sheet(folder + "/frog_activity")),
      explosion(FolderSound(needs, folder, "eat_explosion")),
      voice(FolderSound(needs, folder, "frog-ribbet-croak")),
      tornado(FolderSound(needs, folder, "air_1")),
      collision(FolderSound(needs, folder, "stop_spiner_2")),
      miss(FolderSound(needs, folder, "cartoon_uh_oh_1")),
      pains{FolderSound(needs, folder, "animal_pain_2"), FolderSound(needs, folder, "animal_pain_3")},
      licks{FolderSound(needs, folder, "lick_1"), FolderSound(needs, folder, "lick_2"),
            FolderSound(needs, folder, "lick_3")},
      failSounds(needs.SharedSounds(entry.attribute("fail_sounds_group_id"))) {
    FolderSound(needs, folder, "explosion-07");  // belongs to the set, though nothing plays it
}

}  // namespace game::frog
