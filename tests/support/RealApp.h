#pragma once

#include <gtest/gtest.h>

#include <sstream>

#include "framework/features/activity/AnimationInterface.h"
#include "tools/play/WayFinder.h"
#include "tools/player/Player.h"

namespace support {

/// The app itself with its own content, without its splash, in the game of a card. Every uncaught error and
/// every line of the crash log fails the test.
///
///     support::RealApp app("turtle_eggs");
///     app.play({"wait egg_", "tap egg_", "wait running_"});  // the player's commands
///     EXPECT_TRUE(app.comesBackToGames(60));
class RealApp {
public:
    struct Setup {
        engine::Device device = {.manufacturer = "android"};  // "linux" has no ads, videos or events
        unsigned seed = 1;
        std::function<void(const engine::Xml& entry)> changeEntry = nullptr;  // the game's own element
        std::function<void(const engine::Xml& dataXml)> change = nullptr;
        bool withDailyBonus = false;                   // it would greet every test, and change its balance
        game::ActivityTypes moreTypes = {};            // beside the app's, or in their place
        engine::Screen screen = engine::Screen::none;  // `invisible` for a test that reads pixels
    };
    explicit RealApp(const std::string& card) : RealApp(card, Setup{}) {}
    RealApp(const std::string& card, const Setup& setup);  // "": it stays on the start screen
    ~RealApp();

    static engine::Xml dataXml();  // as it is baked

    void play(std::initializer_list<std::string> commands);
    /// Until something has come true; false: it didn't in that time. Ads on the way are closed.
    bool waitFor(const std::function<bool()>& happened, double seconds = 30);
    bool comesBackToGames(double seconds = 30) { return waitFor(tools::WayFinder::IsAtGames, seconds); }
    void open(const std::string& card) { way.Open(card); }  // from wherever it is
    void leave() { way.GoToGames(); }                       // by taps

    template <class Game>
    Game& game() const {
        if (auto* running = dynamic_cast<Game*>(tools::WayFinder::RunningActivity())) return *running;
        throw engine::Error("That game is not running");
    }
    engine::DisplayPtr shown(std::string_view name) const { return player.find(name); }  // or none
    /// How often analytics has heard an event that begins so: "activity_completion".
    int events(std::string_view beginning);
    /// Uncaught errors and lines of the crash log. Those that a test takes don't fail it.
    std::vector<std::string> takeErrors();

    engine::Loop loop;
    std::ostringstream out;  // what the commands print
    tools::Player player{loop, out};
    tools::WayFinder way{player};

private:
    void start(const std::string& card, const Setup& setup);
    void readJournal();

    std::vector<std::string> errors_, events_;
    struct Running;
    std::unique_ptr<Running> running_;
    engine::Scope life_{nullptr};
};

}  // namespace support
