/*
 * Loads the game's sheet and sounds from its folder and makes pictures from that sheet at sizes
 * given in design units. The pieces of the game share one such object and choose between its two
 * clocks: play for what must stop with the game, show for what goes on.
 */
#include "activities/honey_levels/Supplies.h"

#include "activities/common/Placing.h"

namespace game::honey_levels {

namespace {

constexpr double FPS = 10;

}  // namespace

// Only references to the clocks are kept, so both must outlive this object.
Supplies::Supplies(Needs& needs, const std::string& folder, Clock& playClock, Clock& showClock)
    : play(playClock),
      show(showClock),
      sheet(needs.Sheet(folder + "/nahol_new")),
      buzz(needs.Sound(folder + "/sounds/bees.mp3", 0.25)),
      drop(needs.Sound(folder + "/sounds/drop.mp3")),
      bong(needs.Sound(folder + "/sounds/cartoon_sounds_bong.mp3")),
      explosion(needs.Sound(folder + "/sounds/explosion.mp3")),
      flyDown(needs.Sound(folder + "/sounds/fly_down.mp3")),
      flyOnAir(needs.Sound(folder + "/sounds/fly_in_the_air.mp3", 0.2)),
      countdown(needs.Sound(folder + "/sounds/start-ready-go.mp3", 0.15)),
      levelStart(needs.Sound(folder + "/sounds/magical_game_win_03_01.mp3", 0.2)),
      smashes{needs.Sound(folder + "/sounds/smash1.mp3"), needs.Sound(folder + "/sounds/smash2.mp3"),
              needs.Sound(folder + "/sounds/smash3.mp3")} {}

ClipPtr Supplies::MakeClip(std::string_view prefix, Point size) const {
    const ClipPtr clip = Fitted(sheet.MakeClip(prefix, FPS), size.x, size.y);
    // Effects lie above the tool buttons and would otherwise swallow taps meant for them.
    clip->touchable = false;
    return clip;
}

ImagePtr Supplies::MakeImage(std::string_view name, Point size) const {
    const ImagePtr image = Fitted(sheet.MakeImage(name), size.x, size.y);
    image->touchable = false;
    return image;
}

}  // namespace game::honey_levels
