#include "framework/start/Brisel.h"

#include <numbers>

#include "engine/effects/PictureChange.h"
#include "framework/services/FirebaseWrapper.h"
#include "framework/start/TambuMain.h"
#include "framework/utils/Utils.h"

namespace game {

Brisel::Brisel(Stage& stage, std::function<void()> onReady)
    : stage_(stage),
      onReady_(std::move(onReady)),
      files_("assets/global/brisel", {"tree.png", "presents.png", "ding.mp3"}, [this] { Prepare(); }),
      side_(0.15 * stage.stageWidth()) {}

void Brisel::Prepare() {
    if (!files_.texture("tree.png") || !files_.texture("presents.png")) {
        done_ = true;
        onReady_();
        return FirebaseWrapper::LogError("BriselError", "failed to load xml or image");
    }
    const double width = stage_.stageWidth(), height = stage_.stageHeight();
    red_ = AddSquare(0xf53862, width / 2, -side_);
    cyan_ = AddSquare(0x13cccc, width / 2 - side_, height + side_);
    yellow_ = AddSquare(0xffda1f, -side_, 0.25 * height);
    brown_ = AddSquare(0x936644, width + side_, 0.25 * height + side_);
    onReady_();
}

DisplayPtr Brisel::AddSquare(unsigned colour, double x, double y) {
    const auto square = std::make_shared<Quad>(side_, side_, colour);
    square->setPlace(x, y);
    stage_.addChild(square);
    return square;
}

void Brisel::StartAnimation() {
    TambuMain::RemoveLogo();
    if (!red_ || block_) return;
    const double middle = stage_.stageWidth() / 2, top = 0.25 * stage_.stageHeight();
    Clock& clock = Loop::current().clock();
    clock.tween(life_, *red_, 1).y(top - 5);
    clock.tween(life_, *cyan_, 1).y(top + side_ + 5);
    clock.tween(life_, *yellow_, 1).x(middle - side_ - 5);
    clock.tween(life_, *brown_, 1).x(middle + 5).then([this] { Whirl(); });
}

void Brisel::Whirl() {
    block_ = std::make_shared<Container>();
    stage_.addChild(block_);
    for (const DisplayPtr& square : {yellow_, red_, cyan_, brown_}) block_->addChild(square);
    Utils::AlignPivots(*block_);
    Loop::current()
        .clock()
        .tween(life_, *block_, 3, easeInOut)
        .scale(0.65 * stage_.stageWidth() / block_->width())
        .rotation(20 * std::numbers::pi)
        .then([this] { TurnIntoTree(); });
}

void Brisel::TurnIntoTree() {
    block_->setRotation(0);  // ten whole turns
    Utils::AlignPivots(*block_, "left", "top");
    tree_ = std::make_shared<Image>(files_.texture("tree.png"));
    tree_->setScale(block_->width() / tree_->width());
    tree_->setPlace(block_->bounds().x, block_->bounds().y);
    Clock& clock = Loop::current().clock();
    clock.call(life_, 1, [this] {
        const auto sign = std::make_shared<Container>();
        stage_.addChild(sign);
        sign->addChild(block_);
        changePictures(life_, sign, block_, tree_, ChangeKind::flip, Side::left, 0.5,
                       [this] { files_.Play("ding.mp3"); });
    });
    clock.call(life_, 2, [this] { Present(); });
}

void Brisel::Present() {
    const auto presents = std::make_shared<Image>(files_.texture("presents.png"));
    presents->setScale(0.3 * stage_.stageWidth() / presents->width());
    presents->setPlace((stage_.stageWidth() - presents->width()) / 2,
                       (tree_->bounds().bottom() + stage_.stageHeight()) / 2);
    presents->setAlpha(0);
    stage_.addChild(presents);
    Loop::current().clock().tween(life_, *presents, 1).alpha(1).then([this] { done_ = true; });
}

void Brisel::Dispose() {
    life_.end();
    while (stage_.childCount() > 0) stage_.childAt(0)->dispose();
    files_.Unload();
}

}  // namespace game
