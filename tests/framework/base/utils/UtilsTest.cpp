#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "framework/base/utils/Names.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/SavedFiles.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using Values = std::set<double>;

std::set<double> drawn(const std::function<double()>& draw) {
    std::set<double> values;
    for (int i = 0; i < 500; ++i) values.insert(std::round(draw() * 1000) / 1000);
    return values;
}

TEST(Utils, RandomNumbersStayInTheirRange) {
    support::TestApp app;
    using namespace Utils;
    EXPECT_EQ(drawn([] { return RandomRange(0, 2); }), (Values{0, 1, 2}));
    EXPECT_EQ(drawn([] { return RandomRange(0, 2, 1); }), (Values{0, 2}));
    EXPECT_EQ(drawn([] { return RandomRange(1.7, 4.2); }), (Values{1.7, 2.7, 3.7, 4.7}));
    EXPECT_EQ(drawn([] { return RandomRange(0, -1); }), Values{0});
    EXPECT_EQ(drawn([] { return RandomRange(0, 0, 0); }), Values{0}) << "nothing else is left";
    EXPECT_EQ(drawn([] { return RandomRangeUnique(1, 4, {1, 3}); }), (Values{2, 4}));
    EXPECT_EQ(drawn([] { return RandomRangeUnique(1, 2, {1, 2}); }).size(), 1u);
}

TEST(Utils, PicksAndShufflesLoseNothing) {
    support::TestApp app;
    using namespace Utils;
    auto picked = PickFromRandomRange(3, 1, 3);
    std::sort(picked.begin(), picked.end());
    EXPECT_EQ(picked, (std::vector<double>{1, 2, 3}));
    EXPECT_EQ(PickFromRandomRange(5, 1, 3, true).size(), 5u);

    auto indexes = GetRandomIndexes(8, 7, {0, 4});
    std::sort(indexes.begin(), indexes.end());
    EXPECT_EQ(indexes, (std::vector<unsigned>{1, 2, 3, 5, 6, 7, 8}));

    std::vector<int> list{1, 2, 3, 4, 5};
    std::vector<int> shuffled = Shuffle(list);
    EXPECT_TRUE(list.empty());
    RandomizeArray(shuffled);
    std::sort(shuffled.begin(), shuffled.end());
    EXPECT_EQ(shuffled, (std::vector<int>{1, 2, 3, 4, 5}));
}

TEST(Utils, NamesAreSortedAsPeopleExpect) {
    std::vector<std::string> names{"img_2", "a1", "img_10", "B1", "img_1", "img_99999999999999"};
    std::sort(names.begin(), names.end(),
              [](const auto& a, const auto& b) { return Utils::SortAlphaNum(a, b) < 0; });
    EXPECT_EQ(names,
              (std::vector<std::string>{"B1", "a1", "img_1", "img_2", "img_10", "img_99999999999999"}));

    const Value::Map map{{std::int64_t{1}, 0}, {std::int64_t{2}, 0}, {std::int64_t{10}, 0}};
    const std::vector<Value::Key> keys{std::int64_t{1}, std::int64_t{10}, std::int64_t{2}};
    EXPECT_EQ(Utils::DictionaryKeys(map), keys);
    EXPECT_EQ(Utils::AddLeadingZero(7, 3), "007");
    EXPECT_EQ(Utils::AddLeadingZero(250, 2), "250");
}

TEST(SavedFiles, GrowInSteps) {
    support::TemporaryFolder folder;
    support::TestApp app({.storage = folder.path, .cache = folder.path / "cache"});
    const std::vector<std::uint8_t> bytes{1, 2, 3, 4, 5};
    for (std::size_t offset = 0; offset < 7; offset += 2) {
        EXPECT_TRUE(Utils::SaveFile("nails/1", bytes, offset, 2, ".png", Folder::storage));
    }
    EXPECT_EQ(std::filesystem::file_size(folder.path / "nails/1.png"), 5u);
    EXPECT_FALSE(Utils::SaveFile("../x", bytes, 0, 5)) << "a failure is told";
}

}  // namespace
}  // namespace game
