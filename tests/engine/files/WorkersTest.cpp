#include "engine/files/Workers.h"

#include <gtest/gtest.h>

#include <string>

using namespace engine;

namespace {

/// As a browser's page does it.
TEST(WorkersTest, WithoutThreadsWorkWaitsForItsFileAndIsToldInOrder) {
    Workers workers(0);
    Scope scope{nullptr};
    std::string told;
    bool isHere = false;
    const auto tell = [&told](const char* name) {
        return [&told, name](const std::string& error) { told += name + error + " "; };
    };
    workers.start(
        scope, [&] { return isHere; }, tell("first"));
    workers.start(
        scope, []() -> bool { throw Error("-broken"); }, tell("second"));
    const Read closed = workers.start(
        scope, [] { return true; }, tell("third"));
    closed.close();

    workers.deliver();
    EXPECT_EQ(told, "");
    isHere = true;
    workers.deliver();
    EXPECT_EQ(told, "first second-broken ");
    EXPECT_EQ(workers.busy(), 0);
}

}  // namespace
