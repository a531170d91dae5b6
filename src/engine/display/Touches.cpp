#include "engine/display/Touches.h"

#include <cmath>

#include "engine/display/Stage.h"

namespace engine {

namespace {

constexpr double trembling = 0.25;  // of a tap's stray: so far a hand at rest may go
constexpr int restRounds = 24;      // 0.4 s
constexpr double longestTap = 1;    // seconds

double distance(Point from, Point to) { return std::hypot(to.x - from.x, to.y - from.y); }

}  // namespace

Touches::Finger* Touches::down(int number) {
    for (Finger& finger : fingers_)
        if (finger.number == number && !finger.lifted) return &finger;
    return nullptr;
}

void Touches::press(int finger, Point place) {
    if (down(finger)) return;
    // Only those that were told of: else the taps of many fingers would come later and later.
    for (Finger& other : fingers_) other.awaited |= other.lifted && other.touch.id;
    Finger& added = fingers_.emplace_back();
    added.number = finger;
    added.touch.start = added.touch.global = added.rest = place;
}

void Touches::move(int finger, Point place) {
    if (Finger* found = down(finger)) found->way.push_back(place);
}

void Touches::lift(int finger) {
    if (Finger* found = down(finger)) found->lifted = true;
}

void Touches::hover(Point place) {
    mouse_.there = true;
    mouse_.place = place;
}

void Touches::leave() { mouse_.there = false; }

void Touches::Finger::go(int rounds) {
    double share = 0;
    Point from = touch.global;
    for (const Point& place : way) share += distance(std::exchange(from, place), place) / rounds;
    while (!way.empty()) {
        const Point next = way.front();
        const double step = distance(touch.global, next);
        if (rounds > 1 && step > share) {
            touch.global.x += (next.x - touch.global.x) * share / step;
            touch.global.y += (next.y - touch.global.y) * share / step;
            return;
        }
        share -= step;
        touch.global = next;
        way.erase(way.begin());
    }
}

void Touches::step(Finger& finger, int following) {
    Touch& touch = finger.touch;
    if (!touch.id) {
        // What was lifted before it came ends first: nobody who waits for one touch misses the next.
        for (const Finger* other = fingers_.data(); other != &finger; ++other)
            if (other->awaited || other->number == finger.number) return;
        touch.id = ++lastId_;
        touch.beganAt = guard.time();
        touch.previous = touch.global;
        finger.target = stage_.under(touch.global);
        return;
    }
    touch.previous = touch.global;
    // The lift has a round of its own. Who is awaited goes all of its way in the one before.
    finger.go(finger.awaited ? 1 : finger.lifted && following > 0 ? following : following + 1);
    touch.phase = touch.global != touch.previous        ? Touch::moved
                  : finger.lifted && finger.way.empty() ? Touch::ended
                                                        : Touch::stationary;
    judge(finger);
}

void Touches::judge(Finger& finger) const {
    Touch& touch = finger.touch;
    const double stray =
        std::max(std::abs(touch.global.x - touch.start.x), std::abs(touch.global.y - touch.start.y));
    touch.mayBeTap = stray <= stage_.tapStray();

    const bool travels = distance(finger.rest, touch.global) > trembling * stage_.tapStray();
    if (!travels && ++finger.still < restRounds) return;
    touch.travels = travels;
    touch.rests = !travels;
    finger.rest = touch.global;
    finger.still = 0;
}

/// A tap tells of a resting hand only when that lay there before it began: the heel of a hand that presses
/// long comes down with its finger, and may leave first.
void Touches::noticeIdleHands() {
    for (const Finger& other : fingers_) {
        const Touch& touch = other.touch;
        const bool swipes = touch.travels && !touch.mayBeTap;
        // A lifted one may be told a last move or its begin first.
        const bool taps = other.lifted && touch.mayBeTap && !touch.cancelled && !touch.isIdle;
        if (!swipes && !taps) continue;
        const double played = swipes ? guard.time() : touch.beganAt;
        for (Finger& finger : fingers_)
            if (&finger != &other && finger.touch.id)
                finger.touch.isIdle |= played - finger.touch.beganAt > longestTap;
    }
}

void Touches::stepMouse(Targets& concerned) {
    Touch& touch = mouse_.touch;
    const DisplayPtr before = mouse_.target.lock();
    if (!mouse_.there) {
        if (before) concerned.push_back(before);
        mouse_ = {};
        return;
    }
    if (touch.id && mouse_.place == touch.global) return;
    if (!touch.id) touch.id = ++lastId_, touch.global = mouse_.place;
    touch.phase = Touch::hover;
    touch.previous = std::exchange(touch.global, mouse_.place);
    const DisplayPtr now = stage_.under(mouse_.place);
    mouse_.target = now;
    concerned.push_back(now);
    if (before && before != now) concerned.push_back(before);
}

Touch Touches::full(const Known& known) const {
    Touch touch = known.touch;
    touch.target = known.target.lock();
    if (!touch.target) touch.target = stage_.shared_from_this();
    return touch;
}

void Touches::tell(int following) {
    if (fingers_.empty() && !mouse_.there && !mouse_.touch.id) return;
    std::vector<Touch> touches;
    Targets concerned;
    std::erase_if(fingers_, [this, following](const Finger& finger) {
        return !finger.touch.id && guard.covers(finger.touch.global, following) &&
               !stage_.under(finger.touch.global)->within(stage_.over());
    });
    for (Finger& finger : fingers_) step(finger, following);
    noticeIdleHands();
    for (Finger& finger : fingers_) {
        if (!finger.touch.id) continue;
        touches.push_back(full(finger));
        const DisplayPtr& target = touches.back().target;
        const bool isGone = !target->stage();
        if (isGone || finger.touch.phase != Touch::stationary) concerned.push_back(target);
        if (isGone) finger.target.reset();  // the stage alone goes on with it
    }
    stepMouse(concerned);
    if (mouse_.touch.id) touches.push_back(full(mouse_));
    std::erase_if(fingers_, [](const Finger& finger) { return finger.touch.phase == Touch::ended; });
    tellAll(touches, concerned);
}

void Touches::Finger::letGo() {
    way.clear();
    lifted = touch.cancelled = true;
}

void Touches::letGo() {
    ++covers_;
    for (Finger& finger : fingers_)
        if (finger.touch.id) finger.letGo();  // else it comes down on what is new
}

void Touches::letGoOf(const DisplayObject& thing, int but) {
    for (Finger& finger : fingers_) {
        const DisplayPtr target = finger.target.lock();
        if (target && target->within(thing) && finger.touch.id != but) finger.letGo();
    }
}

void Touches::cancel() {
    ++cancels_;
    std::vector<Touch> touches;
    Targets concerned;
    for (const Finger& finger : std::exchange(fingers_, {})) {
        if (!finger.touch.id) continue;
        Touch touch = full(finger);
        touch.phase = Touch::ended;
        touch.cancelled = true;
        touch.previous = touch.global;
        concerned.push_back(touch.target);
        touches.push_back(touch);
    }
    leave();
    stepMouse(concerned);
    tellAll(touches, concerned);
}

// From each target up to the stage; whoever belongs to several touches hears of them once. What has left the
// stage has lost them: there they end as cancelled. So does one that is lifted on what an earlier one of them
// has covered; those that are still down there end in the next round.
void Touches::tellAll(const std::vector<Touch>& touches, const Targets& concerned) {
    const Lingering lingering;
    const int cancels = cancels_, covers = covers_;
    std::vector<Touch> lost = touches, covered = touches;
    for (Touch& touch : lost) touch.phase = Touch::ended, touch.cancelled = true;
    for (Touch& touch : covered) touch.cancelled |= touch.phase == Touch::ended;
    struct Told {
        DisplayPtr object;
        bool stopped;
    };
    std::vector<Told> told;
    for (const DisplayPtr& target : concerned) {
        const std::vector<Touch>& present = covers == covers_ ? touches : covered;
        // Who is told of them may raise the guard: around the lift, if there is one, as that makes a tap.
        for (const Touch::Phase phase : {Touch::began, Touch::ended})
            for (const Touch& touch : touches)
                if (touch.target == target && touch.phase == phase && !touch.cancelled)
                    guard.touchedAt(touch.global, touch.beganAt);
        Targets way;
        for (DisplayObject* object = target.get(); object; object = object->parent())
            way.push_back(object->shared_from_this());
        // The stage hears every touch to its end, also when the object has left it.
        if (way.back().get() != &stage_ && way.back().get() != &stage_.over())
            way.push_back(stage_.shared_from_this());

        for (const DisplayPtr& object : way) {
            const auto before =
                std::find_if(told.begin(), told.end(), [&](const Told& one) { return one.object == object; });
            if (before == told.end()) {
                TouchEvent event{object->stage() ? present : lost, *object};
                object->touched.tell(event);
                if (cancels != cancels_) return;  // and all heard of that
                told.push_back({object, event.stopped});
                if (event.stopped) break;
            } else if (before->stopped) {
                break;
            }
        }
    }
}

bool Touches::overButton() const {
    DisplayPtr target = mouse_.target.lock();
    for (const Finger& finger : fingers_)
        if (!target) target = finger.target.lock();
    const DisplayObject* object = target.get();
    while (object && !object->buttonCursor) object = object->parent();
    return object;
}

const Touch* TouchEvent::on(const DisplayObject& object) const {
    for (const Touch& touch : touches)
        if (touch.target->within(object)) return &touch;
    return nullptr;
}

const Touch* TouchEvent::on(const DisplayObject& object, Touch::Phase phase) const {
    for (const Touch& touch : touches)
        if (touch.phase == phase && touch.target->within(object)) return &touch;
    return nullptr;
}

std::vector<Touch> TouchEvent::allOn(const DisplayObject& object) const {
    std::vector<Touch> all;
    for (const Touch& touch : touches)
        if (touch.target->within(object)) all.push_back(touch);
    return all;
}

const Touch* TouchEvent::withId(int id) const {
    for (const Touch& touch : touches)
        if (touch.id == id) return &touch;
    return nullptr;
}

}  // namespace engine
