#pragma once

#include <string>

#include "framework/screens/scenes/Scene.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

/// The picture of an icon: a `file` of its own, which loads with the scene, or the texture `name` of one of
/// the scene's sheets. It stands at the element's rectangle.
class IconPicture {
public:
    IconPicture(const Xml& xml, Scene& scene, const std::string& assetId);

    ImagePtr Show();  // on top of the stage; none when it is missing
    void Remove();    // off the stage
    /// None while it is not shown. A change of language may give a file another one.
    ImagePtr image() const;
    TexturePtr texture() const;

    const AssetDimensions& dim() const { return item_.dim; }
    void MoveX(double x);
    void MoveY(double y);
    bool isLanguageSpecific() const;

private:
    bool isFile() const { return assetIndex_ != NONE; }
    void Moved();

    Scene& scene_;
    AtlasItemInfo item_;
    unsigned assetIndex_ = NONE;  // in the scene's list
    bool isShown_ = false;
    ImagePtr cut_;  // from the sheet
};

}  // namespace game
