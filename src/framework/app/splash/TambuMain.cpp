/*
 * Loads a logo, shows it over the stage and lets the static RemoveLogo() take it away again, by
 * way of the two variables below, as it has no instance.
 */
#include "framework/app/splash/TambuMain.h"

namespace game {

namespace {

std::weak_ptr<Image> logo;
Scope* logoLoading = nullptr;

}  // namespace

TambuMain::TambuMain(std::string logoFile) {
    logoLoading = &loading_;
    Loop::current().files().picture(loading_, Folder::application, logoFile, [this](BitmapPtr picture) {
        if (picture) Texture::load(loading_, std::move(picture), ShowLogo);
    });
}

TambuMain::~TambuMain() {
    RemoveLogo();
    logoLoading = nullptr;
}

void TambuMain::ShowLogo(const TexturePtr& texture) {
    Stage& stage = Loop::current().stage();
    const double width = stage.stageWidth(), height = stage.stageHeight();
    const auto image = std::make_shared<Image>(texture);
    // Fits a design of 768 x 1280, or the same turned: 1536 x 2048 gives the smaller of 1.6 and 2.
    image->setScale(width > height ? std::min(height / 768, width / 1280)
                                   : std::min(height / 1280, width / 768));
    image->setPlace((width - image->width()) / 2, (height - image->height()) / 2);
    image->name = "logo";
    stage.over().addChild(image);
    logo = image;
}

void TambuMain::RemoveLogo() {
    // Ended first, or a logo still loading would turn up after its removal.
    if (logoLoading) logoLoading->end();
    const ImagePtr shown = logo.lock();
    if (!shown) return;
    shown->texture()->release();
    shown->dispose();
    logo.reset();
}

}  // namespace game
