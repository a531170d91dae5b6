#include "framework/stage/widgets/LifesInfo.h"
#include "framework/stage/widgets/LivesControl.h"
#include "tests/support/ShelfApp.h"

namespace game {
namespace {

struct LivesTest : testing::Test, support::ShelfApp {
    /// Its children from bottom to top: F is a full heart, e an empty one.
    std::string hearts(const Container& row) {
        std::string found;
        for (const DisplayPtr& child : row.children()) {
            found += static_cast<Image&>(*child).texture() == texture("full_heart") ? 'F' : 'e';
        }
        return found;
    }
    std::shared_ptr<LivesControl> row(unsigned lives) {
        return std::make_shared<LivesControl>("dishes", texture("full_heart"), texture("empty_heart"), lives,
                                              240, 50);
    }
};

TEST_F(LivesTest, ARowKeepsItsCountBetweenNoneAndAll) {
    row(5);
    auto lives = row(3);  // finds five in the store
    EXPECT_EQ(lives->childAt(1)->bounds(), (Rect{90, -5, 60, 60}));
    EXPECT_FALSE(lives->Increment());
    EXPECT_TRUE(lives->Decrement());
    EXPECT_EQ(hearts(*lives), "FFe");
    EXPECT_TRUE(lives->Decrement());
    EXPECT_FALSE(lives->Decrement());
    EXPECT_FALSE(lives->Decrement());
    EXPECT_EQ(loop.stores().named("dishes_LivesControl").get("currentValue").toWhole(), 0);

    lives = row(3);
    EXPECT_EQ(hearts(*lives), "eee");
    EXPECT_TRUE(lives->Increment());
    EXPECT_EQ(hearts(*lives), "Fee");
    lives->Reset();
    EXPECT_EQ(hearts(*row(3)), "FFF");
}

TEST_F(LivesTest, WithoutThePictureOfALostHeartTheOthersCountOn) {
    const Xml list = Xml::parse(R"(<sheet><part name="full_heart" width="60" height="60"/></sheet>)");
    LifesInfo lives(GameInfo::gloablGameInfo(), 25);
    testing::internal::CaptureStderr();
    lives.AddLifes(stage(), std::make_shared<Atlas>(sheet->sheet(), list));
    EXPECT_NE(testing::internal::GetCapturedStderr().find("sheet of the hearts has no picture empty_heart"),
              std::string::npos);
    EXPECT_TRUE(lives.RemoveLife());
    run(0.6);
    EXPECT_EQ(lives.currLifesNum_, 2);
    EXPECT_EQ(stage().childAt(1)->bounds().width, 77);
}

TEST_F(LivesTest, ALostHeartShrinksAboveTheEmptyOne) {
    LifesInfo lives(GameInfo::gloablGameInfo(), 25);
    lives.AddLifes(stage(), sheet);
    EXPECT_EQ(stage().childAt(0)->bounds(), (Rect{253, 25, 77, 77}));
    EXPECT_EQ(lives.getDistantFromLifeHeight(), 117);

    EXPECT_TRUE(lives.RemoveLife());
    run(0.25);
    EXPECT_EQ(hearts(stage()), "FFeF");
    EXPECT_NEAR(stage().childAt(3)->width(), 38.5, 3);
    EXPECT_TRUE(
        support::isNear(stage().childAt(3)->bounds().centre(), stage().childAt(2)->bounds().centre()));
    lives.AddLife();  // only when none is left
    EXPECT_TRUE(lives.RemoveLife());
    EXPECT_EQ(hearts(stage()), "FeeF");  // the first one to shrink has gone at once
    run(0.6);
    EXPECT_FALSE(lives.RemoveLife(false));
    EXPECT_FALSE(lives.RemoveLife());
    EXPECT_EQ(hearts(stage()), "eee");

    lives.AddLife();
    lives.AddCurrentLifes(stage(), sheet);
    EXPECT_EQ(hearts(stage()), "Fee");
    lives.Dispose();
    EXPECT_EQ(stage().childCount(), 0);
}

TEST_F(LivesTest, HeartsThatWereMovedIntoARowAreLostThere) {
    LifesInfo lives(GameInfo::gloablGameInfo(), 25);
    lives.AddLifes(stage(), sheet);
    const ContainerPtr close = lives.GenerateLifesSprite(40);
    lives.RemoveLife(false);
    EXPECT_EQ(hearts(*close), "FFe");
    EXPECT_NEAR(close->width(), 130, 1e-6);
    EXPECT_EQ(stage().childCount(), 0);
}

}  // namespace
}  // namespace game
