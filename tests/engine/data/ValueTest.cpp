/*
 * Checks how texts turn into numbers and back, and how a Value converts, shares, looks up and
 * writes what it holds. The conversion tests go through tables, each row giving one input and the
 * results expected from it. The later tests hold the same data through two handles or a weak
 * pointer, to show what is shared and when it is released.
 */
#include "engine/data/Value.h"

#include <gtest/gtest.h>

#include "engine/data/Text.h"
#include "engine/life/Errors.h"

using namespace engine;

TEST(Text, NumbersAreWhatATextBeginsWith) {
    struct Case {
        const char* text;
        double number;
        int whole;
        unsigned natural;
    };
    // Whole numbers drop the fraction towards zero and wrap at 32 bits: "-3.5" gives -3, and as
    // unsigned 4294967296 - 3 = 4294967293. Text that doesn't begin with a number gives 0, as do
    // "nan" and "inf". For 1e300 the integer columns call the tested functions themselves, so they
    // fix no particular result.
    for (const Case& c : {
             Case{"12.9px", 12.9, 12, 12},
             {"  -3.5", -3.5, -3, 4294967293u},
             {"-1", -1, -1, 4294967295u},
             {"4294967295", 4294967295.0, -1, 4294967295u},
             {"0xFF8800", 0xFF8800, 0xFF8800, 0xFF8800},
             {"+.5e1 ", 5, 5, 5},
             {"1,5", 1, 1, 1},
             {"", 0, 0, 0},
             {"red", 0, 0, 0},
             {"nan", 0, 0, 0},
             {"inf", 0, 0, 0},
             {"1e300", 1e300, wholeFrom(1e300), unsignedFrom(1e300)},
         }) {
        EXPECT_EQ(numberFrom(c.text), c.number) << c.text;
        EXPECT_EQ(wholeFrom(c.text), c.whole) << c.text;
        EXPECT_EQ(unsignedFrom(c.text), c.natural) << c.text;
    }
}

TEST(Text, NumbersAreWrittenAsPeopleDo) {
    // Negative zero loses its sign, so that no "-0" is shown.
    for (auto [number, text] : std::vector<std::pair<double, std::string>>{
             {3.0, "3"}, {-0.0, "0"}, {0.1, "0.1"}, {-2.5, "-2.5"}, {100000, "100000"}, {1e21, "1e+21"}})
        EXPECT_EQ(textFrom(number), text);
}

TEST(Text, Pieces) {
    // Empty pieces are kept: three commas make four pieces, and an empty text makes one.
    EXPECT_EQ(split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(split("", ','), std::vector<std::string>{""});
    // Unlike split, listFrom also trims the blanks round each piece.
    EXPECT_EQ(listFrom("400, 500 ,"), (std::vector<std::string>{"400", "500", ""}));
    EXPECT_EQ(trimmed("\n a b\t"), "a b");
    // Only the ASCII letters change; the accented capital stays.
    EXPECT_EQ(lowerCase("Road É"), "road É");
}

TEST(Value, ConvertsAsFlagsStoredAsTextsNeed) {
    struct Case {
        Value value;
        bool flag;
        double number;
        std::string text;
    };
    // A text is true whenever it isn't empty, so even "false" is, though its number is 0. The
    // number 0 is false however it is stored.
    for (const Case& c : std::vector<Case>{
             {{}, false, 0, ""},
             {nullptr, false, 0, ""},
             {true, true, 1, "true"},
             {false, false, 0, "false"},
             {3, true, 3, "3"},
             {3.0, true, 3, "3"},
             {0.0, false, 0, "0"},
             {4294967295u, true, 4294967295.0, "4294967295"},
             {"false", true, 0, "false"},
             {"12 coins", true, 12, "12 coins"},
             {"", false, 0, ""},
         }) {
        EXPECT_EQ(c.value.toBool(), c.flag) << c.text;
        EXPECT_EQ(c.value.toNumber(), c.number) << c.text;
        EXPECT_EQ(c.value.toText(), c.text);
    }
}

TEST(Value, ListsAndMapsAreLive) {
    Value map = Value::map();
    // Copying a Value that holds a map copies the handle: what is set through same is seen through
    // map, and the other way round.
    Value same = map;
    same.set("stars", Value::list());
    map["stars"].asList().push_back(3);
    map.set(0, "zero");
    EXPECT_EQ(same["stars"][0].toWhole(), 3);
    EXPECT_TRUE(same["stars"][1].missing());
    EXPECT_TRUE(same["stars"][-1].missing());
    EXPECT_EQ(same[0].toText(), "zero");
    // Setting an empty value removes the entry, which leaves "stars" alone.
    same.set(0, {});
    EXPECT_EQ(map.size(), 1);
    EXPECT_THROW(Value(3).asList(), Error);
    // Looking inside something that is no container gives a missing value, while asking for its
    // list throws.
    EXPECT_TRUE(Value(3)["anything"].missing());
}

TEST(Value, FindsAnObjectAsItselfAndItsBases) {
    struct Base {
        virtual ~Base() = default;
        int number = 1;
    };
    struct Other {
        virtual ~Other() = default;
        int number = 2;
    };
    // The Other part doesn't lie at the start of the object, so as must adjust the pointer. A
    // plain reinterpretation could read Base's 1 instead of 2.
    struct Both : Base, Other {};
    auto object = std::make_shared<Both>();
    std::weak_ptr<Both> alive = object;
    // Moved in, so the Value is the only owner and emptying it must end the object.
    Value value = std::move(object);
    EXPECT_EQ(value.as<Both>(), alive.lock());
    EXPECT_EQ(value.as<Other>()->number, 2);
    EXPECT_EQ(value.as<std::string>(), nullptr);
    EXPECT_EQ(Value(3).as<Both>(), nullptr);
    value = {};
    EXPECT_TRUE(alive.expired());
}

TEST(Value, JsonThereAndBack) {
    std::string text = R"({"a":[1,2.5,true,null,"ä"],"b":{"c":-7}})";
    Value value = Value::fromJson(text);
    // Compares the text itself, so the order of keys, the number forms and the unescaped letter
    // must all survive.
    EXPECT_EQ(value.toJson(), text);
    EXPECT_TRUE(value["a"][0].isWhole());
    EXPECT_TRUE(value["a"][1].isReal());
    EXPECT_EQ(value["b"]["c"].toWhole(), -7);
    EXPECT_TRUE(value == Value::fromJson(text));
    EXPECT_THROW(Value::fromJson("{\"a\":"), Error);
    // Nesting this deep has to be refused with an Error rather than use up the stack.
    EXPECT_THROW(Value::fromJson(std::string(100000, '[') + std::string(100000, ']')), Error);
    Value self = Value::list();
    self.asList().push_back(self);
    EXPECT_THROW(self.toJson(), Error);
    // Breaks the circle, as a list that holds itself would never be released.
    self.asList().clear();
}
