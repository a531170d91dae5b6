#include "activities/tree/Theme.h"

namespace game::tree {

Theme::Theme(const Xml& type, const NeededSheet& mainSheet)
    : sheet(type.has("spritesheet") ? needs.Sheet(type, "spritesheet") : mainSheet) {
    for (const Xml& xml : type.children("item")) {
        Item& item = items.emplace_back();
        item.texture = xml.attribute("texture");
        if (xml.has("sound"))
            item.name = item.needs.Sound(type.attribute("audio_folder") + "/" + xml.attribute("sound"));
    }
    if (items.size() < 2)
        throw Error("<type name=\"" + type.attribute("name") + "\"> needs at least two items");
}

}  // namespace game::tree
