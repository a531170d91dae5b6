#include "framework/stage/widgets/HintManager.h"

#include <cmath>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double PRESSED = 0.8, HELD = 0.7;  // of the hand's size
constexpr double HOLD_SECONDS = 2;
constexpr double REST_SECONDS = 0.5;  // before and after a move

TexturePtr Disc(double radius) {
    const int side = std::max(static_cast<int>(2 * radius), 1);
    const auto disc = std::make_shared<Bitmap>(side, side);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            if (std::hypot(x + 0.5 - radius, y + 0.5 - radius) <= radius) disc->setPixel(x, y, 0xffffffff);
        }
    }
    return Texture::from(disc);
}

}  // namespace

HintManager::HintManager(const TexturePtr& hintTexture, double scale, unsigned repeatCounter,
                         const std::optional<Pivots>& pivots, const ContainerPtr& parent)
    : scale_(scale * GlobalGameInfo::Instance().scale()),
      repeatCounter_(repeatCounter),
      parent_(parent ? parent : Loop::current().stagePtr()),
      hand_(std::make_shared<Image>(hintTexture)) {
    hand_->name = "hint_hand";
    hand_->touchable = false;
    hand_->setScale(scale_);
    pivots ? Utils::AlignPivots(*hand_, pivots->horizontal, pivots->vertical) : Utils::AlignPivots(*hand_);
    size_ = {hand_->width(), hand_->height()};
}

HintManager::~HintManager() { RemoveHand(); }

// Whole scripts

void HintManager::ShowClickHint(HintManager& manager, Point point) {
    manager.Stop();
    manager.Start();
    manager.Show(manager.Below(point));
    manager.Click(1);
}

void HintManager::ShowContinousClickHint(HintManager& manager, Point point) {
    manager.Stop();
    manager.Start();
    manager.Show(manager.Below(point));
    manager.ContinousClick(1);
}

void HintManager::ShowMoveHint(HintManager& manager, std::optional<Point> start, Point end, double moveTime,
                               double delayTime) {
    if (!start) return;
    manager.Start();
    manager.Show(manager.Below(*start));
    manager.Wait(REST_SECONDS);
    manager.Move(manager.Below(end), moveTime);
    manager.Wait(REST_SECONDS);
    manager.Hide();
    manager.Wait(delayTime);
}

void HintManager::ShowTweenHint(HintManager& manager, Point point, double angle) {
    manager.Stop();
    manager.Start();
    manager.Show(point);
    manager.Rotate(angle, 1);
}

ContainerPtr HintManager::HintArea(Point center, double radius) {
    Stage& stage = Loop::current().stage();
    const auto dark = std::make_shared<Quad>(stage.stageWidth(), stage.stageHeight(), 0);
    dark->setAlpha(0.5);
    const auto circle = std::make_shared<Image>(Disc(radius));
    circle->name = "circle";
    circle->setPlace(center.x - radius, center.y - radius);
    circle->setMaskThreshold(0.5);

    const auto area = std::make_shared<Container>();
    area->addChild(dark);
    area->setMask(circle, true);
    stage.addChild(area);
    return area;
}

// Recording

void HintManager::Start() {
    // Every time: a change of scenes purges the main clock.
    Loop::current().clock().add(playing_.anew(), clock_);
    script_.clear();
    index_ = 0;
    busy_ = false;
    Listen();
}

void HintManager::Show(Point point) {
    AddHandStep([this, point](Image& hand) {
        hand.setPlace(point.x, point.y);
        hand.setScale(scale_);
        AddHand();
    });
}

void HintManager::Click(unsigned count) {
    AddHandStep([this, count](Image& hand) {
        clock_.tween(playing_, hand, 0.5, easeIn).scale(PRESSED * hand.scale()).repeat(2 * count).reverse();
        BusyFor(count);
    });
}

void HintManager::ContinousClick(unsigned count) {
    AddHandStep([this, count](Image& hand) {
        clock_.tween(playing_, hand, 1, easeIn).scale(HELD * hand.scale()).repeat(count);
        BusyFor(count);
    });
    Wait(HOLD_SECONDS);
}

void HintManager::Move(Point point, double time) {
    AddHandStep([this, point, time](Image& hand) {
        clock_.tween(playing_, hand, time).x(point.x).y(point.y);
        BusyFor(time);
    });
}

void HintManager::Wait(double time) {
    script_.push_back([this, time] { BusyFor(time); });
}

void HintManager::Run(std::function<void()> func) { script_.push_back(std::move(func)); }

void HintManager::Hide() {
    script_.push_back([this] { RemoveHand(); });
}

void HintManager::Rotate(double angle, unsigned count) {
    AddHandStep([this, angle, count](Image& hand) {
        clock_.tween(playing_, hand, 0.5).rotation(angle).repeat(2 * count).reverse();
        BusyFor(count);
    });
}

void HintManager::AddStep(const std::string&) { script_.emplace_back(); }

void HintManager::AddHandStep(std::function<void(Image&)> step) {
    script_.push_back([this, step] {
        if (hand_) step(*hand_);
    });
}

// Playing

void HintManager::Listen() {
    if (const ContainerPtr parent = parent_.lock()) {
        parent->frame.listen(frames_.anew(), [this] { PlayNextStep(); });
    }
}

void HintManager::PlayNextStep() {
    if (busy_) return;
    if (script_.empty() || index_ > std::uint64_t{repeatCounter_} * script_.size()) return Stop();
    const std::function<void()> step = script_[index_++ % script_.size()];  // it may empty the script
    if (step) step();
}

void HintManager::BusyFor(double seconds) {
    busy_ = true;
    clock_.call(playing_, seconds, [this] { busy_ = false; });
}

void HintManager::Pause() {
    frames_.end();
    RemoveHand();
}

void HintManager::Resume() {
    if (!script_.empty()) AddHand();
    ResumeAfterSkip();
}

void HintManager::ResumeAfterSkip() {
    if (!script_.empty()) Listen();
}

void HintManager::Stop() {
    Pause();
    playing_.end();
    script_.clear();
    if (hand_) hand_->setRotation(0);  // cut short in a swing, it would stay askew
}

void HintManager::Dispose() {
    playing_.end();
    Utils::Destroy(std::exchange(hand_, nullptr));
}

void HintManager::AddHand() {
    const ContainerPtr parent = parent_.lock();
    if (hand_ && parent && hand_->parent() != parent.get()) parent->addChild(hand_);
}

void HintManager::RemoveHand() {
    if (hand_) hand_->removeFromParent();
}

}  // namespace game
