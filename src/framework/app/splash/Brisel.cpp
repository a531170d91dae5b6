/*
 * Plays a chain of steps: Play() slides four squares in from outside the stage, Whirl() gathers
 * them in one container and spins it, TurnIntoTree() flips it into the tree, and Present() fades
 * in the last picture and calls Done(). Each step starts the next by a tween's end or a clock call
 * in life().
 */
#include "framework/app/splash/Brisel.h"

#include <numbers>

#include "framework/stage/display/Display.h"

namespace game {

Brisel::Brisel(Stage& stage, std::function<void()> onReady)
    : BrandSplash(stage, std::move(onReady), "brisel", {"tree.png", "presents.png", "ding.mp3"},
                  "BriselError"),
      side_(0.15 * stage.stageWidth()) {}

bool Brisel::Prepare() {
    if (!files().texture("tree.png") || !files().texture("presents.png")) return false;
    const double width = stage().stageWidth(), height = stage().stageHeight();
    red_ = AddSquare(0xf53862, width / 2, -side_);
    cyan_ = AddSquare(0x13cccc, width / 2 - side_, height + side_);
    yellow_ = AddSquare(0xffda1f, -side_, 0.25 * height);
    brown_ = AddSquare(0x936644, width + side_, 0.25 * height + side_);
    return true;
}

DisplayPtr Brisel::AddSquare(unsigned colour, double x, double y) {
    const auto square = std::make_shared<Quad>(side_, side_, colour);
    square->setPlace(x, y);
    stage().addChild(square);
    return square;
}

void Brisel::Play() {
    const double middle = stage().stageWidth() / 2, top = 0.25 * stage().stageHeight();
    Clock& clock = Loop::current().clock();
    // The 5 leaves a gap between neighbours: on a stage 1000 wide side_ is 150, yellow ends up
    // from 345 to 495, and red begins at 500.
    clock.tween(life(), *red_, 1).y(top - 5);
    clock.tween(life(), *cyan_, 1).y(top + side_ + 5);
    clock.tween(life(), *yellow_, 1).x(middle - side_ - 5);
    // All four tweens take 1 s, so the last one can speak for the others.
    clock.tween(life(), *brown_, 1).x(middle + 5).then([this] { Whirl(); });
}

void Brisel::Whirl() {
    block_ = std::make_shared<Container>();
    stage().addChild(block_);
    for (const DisplayPtr& square : {yellow_, red_, cyan_, brown_}) block_->addChild(square);
    Utils::AlignPivots(*block_);
    // The block is still at scale 1, so the quotient brings it to 0.65 of the stage's width: 650 /
    // 310, about 2.1, on a stage 1000 wide.
    Loop::current()
        .clock()
        .tween(life(), *block_, 3, easeInOut)
        .scale(0.65 * stage().stageWidth() / block_->width())
        .rotation(20 * std::numbers::pi)
        .then([this] { TurnIntoTree(); });
}

void Brisel::TurnIntoTree() {
    block_->setRotation(0);  // ten whole turns
    Utils::AlignPivots(*block_, "left", "top");
    tree_ = std::make_shared<Image>(files().texture("tree.png"));
    // As wide as the block, so the flip changes the picture and not the width.
    tree_->setScale(block_->width() / tree_->width());
    Clock& clock = Loop::current().clock();
    clock.call(life(), 1, [this] {
        transition_.AnimateFlip(life(), block_, tree_, [this] { files().Play("ding.mp3"); });
    });
    clock.call(life(), 2, [this] { Present(); });
}

void Brisel::Present() {
    const auto presents = std::make_shared<Image>(files().texture("presents.png"));
    presents->setScale(0.3 * stage().stageWidth() / presents->width());
    presents->setPlace((stage().stageWidth() - presents->width()) / 2,
                       (tree_->bounds().bottom() + stage().stageHeight()) / 2);
    presents->setAlpha(0);
    stage().addChild(presents);
    Loop::current().clock().tween(life(), *presents, 1).alpha(1).then([this] { Done(); });
}

}  // namespace game
