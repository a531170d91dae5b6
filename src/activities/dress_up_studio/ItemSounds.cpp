#include "activities/dress_up_studio/ItemSounds.h"

#include "engine/data/Text.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Required.h"
#include "framework/features/hub/GameUtils.h"

namespace game::dress_up_studio {

ItemSounds::ItemSounds(Needs& needs, const Xml& group) {
    if (group.has("group_id"))
        shared_ = &needs.SharedSounds(group.attribute("group_id"));
    else if (group.has("gameutils_sounds"))
        hubNames_ = listFrom(group.attribute("gameutils_sounds"));
    else if (group)
        throw Error("unexpected error!!! " + Named(group) + " lacks group_id");
}

void ItemSounds::Play() {
    if (shared_) {
        sound_ = shared_->PlayRandomSound();
    } else if (!hubNames_.empty() && !isInProgress_) {
        isInProgress_ = true;
        sound_ =
            GameUtils::instance()->PlayRandomSound(playing_, hubNames_, [this] { isInProgress_ = false; });
    }
}

void ItemSounds::Stop() {
    playing_.end();
    isInProgress_ = false;
    sound_ = {};
}

}  // namespace game::dress_up_studio
