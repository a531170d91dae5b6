/*
 * Reads the candy lists from the game's element into three vectors, one for each dish, skipping
 * empty names.
 */
#include "activities/cake/Candy.h"

#include "framework/base/utils/Required.h"

namespace game::cake {

namespace {

std::vector<Candy> Listed(const Xml& list, Place place) {
    std::vector<Candy> candies;
    for (const std::string& name : listFrom(list.attribute("names")))
        if (!name.empty()) candies.push_back({name, place});
    return candies;
}

}  // namespace

Assortment::Assortment(const Xml& xml)
    : up(Listed(Required(xml, "up_candies"), Place::top)),
      side(Listed(Required(xml, "side_candies"), Place::side)) {
    // Animated candies are always top ones. Without a frequency attribute a candy gets 1.
    for (const Xml& animation : Required(xml, "animated_candies").children("animation"))
        animated.push_back({animation.attribute("name"), Place::top, animation.attribute("prefix"),
                            animation.has("frequency") ? animation.number("frequency") : 1});
}

}  // namespace game::cake
