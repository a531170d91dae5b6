#include "framework/start/VelnorTiger.h"

#include "framework/services/FirebaseWrapper.h"
#include "framework/start/TambuMain.h"
#include "framework/utils/Utils.h"

namespace game {

namespace {

constexpr int LETTERS = 7;
constexpr double FRAME = 1.0 / 12;

}  // namespace

AssetDimensions PlaceOnSplash(const Stage& stage, Point reference, Point size, Point referenceSize) {
    const double width = stage.stageWidth(), height = stage.stageHeight();
    const double scaleX = width / reference.x, scaleY = height / reference.y;
    AssetDimensions ground, place;
    ground.InitWithScale(0, 0, referenceSize.x, referenceSize.y, scaleX, scaleY);
    place.InitWithScale(0, 0, size.x, size.y, scaleX, scaleY);
    if (height > width) {
        place.x += ground.x + (ground.width - place.width) / 2;
        place.y += ground.y + (ground.height - place.height) / 2;
    } else {
        place.x = (width - place.width) / 2;
        place.y = (height - place.height) * 0.55;
    }
    return place;
}

VelnorTiger::VelnorTiger(Stage& stage, std::function<void()> onReady)
    : stage_(stage),
      onReady_(std::move(onReady)),
      files_("assets/global/velnor_tiger", {"velnor.png", "velnor.xml", "ding.mp3", "music_box.mp3"},
             [this] { Prepare(); }) {}

void VelnorTiger::Prepare() {
    atlas_ = files_.MakeAtlas("velnor");
    if (!atlas_) {
        done_ = true;
        onReady_();
        return FirebaseWrapper::LogError("VelnorTigerError", "failed to load xml or image");
    }
    const TexturePtr ground = atlas_->texture("bg");
    const Point reference{ground->width(), ground->height()};
    for (const auto& [image, name] : {std::pair{&openEyes_, "open_eyes"}, {&closedEyes_, "close_eyes"}}) {
        *image = std::make_shared<Image>(atlas_->texture(name));
        PlaceOnSplash(stage_, reference, {(*image)->width(), (*image)->height()}, reference)
            .InitDisplayObjectDims(**image);
        stage_.addChild(*image);
    }
    closedEyes_->setVisible(false);
    onReady_();
}

ImagePtr VelnorTiger::Add(const std::string& name, double scale) {
    const auto image = std::make_shared<Image>(atlas_->texture(name));
    image->setScale(scale);
    stage_.addChild(image);
    return image;
}

void VelnorTiger::StartAnimation() {
    TambuMain::RemoveLogo();
    if (!atlas_ || std::exchange(started_, true)) return;
    const ImagePtr first = Add("velnor_1", 1);
    letterScale_ = (stage_.stageWidth() - openEyes_->x()) / 6 / first->width();
    first->setScale(letterScale_);
    first->setPlace(stage_.stageWidth() + first->width(), (openEyes_->y() - first->height()) / 2);
    letters_.push_back(first);
    files_.Play("music_box.mp3");

    Clock& clock = Loop::current().clock();
    clock.tween(life_, *first, 3).x(0.5 * (stage_.stageWidth() - 603 * letterScale_));
    clock.tween(life_, *first, 0.5, easeOut)
        .y(first->y() - first->height() / 2)
        .repeat(6)
        .reverse()
        .then([this] { NextLetter(); });
}

void VelnorTiger::NextLetter() {
    const std::string name = "velnor_" + std::to_string(letters_.size() + 1);
    const ImagePtr before = letters_.back();
    const ImagePtr letter = Add(name, letterScale_);
    letters_.push_back(letter);
    letter->setAlpha(0);
    Tween coming = Loop::current().clock().tween(life_, *letter, 0.5).alpha(1);
    if (letters_.size() == LETTERS) {
        letter->setScale(2 * letters_.front()->width() / letter->ownBounds().width);
        letter->setPlace(before->x() - before->width(), before->y() + before->height());
        return Present();
    }
    const double overlap = letters_.size() == 2 ? before->width() / 10 : 0;
    letter->setPlace(stage_.stageWidth(), before->y());
    coming.x(before->x() + before->width() - overlap).then([this] { NextLetter(); });
}

void VelnorTiger::Present() {
    const double scale = openEyes_->scale();
    const ImagePtr presents = Add("presents", 0);
    const double left = (stage_.stageWidth() - presents->ownBounds().width * scale) / 2;
    presents->setPlace(stage_.stageWidth() / 2, (stage_.stageHeight() + closedEyes_->y()) / 2);
    Loop::current().clock().tween(life_, *presents, 0.5).scale(scale).x(left).then([this] { Blink(); });
}

void VelnorTiger::Blink() {
    const auto close = [this](bool closed) {
        openEyes_->setVisible(!closed);
        closedEyes_->setVisible(closed);
    };
    Clock& clock = Loop::current().clock();
    clock.call(life_, 5 * FRAME, [this] { files_.Play("ding.mp3"); });
    clock.call(life_, 7 * FRAME, [close] { close(true); });
    clock.call(life_, 13 * FRAME, [close] { close(false); });
    clock.call(life_, 18 * FRAME, [this] { done_ = true; });
}

void VelnorTiger::Dispose() {
    life_.end();
    while (stage_.childCount() > 0) stage_.childAt(0)->dispose();
    letters_.clear();
    files_.Unload();
}

}  // namespace game
