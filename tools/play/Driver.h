#pragma once

#include <array>
#include <optional>
#include <vector>

#include "racing/race/DashwayPlayScene.h"

namespace tools {

class Player;

/// Plays the race as a careful child would: looks at all that is on the road, keeps out of the way of
/// what would end the drive, and fetches coins where that is safe.
class Driver {
public:
    /// On a slow phone several frames follow each picture; it looks again after that many.
    explicit Driver(const game::DashwayPlayScene& race, int nextLook = 1)
        : race_(race), nextLook_(nextLook) {}

    /// By taps on the road, until the drive ends or the time is over.
    void drive(Player& player, double seconds);
    bool wantsToSwitch();  // at this moment; not while the car is between the lanes

    /// None while the car is between the lanes.
    static std::optional<int> LaneOf(const game::DashwayPlayScene& race);
    static void ChangeLanes(Player& player);

private:
    static constexpr int FRAMES = 150;  // that it looks ahead
    struct Plan {
        int safeFrames = 0, coins = 0;
        bool operator<(const Plan& other) const {
            return safeFrames != other.safeFrames ? safeFrames < other.safeFrames : coins < other.coins;
        }
    };
    struct Moment {
        bool blocked = false;
        int coins = 0;
    };
    void Look();
    Plan Stay(int frame, int lane) const;
    Plan Switch(int frame, int lane) const;
    Plan After(int frame, int lane, const Moment& moment) const;

    const game::DashwayPlayScene& race_;
    int nextLook_;
    std::array<std::array<Moment, 2>, FRAMES + 1> ahead_{};
    std::array<std::array<Plan, 2>, FRAMES + 1> best_{};
};

}  // namespace tools
