#include "activities/common/Taps.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(OnTap, AFingerThatIsDownWhenTheScopeOrTheObjectGoesMakesNoTap) {
    enum Goes { nothing, scope, object };
    for (const Goes goes : {nothing, scope, object}) {
        support::TestApp app;
        const auto stone = std::make_shared<Quad>(100, 100, 0x888888);
        app.loop.stage().addChild(stone);
        int taps = 0;
        OnTap(app.scope, stone, [&](const DisplayPtr& tapped) { tapped->dispose(), ++taps; });

        app.loop.press(50, 50);
        app.run(0.1);
        if (goes == scope) app.scope.end();
        if (goes == object) stone->dispose();
        app.loop.lift();
        app.run(0.1);
        EXPECT_EQ(taps, goes == nothing ? 1 : 0) << goes;
    }
}

}  // namespace
}  // namespace game
