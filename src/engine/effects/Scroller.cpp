#include "engine/effects/Scroller.h"

#include <algorithm>
#include <cmath>

#include "engine/display/Quad.h"
#include "engine/display/Touches.h"
#include "engine/host/Loop.h"

namespace engine {

namespace {

constexpr double throwMilliseconds = 100;  // the way of so long makes a throw
constexpr double restMilliseconds = 80;    // a finger that has rested so long throws nothing
constexpr double returnSeconds = 0.3;      // to the place where it belongs

}  // namespace

Scroller::Scroller(double width, double height, Direction direction)
    : width_(width), height_(height), direction_(direction) {
    furnish();
}

void Scroller::furnish() {
    items_ = std::make_shared<Container>();
    position_ = itemsLength_ = 0;
    drag_ = {};
    const auto ground = std::make_shared<Quad>(width_, height_);  // the gaps can be touched, too
    ground->setAlpha(0);
    background_ = ground;
    addChild(background_);
    addChild(items_);
    setMask(std::make_shared<Quad>(width_, height_));
    touched.listen(life(), [this](TouchEvent& event) { hear(event); });
}

void Scroller::dispose() {
    Container::dispose();
    furnish();
}

void Scroller::resize(double width, double height) {
    width_ = width;
    height_ = height;
    setMask(std::make_shared<Quad>(width, height));
    setBackground(background_);
    arrange();
}

void Scroller::setBackground(const DisplayPtr& background) {
    background_->removeFromParent();
    background_ = background;
    background->setWidth(width_);
    background->setHeight(height_);
    const Rect place = background->bounds();
    background->setPlace(background->x() - place.x, background->y() - place.y);
    addChildAt(background, 0);
}

void Scroller::addItem(const DisplayPtr& item) {
    items_->addChild(item);
    arrange();
}

void Scroller::removeItem(const DisplayPtr& item) {
    items_->removeChild(item);
    arrange();
}

void Scroller::removeItems() {
    items_->removeChildren();
    arrange();
}

void Scroller::setLayout(double gap, double before, double after) {
    gap_ = gap;
    before_ = before;
    after_ = after;
    arrange();
}

void Scroller::arrange() {
    double next = before_;
    for (const DisplayPtr& item : items()) {
        const Rect place = item->bounds();
        const Point corner = direction_ == Direction::horizontal ? Point{next, (height_ - place.height) / 2}
                                                                 : Point{(width_ - place.width) / 2, next};
        item->setPlace(item->x() + corner.x - place.x, item->y() + corner.y - place.y);
        next += along({place.width, place.height}) + gap_;
    }
    itemsLength_ = next - (items().empty() ? 0 : gap_) + after_;
    if (!drag_.scrolls && !motion_.busy()) put(std::min(position_, maxPosition()));
}

void Scroller::setPages(double size, bool snap) {
    pageSize_ = size;
    snaps_ = snap && size > 0;
}

void Scroller::setThrow(double seconds, double minimumSpeed) {
    throwSeconds_ = seconds;
    minimumSpeed_ = minimumSpeed;
}

void Scroller::setElastic(bool elastic) { elastic_ = elastic; }

void Scroller::setScrolling(bool on) {
    scrolling_ = on;
    if (!on) drag_.steps.clear();
}

void Scroller::stopScrolling() {
    dragging_.end();
    drag_ = {.finger = drag_.finger};  // which scrolls no more until it is lifted
    motion_.end();
    put(std::clamp(position_, 0.0, maxPosition()));
}

double Scroller::maxPosition() const { return std::max(itemsLength_ - length(), 0.0); }

void Scroller::scrollTo(double position, double seconds) {
    dragging_.end();
    drag_ = {};
    glide(std::clamp(position, 0.0, maxPosition()), seconds);
}

void Scroller::put(double position) {
    if (position == position_) return;
    position_ = position;
    direction_ == Direction::horizontal ? items_->setX(-position) : items_->setY(-position);
}

void Scroller::hear(const TouchEvent& event) {
    if (!drag_.finger.begin(event, *this)) return;
    drag_ = {.finger = drag_.finger};
    motion_.end();  // a finger holds what still rolls
    // The stage hears it to its end, also when the item below it goes.
    stage()->touched.listen(dragging_.anew(), [this](TouchEvent& moved) {
        const Touch* leader = drag_.finger.follow(moved, *this);
        if (leader) leader->phase == Touch::ended ? letGo() : follow(*leader);
    });
}

void Scroller::follow(const Touch& touch) {
    if (touch.phase != Touch::moved || !scrolling_) return;
    Stage& screen = Loop::current().stage();  // the strip may have left it
    const double now = Loop::current().milliseconds();
    double way = along(touch.previousIn(*this)) - along(touch.in(*this));
    drag_.steps.push_back({way, now});
    std::erase_if(drag_.steps, [now](const Step& step) { return now - step.at > throwMilliseconds; });
    const bool isNew = !drag_.scrolls;
    if (std::abs(along(touch.start) - along(touch.global)) > screen.tapStray()) drag_.scrolls = true;
    if (!drag_.scrolls) return;
    if (touch.travels) screen.touches().letGoOf(*this, touch.id);  // a thumb that rests there taps nothing
    if (isNew) return grabbed.tell(*this);
    const bool outside = position_ + way < 0 || position_ + way > maxPosition();
    if (outside && elastic_) way /= 2;
    put(elastic_ ? position_ + way : std::clamp(position_ + way, 0.0, maxPosition()));
}

void Scroller::letGo() {
    const double speed = drag_.scrolls ? fingerSpeed() : 0;
    dragging_.end();
    drag_ = {};
    const bool thrown = std::abs(speed) >= minimumSpeed_;
    const double target = nextStop(thrown ? speed : 0);
    if (target == position_) return;
    // So that it leaves the finger as fast as that moved.
    const double seconds = thrown ? 3 * std::abs(target - position_) / std::abs(speed) : returnSeconds;
    glide(target, std::clamp(seconds, std::min(returnSeconds, throwSeconds_), throwSeconds_));
}

double Scroller::fingerSpeed() const {
    const Loop& loop = Loop::current();
    std::vector<Step> steps = drag_.steps;
    if (steps.empty() || loop.milliseconds() - steps.back().at > restMilliseconds) return 0;
    if (steps.size() > 1) steps.pop_back();  // the lift has cut it short
    double way = 0;
    for (const Step& step : steps) way += step.way;
    return way / ((steps.back().at - steps.front().at) / 1000 + 1 / loop.frameRate());
}

/// Where a throw at that speed comes to rest.
double Scroller::nextStop(double speed) const {
    const double end = maxPosition();
    if (!snaps_) return std::clamp(position_ + speed * throwSeconds_ / 3, 0.0, end);
    const double pages = position_ / pageSize_;
    const double next = speed > 0   ? std::floor(pages) + 1
                        : speed < 0 ? std::ceil(pages) - 1
                                    : std::round(pages);
    const double stop = std::clamp(next * pageSize_, 0.0, end);
    return speed == 0 && std::abs(end - position_) < std::abs(stop - position_) ? end : stop;
}

void Scroller::glide(double target, double seconds) {
    motion_.end();
    if (seconds <= 0) return put(target);
    Loop::current()
        .time()
        .tween(motion_, seconds, Transition::easeOut)
        .number(position_, target, [this](double position) { put(position); })
        .then([this] {
            if (position_ > maxPosition()) glide(maxPosition(), returnSeconds);  // items have gone
        });
}

}  // namespace engine
