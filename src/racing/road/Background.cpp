/*
 * Scrolls two road pages by turns and brings in the finish line when the route runs out.
 * AddPagesObjects makes the line from the atlas, so a race with its own atlas has to call SetAtlas
 * before it. StartMoving sets the number of pages, and AdvanceTime moves both at one speed. A page
 * that has left at the bottom goes to PageCompleted, which counts down remainingFullStageCount_
 * and in the end stops the road.
 */
#include "racing/road/Background.h"

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr double PAGES_WITHOUT_NEW_ELEMENTS = 3;  // before the finish line
constexpr double FINISH_LINE_MIDDLE = 2.5;        // of its height, from its page's top

std::vector<double> Lanes(const std::string& centres) {
    std::vector<double> lanes;
    for (const std::string& centre : listFrom(centres))
        lanes.push_back(wholeFrom(centre) * GameInfo::gloablGameInfo().scaleX());
    return lanes;
}

}  // namespace

Background::Background(const Xml& xml, std::function<void()> backgroundCompleteHandler)
    : RoadPages(xml),
      finishLineStartX_(xml.number("finishline_start_x")),
      lanesCenter_(Lanes(xml.attribute("routes_x_cord"))),
      obstaclePrefix_(xml.given("obs_prefix").value_or("obs_")),
      backgroundCompleteHandler_(std::move(backgroundCompleteHandler)) {
    if (xml.has("dy_change_per_frame")) SetDyChangePerFrame(xml.number("dy_change_per_frame"));
}

// Before and after a visit

AtlasPtr Background::Atlas() const { return atlas_ ? atlas_ : OwnAtlas(); }

void Background::AddPagesObjects(Container& sprite) {
    RoadPages::AddPagesObjects(sprite);
    MakeFinishLine();
}

void Background::MakeFinishLine() {
    if (finishLineImage_) finishLineImage_->removeFromParent();  // of a race that was broken off
    const AtlasPtr atlas = Atlas();
    const TexturePtr texture = atlas ? atlas->texture("finish_line") : nullptr;
    if (!texture) throw Error("The road's sheet lacks finish_line");
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    // The middle follows scaleY and the picture scaleX: at scales of 1, a texture 100 high has its
    // middle at 250 and its top at 200.
    const double middle = FINISH_LINE_MIDDLE * texture->height() * info.scaleY();
    finishLineImage_ = std::make_shared<Image>(texture);
    finishLineImage_->setScale(info.scaleX());
    finishLineImage_->setPlace(finishLineStartX_ * info.scaleX(), middle - finishLineImage_->height() / 2);
}

void Background::RemovePagesObjects() {
    RoadPages::RemovePagesObjects();
    finishLineImage_ = nullptr;
    atlas_ = nullptr;
}

// The drive

void Background::StartMoving(double fullStageCount, std::function<void()> onComplete) {
    remainingFullStageCount_ = fullStageCount;
    onComplete_ = std::move(onComplete);
    stopped_ = false;
}

void Background::Resume() { stopped_ = remainingFullStageCount_ < 0; }

void Background::AdvanceTime(double delta) {
    if (stopped_) return;
    Container &first = page1(), &second = page2();
    first.setY(first.y() + speed_ * delta);
    second.setY(second.y() + speed_ * delta);
    if (first.y() >= StageHeight()) PageCompleted(first, second);
    if (second.y() >= StageHeight()) PageCompleted(second, first);
}

void Background::PageCompleted(Container& page, Container& other) {
    // From a count of 2, the first page to leave makes it 1, the second makes it 0 and takes the
    // line up with it, and the third makes it -1 and ends the drive.
    if (--remainingFullStageCount_ < 0) other.setY(0);  // the finish line's page fills the screen
    // Measured from the other page, so an overshoot leaves no gap: at a stage height of 800, pages
    // at 805 and 5 put this one at -795.
    page.setY(other.y() - StageHeight());
    if (remainingFullStageCount_ == 0) page.addChildAt(finishLineImage_, 1);  // on the ground
    if (remainingFullStageCount_ < 0) {
        stopped_ = true;
        // Emptied before the call, so that onComplete can set a new route with StartMoving.
        if (const auto onComplete = std::exchange(onComplete_, nullptr)) onComplete();
    }
    if (backgroundCompleteHandler_) backgroundCompleteHandler_();
}

bool Background::NewElementsAllowed() const {
    return !stopped_ && remainingFullStageCount_ > PAGES_WITHOUT_NEW_ELEMENTS;
}

double Background::DyChangePerFrame() const { return StageHeight() / speed_; }

// A stage height of 800 in 2 seconds gives 400 pixels a second.
void Background::SetDyChangePerFrame(double seconds) { speed_ = StageHeight() / seconds; }

}  // namespace game
