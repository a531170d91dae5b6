#include "tools/player/Player.h"

#include <cmath>
#include <iomanip>
#include <istream>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/display/Touches.h"
#include "engine/host/Loop.h"
#include "tools/player/Aim.h"

namespace tools {

using namespace engine;

namespace {

constexpr double tapSeconds = 0.02;

}  // namespace

Player::Player(Loop& loop, std::ostream& out) : loop_(loop), out_(out) {
    teach("help", "prints all commands", [this](const Given&) { printCommands(); });
    teachTime();
    teachTouches();
    teachGestures();
    teachPrints();
    teachServices();
}

void Player::teach(std::string usage, std::string does, std::function<void(const Given&)> run) {
    Command command{std::move(usage), std::move(does), std::move(run)};
    commands_[command.name()].push_back(std::move(command));
}

void Player::command(std::string_view line) {
    std::vector<std::string> words = split(trimmed(line), ' ');
    std::erase(words, "");
    if (words.empty() || words[0].front() == '#') return;

    auto named = words.size() > 1 ? commands_.find(words[0] + " " + words[1]) : commands_.end();
    if (named == commands_.end()) named = commands_.find(words[0]);
    if (named == commands_.end()) throw Error("no such command; help lists them");
    std::string usages;
    for (const Command& command : named->second) {
        if (const std::optional<Given> given = command.read(words)) return command.run(*given);
        usages += (usages.empty() ? "" : " or ") + command.usage;
    }
    throw Error("it is " + usages);
}

void Player::printCommands() {
    for (const auto& [name, forms] : commands_)
        for (const Command& command : forms)
            out_ << std::left << std::setw(23) << command.usage << ' ' << command.does << '\n';
}

int Player::play(std::istream& script) {
    std::string line;
    while (!loop_.over() && std::getline(script, line)) {
        try {
            command(line);
        } catch (const std::exception& error) {
            out_ << "error: " << trimmed(line) << ": " << error.what() << std::endl;
            return 1;
        }
        out_ << std::flush;
    }
    return loop_.status();
}

// Time.

void Player::turn() {
    loop_.turn(pace_, {[this] { return now_; }, [this](double milliseconds) { now_ += milliseconds; }},
               [this] { hand_.tell(now_); });
    now_ += picture_;
}

/// A little less: sums of rounds are not exact.
double Player::after(double seconds) const { return now_ + 1000 * seconds - 1e-3; }

void Player::rounds(int count) { seconds(count / 60.0); }

void Player::seconds(double seconds) {
    for (const double end = after(seconds); now_ < end && !loop_.over();) turn();
}

void Player::slow(double milliseconds) { picture_ = milliseconds; }

void Player::waitUntil(std::string what, double seconds, const std::function<bool()>& reached) {
    for (const double end = after(seconds); !reached(); turn()) {
        if (loop_.over()) throw Error("the app ended before " + what);
        if (now_ >= end)
            throw Error("after " + textFrom(seconds) + " s still not " + what +
                        (loop_.away() ? ": the app is not at the front" : ""));
    }
}

DisplayPtr Player::waitFor(std::string_view name, double seconds) {
    DisplayPtr found;
    waitUntil("on the stage: " + std::string(name), seconds, [&] { return (found = find(name)) != nullptr; });
    return found;
}

void Player::teachTime() {
    teach("rounds N", "plays so many rounds", [this](const Given& given) { rounds(given.count("N")); });
    teach("seconds S", "plays so long", [this](const Given& given) { seconds(given.amount("S")); });
    teach("slow MS", "makes the phone draw so long at each picture from now on: 40 and 70 are slow ones",
          [this](const Given& given) { slow(given.amount("MS")); });
    teach("clock S", "sets the clock on the wall forward",
          [this](const Given& given) { loop_.advanceWallClock(given.number("S")); });
    teach(
        "wait NAME [S]", "plays until an object of that name is on the stage, 30 s at most",
        [this](const Given& given) { waitFor(given.text("NAME"), given.has("S") ? given.amount("S") : 30); });
    teach("leave", "sends the app to the background", [this](const Given&) { loop_.leave(); });
    teach("return", "brings the app back to the front", [this](const Given&) {
        loop_.comeBack();
        rounds(1);
    });
}

// Touches.

DisplayPtr Player::find(std::string_view name) const {
    const std::vector<DisplayPtr> named = objectsNamed(loop_.stage(), name);
    for (const DisplayPtr& object : named)
        if (placeToTap(loop_.stage(), *object)) return object;
    return named.empty() ? nullptr : named.front();
}

DisplayPtr Player::need(std::string_view name) const {
    if (DisplayPtr object = find(name)) return object;
    throw Error("nothing on the stage is called " + std::string(name));
}

void Player::press(Point place, int finger) {
    putDown(place, finger);
    playOut(finger);
}

void Player::putDown(Point place, int finger) {
    const Stage& stage = loop_.stage();
    if (!Rect{0, 0, stage.stageWidth(), stage.stageHeight()}.contains(place))
        throw Error("that is beside the stage");
    checkFront();
    if (hand_.isDown(finger)) throw Error("finger " + std::to_string(finger) + " is down already");
    hand_.press(finger, place);
}

void Player::move(Point place, int finger) {
    slide(place, 0, finger);
    playOut(finger);
}

void Player::slide(Point place, double seconds, int finger) {
    checkDown(finger);
    hand_.go(finger, place, 1000 * seconds);
}

void Player::lift(int finger) {
    checkDown(finger);
    const bool moves = hand_.isBusy(finger);
    hand_.lift(finger);
    playOut(finger);
    if (moves) rounds(2);  // its last way and its end come one after the other
}

void Player::playOut(int finger) {
    do turn();
    while (hand_.isBusy(finger) && !loop_.over());
}

void Player::checkDown(int finger) const {
    if (!hand_.isDown(finger)) throw Error("finger " + std::to_string(finger) + " is not down");
}

void Player::checkFront() const {
    const AdStandIn* ads = loop_.adStandIn();
    if (loop_.away() && !(ads && ads->onScreen())) throw Error("the app is not at the front");
}

void Player::tap(Point place) {
    putDown(place, 0);
    slide(place, tapSeconds);
    hand_.lift(0);
    playOut(0);
    turn();
}

void Player::tap(std::string_view name) { tap(aimAt(name)); }

Point Player::aimAt(std::string_view name) {
    DisplayPtr object = need(name);
    std::optional<Point> place = placeToTap(loop_.stage(), *object);
    // What has just come up may take no touches yet.
    const DoubleTapGuard& guard = loop_.stage().touches().guard;
    for (const double end = after(1); (!place || guard.covers(*place)) && now_ < end;) {
        turn();
        object = need(name);
        place = placeToTap(loop_.stage(), *object);
    }
    if (!place) throw Error(whyNotTapped(loop_.stage(), *object));
    return *place;
}

void Player::teachTouches() {
    const auto place = [](const Given& given) { return Point{given.number("X"), given.number("Y")}; };
    const auto finger = [](const Given& given) { return given.has("F") ? given.count("F") : 0; };
    teach("tap NAME", "touches an object and lifts; after 1 s in vain it says what is in the way",
          [this](const Given& given) { tap(given.text("NAME")); });
    teach("tap X Y", "touches a place of the stage and lifts",
          [this, place](const Given& given) { tap(place(given)); });
    teach("press X Y [F]", "puts a finger down, to rest there meanwhile: number F, or 0",
          [this, place, finger](const Given& given) { press(place(given), finger(given)); });
    teach("move X Y [F]", "moves a finger",
          [this, place, finger](const Given& given) { move(place(given), finger(given)); });
    teach(
        "slide X Y S [F]", "moves a finger there in S seconds, while the next commands are played",
        [this, place, finger](const Given& given) { slide(place(given), given.amount("S"), finger(given)); });
    teach("lift [F]", "lifts a finger", [this, finger](const Given& given) { lift(finger(given)); });
    teach("back", "presses the phone's back key", [this](const Given&) {
        if (loop_.away()) throw Error("the app is not at the front");
        loop_.key({.code = Key::back});
        rounds(1);
    });
}

}  // namespace tools
