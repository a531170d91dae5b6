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
    DisplayPtr waitFor(std::string_view name, double seconds = 30);
    void waitUntil(std::string what, double seconds, const std::function<bool()>& reached);
    DisplayPtr find(std::string_view name) const;  // on the stage; one that can be tapped before others

    /// The floors above add their own: teach("wait scene NAME", ...).
    void teach(std::string usage, std::string does, std::function<void(const Given&)> run);

    Loop& loop() { return loop_; }
    std::ostream& out() { return out_; }

private:
    void teachTime();
    void teachTouches();
    void teachPrints();
    void teachServices();
    void printCommands();
    DisplayPtr need(std::string_view name) const;  // an error when nothing has it
    void checkDown(int finger) const;
    void checkFront() const;

    Loop& loop_;
    std::ostream& out_;
    std::map<std::string, std::vector<Command>, std::less<>> commands_;  // the forms of each name
    std::set<int> fingers_;                                              // that are down
};

}  // namespace engine
