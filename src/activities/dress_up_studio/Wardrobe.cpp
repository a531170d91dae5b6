#include "activities/dress_up_studio/Wardrobe.h"

#include <algorithm>

#include "activities/common/Placing.h"
#include "engine/data/Text.h"

namespace game::dress_up_studio {

namespace {

constexpr const char* OVER_PETTICOAT = "pant_b";  // without a list of its own, it brings the lower basic back
constexpr double DROP_COVER = 0.5;                // of the target's area

bool Contains(const std::string& text, const std::string& part) {
    return text.find(part) != std::string::npos;
}

}  // namespace

Wardrobe::Wardrobe(const Xml& bodyPositioner) {
    for (const Xml& object : bodyPositioner.children("object")) {
        const std::string name = object.attribute("name");
        if (name == BODY || name == BASIC_UP || name == BASIC_DOWN) continue;
        positions_.push_back(
            {name, object.natural("progress"),
             object.has("remove") ? listFrom(object.attribute("remove")) : std::vector<std::string>{},
             object.has("index") ? object.natural("index") : NONE});
    }
}

bool Wardrobe::SelectImage(const std::string& item) {
    const std::string family = item.substr(0, item.find('_'));
    bool wasEmpty = false;
    for (Position& position : positions_) {
        if (position.name.starts_with(family) && !position.item.empty()) TakeOff(position);
        if (!Contains(item, position.name)) continue;
        if (std::exchange(position.item, "").empty()) {
            wasEmpty = true;
            pointsAdded.tell(position.progress);
        }
        BasicDressUpdate(position, false);
        position.item = item;
    }
    return wasEmpty;
}

void Wardrobe::RemoveCategorySelection(const std::string& prefix) {
    for (Position& position : positions_) {
        if (!Contains(position.name, prefix) || position.item.empty()) continue;
        TakeOff(position);
        BasicDressUpdate(position, true);
    }
}

std::string Wardrobe::FindPositionName(const std::string& item) { return item.substr(0, item.rfind('_')); }

bool Wardrobe::IsDroppedOn(const Rect& copy, const Rect& target) {
    return SharedArea(copy, target) >= DROP_COVER * Area(target);
}

void Wardrobe::TakeOff(Position& position) {
    position.item.clear();
    pointsTaken.tell(position.progress);
}

void Wardrobe::BasicDressUpdate(const Position& position, bool turnOn) {
    if (position.remove.empty() && position.name == OVER_PETTICOAT) hiddenBasics_.erase(BASIC_DOWN);
    for (const std::string& name : position.remove) {
        const auto other = std::ranges::find(positions_, name, &Position::name);
        if (Contains(name, "basic")) {
            if (turnOn)
                hiddenBasics_.erase(name);
            else
                hiddenBasics_.insert(name);
        } else if (other != positions_.end() && !other->item.empty()) {
            TakeOff(*other);
            BasicDressUpdate(*other, true);
        }
    }
}

}  // namespace game::dress_up_studio
