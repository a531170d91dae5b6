/*
 * Works out in stage pixels where the earth lies, where aliens rest on it and how far a fall bends
 * sideways. LandingPoints takes its scale from the width of the rectangle that EarthBounds
 * returns, and ControlPoint takes one finished landing point.
 */
#include "activities/aliens/Landing.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "framework/base/utils/Random.h"

namespace game::aliens {

namespace {

constexpr double EARTH_WIDTH = 765, EARTH_HEIGHT = 227;  // design units

// Where an alien's bottom-left corner rests, from the earth's top-left one.
constexpr Point RESTS[] = {{130, 176}, {205, 170}, {280, 170}, {255, 175}, {330, 170}, {405, 175}, {480, 180},
                           {530, 180}, {175, 140}, {250, 105}, {325, 95},  {400, 100}, {440, 130}, {385, 52}};
constexpr double SINKING = 0.05;

constexpr double LEAST_PULL = 100.0 / 768, MOST_PULL = 150.0 / 768;  // of the stage's width

}  // namespace

Rect EarthBounds(double stageWidth, double stageHeight, double scaleX) {
    const double width = EARTH_WIDTH * scaleX, height = EARTH_HEIGHT * scaleX;
    return {(stageWidth - width) / 2, stageHeight - height, width, height};
}

// The height is taken off because a rest marks the bottom corner and the result the top one. At
// scale 1, with the earth at y 500 and an alien 80 high, a rest at 176 gives 596 after truncation.
std::vector<Point> LandingPoints(const Rect& earth, double alienHeight) {
    const double scale = earth.width / EARTH_WIDTH;
    std::vector<double> xs, ys;
    for (const Point rest : RESTS) {
        xs.push_back(std::trunc(earth.x + rest.x * scale));
        ys.push_back(std::trunc(earth.y + (rest.y + SINKING) * scale - alienHeight));
    }
    Utils::RandomizeArray(xs);
    Utils::RandomizeArray(ys);

    std::vector<Point> points;
    for (std::size_t i = 0; i < xs.size(); ++i) points.push_back({xs[i], ys[i]});
    return points;
}

Point ControlPoint(Point landing, double stageWidth, double stageHeight) {
    const double pull = stageWidth * Between(LEAST_PULL, MOST_PULL);
    return {landing.x + (Loop::current().random() < 0.5 ? -pull : pull), stageHeight / 2};
}

}  // namespace game::aliens
