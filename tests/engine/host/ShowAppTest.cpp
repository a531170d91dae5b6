#include "engine/host/ShowApp.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/host/Loop.h"
#include "tests/support/Folder.h"

namespace engine {
namespace {

struct ShowAppTest : testing::Test {
    int show(const std::function<void()>& begin) {
        std::string words[] = {"app", "--storage", folder.path.string()};
        char* given[] = {words[0].data(), words[1].data(), words[2].data()};
        return showApp("app", 3, given, [&begin] { return begin(), nullptr; });
    }
    /// What it complains of as it ends without having begun.
    std::string complaint() {
        testing::internal::CaptureStderr();
        EXPECT_EQ(show([] { ADD_FAILURE() << "it has begun", end(); }), 1);
        return testing::internal::GetCapturedStderr();
    }
    static void end() { Loop::current().exit(); }

    support::TemporaryFolder folder;
};

TEST_F(ShowAppTest, OneCopyRunsAtATime) {
    std::string second;
    EXPECT_EQ(show([&] { second = complaint(), end(); }), 0);
    EXPECT_NE(second.find("running already"), std::string::npos) << second;
    EXPECT_EQ(show(end), 0);
}

TEST_F(ShowAppTest, WithoutADisplayItSaysSo) {
    const char* const given = std::getenv("SDL_VIDEODRIVER");
    const std::string driver = given ? given : "";
    SDL_SetHint(SDL_HINT_VIDEODRIVER, nullptr);  // set by each invisible screen
    for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(name);
    const std::string said = complaint();
    if (given) setenv("SDL_VIDEODRIVER", driver.c_str(), 1);
    EXPECT_NE(said.find("no display"), std::string::npos) << said;
}

}  // namespace
}  // namespace engine
