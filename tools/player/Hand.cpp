#include "tools/player/Hand.h"

#include <algorithm>
#include <cmath>

#include "engine/host/Loop.h"

namespace tools {

using namespace engine;

namespace {

constexpr double step = 8;          // ms from one place that is told to the next
constexpr double mostTremor = 0.5;  // stage pixels to each side
constexpr int steady = 12;          // steps for which it can hold still

}  // namespace

void Hand::press(int finger, Point place) { fingers_[finger].push_back({.place = place}); }

void Hand::go(int finger, Point to, double milliseconds) {
    fingers_.at(finger).back().ways.push_back({to, milliseconds});
}

void Hand::lift(int finger) { fingers_.at(finger).back().lifts = true; }

void Hand::aim(int finger, Point to) {
    if (std::deque<Way>& ways = fingers_.at(finger).back().ways; !ways.empty()) ways.back().to = to;
}

void Hand::drop(int finger) {
    const auto found = fingers_.find(finger);
    if (found == fingers_.end()) return;
    found->second.resize(1);
    found->second.front().ways.clear();
    found->second.front().lifts = true;
}

bool Hand::isBusy(int finger) const {
    const auto found = fingers_.find(finger);
    if (found == fingers_.end()) return false;
    const Finger& last = found->second.back();
    return !last.told || last.lifts || !last.ways.empty();
}

void Hand::tell(double now) {
    for (; told_ + step <= now; told_ += step)
        for (auto each = fingers_.begin(); each != fingers_.end();) {
            auto& [number, touches] = *each;
            if (!staysDown(number, touches.front())) touches.pop_front();
            each = touches.empty() ? fingers_.erase(each) : std::next(each);
        }
}

bool Hand::staysDown(int number, Finger& finger) {
    if (!std::exchange(finger.told, true)) {
        loop_.press(finger.place.x, finger.place.y, number);
        return true;
    }
    const bool went = advance(finger);
    if (finger.lifts && finger.ways.empty()) {
        if (went) loop_.move(finger.place.x, finger.place.y, number);
        loop_.lift(number);
        return false;
    }
    finger.rests = went ? 0 : finger.rests + 1;
    // It comes exactly to where it was sent, and can hold still there for a moment.
    const bool trembles = went ? !finger.ways.empty() : finger.rests > steady;
    const Point off = trembles ? Point{tremor(), tremor()} : Point{};
    loop_.move(finger.place.x + off.x, finger.place.y + off.y, number);
    return true;
}

bool Hand::advance(Finger& finger) {
    const Point before = finger.place;
    for (double left = step; left > 0 && !finger.ways.empty();) {
        Way& way = finger.ways.front();
        const double part = std::min(left, way.milliseconds);
        const double share = part < way.milliseconds ? part / way.milliseconds : 1;
        finger.place = {std::lerp(finger.place.x, way.to.x, share),
                        std::lerp(finger.place.y, way.to.y, share)};
        way.milliseconds -= part;
        left -= part;
        if (share == 1) finger.ways.pop_front();
    }
    return finger.place != before;
}

double Hand::tremor() { return mostTremor * (2 * static_cast<double>(dice_()) / 0x1p32 - 1); }

}  // namespace tools
