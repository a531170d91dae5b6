/*
 * Works out how a drawing stands, and which values hold, at one frame of a clip. applyMovement()
 * finds a word in the table of movements() and changes the pose it is given, mostly by adding and
 * multiplying, so several movements can work on one pose in turn. Those that repeat follow
 * Frame::round(), those that run once follow Frame::way(). atFrame() picks between the same two
 * clocks for values written as a way.
 */
#include "Movement.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>
#include <sstream>

#include "Color.h"
#include "Recipe.h"

namespace bake {
namespace {

constexpr double circle = 2 * std::numbers::pi;

struct Movement {
    double usual;  // strength when the recipe names none
    std::function<void(Pose&, double strength, const Frame&)> apply;
};

double wave(const Frame& frame) { return std::sin(circle * frame.round()); }
// Up to 1 at half the round and back: 0, 0.5, 1, 0.5 over four frames, where wave() gives 0, 1, 0,
// -1.
double swell(const Frame& frame) { return (1 - std::cos(circle * frame.round())) / 2; }

void press(Pose& pose, double share) {
    pose.scaleY *= 1 - share;
    pose.scaleX *= 1 + share * 0.6;
}

const std::map<std::string, Movement>& movements() {
    static const std::map<std::string, Movement> all = {
        // In rounds: the last frame leads to the first.
        {"whirl", {1, [](Pose& p, double turns, const Frame& f) { p.turn += 360 * turns * f.round(); }}},
        {"swing", {12, [](Pose& p, double degrees, const Frame& f) { p.turn += degrees * wave(f); }}},
        {"bob", {0.06, [](Pose& p, double height, const Frame& f) { p.y -= height * swell(f); }}},
        {"drift", {0.05, [](Pose& p, double width, const Frame& f) { p.x += width * wave(f); }}},
        {"shake",
         {0.03,
          [](Pose& p, double width, const Frame& f) { p.x += width * std::sin(3 * circle * f.round()); }}},
        {"pulse",
         {0.1,
          [](Pose& p, double share, const Frame& f) {
              p.scaleX *= 1 + share * swell(f);
              p.scaleY *= 1 + share * swell(f);
          }}},
        {"squash",
         {0.12,
          [](Pose& p, double share, const Frame& f) {
              // y grows downwards, so 1 is the lower edge: the drawing sinks onto its foot. This
              // replaces a pivot set before.
              p.pivotY = 1;
              press(p, share * swell(f));
          }}},
        {"hop",
         {0.2,
          [](Pose& p, double height, const Frame& f) {
              // A quarter of the time on the ground, soft in the knees; then a throw.
              double t = f.round();
              p.pivotY = 1;
              // The knees bend most at t = 0.125. The throw is a parabola that reaches the full
              // height at t = 0.625; both parts are 0 where they meet, so nothing jumps.
              if (t < 0.25)
                  press(p, 0.16 * std::sin(std::numbers::pi * t / 0.25));
              else
                  p.y -= height * 4 * ((t - 0.25) / 0.75) * (1 - (t - 0.25) / 0.75);
          }}},
        {"walk",
         {7,
          [](Pose& p, double degrees, const Frame& f) {
              p.pivotY = 1;
              p.turn += degrees * wave(f);
              p.y -= 0.03 * std::abs(wave(f));
          }}},
        {"spin",
         {0.1,
          [](Pose& p, double rim, const Frame& f) {
              double turn = std::cos(circle * f.round()), side = std::sin(circle * f.round());
              // A negative turn mirrors the drawing, as seen from behind. At least 0.04 of the
              // width stays, or it would vanish when edge-on.
              p.scaleX *= std::copysign(std::max(std::abs(turn), 0.04), turn);
              p.rim = rim * side * (turn >= 0 ? 1 : -1);
          }}},
        {"blink",
         {0.2, [](Pose& p, double least, const Frame& f) { p.alpha *= 1 - (1 - least) * swell(f); }}},
        // Once, from the first frame to the last.
        {"pop",
         {0.5,
          [](Pose& p, double growth, const Frame& f) {
              double size = 1 + growth * std::sqrt(f.way());
              p.scaleX *= size;
              p.scaleY *= size;
              p.alpha *= 1 - f.way() * f.way();
          }}},
        {"appear",
         {1.7,
          [](Pose& p, double overshoot, const Frame& f) {
              // t runs from -1 to 0. With 1.7 the size starts at 0, held at 0.02, is about 1.09
              // half way and ends at 1.
              double t = f.way() - 1,
                     size = std::max(0.02, 1 + (overshoot + 1) * t * t * t + overshoot * t * t);
              p.scaleX *= size;
              p.scaleY *= size;
          }}},
        {"melt",
         {0.8,
          [](Pose& p, double share, const Frame& f) {
              p.pivotY = 1;
              press(p, share * f.way());
              p.alpha *= 1 - std::pow(f.way(), 3);
          }}},
        {"fade", {0, [](Pose& p, double end, const Frame& f) { p.alpha *= 1 + (end - 1) * f.way(); }}},
    };
    return all;
}

std::string plain(double value) {
    std::ostringstream out;
    out << (std::abs(value) < 1e-9 ? 0 : value);
    return out.str();
}

}  // namespace

bool isMovement(const std::string& name) { return movements().contains(name); }

// An unknown name throws std::out_of_range, so ask isMovement() first. A missing or empty first
// value means the usual strength.
void applyMovement(Pose& pose, const std::string& name, const std::vector<std::string>& values,
                   const Frame& frame, const Where& where) {
    auto& movement = movements().at(name);
    bool given = !values.empty() && !values[0].empty();
    movement.apply(pose, given ? number(values[0], where) : movement.usual, frame);
}

std::string atFrame(const std::string& text, const Frame& frame, const Where& where) {
    if (text.find('~') == std::string::npos) return text;
    auto stops = split(text, '~');
    bool colors = std::all_of(stops.begin(), stops.end(), isColor);
    // A way that ends where it began is a loop and mustn't show that place twice. Full turns count
    // too: "0~360" over 8 frames ends at 315, as 360 would repeat 0.
    bool round = stops.front() == stops.back();
    if (!colors && !round) {
        double turn = number(stops.back(), where) - number(stops.front(), where);
        round = turn != 0 && std::fmod(turn, 360) == 0;
    }
    // "0~30~0" over 4 frames: `at` is 0, 0.5, 1, 1.5, which gives 0, 15, 30, 15.
    double at = (round ? frame.round() : frame.way()) * static_cast<double>(stops.size() - 1);
    // The last frame of a way() lands on the last stop itself; the limit keeps from + 1 inside the
    // list, with a share of 1.
    auto from = std::min(static_cast<size_t>(at), stops.size() - 2);
    double share = at - static_cast<double>(from);
    if (colors) return color(stops[from], where).mixed(color(stops[from + 1], where), share).text();
    double first = number(stops[from], where), next = number(stops[from + 1], where);
    return plain(first + (next - first) * share);
}

}  // namespace bake
