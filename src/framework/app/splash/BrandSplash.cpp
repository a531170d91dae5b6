/*
 * Carries a splash from loading to removal: when the files have ended, Loaded() lets the subclass
 * prepare its pictures and then calls onReady_, after which StartAnimation() plays the rest once.
 * The flags prepared_, started_ and done_ hold what has been reached.
 */
#include "framework/app/splash/BrandSplash.h"

#include "framework/app/splash/TambuMain.h"
#include "framework/base/services/FirebaseWrapper.h"

namespace game {

BrandSplash::BrandSplash(Stage& stage, std::function<void()> onReady, const std::string& folder,
                         const std::vector<std::string>& files, std::string errorId)
    : stage_(stage),
      onReady_(std::move(onReady)),
      files_("assets/global/" + folder, files, [this] { Loaded(); }),
      errorId_(std::move(errorId)) {}

void BrandSplash::Loaded() {
    // A throw skips the assignment, so prepared_ stays false, as with missing pictures.
    runGuarded([this] { prepared_ = Prepare(); });
    // Set before onReady_, which may ask IsAnimationDone() at once.
    done_ = !prepared_;
    onReady_();
    if (!prepared_) FirebaseWrapper::LogError(errorId_, "failed to load xml or image");
}

void BrandSplash::StartAnimation() {
    TambuMain::RemoveLogo();
    // A call before Loaded() isn't remembered, so StartAnimation() has to follow onReady_.
    if (prepared_ && !std::exchange(started_, true)) Play();
}

void BrandSplash::Dispose() {
    life_.end();
    while (stage_.childCount() > 0) stage_.childAt(0)->dispose();
    files_.Unload();
}

AssetDimensions BrandSplash::PlaceOn(Point reference, Point size, Point referenceSize) const {
    const double width = stage_.stageWidth(), height = stage_.stageHeight();
    const double scaleX = width / reference.x, scaleY = height / reference.y;
    AssetDimensions ground, place;
    ground.InitWithScale(0, 0, referenceSize.x, referenceSize.y, scaleX, scaleY);
    place.InitWithScale(0, 0, size.x, size.y, scaleX, scaleY);
    if (height > width) {
        place.x += ground.x + (ground.width - place.width) / 2;
        place.y += ground.y + (ground.height - place.height) / 2;
    } else {
        place.x = (width - place.width) / 2;
        // A little below the middle: with 200 to spare, 110 lie above and 90 below.
        place.y = (height - place.height) * 0.55;
    }
    return place;
}

}  // namespace game
