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
    ++rounds_;
    if (seconds_ < PERIOD) return;
    const Loop::Statistics now = Loop::current().statistics();
    setText(textFrom(std::round(rounds_ / seconds_)) + " / s, " + std::to_string(now.drawCalls) + " draws, " +
            textFrom(std::round(now.memoryBytes / 1e6)) + " MB");
    seconds_ = 0;
    rounds_ = 0;
}

}  // namespace game
