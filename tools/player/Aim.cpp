#include "tools/player/Aim.h"

namespace tools {

using namespace engine;

namespace {

void collect(const DisplayPtr& object, std::string_view name, std::vector<DisplayPtr>& found) {
    if (const auto* container = dynamic_cast<const Container*>(object.get()))
        for (auto child = container->children().rbegin(); child != container->children().rend(); ++child)
            collect(*child, name, found);
    if (object->name == name) found.push_back(object);
}

Rect onScreen(const Stage& stage, const DisplayObject& object) {
    const Rect place = object.boundsIn(stage);
    return place.common({0, 0, stage.stageWidth(), stage.stageHeight()});
}

}  // namespace

std::vector<DisplayPtr> objectsNamed(Stage& stage, std::string_view name) {
    std::vector<DisplayPtr> found;
    collect(stage.over().shared_from_this(), name, found);
    collect(stage.shared_from_this(), name, found);
    return found;
}

std::optional<Point> placeToTap(Stage& stage, const DisplayObject& object) {
    const Rect place = onScreen(stage, object);
    if (place.empty()) return {};
    // The middle first, then the rest of it: a ring or a half covered one can be touched all the same.
    for (const double y : {0.5, 0.3, 0.7, 0.1, 0.9})
        for (const double x : {0.5, 0.3, 0.7, 0.1, 0.9}) {
            const Point point{place.x + x * place.width, place.y + y * place.height};
            if (stage.under(point)->within(object)) return point;
        }
    return {};
}

std::string whyNotTapped(Stage& stage, const DisplayObject& object) {
    const Rect place = onScreen(stage, object);
    for (const DisplayObject* above = &object; above; above = above->parent()) {
        const std::string which = above == &object ? "it" : called(*above) + " around it";
        if (!above->visible()) return which + " is hidden";
        if (!above->touchable) return which + " takes no touches";
        if (above->shownAsMaskOnly()) return which + " is only a mask";
        if (above->maskedAway(above->toOwn(place.centre()))) return "the mask of " + which + " hides it";
    }
    if (place.empty()) return "it has no place on the screen";
    const DisplayPtr cover = stage.under(place.centre());
    if (cover.get() == &stage) return "nothing of it takes touches there";
    const DisplayObject* named = cover.get();
    while (named->name.empty() && named->parent()) named = named->parent();
    return called(*cover) + (named == cover.get() || named->name.empty() ? "" : " in " + called(*named)) +
           " covers it";
}

std::string called(const DisplayObject& object) {
    std::string text{object.className()};
    if (!object.name.empty()) text += " \"" + object.name + "\"";
    return text;
}

}  // namespace tools
