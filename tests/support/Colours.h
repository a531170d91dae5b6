/*
 * Lets a test compare one pixel of a picture with a 0xRRGGBB colour; a failure tells both values
 * and the place.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/picture/Bitmap.h"

namespace engine {

inline constexpr unsigned white = 0xffffff, red = 0xff0000, green = 0x00ff00, blue = 0x0000ff,
                          grey = 0x808080;

/// 0xRRGGBB, as far as eyes go: drivers differ in the last bits.
inline testing::AssertionResult looksLike(const BitmapPtr& picture, Point place, unsigned colour) {
    const std::uint32_t found = picture->pixel(int(place.x), int(place.y));
    // Each channel may be off by 6: 0xfa0000 passes for red (255 - 250 = 5), 0xf80000 is 7 off and
    // fails.
    for (const int shift : {0, 8, 16})
        if (std::abs(int(found >> shift & 255) - int(colour >> shift & 255)) > 6)
            return testing::AssertionFailure() << std::hex << "0x" << found << " instead of 0x" << colour
                                               << std::dec << " at " << place.x << ", " << place.y;
    return testing::AssertionSuccess();
}

}  // namespace engine
