#include "framework/stage/debug/StatisticsDisplay.h"

#include <cmath>

namespace game {

namespace {

constexpr const char* NAME = "statistics";
constexpr double PERIOD = 0.5;  // seconds between two figures

}  // namespace

StatisticsDisplay::StatisticsDisplay()
    : TextField(300, 24, "", {.font = "", .size = 16, .colour = 0xff00ff, .across = Align::left}) {
    name = NAME;
    touchable = false;
    frame.listen(life(), [this](double seconds) { Count(seconds); });
}

void StatisticsDisplay::Show(double scale) {
    Container& over = Loop::current().stage().over();
    if (over.childNamed(NAME)) return;
    const auto display = std::make_shared<StatisticsDisplay>();
    display->setScale(scale);
    over.addChild(display);
}

void StatisticsDisplay::Count(double seconds) {
    seconds_ += seconds;
    if (seconds_ < PERIOD) return;
    seconds_ = 0;
    const Loop::Statistics now = Loop::current().statistics();
    const double time = Loop::current().wallClock(), passed = (time - std::exchange(since_, time)) / 1000;
    const long pictures = now.pictures - std::exchange(pictures_, now.pictures);
    setText(textFrom(std::round(pictures / passed)) + " / s, " + std::to_string(now.drawCalls) + " draws, " +
            textFrom(std::round(now.memoryBytes / 1e6)) + " MB");
}

}  // namespace game
