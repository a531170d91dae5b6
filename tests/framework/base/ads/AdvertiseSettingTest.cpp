/*
 * Checks when AdvertiseSetting calls an advert due, by the count of requests or by active time.
 * Its frequency and counter live in a named store of the loop, which the tests clear, fill and
 * read beside the object. A later instance goes on from what an earlier one stored, and the loop's
 * rounds supply the time.
 */
#include "framework/base/ads/AdvertiseSetting.h"

#include <gtest/gtest.h>

namespace game {
namespace {

class AdvertiseSettingTest : public testing::Test {
protected:
    unsigned stored(const char* key) { return static_cast<unsigned>(store_.get(key).toWhole()); }

    Loop loop_{Options{}};
    Store& store_ = loop_.stores().named("AdvertiseSetting");
};

TEST_F(AdvertiseSettingTest, AdaptsAtEachStart) {
    // The figures beside the last rows fit 0.8 * (storedFrequency + plays / starts), cut to 2 to
    // 3: 0.8 * (3 + 10 / 4) = 4.4 gives 3, and 0.8 * (3 + 1 / 4) = 2.6 gives 2, as fractions are
    // dropped. Without plays a stored 3 stays 3. The count is cut to the frequency less 2: 2
    // becomes 1, and 7 becomes 0.
    const struct {
        unsigned storedFrequency, storedCount, plays, starts, frequency, count;
    } cases[] = {
        {0, 0, 0, 1, 3, 0},   // the very first start
        {0, 0, 0, 2, 2, 0},   //
        {3, 0, 0, 5, 3, 0},   //
        {3, 2, 0, 5, 3, 1},   // never at the first request of a run
        {2, 7, 0, 5, 2, 0},   //
        {1, 0, 0, 5, 2, 0},   //
        {3, 0, 10, 4, 3, 0},  // 4.4
        {2, 0, 10, 4, 3, 0},  // 3.6
        {2, 0, 1, 4, 2, 0},   // 1.8
        {3, 0, 1, 4, 2, 0},   // 2.6
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        store_.clear();
        if (one.storedFrequency) {
            store_.set("advertiseFreq", one.storedFrequency);
            store_.set("advertiseCounter", one.storedCount);
        }
        const AdvertiseSetting rule(one.plays, one.starts);
        EXPECT_EQ(rule.advertiseFreq(), one.frequency);
        EXPECT_EQ(stored("advertiseFreq"), one.frequency);
        EXPECT_EQ(stored("advertiseCounter"), one.count);
    }
}

TEST_F(AdvertiseSettingTest, TheCountGoesOnInTheNextRun) {
    std::string due;
    const auto ask = [&due](AdvertiseSetting& rule, int times) {
        while (times-- > 0) due += rule.UpdateAdvertiseCounter() ? '!' : '.';
    };
    AdvertiseSetting first(0, 1);
    ask(first, 7);
    // The first object still exists, so the count must be stored at each request: 7 requests at
    // frequency 3 leave 1, and the second request here reaches 3.
    AdvertiseSetting second(0, 2);
    ask(second, 3);
    EXPECT_EQ(second.UpdateAdvertiseFreq(2), 3u);
    ask(second, 2);
    EXPECT_EQ(due,
              "..!..!."
              ".!."
              "!.");
    EXPECT_EQ(stored("advertiseFreq"), 3u) << "a frequency given in the run is not kept";
}

TEST_F(AdvertiseSettingTest, IsDueAfterMoreThanNinetyActiveSeconds) {
    const struct {
        double before, away, after;
        bool isDue;
    } cases[] = {{90, 0, 0, false}, {90.001, 0, 0, true}, {50, 100, 40, false}, {50, 100, 40.001, true}};
    for (const auto& one : cases) {
        store_.clear();
        loop_.round(100);
        AdvertiseSetting rule(0, 1);
        // The frequency is 3 on a first start, so this request and the last one count 1 and 2.
        // Only the time can make the last one due.
        EXPECT_FALSE(rule.UpdateAdvertiseCounter()) << "time counts from here on";
        loop_.round(one.before);
        rule.Suspend();
        loop_.round(one.away);
        rule.Resume();
        loop_.round(one.after);
        EXPECT_EQ(rule.UpdateAdvertiseCounter(), one.isDue) << one.before << " " << one.after;
    }
}

}  // namespace
}  // namespace game
