#include "engine/draw/Window.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Window, ADisplayKeepsThePaceIfSixtyPicturesComeOutEven) {
    const std::pair<int, int> displays[] = {{0, 0},   {30, 0},  {59, 1},  {60, 1},  {61, 1},
                                            {75, 0},  {90, 0},  {119, 2}, {120, 2}, {144, 0},
                                            {165, 0}, {180, 3}, {239, 4}, {240, 4}};
    for (const auto& [hertz, pictures] : displays)
        EXPECT_EQ(Window::picturesOfDisplay(hertz), pictures) << hertz;
}

}  // namespace
}  // namespace engine
