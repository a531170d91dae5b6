#pragma once

#include <map>

#include "framework/stage/needs/Needs.h"

namespace game::timed {

/// The children of `<sounds>`. Some cars have a horn of their own; the others make one of the common noises.
class ToySounds {
public:
    ToySounds(const Xml& sounds, Needs& needs);

    void Honk(unsigned car, Clock& clock, Scope& scope) const;  // a common noise comes a second later

    const NeededSound explosion, coin;

private:
    SoundsGroup& common_;
    std::map<unsigned, NeededSound> horns_;  // by the car's index
};

}  // namespace game::timed
