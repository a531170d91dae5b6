#pragma once

#include <set>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game::dress_up_studio {

/// What is worn where, what it pushes out, and what it is worth: the rules of dressing, without a screen.
/// An item "dress_a_2" is worn at the position "dress_a", and replaces all that is of the family "dress".
class Wardrobe {
public:
    static constexpr const char *BODY = "body", *BASIC_UP = "basic_up", *BASIC_DOWN = "basic_down";

    struct Position {
        std::string name;
        unsigned progress;
        std::vector<std::string> remove;  // in order: the basic dresses stand last, or they show again
        unsigned index;                   // of its layer; NONE: on top
        std::string item = "";            // that is worn there
    };
    explicit Wardrobe(const Xml& bodyPositioner);

    /// Puts an item on. True: its position was empty, or had been emptied for its family.
    bool SelectImage(const std::string& item);
    void RemoveCategorySelection(const std::string& prefix);

    const std::vector<Position>& positions() const { return positions_; }  // of clothes
    bool ShowsBasic(const std::string& name) const { return !hiddenBasics_.contains(name); }
    Notice<unsigned> pointsAdded, pointsTaken;  // position by position

    static std::string FindPositionName(const std::string& item);  // to which it is dragged
    static bool IsDroppedOn(const Rect& copy, const Rect& target);

private:
    void TakeOff(Position& position);
    void BasicDressUpdate(const Position& position, bool turnOn);

    std::vector<Position> positions_;
    std::set<std::string> hiddenBasics_;
};

}  // namespace game::dress_up_studio
