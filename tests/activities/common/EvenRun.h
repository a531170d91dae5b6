#pragma once

#include "tests/support/RealApp.h"

namespace support {

/// A run of a game in which every throw of the dice is a half, with a stopwatch. The test stands in for
/// the host: the game stays when it is over.
class EvenRun : public RealApp {
public:
    explicit EvenRun(const std::string& card, const Setup& setup = {.device = {.manufacturer = "linux"}})
        : RealApp(card, setup) {
        loop.dice = [] { return 0.5; };
        replay();
    }

    void replay() {
        game<game::AnimationInterface>().StartAnimation(hosting_, [this] { over.push_back(now()); });
        began_ = loop.milliseconds();
    }
    double now() const { return (loop.milliseconds() - began_) / 1000; }  // seconds since the run began
    void playUntil(double second) { player.seconds(second - now()); }

    /// How many sounds are playing whose file has that in its name.
    int sounding(std::string_view part) {
        out.str("");
        play({"sounds"});
        std::istringstream lines(out.str());
        int count = 0;
        for (std::string line; std::getline(lines, line);) count += line.find(part) != std::string::npos;
        return count;
    }

    std::vector<double> over;  // when the game has said so

private:
    double began_ = 0;
    engine::Scope hosting_{nullptr};
};

}  // namespace support
