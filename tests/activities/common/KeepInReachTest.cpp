#include "activities/common/corners/KeepInReach.h"

#include <gtest/gtest.h>

#include "activities/common/corners/Corners.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(KeepInReach, AThingThatIsLetGoStaysInViewAndOffTheBackButton) {
    support::TestApp app;
    const AssetDimensions back = BackButtonPlace();
    const struct {
        const char* what;
        Rect letGo;
        Point end;
    } cases[] = {
        {"in the middle", {300, 300, 200, 100}, {300, 300}},
        {"a little outside", {700, 300, 100, 100}, {700, 300}},
        {"mostly beside the right edge", {720, 300, 200, 100}, {768 - 200, 300}},
        {"mostly below", {300, 1260, 200, 100}, {300, 1280 - 100}},
        {"on the back button's right half", {100, 40, 200, 100}, {back.x + back.width, 40}},
        {"on its lower half", {40, 100, 200, 100}, {40, back.y + back.height}},
        {"beside the upper left corner", {-150, -80, 200, 100}, {0, back.y + back.height}},
    };
    const auto layer = std::make_shared<Container>(), thing = std::make_shared<Container>();
    app.loop.stage().addChild(layer);
    layer->addChild(thing);
    layer->setPlace(200, 100);
    for (const auto& [what, letGo, end] : cases) {
        thing->removeChildren();
        thing->addChild(std::make_shared<Quad>(letGo.width, letGo.height));
        thing->setPlace(letGo.x - 200, letGo.y - 100);
        KeepInReach(*thing);
        EXPECT_EQ(thing->toGlobal({0, 0}), end) << what;
    }
}

}  // namespace
}  // namespace game
