#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/stage/needs/Needed.h"

namespace game::pet_care {

/// Finds a picture in whichever of the game's sheets has it: no name stands in two.
class AssetManger {
public:
    void AddAtlas(const std::string& name, NeededSheet sheet) { sheets_[name] = std::move(sheet); }
    const NeededSheet& Sheet(const std::string& name) const { return sheets_.at(name); }
    AtlasPtr GetAtlas(const std::string& name) const { return Sheet(name).atlas(); }

    TexturePtr FindTexture(const std::string& name) const;  // or none

    // New ones, named after their pictures, at the design scale.
    ImagePtr getImage(const std::string& name) const;  // one that no sheet has is an error
    std::vector<ImagePtr> getImages(const std::string& prefix) const;

private:
    std::map<std::string, NeededSheet> sheets_;
};

}  // namespace game::pet_care
