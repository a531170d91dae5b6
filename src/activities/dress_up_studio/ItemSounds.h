#pragma once

#include <string>
#include <vector>

#include "framework/base/sound/HeldSound.h"
#include "framework/stage/needs/Needs.h"

namespace game::dress_up_studio {

/// What is heard as an item is put on: any sound of a shared group (`group_id`), or else one of the hub's
/// (`gameutils_sounds`), which is let finish before the next. Without the element, nothing.
class ItemSounds {
public:
    ItemSounds(Needs& needs, const Xml& group);

    void Play();
    void Stop();

private:
    SoundsGroupInterface* shared_ = nullptr;
    std::vector<std::string> hubNames_;
    HeldSound sound_;
    bool isInProgress_ = false;
    Scope playing_{nullptr};
};

}  // namespace game::dress_up_studio
