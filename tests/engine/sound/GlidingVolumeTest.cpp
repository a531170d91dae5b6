/*
 * Checks that a new volume is reached gradually, so that no step is heard. The input is a steady
 * 10,000, so each output sample shows the gain at that moment: 5000 means 0.5.
 */
#include "engine/sound/GlidingVolume.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

using namespace engine;

namespace {

/// What is heard of a steady sound, both channels in turn, in the device's small helpings.
std::vector<std::int16_t> heard(GlidingVolume& volume, int frames) {
    std::vector<std::int16_t> all;
    // Counts in whole helpings of 441 frames, so a number in between is rounded up.
    for (; frames > 0; frames -= 441) {
        std::vector<std::int16_t> some(2 * 441, 10'000);
        volume.apply(some);
        all.insert(all.end(), some.begin(), some.end());
    }
    return all;
}

}  // namespace

TEST(GlidingVolume, GoesFromOneToTheNextWithoutAJump) {
    GlidingVolume volume;
    volume.begin(0.5);
    EXPECT_EQ(heard(volume, 441), std::vector<std::int16_t>(2 * 441, 5000)) << "a sound begins at once";

    std::vector<std::int16_t> all;
    for (const double wanted : {1.0, 0.25, 3.0, 0.0}) {
        volume.set(wanted);
        // Half a glide and then a full one leave time to arrive. A wish of 3.0 ends at 10,000, the
        // same as 1.0.
        for (const int frames : {GlidingVolume::frames / 2, GlidingVolume::frames}) {
            EXPECT_FALSE(volume.silent());
            const auto part = heard(volume, frames);
            all.insert(all.end(), part.begin(), part.end());
        }
        EXPECT_EQ(all.back(), std::lround(10'000 * std::min(wanted, 1.0)));
    }
    EXPECT_TRUE(volume.silent());
    // Left and right alternate, so the sample before in the same channel is two places back.
    for (std::size_t i = 2; i < all.size(); ++i) ASSERT_LE(std::abs(all[i] - all[i - 2]), 4);
    for (std::size_t i = 0; i < all.size(); i += 2) ASSERT_EQ(all[i], all[i + 1]);
}
