/*
 * Turns the part of a tween's time that has passed into the part of its change that is made. Four
 * basic curves are written as "in" shapes; ease() mirrors and joins them into the other forms,
 * finding curve and form by the transition's place in the enum. Names, enum and curves therefore
 * have to keep the same order. Results run from 0 to 1, but back and elastic curves leave that
 * range on the way.
 */
#include "engine/clock/Transition.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/data/Text.h"

namespace engine {

namespace {

constexpr std::array<std::string_view, 17> transitionNames = {
    "linear",          "easeIn",           "easeOut",          "easeInOut",     "easeOutIn",
    "easeInBack",      "easeOutBack",      "easeInOutBack",    "easeOutInBack", "easeInElastic",
    "easeOutElastic",  "easeInOutElastic", "easeOutInElastic", "easeInBounce",  "easeOutBounce",
    "easeInOutBounce", "easeOutInBounce"};

double cubic(double t) { return t * t * t; }

double back(double t) {
    constexpr double reach = 1.70158;  // a tenth beyond the start
    return t * t * ((reach + 1) * t - reach);
}

double elastic(double t) {
    constexpr double period = 0.3;
    // The shift by a quarter period makes the sine -1 at t = 1, so the curve arrives at exactly 1.
    // At 0 it is still slightly off 0, which in() covers.
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * std::numbers::pi / period);
}

double bounce(double t) {
    constexpr double fall = 7.5625;  // 2.75 squared: four hops, each half as wide as the last
    // The hops are those of a fall that ends at 1, so time is turned round to put them at the
    // start. For 0.5 the second hop applies: 0.5 - 1.5 / 2.75 is about -0.045, the height 0.0156 +
    // 0.75, and the result 0.234.
    t = 1 - t;
    double height = 0;
    if (t < 1 / 2.75) return 1 - fall * t * t;
    if (t < 2 / 2.75)
        t -= 1.5 / 2.75, height = 0.75;
    else if (t < 2.5 / 2.75)
        t -= 2.25 / 2.75, height = 0.9375;
    else
        t -= 2.625 / 2.75, height = 0.984375;
    return 1 - (fall * t * t + height);
}

using Curve = double (*)(double);
constexpr std::array<Curve, 4> curves = {cubic, back, elastic, bounce};

double in(Curve curve, double t) { return t <= 0 ? 0 : t >= 1 ? 1 : curve(t); }
// The same curve turned by half a turn: cubic at 0.25 gives 1 - 0.75 cubed, about 0.578.
double out(Curve curve, double t) { return 1 - in(curve, 1 - t); }

}  // namespace

Transition transitionNamed(std::string_view name) {
    return static_cast<Transition>(indexOf(name, transitionNames, "transition"));
}

double ease(Transition transition, double part) {
    if (part <= 0) return 0;
    if (part >= 1) return 1;
    if (transition == Transition::linear) return part;
    // After "linear" each curve stands four times: in, out, in then out, out then in.
    const int place = static_cast<int>(transition) - 1;
    // easeInOutBack is 7 in the enum, so place is 6: 6 / 4 picks back, and 6 % 4 = 2 picks in then
    // out.
    const Curve curve = curves[place / 4];
    const bool firstHalf = part < 0.5;
    switch (place % 4) {
        case 0:
            return in(curve, part);
        case 1:
            return out(curve, part);
        case 2:
            // Each half runs a whole curve at double speed and half height. Cubic at 0.25 gives
            // 0.5 cubed / 2 = 0.0625.
            return firstHalf ? in(curve, 2 * part) / 2 : 0.5 + out(curve, 2 * part - 1) / 2;
        default:
            return firstHalf ? out(curve, 2 * part) / 2 : 0.5 + in(curve, 2 * part - 1) / 2;
    }
}

}  // namespace engine
