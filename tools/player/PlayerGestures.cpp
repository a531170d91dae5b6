/*
 * Builds the longer gestures from the single-finger steps of Player and Hand, and teaches the
 * script commands that start them. drag and rub give finger 0 its strokes and then turn the loop
 * until that finger is idle, so they return when the app has lived through the gesture or has
 * ended. wild leaves the touches to a WildChild and only turns the loop and keeps the clock.
 */
#include <cmath>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "tools/player/Player.h"
#include "tools/player/WildChild.h"

namespace tools {

using namespace engine;

namespace {

constexpr double rubReach = 0.3;  // to each side of the middle, in widths of the object
constexpr double strokeSeconds = 0.15;

/// "120,300" is a place, all else a name.
Spot spotFrom(const std::string& word) {
    // Only two parts that are both numbers make a place: "1,2,3" has three parts and stays a name.
    const std::vector<std::string> parts = split(word, ',');
    if (parts.size() != 2) return word;
    const std::optional<double> x = numberWord(parts[0]), y = numberWord(parts[1]);
    return x && y ? Spot(*x, *y) : Spot(word);
}

}  // namespace

Point Player::middleOf(const Spot& spot) const {
    return spot.name.empty() ? spot.place : need(spot.name)->boundsIn(loop_.stage()).centre();
}

void Player::drag(const Spot& from, const Spot& to, double seconds) {
    // The start must be able to take a touch, so aimAt may wait for it; the end only has to exist.
    const Point start = from.name.empty() ? from.place : aimAt(from.name);
    const Point end = middleOf(to);
    putDown(start, 0);
    slide(end, seconds);
    hand_.lift(0);
    for (; hand_.isBusy(0) && !loop_.over(); turn())
        if (!to.name.empty() && find(to.name)) hand_.aim(0, middleOf(to));  // it may move, or go, meanwhile
    rounds(2);
}

void Player::rub(std::string_view name, double seconds) {
    const bool holdsSomething = hand_.isDown(0);
    // A finger that is already down keeps what it holds, so nothing waits here for the object to
    // take touches.
    const Point middle = holdsSomething ? middleOf(std::string(name)) : aimAt(name);
    const double reach = rubReach * need(name)->boundsIn(loop_.stage()).width;
    if (!holdsSomething) press(middle);
    // Half a second is 3.33 strokes, so four are made, to the right first.
    for (int strokes = 0; strokes < seconds / strokeSeconds; ++strokes)
        slide({middle.x + (strokes % 2 ? -reach : reach), middle.y}, strokeSeconds);
    playOut(0);
    if (!holdsSomething) lift();
}

void Player::wild(double seconds, const std::function<bool()>& goesOn) {
    WildChild child(loop_, hand_);
    for (const double end = after(seconds); now_ < end && !loop_.over() && (!goesOn || goesOn());) {
        child.act();
        turn();
        // Added to the clock after the turn, so a late picture also uses up the time left before
        // the end.
        now_ += child.stall();
    }
    child.letGo();
    rounds(2);
    if (const AdStandIn* ads = loop_.adStandIn(); ads && ads->onScreen())
        out_ << "an ad is on the screen, and nobody plays behind it: close it, or begin with ads none\n";
}

void Player::teachGestures() {
    const auto time = [](const Given& given) { return given.has("S") ? given.amount("S") : 0.5; };
    teach("drag FROM TO [S]", "drags in S seconds, or in half a one; each is a name or a place X,Y",
          [this, time](const Given& given) {
              drag(spotFrom(given.text("FROM")), spotFrom(given.text("TO")), time(given));
          });
    teach("rub NAME [S]", "rubs to and fro on an object; with finger 0 as it is, if that is down",
          [this, time](const Given& given) { rub(given.text("NAME"), time(given)); });
    teach("wild S",
          "lets a wild child play that long, by the seed: two fingers, a thumb, slaps, a phone that stalls",
          [this](const Given& given) { wild(given.amount("S")); });
}

}  // namespace tools
