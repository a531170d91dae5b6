#include <cmath>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "engine/play/Player.h"

namespace engine {

namespace {

std::string whole(double number) { return textFrom(std::round(number)); }

}  // namespace

void Player::teachServices() {
    const auto ads = [this]() -> AdStandIn& {
        if (!loop_.adStandIn()) throw Error("there is no ad network to give orders to");
        return *loop_.adStandIn();
    };
    // What the order brings is told in a round.
    const auto order = [this, ads](const std::string& name, const std::function<void(AdStandIn&)>& give) {
        teach("ads " + name, [this, ads, give](const Words&) {
            give(ads());
            rounds(1);
        });
    };
    order("loaded", [](AdStandIn& network) { network.orderLoaded(true); });
    order("none", [](AdStandIn& network) { network.orderLoaded(false); });
    order("reward", [](AdStandIn& network) { network.orderReward(); });
    order("close", [](AdStandIn& network) { network.orderClose(); });

    teach("journal", [this](const Words&) {
        for (const std::string& line : loop_.journal().take()) out_ << line << '\n';
    });
    teach("sounds", [this](const Words&) {
        for (const auto& [file, channel] : loop_.sounds().playing())
            out_ << file << "  at " << whole(channel->position()) << " ms  volume "
                 << whole(channel->volume() * 100) << "%\n";
    });
}

}  // namespace engine
