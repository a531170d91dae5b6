/*
 * Gathers what the jumper's pieces draw and play with: the stage's measures, the sheets, the
 * sounds and the pictures of both modes. It is all requested from Needs in the constructor, before
 * a game is made.
 */
#include "activities/jumper/JumperGameInfo.h"

#include "activities/common/SheetsAndSounds.h"

namespace game::jumper {

namespace {

constexpr const char* TILE_PREFIXES[JumperGameInfo::THEMES] = {"ice_stand_", "nature_stand_", "city_stand_"};

}  // namespace

JumperGameInfo::JumperGameInfo(const Xml& xml, Needs& needs, game::AnimationJuggler& clock, Clock& mainClock)
    : constants{StageWidth(), StageHeight(), DesignScale()},
      AnimationJuggler(clock),
      MainAtlas(ListedSheet(needs, xml, "main")),
      Character(ListedSheet(needs, xml, "character")),
      Feedback(ListedSheet(needs, xml, "feedback")),
      particles(needs, mainClock),
      sounds(needs, xml.attribute("folder"), clock) {
    const auto picture = [&](const std::string& name) {
        return needs.Picture(xml.attribute("folder") + "/background_assets/" + name + ".png");
    };
    for (int theme = 0; theme < THEMES; ++theme) {
        // The number completes four file names: theme 1 takes bg_left_1.png, ground_1.png and so
        // on from background_assets.
        const std::string t = std::to_string(theme);
        themes[theme] = {picture("bg_static_sleepy_" + t), picture("bg_left_" + t), picture("bg_right_" + t),
                         picture("ground_" + t)};
    }
    nightSky = picture("bg_static_jumpy");
    snow = picture("nature_snow");
}

// ThemeNum is used as an index, so it must stay from 0 to THEMES - 1.
std::string JumperGameInfo::GetThemeTilePrefix() const { return TILE_PREFIXES[ThemeNum]; }

ImagePtr JumperGameInfo::MakeImage(std::string_view name) const {
    const ImagePtr image = MainAtlas.MakeImage(name);
    image->setScale(constants.scale);
    return image;
}

}  // namespace game::jumper
