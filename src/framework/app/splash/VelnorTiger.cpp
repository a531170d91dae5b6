/*
 * Plays over a picture that Prepare() has already put on the stage: letters come in one by one,
 * the last picture grows, the eyes blink, and Done() follows. A step starts the next when its
 * tween ends, except for the last letter, which starts Present() at once. letters_ also keeps the
 * count: its size names the next picture and its last entry gives the place.
 */
#include "framework/app/splash/VelnorTiger.h"

#include "framework/base/utils/Required.h"

namespace game {

namespace {

constexpr int LETTERS = 7;
constexpr double FRAME = 1.0 / 12;

}  // namespace

VelnorTiger::VelnorTiger(Stage& stage, std::function<void()> onReady)
    : BrandSplash(stage, std::move(onReady), "velnor_tiger",
                  {"velnor.png", "velnor.xml", "ding.mp3", "music_box.mp3"}, "VelnorTigerError") {}

bool VelnorTiger::Prepare() {
    atlas_ = files().MakeAtlas("velnor");
    if (!atlas_) return false;
    for (const char* name : {"bg", "open_eyes", "close_eyes", "presents"})
        RequiredPicture(*atlas_, name, "velnor.xml");
    RequiredPictures(*atlas_, "velnor_", "velnor.xml", LETTERS);
    const TexturePtr ground = atlas_->texture("bg");
    const Point reference{ground->width(), ground->height()};
    for (const auto& [image, name] : {std::pair{&openEyes_, "open_eyes"}, {&closedEyes_, "close_eyes"}}) {
        *image = std::make_shared<Image>(atlas_->texture(name));
        // Both are placed by the same reference, so Blink() only has to change which one is
        // visible.
        PlaceOn(reference, {(*image)->width(), (*image)->height()}, reference).InitDisplayObjectDims(**image);
        stage().addChild(*image);
    }
    closedEyes_->setVisible(false);
    return true;
}

ImagePtr VelnorTiger::Add(const std::string& name, double scale) {
    const auto image = std::make_shared<Image>(atlas_->texture(name));
    image->setScale(scale);
    stage().addChild(image);
    return image;
}

void VelnorTiger::Play() {
    const ImagePtr first = Add("velnor_1", 1);
    // Measured at scale 1; six letters span the way from the eyes' left edge to the stage's right:
    // 900 / 6 / 300 gives 0.5.
    letterScale_ = (stage().stageWidth() - openEyes_->x()) / 6 / first->width();
    first->setScale(letterScale_);
    first->setPlace(stage().stageWidth() + first->width(), (openEyes_->y() - first->height()) / 2);
    letters_.push_back(first);
    files().Play("music_box.mp3");

    Clock& clock = Loop::current().clock();
    clock.tween(life(), *first, 3).x(0.5 * (stage().stageWidth() - 603 * letterScale_));
    clock.tween(life(), *first, 0.5, easeOut)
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
    Tween coming = Loop::current().clock().tween(life(), *letter, 0.5).alpha(1);
    if (letters_.size() == LETTERS) {
        // letterScale_ is already on it, so its own bounds are used to make it twice as wide as
        // the first letter.
        letter->setScale(2 * letters_.front()->width() / letter->ownBounds().width);
        letter->setPlace(before->x() - before->width(), before->y() + before->height());
        return Present();
    }
    // Only the second letter overlaps: after one at 300, 150 wide, it stops at 435 and not 450.
    const double overlap = letters_.size() == 2 ? before->width() / 10 : 0;
    letter->setPlace(stage().stageWidth(), before->y());
    coming.x(before->x() + before->width() - overlap).then([this] { NextLetter(); });
}

void VelnorTiger::Present() {
    const double scale = openEyes_->scale();
    const ImagePtr presents = Add("presents", 0);
    // On a stage of 1000 a picture that ends 400 wide goes from x 500 to 300: moving left as it
    // widens keeps it centred.
    const double left = (stage().stageWidth() - presents->ownBounds().width * scale) / 2;
    presents->setPlace(stage().stageWidth() / 2, (stage().stageHeight() + closedEyes_->y()) / 2);
    Loop::current().clock().tween(life(), *presents, 0.5).scale(scale).x(left).then([this] { Blink(); });
}

void VelnorTiger::Blink() {
    const auto close = [this](bool closed) {
        openEyes_->setVisible(!closed);
        closedEyes_->setVisible(closed);
    };
    Clock& clock = Loop::current().clock();
    // All counted from now: the eyes are shut for six frames, half a second, and the end comes
    // after 1.5 s.
    clock.call(life(), 5 * FRAME, [this] { files().Play("ding.mp3"); });
    clock.call(life(), 7 * FRAME, [close] { close(true); });
    clock.call(life(), 13 * FRAME, [close] { close(false); });
    clock.call(life(), 18 * FRAME, [this] { Done(); });
}

}  // namespace game
