#include "activities/frog/Supplies.h"

namespace game::frog {

namespace {

NeededSound NeedSound(Needs& needs, const std::string& folder, const char* name) {
    return needs.Sound(folder + "/sounds/" + name + ".mp3");
}

}  // namespace

Supplies::Supplies(Needs& needs, const Xml& entry)
    : folder(entry.attribute("folder")),
      sheet(needs.Sheet(folder + "/frog_activity")),
      explosion(NeedSound(needs, folder, "eat_explosion")),
      voice(NeedSound(needs, folder, "frog-ribbet-croak")),
      tornado(NeedSound(needs, folder, "air_1")),
      collision(NeedSound(needs, folder, "stop_spiner_2")),
      miss(NeedSound(needs, folder, "cartoon_uh_oh_1")),
      pains{NeedSound(needs, folder, "animal_pain_2"), NeedSound(needs, folder, "animal_pain_3")},
      licks{NeedSound(needs, folder, "lick_1"), NeedSound(needs, folder, "lick_2"),
            NeedSound(needs, folder, "lick_3")},
      failSounds(needs.SharedSounds(entry.attribute("fail_sounds_group_id"))) {
    NeedSound(needs, folder, "explosion-07");  // belongs to the set, though nothing plays it
}

void Supplies::StopLongSounds() {
    for (ChannelPtr* channel : {&successSound, &gameOverSound, &collisionSound, &tornadoSound})
        Silence(*channel);
}

void Silence(ChannelPtr& channel) {
    if (channel) std::exchange(channel, nullptr)->stop();
}

}  // namespace game::frog
