#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/DisplayObject.h"
#include "engine/play/Command.h"

namespace engine {

class Loop;

/// Where a finger goes: an object by its name, or a place of the stage.
struct Spot {
    Spot(const char* objectName) : name(objectName) {}
    Spot(std::string objectName) : name(std::move(objectName)) {}
    Spot(Point point) : place(point) {}
    Spot(double x, double y) : place{x, y} {}

    std::string name;  // empty: the place
    Point place;
};

/// Plays the running app from a script, a command a line: the developers' hands and eyes.
/// Tests use the same class. A command that can't be done is an Error with a message for people.
class Player {
public:
    Player(Loop& loop, std::ostream& out);

    void command(std::string_view line);
    int play(std::istream& script);  // to its end, the app's or the first error's; an exit status

    // What the commands do.
    void rounds(int count);
    void seconds(double seconds);
    void press(Point place, int finger = 0);
    void move(Point place, int finger = 0);
    void lift(int finger = 0);
    void tap(std::string_view name);  // an error when something covers it
    void tap(Point place);
    void drag(const Spot& from, const Spot& to, double seconds = 0.5);  // a move each round
    void rub(std::string_view name, int moves);  // to and fro; a finger that is down stays down
    void wild(double seconds);                   // two fingers, everywhere, by the loop's dice
    DisplayPtr waitFor(std::string_view name, double seconds = 30);
    void waitUntil(std::string what, double seconds, const std::function<bool()>& reached);
    DisplayPtr find(std::string_view name) const;  // on the stage; one that can be tapped before others

    /// The floors above add their own: teach("wait scene NAME", ...).
    void teach(std::string usage, std::string does, std::function<void(const Given&)> run);

    Loop& loop() { return loop_; }
    std::ostream& out() { return out_; }

private:
    static constexpr double roundSeconds = 1.0 / 60;
    static int roundsIn(double seconds);
    void teachTime();
    void teachTouches();
    void teachGestures();
    void teachPrints();
    void teachServices();
    void printCommands();
    DisplayPtr need(std::string_view name) const;  // an error when nothing has it
    Point aimAt(std::string_view name);            // waits a second for it to take touches
    Point middleOf(const Spot& spot) const;
    void checkDown(int finger) const;
    void checkFront() const;

    Loop& loop_;
    std::ostream& out_;
    std::map<std::string, std::vector<Command>, std::less<>> commands_;  // the forms of each name
    std::set<int> fingers_;                                              // that are down
};

}  // namespace engine
