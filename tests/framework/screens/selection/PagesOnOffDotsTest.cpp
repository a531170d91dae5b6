/*
 * Checks a row of page dots with one more dot laid over that of the present page, from its layout
 * to its being built again after disposal.
 */
#include "framework/screens/selection/PagesOnOffDots.h"

#include <gtest/gtest.h>

#include "tests/support/ChoiceApp.h"

namespace game {
namespace {

TEST(PagesOnOffDots, ADotStandsOverThePresentPagesDot) {
    support::ChoiceApp<AdScene> app(
        "<plain><spritesheets><spritesheet id='all' path='choice'/></spritesheets></plain>");
    app.enter();
    const Stage& stage = app.loop.stage();
    const auto make = [&app](double width, unsigned pages) {
        return PagesOnOffDots("all", "exit", "answer", AssetDimensions(100, 900, width, 30), pages,
                              app.scene());
    };
    // Dots are as wide as the row is high, with gaps of the same width: five dots and four gaps of
    // 30 need 270, so 269 is refused. In 300 the row starts at 100 + (300 - 270) / 2 = 115.
    EXPECT_THROW(make(269, 5), Error);

    PagesOnOffDots single = make(300, 1);
    single.AddImage(0);
    EXPECT_EQ(stage.childCount(), 0);

    PagesOnOffDots dots = make(300, 5);
    for (const unsigned page : {0u, 4u, 2u}) {
        dots.AddImage(page);
        ASSERT_EQ(stage.childCount(), 1);
        const auto& row = static_cast<const Container&>(*stage.childAt(0));
        ASSERT_EQ(row.childCount(), 6);
        EXPECT_EQ(row.bounds(), (Rect{115, 900, 270, 30}));
        EXPECT_EQ(row.childAt(3)->bounds(), (Rect{180, 0, 30, 30}));
        // The sixth child is the marker.
        EXPECT_EQ(row.childAt(5)->bounds(), row.childAt(static_cast<int>(page))->bounds());
        if (page == 4) dots.Dispose();  // and it is built again
    }
}

}  // namespace
}  // namespace game
