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

TEST(Window, TheStageLeavesBarsFreeButNoLine) {
    Window window(true, 423, 706, "");
    const std::tuple<double, double, Rect> stages[] = {
        {768, 1280, {0, 0, 423, 706}},  // as large as a small display lets it be
        {768, 1278, {0, 0, 423, 706}},  // two pixels fewer than the window
        {768, 1024, {0, 71, 423, 564}},
        {1280, 768, {0, 0, 1280, 768}},  // held sideways: the window turns
    };
    for (const auto& [width, height, place] : stages) {
        window.fit(width, height);
        EXPECT_EQ(window.place(), place) << width << " x " << height;
    }
}

}  // namespace
}  // namespace engine
