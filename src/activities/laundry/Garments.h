#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A garment is known by its name: its set, its state and its number, as in "clo_dirty_12".
namespace game::laundry {

enum class Kind { white, color };

std::string KindName(Kind kind);   // begins the names of its basket, its bottle and its liquid
std::string SetPrefix(Kind kind);  // begins the names of its garments
bool IsGarment(std::string_view name);

/// The same garment in another state: "dirty", "clean", "ironed" or "closet".
std::string Renamed(const std::string& garment, std::string_view state);
std::vector<std::string> AllGarments(std::string_view state);

/// What the child has chosen to wash, on its way through the house.
struct Wash {
    Kind kind = Kind::white;
    std::vector<std::string> garments;
};

}  // namespace game::laundry
