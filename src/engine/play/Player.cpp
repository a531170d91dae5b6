#include "engine/play/Player.h"

#include <cmath>
#include <istream>
#include <optional>
#include <ostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "engine/play/Aim.h"

namespace engine {

namespace {

constexpr double roundSeconds = 1.0 / 60;

std::string wordAt(const Player::Words& words, std::size_t place, const char* what) {
    if (place >= words.size()) throw Error(words[0] + ": " + what + " is missing");
    return words[place];
}

bool isNumber(const std::string& word) {
    return !word.empty() && word.find_first_not_of("+-.0123456789") == std::string::npos;
}

double numberAt(const Player::Words& words, std::size_t place, const char* what) {
    const std::string word = wordAt(words, place, what);
    if (!isNumber(word)) throw Error(words[0] + ": " + what + " is no number: " + word);
    return numberFrom(word);
}

double secondsAt(const Player::Words& words, std::size_t place) {
    return place < words.size() ? numberAt(words, place, "the time") : 30;
}

}  // namespace

Player::Player(Loop& loop, std::ostream& out) : loop_(loop), out_(out) {
    teachTime();
    teachTouches();
    teachPrints();
    teachServices();
}

void Player::teach(std::string name, std::function<void(const Words&)> command) {
    commands_[std::move(name)] = std::move(command);
}

void Player::command(std::string_view line) {
    Words words;
    for (std::string& word : split(trimmed(line), ' '))
        if (!word.empty()) words.push_back(std::move(word));
    if (words.empty() || words[0].front() == '#') return;

    auto found = words.size() > 1 ? commands_.find(words[0] + " " + words[1]) : commands_.end();
    if (found == commands_.end()) found = commands_.find(words[0]);
    if (found == commands_.end()) throw Error("there is no command " + words[0]);
    found->second(words);
}

int Player::play(std::istream& script) {
    std::string line;
    while (!loop_.over() && std::getline(script, line)) {
        try {
            command(line);
        } catch (const std::exception& error) {
            out_ << "error: " << error.what() << std::endl;
            return 1;
        }
        out_ << std::flush;
    }
    return loop_.status();
}

// Time.

void Player::rounds(int count) {
    for (int i = 0; i < count && !loop_.over(); ++i) loop_.round(roundSeconds);
}

void Player::seconds(double seconds) { rounds(static_cast<int>(std::ceil(seconds / roundSeconds - 1e-6))); }

void Player::waitUntil(std::string what, double seconds, const std::function<bool()>& reached) {
    const int most = static_cast<int>(std::ceil(seconds / roundSeconds - 1e-6));
    for (int i = 0; !reached(); ++i) {
        if (loop_.over()) throw Error("the app ended before " + what);
        if (i >= most) throw Error("after " + textFrom(seconds) + " s still not " + what);
        rounds(1);
    }
}

DisplayPtr Player::waitFor(std::string_view name, double seconds) {
    DisplayPtr found;
    waitUntil("on the stage: " + std::string(name), seconds, [&] { return (found = find(name)) != nullptr; });
    return found;
}

void Player::teachTime() {
    teach("rounds",
          [this](const Words& words) { rounds(static_cast<int>(numberAt(words, 1, "their number"))); });
    teach("seconds", [this](const Words& words) { seconds(numberAt(words, 1, "their number")); });
    teach("clock", [this](const Words& words) { loop_.advanceWallClock(numberAt(words, 1, "the time")); });
    teach("wait", [this](const Words& words) { waitFor(wordAt(words, 1, "the name"), secondsAt(words, 2)); });
    teach("leave", [this](const Words&) { loop_.leave(); });
    teach("return", [this](const Words&) {
        loop_.comeBack();
        rounds(1);
    });
}

// Touches.

DisplayPtr Player::find(std::string_view name) const {
    const std::vector<DisplayPtr> named = objectsNamed(loop_.stage(), name);
    for (const DisplayPtr& object : named)
        if (placeToTap(loop_.stage(), *object)) return object;
    if (!named.empty()) return named.front();
    return findControl ? findControl(name) : nullptr;
}

void Player::tap(Point place) {
    loop_.press(place.x, place.y);
    rounds(1);
    loop_.lift();
    rounds(2);
}

void Player::tap(std::string_view name) {
    const DisplayPtr object = find(name);
    if (!object) throw Error("nothing on the stage is called " + std::string(name));
    const std::optional<Point> place = placeToTap(loop_.stage(), *object);
    if (!place) throw Error(std::string(name) + " can't be tapped: " + whyNotTapped(loop_.stage(), *object));
    tap(*place);
}

void Player::teachTouches() {
    const auto place = [](const Words& words) {
        return Point{numberAt(words, 1, "x"), numberAt(words, 2, "y")};
    };
    const auto finger = [](const Words& words, std::size_t at) {
        return at < words.size() ? static_cast<int>(numberAt(words, at, "the finger")) : 0;
    };
    teach("tap", [this, place](const Words& words) {
        if (words.size() == 3 && isNumber(words[1]))
            tap(place(words));
        else
            tap(wordAt(words, 1, "the name"));
    });
    teach("press", [this, place, finger](const Words& words) {
        loop_.press(place(words).x, place(words).y, finger(words, 3));
        rounds(1);
    });
    teach("move", [this, place, finger](const Words& words) {
        loop_.move(place(words).x, place(words).y, finger(words, 3));
        rounds(1);
    });
    teach("lift", [this, finger](const Words& words) {
        loop_.lift(finger(words, 1));
        rounds(1);
    });
    teach("back", [this](const Words&) {
        loop_.key({.code = Key::back});
        rounds(1);
    });
}

}  // namespace engine
