#include <gtest/gtest.h>

#include "engine/display/Quad.h"
#include "engine/host/Loop.h"

namespace engine {
namespace {

class LoopTest : public testing::Test {
protected:
    std::string heard() { return std::exchange(heard_, ""); }
    auto write(std::string what) {
        return [this, what] { heard_ += what + " "; };
    }

    Loop loop_{{}};
    Scope scope_{nullptr};
    std::string heard_;
};

TEST_F(LoopTest, ARoundHasItsOrder) {
    loop_.clock().call(scope_, 0, write("clock"));
    loop_.time().call(scope_, 0, write("time"));
    loop_.stage().frame.listen(scope_, write("frame"));
    loop_.stage().touched.listen(scope_, write("touch"));
    loop_.listenToKeys(scope_, 0, write("key"));
    loop_.returned.listen(scope_, write("returned"));
    loop_.left.listen(scope_, write("left"));
    loop_.leave();
    loop_.leave();
    EXPECT_EQ(heard(), "left ") << "at once, and once";
    loop_.comeBack();
    loop_.press(1, 1);
    loop_.key({.code = 65});
    loop_.round();
    EXPECT_EQ(heard(), "returned time touch key frame clock ");
}

TEST_F(LoopTest, AwayNothingMovesAndNothingIsCaughtUp) {
    loop_.stage().touched.listen(scope_, [this](TouchEvent& event) {
        heard_ += event.touches[0].cancelled ? "cancelled " : "touch ";
    });
    loop_.left.listen(scope_, write("left"));
    loop_.press(5, 5);
    loop_.round();
    heard();
    const double before = loop_.milliseconds();
    loop_.leave();
    EXPECT_EQ(heard(), "cancelled left ");
    loop_.press(5, 5);
    loop_.key({.code = Key::back});
    for (int i = 0; i < 100; ++i) loop_.round();
    EXPECT_EQ(loop_.milliseconds(), before);
    loop_.comeBack();
    loop_.round(0.02);
    EXPECT_DOUBLE_EQ(loop_.milliseconds(), before + 20);
    EXPECT_EQ(heard(), "");
}

TEST_F(LoopTest, LeavingInTheMiddleOfARoundEndsIt) {
    loop_.stage().frame.listen(scope_, [this] { loop_.leave(); });
    loop_.clock().call(scope_, 0, write("clock"));
    loop_.round();
    EXPECT_EQ(heard(), "");
}

TEST_F(LoopTest, TheAppsEndLeavesTheFrontFirst) {
    loop_.left.listen(scope_, [this] { heard_ += loop_.over() ? "too late " : "left "; });
    loop_.clock().call(scope_, 0, [this] { loop_.exit(3); });
    loop_.clock().call(scope_, 0, write("after"));
    loop_.round();
    loop_.comeBack();
    loop_.round();
    EXPECT_EQ(heard(), "left after ");
    EXPECT_EQ(loop_.status(), 3);
}

TEST_F(LoopTest, AThrownErrorEndsOneCallback) {
    loop_.crashed.listen(scope_, [this](const std::string& message) {
        heard_ += message + "! ";
        throw Error("the handler's own");
    });
    loop_.stage().frame.listen(scope_, [] { throw Error("first"); });
    loop_.stage().frame.listen(scope_, write("second"));
    loop_.clock().call(scope_, 0, [] { throw 5; });
    loop_.clock().call(scope_, 0, write("clock"));
    loop_.round();
    EXPECT_EQ(heard(), "first! second an error of an unknown kind! clock ");
}

TEST_F(LoopTest, KeysGoByPriorityUntilOneIsConsumed) {
    loop_.listenToKeys(scope_, 0, write("low"));
    loop_.listenToKeys(scope_, 5, [this](Key& key) {
        heard_ += "high ";
        key.consumed = key.code == Key::back;
        // A dialog that this very key opens must not be closed by it.
        loop_.listenToKeys(scope_, 1, write("dialog"));
    });
    loop_.key({.code = 80});
    loop_.round();
    EXPECT_EQ(heard(), "high low ");
    loop_.key({.code = Key::back});
    loop_.round();
    EXPECT_EQ(heard(), "high ");
}

TEST(LoopsTest, TheSameSeedGivesTheSameRun) {
    std::vector<double> first, second;
    for (auto* run : {&first, &second}) {
        Loop loop({.seed = 7, .wallClock = 1e12});
        for (int i = 0; i < 100; ++i) run->push_back(loop.random());
        loop.round(0.5);
        loop.advanceWallClock(60);
        EXPECT_EQ(loop.wallClock(), 1e12 + 60500);
    }
    EXPECT_EQ(first, second);
    EXPECT_GE(*std::min_element(first.begin(), first.end()), 0);
    EXPECT_LT(*std::max_element(first.begin(), first.end()), 1);
    EXPECT_FALSE(Loop::running());
    EXPECT_THROW(Loop::current(), Error);
}

}  // namespace
}  // namespace engine
