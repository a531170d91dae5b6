#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

/// Where a layout or a group of clips finds the sheets that it names; a scene is one.
class AtlasSource {
public:
    virtual ~AtlasSource() = default;
    virtual AtlasPtr Atlas(const std::string& atlasId) = 0;
};

}  // namespace game
