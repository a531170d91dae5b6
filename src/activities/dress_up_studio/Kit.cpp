#include "activities/dress_up_studio/Kit.h"

#include "activities/common/SheetsAndSounds.h"
#include "engine/data/Text.h"
#include "framework/base/utils/Required.h"

namespace game::dress_up_studio {

Kit::Kit(Needs& needs, const Xml& xml)
    : folder(RequiredText(xml, "folder")),
      buttons(needs.Sheet(folder + "/buttons")),
      firstPage(needs.Sheet(folder + "/first_page")),
      selector(Required(xml, "cat_selector"), {.blocking = false}),
      body(Required(xml, "body_positioner")),
      costs("dressing", xml.child("cost")),
      sparkles(needs.Particles(folder + "/particles/item_match")),
      sparkleSound(needs.Sound("/audio/stars_sparkle.mp3")),
      itemSounds(needs, xml.child("item_match_sound_group")) {
    for (const Xml& category : Required(xml, "cat_items").children())
        categories[category.name()] = {category.attribute("prefix"), listFrom(category.attribute("subtypes")),
                                       needs.Sheet(folder + "/" + RequiredText(category, "spritesheet"))};
}

std::vector<std::string> Kit::Category::Items() const {
    std::vector<std::string> items;
    for (const std::string& subtype : subtypes)
        for (const std::string& item : InNaturalOrder(sheet.atlas()->names(prefix + subtype)))
            items.push_back(item);
    return items;
}

}  // namespace game::dress_up_studio
