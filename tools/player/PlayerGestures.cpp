#include <cmath>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "tools/player/Player.h"
#include "tools/player/WildChild.h"

namespace tools {

using namespace engine;

namespace {

constexpr double rubReach = 0.3;  // to each side of the middle, in widths of the object

/// "120,300" is a place, all else a name.
Spot spotFrom(const std::string& word) {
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
    const Point start = from.name.empty() ? from.place : aimAt(from.name);
    Point end = middleOf(to);
    press(start);
    const int moves = std::max(1, roundsIn(seconds));
    for (int i = 1; i <= moves; ++i) {
        if (!to.name.empty() && find(to.name)) end = middleOf(to);  // it may move, or go, meanwhile
        const double part = static_cast<double>(i) / moves;
        move({std::lerp(start.x, end.x, part), std::lerp(start.y, end.y, part)});
    }
    lift();
}

void Player::rub(std::string_view name, int moves) {
    const bool holdsSomething = fingers_.contains(0);
    const Point middle = holdsSomething ? middleOf(std::string(name)) : aimAt(name);
    const double reach = rubReach * need(name)->boundsIn(loop_.stage()).width;
    if (!holdsSomething) press(middle);
    for (int i = 0; i < moves; ++i) move({middle.x + (i % 2 ? -reach : reach), middle.y});
    if (!holdsSomething) lift();
}

void Player::wild(double seconds) {
    while (!fingers_.empty()) lift(*fingers_.begin());
    WildChild child(loop_);
    for (int left = roundsIn(seconds); left > 0 && !loop_.over(); --left) {
        child.act();
        rounds(1);
    }
    child.letGo();
    rounds(1);
}

void Player::teachGestures() {
    const auto time = [](const Given& given) { return given.has("S") ? given.amount("S") : 0.5; };
    teach("drag FROM TO [S]", "drags in S seconds, or in half a one; each is a name or a place X,Y",
          [this, time](const Given& given) {
              drag(spotFrom(given.text("FROM")), spotFrom(given.text("TO")), time(given));
          });
    teach("rub NAME N", "moves N times to and fro on an object; with finger 0 as it is, if that is down",
          [this](const Given& given) { rub(given.text("NAME"), given.count("N")); });
    teach("wild S", "lets a wild child with two fingers play that long, by the seed",
          [this](const Given& given) { wild(given.amount("S")); });
}

}  // namespace tools
