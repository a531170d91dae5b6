#include <gtest/gtest.h>

#include "activities/pet_care/AnimalStatusManager.h"
#include "activities/pet_care/BathRules.h"
#include "activities/pet_care/EatScene.h"

namespace game::pet_care {
namespace {

constexpr double NOW = 1.7e12;
double Ago(double minutes) { return NOW - minutes * 60'000; }

TEST(PetLevels, AWashWearsOffInThreeHours) {
    const struct {
        double minutes, level;
        bool clean;
    } cases[] = {{-30, 100, true},   {60, 66.7, true},   {125, 30.6, true}, {126, 30, true},
                 {127, 29.4, false}, {130, 27.8, false}, {180, 0, false},   {5000, 0, false}};
    for (const auto& [minutes, level, clean] : cases) {
        const AnimalStatus status{.washLastTime = Ago(minutes)};
        EXPECT_NEAR(status.WashLevel(NOW), level, 0.05) << minutes;
        EXPECT_EQ(status.IsClean(NOW), clean) << minutes;
    }
    EXPECT_FALSE(AnimalStatus{}.IsClean(NOW));
}

TEST(PetLevels, MealsGoOneByOne) {
    const struct {
        unsigned meals;
        double minutes, level;
    } cases[] = {{1, 120, 20}, {2, 60, 40}, {2, 90, 20}, {7, 10, 100}, {3, 180, 0}, {2, -500, 40}};
    for (const auto& [meals, minutes, level] : cases) {
        const AnimalStatus status{.eatLastTime = Ago(minutes), .eatCount = meals};
        EXPECT_EQ(status.FoodLevel(NOW), level) << meals << " meals, " << minutes;
        EXPECT_EQ(status.AreMealsOver(NOW), level == 0);
    }
    EXPECT_EQ(AnimalStatus{}.FoodLevel(NOW), 0);
}

TEST(PetRecord, HasItsFieldsInTheirOrderAndIsReadOnlyWhole) {
    const AnimalStatus status{.hat = "h", .buckle = "b", .glasses = "gg", .eatLastTime = 258, .eatCount = 3};
    Value::Bytes bytes = status.Write();
    EXPECT_EQ(bytes,
              (Value::Bytes{0, 1, 'h', 0, 1, 'b', 0, 2, 'g', 'g', 0, 1, 0, 0, 0, 0, 0, 0, 1, 2, 0, 0, 0, 3}));
    EXPECT_EQ(AnimalStatus::Read(bytes), status);
    while (!bytes.empty()) {
        bytes.pop_back();
        EXPECT_FALSE(AnimalStatus::Read(bytes)) << bytes.size();
    }
}

TEST(PetRecord, AnUpdateKeepsTheRestAndReplacesWhatIsDamaged) {
    Loop loop{{}};
    auto records = AnimalStatusManager::getInstance();
    for (const Value& damaged : {Value("text"), Value(Value::Map{{"sheep", Value::Bytes{9, 9}}})}) {
        PetStore().set("AnimalStatusDic", damaged);
        EXPECT_TRUE(records.animalStatusDic().empty());
        records.Update("sheep", "washLastTime", NOW);
        records.UpdateClothes("sheep", "hat_1", "glasses_2", "none");
        EXPECT_EQ(records.Of("sheep"),
                  (AnimalStatus{.hat = "hat_1", .glasses = "glasses_2", .washLastTime = NOW}));
    }
    EXPECT_THROW(records.Update("sheep", "shoes", 1), Error);
}

TEST(PetBathRules, TwentyRubsFillABubbleAndTheLastOnesFillByThemselves) {
    Lather one(1);
    for (int rub = 0; rub < 19; ++rub) one.Rub({true});
    EXPECT_FALSE(one.done());
    one.Rub({true});
    EXPECT_EQ(one.progress(), 35);

    Lather many(12);
    std::vector<bool> touched(12, true);
    touched[0] = false;
    for (int rub = 0; rub < 40; ++rub) many.Rub(touched);
    EXPECT_FALSE(many.done()) << "one bubble was never touched";
    for (int rub = 0; rub < 7; ++rub) many.Rub(std::vector<bool>(12, true));
    EXPECT_FALSE(many.done());
    many.Rub(touched);
    EXPECT_EQ(many.progress(), 35);
}

TEST(PetBathRules, DropsGoAtTheirMovesAndTheLastOneFillsTheBar) {
    Wetness wetness;
    std::vector<int> drops;
    for (int move = 1; move <= 400; ++move)
        if (wetness.Move()) drops.push_back(move);
    EXPECT_EQ(drops, (std::vector{20, 40, 60, 80, 100, 120, 140, 160, 180, 200, 216, 236, 256, 276}));
    EXPECT_EQ(wetness.progress(), 100);
}

TEST(PetMouth, TakesWhatLiesFarEnoughOverIt) {
    const Rect mouth{0, 0, 200, 100};
    EXPECT_TRUE(IsInMouth({160, 0, 100, 100}, mouth));
    EXPECT_FALSE(IsInMouth({161, 0, 100, 100}, mouth));
    EXPECT_TRUE(IsInMouth({50, 80, 100, 100}, mouth));
    EXPECT_FALSE(IsInMouth({50, 81, 100, 100}, mouth));
}

}  // namespace
}  // namespace game::pet_care
