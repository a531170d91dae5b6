#include "engine/host/ShowApp.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <thread>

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

TEST_F(ShowAppTest, OneThatIsStillClosingIsWaitedFor) {
    const int storage = open(folder.path.c_str(), O_RDONLY);
    ASSERT_EQ(flock(storage, LOCK_EX), 0);
    std::thread closing([storage] {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        close(storage);
    });
    EXPECT_EQ(show(end), 0);
    closing.join();
}

TEST_F(ShowAppTest, TheDiceFallDifferentlyAtEachStart) {
    double first = 0, second = 0;
    EXPECT_EQ(show([&] { first = Loop::current().random(), end(); }), 0);
    EXPECT_EQ(show([&] { second = Loop::current().random(), end(); }), 0);
    EXPECT_NE(first, second);
}

// In a process of its own: SDL 3 knows the environment only as it was when the process began, and has renamed
// the first variable.
TEST_F(ShowAppTest, WithoutADisplayItSaysSo) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const char* const given = std::getenv("SDL_VIDEODRIVER");
    const std::string driver = given ? given : "";
    for (const char* name : {"SDL_VIDEODRIVER", "SDL_VIDEO_DRIVER", "DISPLAY", "WAYLAND_DISPLAY"})
        unsetenv(name);
    EXPECT_EXIT(std::exit(show(end)), testing::ExitedWithCode(1), "[Nn]o display");
    if (given) setenv("SDL_VIDEODRIVER", driver.c_str(), 1);
}

}  // namespace
}  // namespace engine
