/*
 * Parses short documents, builds and changes trees by hand, and asks for elements that do not
 * exist. An Xml works as a handle on one element of a tree: it tests false when there is no such
 * element, and it keeps answering after other handles on the same tree are gone. Each test builds
 * its own tree, so they can run in any order.
 */
#include "engine/data/Xml.h"

#include <gtest/gtest.h>

#include "engine/life/Errors.h"

using namespace engine;

TEST(Xml, ReadsChildrenAndAttributes) {
    Xml game = Xml::parse(R"(<?xml version="1.0"?><!-- cars -->
        <game width="768" colour="0xff0000" next="-1" empty="" on="true" off="True">
            <car id="1">first</car><!-- no car --><map/><car id="2"><![CDATA[<b>]]></car>
        </game>)");
    EXPECT_EQ(game.name(), "game");
    EXPECT_EQ(game.whole("width"), 768);
    EXPECT_EQ(game.whole("colour"), 0xff0000);
    // "-1" comes back as the unsigned number with the same 32 bits, 2^32 - 1 = 4294967295.
    EXPECT_EQ(game.natural("next"), 4294967295u);
    EXPECT_TRUE(game.has("empty"));
    EXPECT_EQ(game.given("empty"), "");
    EXPECT_EQ(game.given("absent"), std::nullopt);
    EXPECT_TRUE(game.isTrue("on"));
    EXPECT_FALSE(game.isTrue("off"));
    // Comments and line breaks between the elements don't count: car, map, car.
    ASSERT_EQ(game.children().size(), 3u);
    EXPECT_EQ(game.children()[1].name(), "map");
    ASSERT_EQ(game.children("car").size(), 2u);
    EXPECT_EQ(game.children("car")[1].text(), "<b>");
    EXPECT_EQ(game.child("car").text(), "first");
    EXPECT_EQ(game.child("car").parent(), game);
    EXPECT_FALSE(game.parent());
}

TEST(Xml, AnAbsentElementAnswersEmpty) {
    // There is no "b" in "a", so every call below works on a handle to nothing; none of them may
    // throw.
    Xml none = Xml::make("a").child("b");
    EXPECT_FALSE(none);
    EXPECT_FALSE(none.child("c"));
    EXPECT_EQ(none.attribute("x") + none.name() + none.text(), "");
    EXPECT_TRUE(none.children().empty());
    EXPECT_FALSE(none.add("c"));
    none.set("x", "1");
    none.remove();
    EXPECT_FALSE(none.copy());
}

TEST(Xml, CanBeChanged) {
    Xml list = Xml::make("list");
    Xml first = list.add("item");
    first.set("name", "<\"&");
    // Copied with its item before the changes below, so it still prints the first name.
    Xml copy = list.copy();
    // Adding an element that already has a place adds a copy of it: "second" goes to the copy and
    // first keeps its own name.
    list.add(first).set("name", "second");
    first.remove();
    EXPECT_EQ(first.attribute("name"), "<\"&");  // still readable
    EXPECT_FALSE(first.parent());
    ASSERT_EQ(list.children().size(), 1u);
    EXPECT_EQ(list.child("item").attribute("name"), "second");
    EXPECT_EQ(Xml::parse(copy.print()).child("item").attribute("name"), "<\"&");
    list.child("item").removeAttribute("name");
    EXPECT_FALSE(list.child("item").has("name"));
}

TEST(Xml, TheTreeLivesWithItsElements) {
    // The handle on the document is a temporary that is gone after this statement, so inner alone
    // has to keep the tree alive.
    Xml inner = Xml::parse("<a><b c='d'/></a>").child("b");
    EXPECT_EQ(inner.parent().name(), "a");
    EXPECT_EQ(inner.attribute("c"), "d");
}

TEST(Xml, BadXmlNamesItsLine) {
    for (auto [text, line] : std::vector<std::pair<std::string, std::string>>{
             {"<a>\n<b>\n</a>", "line 3"}, {"", "line 1"}, {"no xml", "line 1"}})
        try {
            Xml::parse(text);
            ADD_FAILURE() << text;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(line), std::string::npos) << error.what();
        }
}
