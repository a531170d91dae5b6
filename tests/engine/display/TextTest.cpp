/*
 * Checks how text is measured and broken into lines, and how an input field follows taps and keys.
 * The fixture owns a Loop and puts one field on its stage; tap, type and press hand their input to
 * the loop and then run a round, after which the field has dealt with it. Typed text reaches the
 * field only while it has the focus, which it gets from a tap or from focus.
 */
#include <gtest/gtest.h>

#include "engine/display/TextInput.h"
#include "engine/host/Loop.h"

namespace engine {
namespace {

TEST(TextTest, TextsAreMeasuredWithoutAScreen) {
    TextField text(200, 100, "Ten", {.size = 30});
    const Rect one = text.textBounds();
    EXPECT_GT(one.width, 30);
    // The field is 200 by 100, so text that is centred in both directions has its middle at 100,
    // 50.
    EXPECT_NEAR(one.centre().x, 100, 1);
    EXPECT_NEAR(one.centre().y, 50, 1);
    text.setText("Ten words that do not fit into one line here");
    EXPECT_GE(text.textBounds().height, 3 * one.height);
    EXPECT_LE(text.textBounds().width, 200);
    text.setShrinkToFit(true);
    EXPECT_LE(text.textBounds().height, 100);
    EXPECT_EQ(text.bounds(), (Rect{0, 0, 200, 100}));
    text.setSizeToText(true);
    // A field that takes its size from the text doesn't wrap: it grows past its old width of 200,
    // and its height is again that of a single line at full size.
    EXPECT_GT(text.width(), 400) << "in one line";
    EXPECT_EQ(text.height(), one.height);
}

TEST(TextTest, AWordTooLongForItsLineBreaks) {
    TextField text(60, 300, "Donaudampfschiff", {.size = 30});
    EXPECT_GT(text.textBounds().height, 60);
    EXPECT_LE(text.textBounds().width, 60);
    // No letter fits into a width of 1. A line must take one nevertheless, or breaking would never
    // get to the end of the word.
    TextField narrow(1, 10, "ab", {.size = 30});
    EXPECT_GT(narrow.textBounds().height, 60) << "one letter a line at least";
}

class TextInputTest : public testing::Test {
protected:
    TextInputTest() {
        input_->setPlace(100, 100);
        loop_.stage().addChild(input_);
    }
    // The press gets a round of its own before the lift, so both have been told when this returns.
    void tap(double x, double y) {
        loop_.press(x, y);
        loop_.round();
        loop_.lift();
        loop_.round();
    }
    void type(std::string text) {
        loop_.key({.text = std::move(text)});
        loop_.round();
    }
    void press(int code) {
        loop_.key({.code = code});
        loop_.round();
    }

    Loop loop_{{}};
    // Placed at 100, 100 it covers 100 to 400 across and 100 to 300 down: a tap at 390, 105 hits
    // it beside its first line, one at 10, 10 misses it.
    std::shared_ptr<TextInput> input_ = std::make_shared<TextInput>(
        300, 200, TextFormat{.size = 30, .across = Align::left, .down = Align::top});
};

TEST_F(TextInputTest, APersonWritesAndMends) {
    // Typed before the field has the focus, so it must not turn up in the text.
    type("lost");
    tap(150, 150);
    ASSERT_TRUE(input_->focused());
    for (const char* letter : {"B", "\u00e4", "r", "x"}) type(letter);
    press(Key::backspace);
    press(Key::enter);
    type("2");
    press(Key::up);
    press(Key::home);
    press(Key::right);
    press(Key::del);
    type("ea");
    EXPECT_EQ(input_->text(), "Bear\n2");
    tap(390, 105);
    type("!");
    EXPECT_EQ(input_->text(), "Bear!\n2") << "at the end of the line that was touched";
}

TEST_F(TextInputTest, OnlyWhileItHasTheFocusDoesItTakeKeys) {
    Scope scope(nullptr);
    int heard = 0;
    loop_.listenToKeys(scope, 0, [&heard] { ++heard; });
    input_->focus();
    press(Key::back);
    EXPECT_EQ(heard, 0) << "the first one only ends the writing";
    EXPECT_FALSE(input_->focused());
    press(Key::back);
    EXPECT_EQ(heard, 1);

    input_->focus();
    tap(10, 10);
    EXPECT_FALSE(input_->focused());

    input_->focus();
    type("kept");
    // Disposing ends the focus but keeps the text, and a tap after the field is shown again lets
    // it be written on.
    input_->dispose();
    EXPECT_FALSE(input_->focused());
    loop_.stage().addChild(input_);
    tap(390, 150);
    type("!");
    EXPECT_EQ(input_->text(), "kept!") << "shown again after it was disposed";
}

}  // namespace
}  // namespace engine
