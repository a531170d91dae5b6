#pragma once

#include <algorithm>
#include <array>
#include <map>
#include <span>

#include "framework/Common.h"

namespace game::fishing {

enum class FishType { STANDARDFISH, STANDARDGROUNDFISH, BADFISH, BADGROUNDFISH, GARBAGE, STAR };
enum class ScoreType { COINS, POINTS };

/// What a catch is worth.
struct HuntScore {
    int Points = 0;  // may be negative
    ScoreType Type = ScoreType::POINTS;
    bool operator==(const HuntScore&) const = default;
};

/// The kinds that a fish is drawn from. A kind is the id of its figure.
class Kinds {
public:
    constexpr Kinds(std::initializer_list<int> kinds = {}) : count_(kinds.size()) {
        std::ranges::copy(kinds, kinds_.begin());
    }
    constexpr std::span<const int> all() const { return {kinds_.data(), count_}; }
    constexpr bool has(int kind) const { return std::ranges::count(all(), kind) > 0; }

private:
    std::array<int, 8> kinds_{};
    std::size_t count_;
};

inline constexpr Kinds TREASURES = {18, 19, 20, 21, 22, 23, 24, 25};
inline constexpr Kinds STAR_FISH = {26, 27, 28};
inline constexpr int JELLYFISH = 13;

struct Shoal {
    int count = 0;
    Kinds kinds = {};
};

struct Goal {
    int fish = 0;      // its kind
    int goal = 0;      // catches needed
    int count = 0;     // how many are in the water
    bool isG = false;  // on the floor
};

/// A level is won by its `points` or, when it has goals, by meeting them all.
struct LevelSettings {
    int points = 0;
    int timer = 0;                        // seconds
    Shoal standardfishes = {}, gsf = {};  // swimming, and on the floor
    Shoal bf = {}, gbf = {};              // the same of the bad ones
    Shoal g = {};                         // what else drifts by
    std::array<Goal, 2> goalSlots = {};

    std::span<const Goal> goals() const;
};

namespace FisherSettings {

inline constexpr int LAST_LEVEL = 15;

const LevelSettings& GetSettingeByLevel(int level);  // beyond the table: a default one

using Rewards = std::map<int, HuntScore>;  // by kind
Rewards ReadFishesPoints(const Xml& figures);

}  // namespace FisherSettings

}  // namespace game::fishing
