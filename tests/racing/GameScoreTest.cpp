#include "racing/GameScore.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(GameScore, WhatIsDamagedBeginsAnew) {
    support::TestApp app;
    const GameScore score = GameScore::Instance();
    Store& store = app.loop.stores().named("GameScore");
    for (const Value& damaged : {Value(3), Value(0.01), Value("0"), Value::list(), Value()}) {
        for (const auto& [key, value] : Dictionary(store.values())) store.set(key, damaged);
        EXPECT_TRUE(GameScore::Holds(score.UnlockedVeciclesIndexes(), 0));
        EXPECT_TRUE(GameScore::Holds(score.UnlockedMapsIndexes(), 0));
        EXPECT_TRUE(GameScore::Holds(score.UnlockedCarsIndexes(), 2));
        EXPECT_TRUE(score.LevelScoreDictionary().isMap());
        EXPECT_EQ(score.TotalTimeToCompleteStageHeight(), 2.2);
    }
    score.UnlockVecicle(4, 0);
    EXPECT_EQ(store.get("unlockedVehiclesIndexes"), (Value::List{0, 4}));

    store.set("unlockedVehiclesIndexes", Value::List{2});
    EXPECT_EQ(score.UnlockedVeciclesIndexes(), (Value::List{2, 0})) << "the first one is free";
}

}  // namespace
}  // namespace game
