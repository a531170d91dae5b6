#pragma once

#include "framework/stage/needs/Needs.h"

namespace game {

/// What stands before a game's stretched background and must keep its shape: a moon, a house, a face.
/// It takes no touches and no part in the game, which goes on without a prop that can't be made.
///
///     <scenery path="meteors/scenery">
///         <prop name="village" width="768" height="480" scale="x" align="bottom"/>
///         <prop name="fire_" fps="8" x="90" y="1100" width="60" height="80"/>
///         <prop name="moon" sway="5" x="520" y="90" width="200" height="200"/>
///     </scenery>
///
/// Places are those of `AssetDimensions`. `fps` makes a clip; `sway` rocks it on its foot by so many degrees,
/// each way in `seconds`; `lift` raises an aligned one, in units of its height; `foot` is where it stands, in
/// shares of the stage's.
class Scenery {
public:
    Scenery(Needs& needs, const Xml& scenery);  // without the element there is none
    Scenery(NeededSheet sheet, const Xml& props) : xml_(props), sheet_(std::move(sheet)) {}  // one of several

    void Show(Clock& clock, Scope& scope, Container& layer) const;  // on top of what is there

private:
    ImagePtr MakeProp(Clock& clock, Scope& scope, const Xml& prop) const;

    const Xml xml_;
    const NeededSheet sheet_;
};

}  // namespace game
