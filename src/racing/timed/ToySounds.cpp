#include "racing/timed/ToySounds.h"

#include "framework/base/sound/SoundsGroup.h"

namespace game::timed {

namespace {

constexpr std::pair<unsigned, const char*> HORNS[] = {  // by the car's number, from 1 on
    {1, "air_horn_sound"}, {2, "air_horn_sound"}, {3, "police_car_sound"}, {5, "police_car_sound"},
    {8, "moped_sound"},    {10, "truck_sound"},   {11, "tractor_sound"},   {12, "bus_sound"}};

Xml Sound(const Xml& sounds, const std::string& name) {
    if (const Xml sound = sounds.child(name)) return sound;
    throw Error("The <sounds> of dashway_activity lack <" + name + ">");
}

}  // namespace

ToySounds::ToySounds(const Xml& sounds, Needs& needs)
    : explosion(needs.Sound(Sound(sounds, "explosion_sound"))),
      coin(needs.Sound(Sound(sounds, "coin_sound"))),
      common_(needs.Sounds(Sound(sounds, "bg_sounds_group"))) {
    for (const auto& [number, name] : HORNS) horns_[number - 1] = needs.Sound(Sound(sounds, name));
}

void ToySounds::Honk(unsigned car, Clock& clock, Scope& scope) const {
    if (const auto horn = horns_.find(car); horn != horns_.end())
        horn->second.Play();
    else
        clock.call(scope, 1, [this] { common_.PlayRandomSound(); });
}

}  // namespace game::timed
