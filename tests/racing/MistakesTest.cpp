// Mistakes in the data: whoever makes an app reads which element and which value, and the rest of it runs.
#include "framework/features/activity/AnimationActivities.h"
#include "tests/support/RealApp.h"

namespace game {
namespace {

using support::RealApp;

/// The first element below of that tag, id or name; a new one where there is none.
Xml Find(const Xml& element, const std::string& name) {
    for (const Xml& child : element.children()) {
        if (child.name() == name || child.attribute("name") == name ||
            AnimationActivities::Key(child) == name)
            return child;
        if (const Xml found = Find(child, name)) return found;
    }
    return {};
}

struct Mistake {
    const char *where, *attribute, *value, *message;

    void Make(const Xml& data) const {
        Xml element = data;
        for (const std::string& name : split(where, ' ')) {
            const Xml found = Find(element, name);
            element = found ? found : element.add(name);
        }
        element.set(attribute, value);
    }
};

constexpr Mistake MISTAKES[] = {
    {"firework_animation", "spriteshet_path", "", "<firework_animation> lacks spriteshet_path"},
    {"start_scene settings_dialog", "name", "setings",
     "There is no \"setings\" in its spritesheet \"start\""},
    {"start_scene gate", "name", "gaat", "Their sheet has no picture \"gaat\""},
    {"start_scene background_sound", "id", "birds", "<background_sound id=\"birds\"> names no group"},
    {"activity_selection_scene background_sound", "id", "activity_fail_sounds", "needs min_freq"},
    {"animation_activities_scene_1 meteors falling_sound", "file", "", " lacks file"},
    {"animation_activities_scene_1 katkoot scenery", "path", "", "<scenery> lacks path"},
    {"animation_activities_scene_1 doctor pain_sounds_folder", "num_sounds", "0",
     "Invalid num sounds in pain_sounds_folder"},
    {"tractor_btn", "width", "",
     "<tractor_btn x=\"17\" y=\"732\" width=\"\" height=\"166\" /> needs a width and a height"},
    {"animation_activities_scene_1 manicure back_button", "width", "",
     "<back_button name=\"back\" x=\"18\" y=\"18\" width=\"\" height=\"104\" /> needs a width and a height"},
    {"obj_pot", "height", "", "width=\"140\" height=\"\" /> needs a width and a height"},
    {"animation_activities_scene_1 images_animation images_animation", "folder", "films/prty",
     "Missing or damaged: films/prty/0.png"},
    {"exit_dialog", "mode", "relativ",
     "<exit_dialog spritesheet_path=\"dialogs/exit\"> has an unexpected positioner mode: \"relativ\""},
};

TEST(Mistakes, AreToldByNameAndLeaveTheRestOfTheAppAlive) {
    testing::internal::CaptureStderr();
    std::string told;
    {
        RealApp app("", {.change = [](const Xml& data) {
                        for (const Mistake& mistake : MISTAKES) mistake.Make(data);
                    }});
        for (const char* card : {"farmer", "images_animation"}) {
            EXPECT_THROW(app.open(card), Error) << "it can't start";
            EXPECT_TRUE(app.comesBackToGames()) << card;
        }
        app.open("turtle_eggs");
        app.play({"tap back_button"});
        EXPECT_TRUE(app.comesBackToGames());
        for (const std::string& error : app.takeErrors()) told += error + "\n";
    }
    told += testing::internal::GetCapturedStderr();
    for (const Mistake& mistake : MISTAKES)
        EXPECT_NE(told.find(mistake.message), std::string::npos) << mistake.message;
    if (testing::Test::HasFailure()) ADD_FAILURE() << told;
}

}  // namespace
}  // namespace game
