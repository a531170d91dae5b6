#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/DisplayObject.h"
#include "engine/host/Pace.h"
#include "tools/player/Command.h"
#include "tools/player/Hand.h"

namespace engine {
class Loop;
}

namespace tools {

/// Where a finger goes: an object by its name, or a place of the stage.
struct Spot {
    Spot(const char* objectName) : name(objectName) {}
    Spot(std::string objectName) : name(std::move(objectName)) {}
    Spot(engine::Point point) : place(point) {}
    Spot(double x, double y) : place{x, y} {}

    std::string name;  // empty: the place
    engine::Point place;
};

/// Plays the running app from a script, a command a line: the developers' hands and eyes.
/// Tests use the same class. A command that can't be done is an Error with a message for people.
class Player {
public:
    Player(engine::Loop& loop, std::ostream& out);

    void command(std::string_view line);
    int play(std::istream& script);  // to its end, the app's or the first error's; an exit status

    // What the commands do.
    void rounds(int count);
    void seconds(double seconds);
    void slow(double milliseconds);  // that each picture takes; several rounds follow one of more than 17
    void press(engine::Point place, int finger = 0);                  // a finger stays down while others play
    void move(engine::Point place, int finger = 0);                   // at once
    void slide(engine::Point place, double seconds, int finger = 0);  // while the next commands are played
    void lift(int finger = 0);
    void tap(std::string_view name);  // an error when something covers it
    void tap(engine::Point place);
    void drag(const Spot& from, const Spot& to, double seconds = 0.5);
    void rub(std::string_view name, double seconds);  // to and fro; a finger that is down stays down
    /// Two fingers everywhere, now and then a thumb, a slap and a late picture, by the loop's dice.
    void wild(double seconds, const std::function<bool()>& goesOn = nullptr);
    engine::DisplayPtr waitFor(std::string_view name, double seconds = 30);
    void waitUntil(std::string what, double seconds, const std::function<bool()>& reached);
    engine::DisplayPtr find(std::string_view name) const;  // on the stage; first one that can be tapped

    /// Who knows more of the app adds commands: teach("wait scene NAME", ...).
    void teach(std::string usage, std::string does, std::function<void(const Given&)> run);

    engine::Loop& loop() { return loop_; }
    std::ostream& out() { return out_; }

private:
    void turn();                         // until the next picture has been drawn
    void playOut(int finger);            // until it has done all
    double after(double seconds) const;  // from now; ms
    void teachTime();
    void teachTouches();
    void teachGestures();
    void teachPrints();
    void teachServices();
    void printCommands();
    engine::DisplayPtr need(std::string_view name) const;  // an error when nothing has it
    engine::Point aimAt(std::string_view name);            // waits a second for it to take touches
    engine::Point middleOf(const Spot& spot) const;
    void putDown(engine::Point place, int finger);
    void checkDown(int finger) const;
    void checkFront() const;

    engine::Loop& loop_;
    std::ostream& out_;
    std::map<std::string, std::vector<Command>, std::less<>> commands_;  // the forms of each name
    Hand hand_{loop_};
    double now_ = 0, picture_ = 0;  // ms
    engine::Pace pace_{1000.0 / 60};
};

}  // namespace tools
