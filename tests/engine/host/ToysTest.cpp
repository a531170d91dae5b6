#include <gtest/gtest.h>

#include <sstream>

#include "engine/effects/Skeleton.h"
#include "engine/host/Words.h"
#include "tests/app/Toys.h"
#include "tools/player/Player.h"

namespace engine {
namespace {

/// The tests' whole app on real pixels, driven by the player.
class ToysTest : public testing::Test {
protected:
    static Options options() {
        Options options;
        options.screen = Screen::invisible;
        options.device.application = builtContent().parent_path() / "tests-app";
        return options;
    }
    void SetUp() override {
        ASSERT_TRUE(loop_.files().exists(Folder::application, "data.xml")) << "./test bakes the tests' app";
        player_.waitFor("title", 1);
    }
    void expectColours(std::initializer_list<std::pair<Point, unsigned>> points) {
        const BitmapPtr picture = loop_.picture();
        for (const auto& [place, wanted] : points) {
            const unsigned got = picture->pixel(int(place.x), int(place.y));
            for (const int shift : {0, 8, 16})
                EXPECT_NEAR(got >> shift & 255, wanted >> shift & 255, 6)
                    << std::hex << got << " at " << std::dec << place.x << "," << place.y;
        }
    }

    Loop loop_{options()};
    tests::Toys toys_{loop_};
    std::ostringstream out_;
    tools::Player player_{loop_, out_};
    Scope scope_{nullptr};
};

TEST_F(ToysTest, ShowsWhatTheDataSay) {
    constexpr unsigned sky = 0xbfe8ff, yellow = 0xffcc33, grey = 0x5b6470;
    player_.seconds(0.5);  // the brick has half faded, the lamp shows its second frame
    const auto check = [&] {
        expectColours({{{10, 10}, sky},
                       {{200, 200}, yellow},
                       {{560, 200}, 0xd396a0},
                       {{384, 500}, grey},
                       {{220, 500}, sky},  // the road behind its window's edge
                       {{384, 800}, yellow}});
    };
    check();
    loop_.loseGraphics();
    check();
}

TEST_F(ToysTest, AnswersTapsWithASound) {
    player_.command("tap star");
    player_.command("sounds");
    EXPECT_EQ(out_.str().substr(0, 23), "assets/global/tick.mp3 ");
    player_.seconds(3);
    out_.str("");
    player_.command("sounds");
    EXPECT_EQ(out_.str(), "");
}

TEST_F(ToysTest, AFigureARowAndCardsAnswerTapsToo) {
    player_.seconds(0.2);
    const auto bear = std::dynamic_pointer_cast<Skeleton>(player_.find("bear"));
    const Rect walking = bear->picture("right_arm")->boundsIn(*bear);
    player_.command("tap bear");
    player_.command("tap card");
    player_.seconds(0.7);
    EXPECT_LT(bear->picture("right_arm")->boundsIn(*bear).y, walking.y - 20);
    EXPECT_NE(bear->picture("lids")->texture(), nullptr);
    expectColours({{{610, 430}, 0x24365c}});  // night
    player_.seconds(2);
    EXPECT_TRUE(bear->playing());  // and walks again

    for (const char* step : {"press 600 1150", "move 500 1150", "move 300 1150", "lift", "seconds 2"})
        player_.command(step);
    player_.command("tap fruit_8");
    player_.seconds(1);
    EXPECT_NEAR(player_.find("fruit_8")->rotation(), 1, 1e-9);
}

TEST_F(ToysTest, SurvivesErrorsLeavingAndReturning) {
    std::string errors;
    loop_.crashed.listen(scope_, [&errors](const std::string& message) { errors += message; });
    player_.command("tap brick");
    EXPECT_EQ(errors, "brick is broken");
    const DisplayPtr star = player_.find("star");
    const double before = star->rotation();
    player_.command("leave");
    player_.seconds(5);
    EXPECT_EQ(star->rotation(), before);
    player_.command("return");
    EXPECT_NEAR(star->rotation(), before + 3.0 / 2 / 60, 1e-9);
    player_.command("back");
    EXPECT_TRUE(loop_.over());
}

}  // namespace
}  // namespace engine
