/*
 * Shows two pictures and a row of dots along which a light moves. The page needs two things, the
 * files and StartAnimation(), and either may come last: both lead to ShowSecondPage(), and the
 * later call draws. From then on StepDot() calls itself through the clock until Dispose() ends
 * life_. done_ turns true after the light's first round, or at once when a picture is missing.
 */
#include "framework/app/splash/TambuSplash1.h"

#include "framework/app/splash/TambuMain.h"
#include "framework/base/services/FirebaseWrapper.h"

namespace game {

namespace {

constexpr const char* FOLDER = "assets/global/splash";
constexpr const char* ANIMATION_PATH = "assets/global/tambu_splash";  // of the replacement

}  // namespace

TambuSplash1::TambuSplash1(Stage& stage, std::function<void()> onReady)
    : stage_(stage),
      files_(FOLDER, {"dot_blue.png", "dot_orange.png", "loading.png", "category.png"},
             [this] { ShowSecondPage(); }) {
    // Gaps use the scale of their own axis, pictures the smaller one: a stage of 1536 x 1920 gives
    // 2 across, 1.5 down and 1.5 for pictures.
    const bool wide = stage.stageWidth() > stage.stageHeight();
    scaleX_ = stage.stageWidth() / (wide ? 1280 : 768);
    scaleY_ = stage.stageHeight() / (wide ? 768 : 1280);
    scale_ = std::min(scaleX_, scaleY_);
    Loop::current().clock().call(life_, 0.1, std::move(onReady));
}

void TambuSplash1::StartAnimation() {
    Loop& loop = Loop::current();
    const auto show = [this] {
        isPageDue_ = true;
        ShowSecondPage();
    };
    const std::string replacement = std::string(ANIMATION_PATH) + "/category.png";
    if (!loop.files().exists(Folder::application, replacement)) {
        loop.clock().call(life_, 0.1, show);
        return;
    }
    // A replacement that can't be read still leads to show(), with the picture from files_.
    loop.files().picture(life_, Folder::application, replacement, [this, show](const BitmapPtr& picture) {
        if (picture) replacement_ = Texture::from(picture);
        show();
    });
}

void TambuSplash1::ShowSecondPage() {
    if (!isPageDue_ || !files_.loaded()) return;
    TambuMain::RemoveLogo();  // not earlier: the screen would be bare for a moment
    const TexturePtr maker = replacement_ ? replacement_ : files_.texture("category.png");
    const TexturePtr wait = files_.texture("loading.png");
    blueDot_ = files_.texture("dot_blue.png");
    orangeDot_ = files_.texture("dot_orange.png");
    if (!maker || !wait || !blueDot_ || !orangeDot_) {
        done_ = true;
        return FirebaseWrapper::LogError("TambuSplashError",
                                         "failed to load an image of " + std::string(FOLDER));
    }
    // A third of the free height lies above it: on a stage 1280 high a picture of 380 stands at
    // 300, and the next one at 300 + 380 + 95 = 775.
    const ImagePtr category = AddCentred(maker, (stage_.stageHeight() - maker->height() * scale_) / 3);
    const ImagePtr loading = AddCentred(wait, category->y() + category->height() + category->height() / 4);
    AddDots(loading->y() + loading->height());
}

ImagePtr TambuSplash1::AddCentred(const TexturePtr& texture, double top) {
    const auto image = std::make_shared<Image>(texture);
    image->setScale(scale_);
    image->setPlace((stage_.stageWidth() - image->width()) / 2, top);
    stage_.addChild(image);
    return image;
}

void TambuSplash1::AddDots(double top) {
    const auto row = std::make_shared<Container>();
    for (int i = 0; i < NUM_OF_DOTS; ++i) {
        const auto dot = std::make_shared<Image>(i == 0 ? orangeDot_ : blueDot_);
        dot->setPivot(dot->width() / 2, dot->height() / 2);
        dot->setScale(scale_);
        dot->setX(i * (25 + 22.5) * scaleX_);
        row->addChild(dot);
        dots_.push_back(dot);
    }
    const Point centre = row->ownBounds().centre();
    row->setPivot(centre.x, centre.y);
    // The place is that of the row's centre, so half a dot plus the scaled 5 puts the dots' upper
    // edge just that 5 below top.
    row->setPlace(stage_.stageWidth() / 2, top + dots_[0]->height() / 2 + 5 * scaleY_);
    stage_.addChild(row);
    Loop::current().clock().call(life_, 0.5, [this] { StepDot(); });
}

void TambuSplash1::StepDot() {
    dots_[currentDot_]->setTexture(blueDot_);
    // The first step comes after 0.5 s, so the light is back at dot 0, and done_ set, after 2 s.
    if (++currentDot_ == NUM_OF_DOTS) {
        currentDot_ = 0;
        done_ = true;
    }
    dots_[currentDot_]->setTexture(orangeDot_);
    Loop::current().clock().call(life_, 0.5, [this] { StepDot(); });
}

void TambuSplash1::Dispose() {
    // Before dots_ is emptied, since a later StepDot() would index into nothing.
    life_.end();
    while (stage_.childCount() > 0) stage_.childAt(0)->dispose();
    dots_.clear();
    if (replacement_) replacement_->release();
    files_.Unload();
}

}  // namespace game
