#include "activities/spinner/PlayButton.h"

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game::spinner {

namespace {

constexpr double VIDEO_WIDTH = 0.35, DIGIT_HEIGHT = 0.15;  // of the button's width
constexpr std::size_t ELLIPSES = 3;                        // for as many digits; more stretch the last
constexpr double ELLIPSE_SCALE = 1.2, ELLIPSE_MARGIN = 15;

}  // namespace

PlayButton::PlayButton(NeededSheet sheet)
    : sheet_(std::move(sheet)),
      face_(sheet_.MakeImage("play")),
      video_(sheet_.MakeImage(GameInfo::gloablGameInfo().isVideosEnabled() ? "watch_video" : "lock")) {
    name = "play";
    face_->name = "play_face";
    addChild(face_);
    setScale(DesignScale());
    video_->name = "video";
    video_->setScale(VIDEO_WIDTH * face_->width() / video_->width());
}

Rect PlayButton::face() const { return face_->boundsIn(Loop::current().stage()); }

void PlayButton::ShowCount(unsigned spins) {
    if (count_) std::exchange(count_, nullptr)->dispose();
    if (spins == 0) return;
    const std::string text = std::to_string(spins);
    count_ = std::make_shared<Container>();
    count_->name = "CounterImage";
    const ContainerPtr digits = Utils::Number2Image(text, sheet_.textures("next_", 10));
    digits->setScale(DIGIT_HEIGHT * face_->width() / digits->height());
    count_->addChild(digits);
    PutInCorner(count_);

    const ImagePtr ellipse = MakeEllipse(text.size(), digits->width());
    CentreOn(*ellipse, digits->bounds().centre());
    count_->addChildAt(ellipse, 0);
}

ImagePtr PlayButton::MakeEllipse(std::size_t digits, double digitsWidth) const {
    const ImagePtr ellipse = sheet_.MakeImage("elipse_" + std::to_string(std::min(digits, ELLIPSES)));
    ellipse->setScale(ELLIPSE_SCALE);
    if (digits > ELLIPSES) ellipse->setWidth(digitsWidth + ELLIPSE_MARGIN);
    return ellipse;
}

void PlayButton::ShowVideoBadge(bool show) { show ? PutInCorner(video_) : video_->removeFromParent(); }

void PlayButton::PutInCorner(const DisplayPtr& badge) {
    badge->setPlace(face_->width() - badge->width(), face_->height() - badge->height());
    addChild(badge);
}

}  // namespace game::spinner
