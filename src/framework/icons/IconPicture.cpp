/*
 * Puts one picture of an icon on the stage, from a file of its own or else from the scene's atlas.
 * The constructor registers the file with the scene, Show gets the image and Remove takes it off.
 * Moves also go into the stored dimensions, so they hold for the next Show.
 */
#include "framework/icons/IconPicture.h"

#include "framework/utils/DebugLog.h"

namespace game {

IconPicture::IconPicture(const Xml& xml, Scene& scene, const std::string& assetId)
    : scene_(scene), item_(xml) {
    if (!xml.has("file")) return;
    const unsigned file =
        scene.gameInfo().assets().AddAsset(xml.attribute("file"), false, nullptr, true, true, assetId);
    assetIndex_ = scene.AddSceneAsset(SceneAssetInfo(file, &item_.dim), false);
}

ImagePtr IconPicture::Show() {
    // Otherwise a second Show would lose hold of an atlas image that is still on the stage.
    Remove();
    if (isFile()) {
        image_ = scene_.Asset(assetIndex_)->image();
    } else if (const TexturePtr found = texture()) {
        image_ = std::make_shared<Image>(found);
    }
    if (!image_) {
        DebugLog("An icon of " + scene_.name() + " has no picture: " + item_.name);
        return nullptr;
    }
    image_->setPivot(0, 0);
    item_.dim.InitDisplayObjectDims(*image_);
    scene_.gameInfo().gameStage().addChild(image_);
    return image_;
}

void IconPicture::Remove() {
    if (!image_) return;
    // A file's image comes from its asset and is fetched again by the next Show, so it is only
    // detached. An atlas image was made in Show and ends here.
    if (isFile())
        image_->removeFromParent();
    else
        image_->dispose();
    image_ = nullptr;
}

TexturePtr IconPicture::texture() const {
    return isFile() ? scene_.Asset(assetIndex_)->texture() : scene_.AtlasTexture(item_);
}

void IconPicture::MoveX(double x) {
    item_.dim.x = x;
    if (image_) image_->setX(x);
}

void IconPicture::MoveY(double y) {
    item_.dim.y = y;
    if (image_) image_->setY(y);
}

bool IconPicture::isLanguageSpecific() const {
    return isFile() && scene_.Asset(assetIndex_)->isLanguageSpecific();
}

}  // namespace game
