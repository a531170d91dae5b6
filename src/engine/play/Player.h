#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/DisplayObject.h"

namespace engine {

class Loop;

/// Plays the running app from a script, a command a line: the developers' hands and eyes.
/// Tests use the same class. A command that can't be done is an Error with a message for people.
class Player {
public:
    using Words = std::vector<std::string>;

    Player(Loop& loop, std::ostream& out);

    void command(std::string_view line);
    int play(std::istream& script);  // to its end, the app's or the first error's; an exit status

    // What the commands do.
    void rounds(int count);
    void seconds(double seconds);
    void tap(std::string_view name);  // an error when something covers it
    void tap(Point place);
    DisplayPtr waitFor(std::string_view name, double seconds = 30);
    void waitUntil(std::string what, double seconds, const std::function<bool()>& reached);
    DisplayPtr find(std::string_view name) const;  // on the stage; one that can be tapped before others

    // What the floors above add.
    void teach(std::string name, std::function<void(const Words&)> command);  // "wait scene": two words
    std::function<DisplayPtr(std::string_view name)> findControl;  // asked when no object has that name

    Loop& loop() { return loop_; }
    std::ostream& out() { return out_; }

private:
    void teachTime();
    void teachTouches();
    void teachPrints();
    void teachServices();

    Loop& loop_;
    std::ostream& out_;
    std::map<std::string, std::function<void(const Words&)>, std::less<>> commands_;
};

}  // namespace engine
