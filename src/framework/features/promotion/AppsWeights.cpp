#include "framework/features/promotion/AppsWeights.h"

#include <algorithm>

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/features/promotion/AppsTable.h"

namespace game {

namespace {

using Apps = std::vector<catalogue::Number>;

const Apps BASE = {"FOX_MEMORY",     "DINO_JIGSAW", "CRAYON_COLORING",
                   "PARTY_DRESSING", "ABACUS_MATH", "DUCK_TODDLER"};
const Apps HIGH = {"PANDA_MEMORY",      "TURTLE_SLIDE",    "UNICORN_JIGSAW", "RAINBOW_COLORING",
                   "PRINCESS_DRESSING", "TEDDY_PRESCHOOL", "CLOCK_MATH",     "PLANET_LEARNING",
                   "RABBIT_TODDLER",    "BAKERY_GAME"};
const Apps VERY_HIGH_ON_IOS = {"PANDA_MEMORY", "UNICORN_JIGSAW", "PLANET_LEARNING", "BOWLING_GAME"};
const Apps VERY_HIGH_ELSEWHERE = {"OWL_MEMORY",       "GIRAFFE_SLIDE",  "UNICORN_JIGSAW",   "TRAIN_JIGSAW",
                                  "MERMAID_COLORING", "FAIRY_DRESSING", "TEDDY_PRESCHOOL",  "PIZZA_MATH",
                                  "PIANO_LEARNING",   "BEE_TODDLER",    "FIREFIGHTER_GAME", "ROBOT_GAME"};
const Apps VERY_LOW = {"SNOWMAN_SLIDE", "LULLABY_GAME"};
const Apps LOW = {"WINTER_DRESSING"};

/// Whoever plays one of the members may like the related apps.
struct Family {
    Apps members, related;
};
const Family FAMILIES[] = {
    {{"FOX_MEMORY", "OWL_MEMORY", "PANDA_MEMORY", "LION_MEMORY"},
     {"OWL_MEMORY", "LION_MEMORY", "FROG_MEMORY"}},
    {{"TURTLE_SLIDE", "GIRAFFE_SLIDE", "ZEBRA_SLIDE"}, {"GIRAFFE_SLIDE", "ZEBRA_SLIDE", "KOALA_SLIDE"}},
    {{"DINO_JIGSAW", "CASTLE_JIGSAW", "DRAGON_JIGSAW"}, {"DINO_JIGSAW", "CASTLE_JIGSAW", "DRAGON_JIGSAW"}},
    {{"CRAYON_COLORING", "CAT_COLORING", "MERMAID_COLORING"}, {"CAT_COLORING", "DOG_COLORING"}},
    {{"PARTY_DRESSING", "FAIRY_DRESSING", "MERMAID_COLORING"}, {"FAIRY_DRESSING", "BALLET_DRESSING"}},
    {{"TEDDY_PRESCHOOL", "APPLE_PRESCHOOL", "BUS_PRESCHOOL"}, {"APPLE_PRESCHOOL", "BUS_PRESCHOOL"}},
    {{"ABACUS_MATH", "DICE_MATH", "BOOKS_LEARNING"}, {"DICE_MATH", "COIN_MATH", "BOOKS_LEARNING"}},
    {{"DUCK_TODDLER", "RABBIT_TODDLER", "PIG_TODDLER"}, {"PIG_TODDLER", "SHEEP_TODDLER"}},
};

template <class List>
bool Has(const List& list, unsigned app) {
    return std::find(list.begin(), list.end(), app) != list.end();
}

std::vector<unsigned> Joined(std::initializer_list<Apps> lists) {
    std::vector<unsigned> joined;
    for (const Apps& list : lists)
        for (const unsigned app : list)
            if (!Has(joined, app)) joined.push_back(app);
    return joined;
}

}  // namespace

std::vector<unsigned> AppPriority::HighPriorityApps(unsigned appId) {
    for (const Family& family : FAMILIES)
        if (Has(family.members, appId)) return Joined({BASE, HIGH, family.related});
    return Joined({BASE, HIGH});
}

std::vector<unsigned> AppPriority::VeryHighPrioApps() {
    return Joined({BASE, AppOperatingSystems::IsIOSDevice() ? VERY_HIGH_ON_IOS : VERY_HIGH_ELSEWHERE});
}

std::vector<unsigned> AppsWeights::VelnorAppsWeights(unsigned appId, unsigned lowPrioCategories) {
    // Each step overrides those before it.
    std::vector<unsigned> weights(catalogue::ROWS.size(), DEFAULT_WEIGHT);
    for (const unsigned app : VERY_LOW) weights[app] = VERY_LOW_WEIGHT;
    for (const unsigned app : LOW) weights[app] = LOW_WEIGHT;
    for (std::size_t app = 0; app < weights.size(); ++app)
        if (catalogue::ROWS[app].categories & lowPrioCategories) weights[app] = LOW_WEIGHT;
    for (const unsigned app : AppPriority::HighPriorityApps(appId)) weights[app] = HIGH_WEIGHT;
    for (const unsigned app : AppPriority::VeryHighPrioApps()) weights[app] = VERY_HEIGHT_WEIGHT;
    return weights;
}

}  // namespace game
