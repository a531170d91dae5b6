#include <cmath>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "tools/player/Player.h"

namespace tools {

using namespace engine;

namespace {

std::string whole(double number) { return textFrom(std::round(number)); }

}  // namespace

void Player::teachServices() {
    // What an order brings is told in a round.
    const auto order = [this](const char* usage, const char* does, void (*give)(AdStandIn&)) {
        teach(usage, does, [this, give](const Given&) {
            if (!loop_.adStandIn()) throw Error("there is no ad network to give orders to");
            give(*loop_.adStandIn());
            rounds(1);
        });
    };
    order("ads loaded", "lets ads come, also those asked for before",
          [](AdStandIn& ads) { ads.orderLoaded(true); });
    order("ads none", "takes all ads away and lets none come", [](AdStandIn& ads) {
        // Loading is stopped first, then an ad is closed if one is showing.
        ads.orderLoaded(false);
        if (ads.onScreen()) ads.orderClose();
    });
    order("ads reward", "ends the video on the screen, with its reward",
          [](AdStandIn& ads) { ads.orderReward(); });
    order("ads close", "closes the ad on the screen", [](AdStandIn& ads) { ads.orderClose(); });

    teach("journal", "prints what outside services were told since the last time", [this](const Given&) {
        for (const std::string& line : loop_.journal().take()) out_ << line << '\n';
    });
    teach("sounds", "prints the sounds now playing", [this](const Given&) {
        // Position and volume are rounded to whole numbers: a volume of 0.256 prints as 26%.
        for (const auto& [file, channel] : loop_.sounds().playing())
            out_ << file << "  at " << whole(channel->position()) << " ms  volume "
                 << whole(channel->volume() * 100) << "%\n";
    });
}

}  // namespace tools
