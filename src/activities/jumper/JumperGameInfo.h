#pragma once

#include <array>

#include "activities/common/Placing.h"
#include "activities/jumper/Constants.h"
#include "activities/jumper/JumperSoundManager.h"
#include "activities/jumper/PenguineJumpParticles.h"

namespace game::jumper {

/// What all pieces of the jumper share. The activity owns it and outlives them.
struct JumperGameInfo {
    static constexpr int THEMES = 3;
    struct Theme {
        NeededPicture sky, leftWall, rightWall, ground;
    };

    /// Says all that the element asks for. `clock` stands during a pause, `mainClock` doesn't.
    JumperGameInfo(const Xml& xml, Needs& needs, game::AnimationJuggler& clock, Clock& mainClock);

    std::string GetThemeTilePrefix() const;
    ImagePtr MakeImage(std::string_view name) const;  // of the main sheet, at the design scale

    const Constants constants;
    Clock& AnimationJuggler;
    const NeededSheet MainAtlas, Character, Feedback;
    const PenguineJumpParticles particles;
    JumperSoundManager sounds;
    std::array<Theme, THEMES> themes;  // of the level mode
    NeededPicture nightSky, snow;      // of the endless one
    int ThemeNum = 0;                  // drawn for each game
};

}  // namespace game::jumper
