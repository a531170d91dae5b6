#pragma once

#include <map>
#include <string>

#include "framework/Common.h"

namespace game {
class AnimationInterface;
}

namespace tools {

class Player;

/// Finds its way through the app as a child does, by taps and swipes alone, and closes the ads on the way.
/// Where there is no way, it throws an error that says where it is stuck.
///
/// It knows a way out by a word of its name: "back", "home", "exit", "close", "done", "ok" and a few more
/// ("back_button", "home_btn"). So a game gives its own way out such a name.
class WayFinder {
public:
    explicit WayFinder(Player& player) : player_(player) {}

    void Open(const std::string& card);  // from any screen, until the card's game has begun
    void GoToGames();                    // from any screen, until the games screen takes taps
    void CloseAds();                     // the app is at the front afterwards

    static bool IsAtGames();
    static game::AnimationInterface* RunningActivity();  // or none

private:
    bool TapWayOut();
    void TapCard(const std::string& card);
    void Swipe(const engine::DisplayObject& card);
    void Pass(double seconds);

    Player& player_;
    std::map<std::string, int> tried_;  // ways out, by their names
};

}  // namespace tools
