#include "framework/start/TambuSplash1.h"

namespace game {

namespace {

constexpr const char* FOLDER = "assets/global/splash/";
constexpr const char* ANIMATION_PATH =
    "assets/global/tambu_splash";  // of a picture that replaces the maker's

}  // namespace

TambuSplash1::TambuSplash1(Stage& stage, std::function<void()> onReady) : stage_(stage) {
    const bool wide = stage.stageWidth() > stage.stageHeight();
    scaleX_ = stage.stageWidth() / (wide ? 1280 : 768);
    scaleY_ = stage.stageHeight() / (wide ? 768 : 1280);
    scale_ = std::min(scaleX_, scaleY_);
    Read("dot_blue.png", blueDot_);
    Read("dot_orange.png", orangeDot_);
    Read("loading.png", loading_);
    Read("category.png", category_);
    Loop::current().clock().call(life_, 0.1, std::move(onReady));
}

void TambuSplash1::Read(const char* file, TexturePtr& into) {
    Loop::current().files().picture(life_, Folder::application, std::string(FOLDER) + file,
                                    [&into](const BitmapPtr& picture) {
                                        if (picture) into = Texture::from(picture);
                                    });
}

void TambuSplash1::StartAnimation() {
    Loop& loop = Loop::current();
    const std::string replacement = std::string(ANIMATION_PATH) + "/category.png";
    if (!loop.files().exists(Folder::application, replacement)) {
        loop.clock().call(life_, 0.1, [this] { ShowSecondPage(); });
        return;
    }
    loop.files().picture(life_, Folder::application, replacement, [this](const BitmapPtr& picture) {
        if (picture) category_ = Texture::from(picture);
        ShowSecondPage();
    });
}

void TambuSplash1::ShowSecondPage() {
    if (!category_ || !loading_ || !blueDot_ || !orangeDot_) {  // a slow disk
        Loop::current().clock().call(life_, 0.1, [this] { ShowSecondPage(); });
        return;
    }
    const ImagePtr category =
        AddCentred(category_, (stage_.stageHeight() - category_->height() * scale_) / 3);
    const ImagePtr loading =
        AddCentred(loading_, category->y() + category->height() + category->height() / 4);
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
    row->setPlace(stage_.stageWidth() / 2, top + dots_[0]->height() / 2 + 5 * scaleY_);
    stage_.addChild(row);
    Loop::current().clock().call(life_, 0.5, [this] { StepDot(); });
}

void TambuSplash1::StepDot() {
    dots_[currentDot_]->setTexture(blueDot_);
    if (++currentDot_ == NUM_OF_DOTS) {
        currentDot_ = 0;
        done_ = true;
    }
    dots_[currentDot_]->setTexture(orangeDot_);
    Loop::current().clock().call(life_, 0.5, [this] { StepDot(); });
}

void TambuSplash1::Dispose() {
    life_.end();
    while (stage_.childCount() > 0) stage_.childAt(0)->dispose();
    dots_.clear();
    for (const TexturePtr& texture : {category_, loading_, blueDot_, orangeDot_})
        if (texture) texture->release();
}

}  // namespace game
