#include "activities/nail_studio/Kit.h"

#include "framework/base/utils/Required.h"

namespace game::nail_studio {

namespace {

std::array<NeededSound, 4> BrushSounds(Needs& needs, const std::string& folder) {
    const NeededSound drop = needs.Sound(folder + "/nail_color_drop.mp3");
    const NeededSound writing = needs.Sound(folder + "/pencil_writing_short_01_01.mp3");
    return {drop, drop, writing, writing};
}

std::vector<Colour> ReadColours(const Xml& list) {
    std::vector<Colour> colours;
    for (const Xml& colour : list.children("color")) {
        const bool isPlain = colour.attribute("type") == "color";
        colours.push_back({RequiredText(colour, "name"), colour.natural("code"),
                           isPlain ? "" : colour.attribute("pattern")});
    }
    if (colours.size() < 2) throw Error("The nail studio needs two `color` elements in its `colors`");
    return colours;
}

}  // namespace

Kit::Kit(Needs& needs, const Xml& entry, PhaseGuard guard)
    : orGiveUp(std::move(guard)),
      folder(RequiredText(entry, "folder")),
      assets(needs.Sheet(folder + "/assets")),
      hand(needs.Sheet(folder + "/hand")),
      patternsStickers(needs.Sheet(folder + "/pst")),
      sharpSound(needs.Sound(folder + "/pencil_erase_05_01.mp3")),
      brushSounds(BrushSounds(needs, folder)),
      sharpeningParticle(needs.Particles(folder + "/sharpening/sharpening_particle")),
      colours(ReadColours(entry.child("colors"))),
      costs("manicure", Required(entry, "cost")) {}

}  // namespace game::nail_studio
