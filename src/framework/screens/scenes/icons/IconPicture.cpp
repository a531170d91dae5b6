/*
 * Shows an icon's picture from one of two sources: a file, registered as an asset of the scene at
 * construction, or a cut from a sheet, made anew at each Show. assetIndex_ tells which, and the
 * other methods branch on it.
 */
#include "framework/screens/scenes/icons/IconPicture.h"

#include "framework/base/utils/DebugLog.h"
#include "framework/base/utils/Required.h"

namespace game {

IconPicture::IconPicture(const Xml& xml, Scene& scene, const std::string& assetId)
    : scene_(scene), item_(xml) {
    if (!xml.has("file")) {
        if (item_.name.empty()) DebugLog(Named(xml) + " has neither a file nor a name");
        return;
    }
    const unsigned file =
        scene.gameInfo().assets().AddAsset(RequiredText(xml, "file"), false, nullptr, true, true, assetId);
    // From here on isFile() is true; without a file the index stays NONE.
    assetIndex_ = scene.AddSceneAsset(SceneAssetInfo(file, &item_.dim), false);
    scene.AssetInfo(assetIndex_).isEssential = xml.name() == "back_button";  // on iOS the only way out
}

ImagePtr IconPicture::Show() {
    Remove();
    // Set before image() is asked, which returns null while this is false.
    isShown_ = true;
    if (const TexturePtr found = isFile() ? nullptr : texture()) cut_ = std::make_shared<Image>(found);
    const ImagePtr shown = image();
    if (!shown) return nullptr;
    shown->setPivot(0, 0);
    dim().InitDisplayObjectDims(*shown);
    scene_.gameInfo().gameStage().addChild(shown);
    return shown;
}

void IconPicture::Remove() {
    // Has to come before isShown_ is cleared, or image() would return null and the picture would
    // stay on the stage.
    if (const ImagePtr shown = image()) shown->removeFromParent();
    // Only the cut is disposed of; a file's image is the scene's and serves the next Show.
    if (cut_) cut_->dispose();
    cut_ = nullptr;
    isShown_ = false;
}

ImagePtr IconPicture::image() const {
    if (!isShown_) return nullptr;
    return isFile() ? scene_.Asset(assetIndex_)->image() : cut_;
}

TexturePtr IconPicture::texture() const {
    return isFile() ? scene_.Asset(assetIndex_)->texture() : scene_.AtlasTexture(item_);
}

void IconPicture::MoveX(double x) {
    item_.dim.x = x;
    Moved();
}

void IconPicture::MoveY(double y) {
    item_.dim.y = y;
    Moved();
}

void IconPicture::Moved() {
    // By its own list the scene places what comes in another language.
    if (isFile()) scene_.AssetInfo(assetIndex_).dimensions->InitFromObject(dim());
    // While nothing is shown only the stored place changes, and the next Show uses it.
    if (const ImagePtr shown = image()) shown->setPlace(dim().x, dim().y);
}

bool IconPicture::isLanguageSpecific() const {
    return isFile() && scene_.Asset(assetIndex_)->isLanguageSpecific();
}

}  // namespace game
