/*
 * Builds garment names and takes them apart, so that a garment can change its state while keeping
 * its set and number. The other functions rest on SetPrefix, except Renamed, which goes by the
 * underscores alone.
 */
#include "activities/laundry/Garments.h"

namespace game::laundry {

namespace {

constexpr int WHITE_NUMBERS[] = {1, 2, 3, 4, 5, 6, 7, 8};
// There is no 15, so these numbers must not be replaced by a plain count.
constexpr int COLOR_NUMBERS[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 18};

std::string GarmentName(Kind kind, std::string_view state, int number) {
    return SetPrefix(kind) + std::string(state) + "_" + std::to_string(number);
}

}  // namespace

std::string KindName(Kind kind) { return kind == Kind::white ? "white" : "color"; }

std::string SetPrefix(Kind kind) { return kind == Kind::white ? "cl_" : "clo_"; }

bool IsGarment(std::string_view name) {
    // The underscore matters: "clothes_hanger" begins with neither "cl_" nor "clo_".
    return name.starts_with(SetPrefix(Kind::white)) || name.starts_with(SetPrefix(Kind::color));
}

std::string Renamed(const std::string& garment, std::string_view state) {
    // Keeps the text through the first underscore and from the last one on: "clo_dirty_12" with
    // "closet" gives "clo_" + "closet" + "_12". A name without an underscore makes substr throw.
    return garment.substr(0, garment.find('_') + 1) + std::string(state) + garment.substr(garment.rfind('_'));
}

std::vector<std::string> AllGarments(std::string_view state) {
    std::vector<std::string> names;
    for (const int number : WHITE_NUMBERS) names.push_back(GarmentName(Kind::white, state, number));
    for (const int number : COLOR_NUMBERS) names.push_back(GarmentName(Kind::color, state, number));
    return names;
}

}  // namespace game::laundry
