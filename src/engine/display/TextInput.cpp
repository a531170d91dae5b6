#include "engine/display/TextInput.h"

#include <cmath>

#include "engine/display/Letters.h"
#include "engine/display/Stage.h"
#include "engine/picture/Painter.h"

namespace engine {

namespace {

constexpr int beforeTheApp = 1000;  // priority of its keys: nobody else hears them
constexpr double blink = 0.5;

bool withinLetter(char byte) { return (byte & 0xc0) == 0x80; }

}  // namespace

TextInput::TextInput(double width, double height, TextFormat format)
    : TextField(width, height, "", std::move(format)) {
    setShrinkToFit(true);
    listen();
}

void TextInput::listen() {
    touched.listen(life(), [this](TouchEvent& event) {
        if (const Touch* touch = event.on(*this, Touch::began)) {
            focus();
            move(placeAt(touch->in(*this)));
        }
    });
    removedFromStage.listen(life(), [this] { leave(); });
}

void TextInput::dispose() {
    leave();
    TextField::dispose();
    listen();  // it may be shown again
}

void TextInput::focus() {
    if (focused_ || !stage()) return;
    focused_ = true;
    caret_ = text().size();
    stage()->keys().listen(focus_, beforeTheApp, [this](Key& key) { take(key); });
    stage()->touched.listen(focus_, [this](TouchEvent& event) {
        for (const Touch& touch : event.touches)
            if (touch.phase == Touch::began && !(touch.target && touch.target->within(*this))) return leave();
    });
    frame.listen(focus_, [this](double seconds) {
        const bool was = std::fmod(shown_, 2 * blink) < blink;
        shown_ += seconds;
        if (was != (std::fmod(shown_, 2 * blink) < blink)) changed();
    });
    if (auto* painter = Painter::current()) painter->showKeyboard(true);
    changed();
}

void TextInput::leave() {
    if (!std::exchange(focused_, false)) return;
    if (auto* painter = Painter::current()) painter->showKeyboard(false);
    changed();
    focus_.end();
}

void TextInput::take(Key& key) {
    key.consumed = true;
    if (!key.text.empty()) return replace(caret_, caret_, key.text);
    const std::size_t line = lineOf(caret_);
    const Point place = pointOf(caret_);
    switch (key.code) {
        case Key::back:
            return leave();
        case Key::enter:
            return replace(caret_, caret_, "\n");
        case Key::backspace:
            return replace(before(caret_), caret_, "");
        case Key::del:
            return replace(caret_, after(caret_), "");
        case Key::left:
            return move(before(caret_));
        case Key::right:
            return move(after(caret_));
        case Key::home:
            return move(startOf(line));
        case Key::end:
            return move(placeAt({1e9, place.y}));
        case Key::up:
            return move(line == 0 ? 0 : placeAt({place.x, place.y - layout().lineHeight}));
        case Key::down:
            return move(placeAt({place.x, place.y + layout().lineHeight}));
        default:
            return;
    }
}

void TextInput::move(std::size_t caret) {
    caret_ = caret;
    shown_ = 0;
    changed();
}

void TextInput::replace(std::size_t from, std::size_t to, std::string_view with) {
    std::string now = text();
    now.replace(from, to - from, with);
    setText(std::move(now));
    move(from + with.size());
}

std::size_t TextInput::before(std::size_t place) const {
    if (place > 0) --place;
    while (place > 0 && withinLetter(text()[place])) --place;
    return place;
}

std::size_t TextInput::after(std::size_t place) const {
    if (place < text().size()) ++place;
    while (place < text().size() && withinLetter(text()[place])) ++place;
    return place;
}

std::size_t TextInput::startOf(std::size_t line) const {
    std::size_t start = 0;
    for (std::size_t i = 0; i < line; ++i) {
        start += layout().lines[i].text.size();
        if (start < text().size() && text()[start] == '\n') ++start;
    }
    return start;
}

std::size_t TextInput::lineOf(std::size_t place) const {
    std::size_t line = layout().lines.size() - 1;
    while (line > 0 && startOf(line) > place) --line;
    return line;
}

Point TextInput::pointOf(std::size_t place) const {
    const std::size_t number = lineOf(place);
    const Line& line = layout().lines[number];
    return {line.x + Letters::ofSize(layout().size).width(line.text.substr(0, place - startOf(number))),
            line.y};
}

std::size_t TextInput::placeAt(Point point) const {
    const auto& lines = layout().lines;
    std::size_t number = 0;
    while (number + 1 < lines.size() && lines[number + 1].y <= point.y) ++number;
    const std::size_t start = startOf(number);
    std::size_t end = start + lines[number].text.size();
    // The end of a line that goes on is the start of the next one.
    if (number + 1 < lines.size() && startOf(number + 1) == end && end > start) end = before(end);
    std::size_t nearest = start;
    for (std::size_t place = start;; place = after(place)) {
        if (std::abs(pointOf(place).x - point.x) < std::abs(pointOf(nearest).x - point.x)) nearest = place;
        if (place >= end) return nearest;
    }
}

void TextInput::draw(Painter& painter) {
    TextField::draw(painter);
    if (!focused_ || std::fmod(shown_, 2 * blink) >= blink) return;
    const Point place = pointOf(std::min(caret_, text().size()));
    painter.rectangle({place.x, place.y, std::max(2.0, layout().size / 12), layout().lineHeight},
                      format().colour);
}

}  // namespace engine
