/*
 * Fetches through Needs the sheets, backgrounds, figures and sounds that the pet's scenes share,
 * when a Kit is constructed. The folder attribute of the xml entry is the root of the picture and
 * sound paths, while the figures come from the entry's dragon_animations.
 */
#include "activities/pet_care/Kit.h"

#include "framework/base/utils/Required.h"

namespace game::pet_care {

Kit::Kit(Needs& needs, const Xml& entry)
    : xml(entry), figures(needs.Figures(Required(entry, "dragon_animations"))), particles(needs) {
    const std::string folder = entry.attribute("folder");
    images.AddAtlas("main", needs.Sheet(folder + "/wash_scene"));
    images.AddAtlas("dress", needs.Sheet(folder + "/dress_scene"));
    images.AddAtlas("food", needs.Sheet(folder + "/food_scene"));
    images.AddAtlas("feedback", needs.Sheet(folder + "/feedback_dialog"));

    bathroom = needs.Picture(folder + "/backgrounds/bath_bg.png");
    kitchen = needs.Picture(folder + "/backgrounds/kitchen_bg.png");
    flash = needs.Picture(folder + "/backgrounds/camera_flash_portrait.png");

    const auto sound = [&](const char* name) { return needs.Sound(folder + "/audio/" + name + ".mp3"); };
    // Designated initializers must keep the order in which the struct declares its members. The
    // sound "shop" goes to shopEnter and "shop_1" to shop.
    sounds = {.shower = sound("shower_sound"),
              .soap = sound("rubbing_soap"),
              .dryer = sound("hair_dryer-01"),
              .success = sound("success_phase"),
              .camera = sound("camera_sound"),
              .sparkle = sound("stars_sparkle"),
              .shopEnter = sound("shop"),
              .shop = sound("shop_1")};
}

}  // namespace game::pet_care
