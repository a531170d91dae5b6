/*
 * Checks how a list of animation entries read from XML is built, found by key and handed out in
 * turn. The fixture registers Named for the id "named", so registry() can turn short attribute
 * strings into real activities, and turns() joins the names picked by successive SelectActivity
 * calls into one string. A whole rotation is thus compared at once.
 */
#include "framework/features/activity/AnimationActivities.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

class Named : public AnimationInterface {
public:
    explicit Named(const Xml& entry) : AnimationInterface(entry.attribute("name")) {
        // The throw makes an entry that cannot be built; its text is expected among the reported
        // errors further down.
        if (name().empty()) throw Error("no name");
    }

protected:
    void Run() override {}
};

class AnimationActivitiesTest : public testing::Test {
protected:
    static AppInput input() {
        AppInput with = support::TestApp::input();
        with.activityTypes["named"] = MakeActivity<Named>;
        return with;
    }
    AnimationActivities registry(std::initializer_list<std::string> entries, const std::string& random = "") {
        std::string text = "<list randomize_first='" + random + "'>";
        for (const std::string& entry : entries) text += "<animation_activity " + entry + "/>";
        return {Xml::parse(text + "</list>"), *app.info};
    }
    static std::string turns(AnimationActivities& activities, int count) {
        std::string names;
        while (count-- > 0) {
            // An empty slot comes back as null and is written as "-", so positions in the string
            // still match entries in the list.
            const AnimationInterface* next = activities.SelectActivity();
            names += next ? next->name() : "-";
        }
        return names;
    }

    support::TestApp app{{}, {}, input()};
};

TEST_F(AnimationActivitiesTest, TheRotationBeginsAtRandomOnlyWhenItIsToldSo) {
    app.loop.dice = [] { return 0.99; };
    // A draw of 0.99 over three entries points at the last one, so the random start gives "cabca".
    // "True" with a capital does not switch it on.
    for (const auto& [random, names] : {std::pair{"", "abcab"}, {"True", "abcab"}, {"true", "cabca"}}) {
        auto three = registry({"id='named' name='a'", "id='named' name='b'", "id='named' name='c'"}, random);
        EXPECT_EQ(turns(three, 5), names) << random;
    }
}

TEST_F(AnimationActivitiesTest, EntriesAreFoundByTheirKeys) {
    auto list =
        registry({"id='named' name='a'", "id='named' name='b' unique_id='second'", "id='named' name='c'",
                  "id='previous_animation' previous_unique_id='second' unique_id='again'"});
    // Without a unique_id an entry is found by its id, and of a and c, which share "named", the
    // later one wins.
    EXPECT_EQ(list.Activity("named")->name(), "c");
    EXPECT_EQ(list.Activity("again"), list.Activity("second"));
    EXPECT_EQ(list.Activity("b"), nullptr);
    // The fourth turn repeats b, because previous_animation hands out the very object it refers
    // to.
    EXPECT_EQ(turns(list, 4), "abcb");
}

TEST_F(AnimationActivitiesTest, WhatCannotBeBuiltLeavesItsSlotEmpty) {
    std::string errors;
    app.loop.crashed.listen(app.scope, [&errors](const std::string& error) { errors += error + "; "; });
    // The first four entries stay empty for different reasons: an unknown type, a constructor that
    // throws, "feeding", and a reference to an entry that comes later in the list. The expected
    // text has messages for the first two alone.
    auto list = registry({"id='chess'", "id='named'", "id='feeding'",
                          "id='previous_animation' previous_unique_id='later'",
                          "id='named' name='a' unique_id='later'"});
    EXPECT_EQ(list.ActivitiesCount(), 5);
    EXPECT_EQ(turns(list, 5), "----a");
    EXPECT_EQ(errors, "Unexpected animation type \"chess\"; no name; ");
    EXPECT_THROW(registry({}), Error);
}

}  // namespace
}  // namespace game
