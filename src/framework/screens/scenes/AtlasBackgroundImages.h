#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

class AtlasInfo;

/// A scene's backgrounds that are cut from one of its sheets.
class AtlasBackgroundImages {
public:
    AtlasBackgroundImages(std::shared_ptr<AtlasInfo> atlas, const Xml& xml);

    bool hasBackground() const { return hasBackground_; }  // one that covers the whole stage
    void AddSceneObjects();                                // on top of the stage, made anew
    void Dispose();
    ImagePtr GetBackground(std::string_view name) const;  // none before they are shown

private:
    std::shared_ptr<AtlasInfo> atlas_;
    std::vector<AtlasItemInfo> items_;
    bool hasBackground_ = false;
};

}  // namespace game
