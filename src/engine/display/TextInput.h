#pragma once

#include "engine/display/Keys.h"
#include "engine/display/TextField.h"

namespace engine {

/// A text of several lines that a person writes. A touch begins it, one elsewhere or the back key ends it.
/// Letters become smaller when the box is full.
class TextInput : public TextField {
public:
    TextInput(double width, double height, TextFormat format);

    void focus();  // on the stage: takes the keys, and a phone shows its keyboard
    void leave();
    bool focused() const { return focused_; }

    std::string_view className() const override { return "TextInput"; }
    void dispose() override;
    void draw(Painter& painter) override;

private:
    void listen();
    void take(Key& key);
    void move(std::size_t caret);
    void replace(std::size_t from, std::size_t to, std::string_view text);
    std::size_t before(std::size_t place) const;  // the letter before or after
    std::size_t after(std::size_t place) const;
    std::size_t lineOf(std::size_t place) const;
    std::size_t startOf(std::size_t line) const;
    Point pointOf(std::size_t place) const;
    std::size_t placeAt(Point point) const;

    std::size_t caret_ = 0;  // in bytes
    bool focused_ = false;
    double shown_ = 0;  // for how long the caret has stood still
    Scope focus_{nullptr};
};

}  // namespace engine
