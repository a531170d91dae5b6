#pragma once

#include <map>
#include <string>
#include <vector>

#include "activities/dress_up_studio/ItemSounds.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game::dress_up_studio {

/// What the dressing page takes from the studio's element and files. It serves every visit.
struct Kit {
    Kit(Needs& needs, const Xml& xml);

    struct Category {
        std::string prefix;
        std::vector<std::string> subtypes;
        NeededSheet sheet;

        std::vector<std::string> Items() const;  // in the order of its strip
    };

    const std::string folder;
    const NeededSheet buttons, firstPage;
    std::map<std::string, Category> categories;  // by the names of their buttons
    Dialog selector;
    AssetsPositionerInfo body;
    ItemsCostManager costs;
    ParticleAnimator& sparkles;
    const NeededSound sparkleSound;
    ItemSounds itemSounds;
};

}  // namespace game::dress_up_studio
