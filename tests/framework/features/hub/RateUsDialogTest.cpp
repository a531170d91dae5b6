#include "engine/display/TextInput.h"
#include "framework/features/hub/GameUtils.h"
#include "tests/support/DialogsApp.h"

namespace game {
namespace {

struct RateUs : testing::Test {
    RateUs() { open(); }
    void open() {
        EXPECT_TRUE(GameUtils::instance()->ShowRateUsDialog());
        app.run(1);
    }
    int lit() {
        int count = 0;
        for (const char* name : {"star_1", "star_2", "star_3", "star_4", "star_5"})
            count += dynamic_cast<Image&>(*app.player.find(name)).texture() != unlit.at(name);
        return count;
    }
    void noteUnlit() {
        for (const char* name : {"star_1", "star_2", "star_3", "star_4", "star_5"})
            unlit[name] = dynamic_cast<Image&>(*app.player.find(name)).texture();
    }
    TextInput& input() { return dynamic_cast<TextInput&>(*app.player.find("feedback_text_input")); }
    void askForFeedback() {
        app.tap("star_1");
        app.run(1.2);
        app.events();
    }

    support::DialogsApp app{"", "<rate_us_dialog/>"};
    std::map<std::string, TexturePtr> unlit;
    const Point beside{384, 1100};
};

TEST_F(RateUs, ThreeStarsLightOneByOneAndAskForFeedback) {
    noteUnlit();
    app.player.tap("star_3");
    EXPECT_EQ(app.events(), "event rate_us rating=3\n");
    app.run(0.04);
    for (int stars : {1, 2, 3, 3}) {
        EXPECT_EQ(lit(), stars);
        app.run(0.1);
    }
    app.player.tap(beside);
    app.player.tap("exit_pop_up");
    app.run(0.6);
    EXPECT_TRUE(app.shows("pop_up"));
    EXPECT_FALSE(app.shows("feedback_pop_up"));
    app.run(0.3);
    EXPECT_TRUE(input().focused());
    EXPECT_EQ(app.events(), "");
}

TEST_F(RateUs, FourStarsOpenTheStore) {
    app.player.tap("star_4");
    app.run(1.3);
    EXPECT_EQ(app.events(), "event rate_us rating=4\n");
    app.run(0.2);
    EXPECT_NE(app.events().find("org.example.toys"), std::string::npos);
    EXPECT_FALSE(app.shows("pop_up"));
}

TEST_F(RateUs, NinetyNineCharactersAreSentAndTheTextStays) {
    std::string written, sent;
    for (int i = 0; i < 120; ++i) {
        written += "ä";
        if (i < 99) sent += "ä";
    }
    askForFeedback();
    input().setText(written);
    app.tap("submit");
    EXPECT_EQ(app.events(), "event rate_us feedback=" + sent + "\n");
    app.player.tap(beside);
    EXPECT_TRUE(app.player.find("response")->visible());
    app.run(1.1);
    EXPECT_FALSE(app.shows("pop_up") || app.shows("feedback_pop_up"));

    open();
    askForFeedback();
    EXPECT_EQ(input().text(), written);
    app.player.tap(beside);
    EXPECT_FALSE(app.shows("pop_up") || app.shows("feedback_pop_up"));
    EXPECT_EQ(app.events(), "");
}

TEST_F(RateUs, DoesNotFollowToAnotherScreen) {
    app.player.tap("star_2");
    app.loop.stage().removeChildren();
    app.run(2);
    EXPECT_FALSE(app.shows("feedback_pop_up"));
    open();
    EXPECT_TRUE(app.shows("star_1"));
}

}  // namespace
}  // namespace game
