#include "activities/whack_minute/ScoreBanner.h"

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game::whack_minute {

namespace {

constexpr double LABEL_WIDTH = 0.8;  // of the room beside the bar
constexpr double DIGIT_SCALE = 0.5;  // of the label's
constexpr double BLINK_SECONDS = 0.25;
constexpr int BLINK_HALVES = 8;

}  // namespace

ScoreBanner::ScoreBanner(NeededSheet sheet, int bestScore) : sheet_(std::move(sheet)) {
    touchable = false;
    const ImagePtr banner = AddImage("score_banner", StageWidth() / sheet_.texture("score_banner")->width());
    const ImagePtr timeBack = AddImage("per_bg", banner->scale());
    time_ = AddImage("per_line", banner->scale());
    CentreOn(*timeBack, banner->bounds().centre());
    CentreOn(*time_, banner->bounds().centre());
    time_->setMask(std::make_shared<Quad>(time_->ownBounds().width, time_->ownBounds().height));

    const Rect bar = timeBack->bounds();
    const double labelWidth = LABEL_WIDTH * bar.x;
    scoreLabel_ = AddImage("your_score", labelWidth / sheet_.texture("your_score")->width());
    bestLabel_ = AddImage("best_score", labelWidth / sheet_.texture("best_score")->width());
    scoreLabel_->setPlace((bar.x - labelWidth) / 2, bar.y);
    bestLabel_->setPlace(bar.right() + scoreLabel_->x(), bar.y);
    addChild(score_);
    addChild(best_);

    ShowTime(0);
    ShowScore(0);
    WriteUnder(*bestLabel_, *best_, bestScore);
}

void ScoreBanner::ShowTime(double share) { time_->mask()->setScaleX(share); }

void ScoreBanner::ShowScore(int score) { WriteUnder(*scoreLabel_, *score_, score); }

void ScoreBanner::BlinkBestScore(Clock& clock, int score) {
    WriteUnder(*bestLabel_, *best_, score);
    clock.tween(life(), *bestLabel_, BLINK_SECONDS).alpha(0).repeat(BLINK_HALVES).reverse();
    clock.tween(life(), *best_, BLINK_SECONDS).alpha(0).repeat(BLINK_HALVES).reverse();
}

ImagePtr ScoreBanner::AddImage(std::string_view picture, double pictureScale) {
    const ImagePtr image = sheet_.MakeImage(picture);
    image->setScale(pictureScale);
    addChild(image);
    return image;
}

void ScoreBanner::WriteUnder(const Image& label, Container& place, int number) const {
    const std::string text = std::to_string(number);
    const ContainerPtr digits = Utils::Number2Image(text, sheet_.textures("num_", 10), 0xffffff,
                                                    DIGIT_SCALE * scoreLabel_->scale() / DesignScale());
    digits->name = label.name + "_" + text;
    digits->setPlace(label.bounds().centre().x - digits->width() / 2, scoreLabel_->bounds().bottom());
    place.removeChildren();
    place.addChild(digits);
}

}  // namespace game::whack_minute
