#include "engine/host/Pace.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/host/Loop.h"
#include "engine/picture/Painter.h"

namespace engine {
namespace {

/// A phone's display, and the time that passes by drawing for it.
struct Display : Painter {
    double hertz = 60;
    bool waits = true;                   // with a picture until it is shown
    int each = 1;                        // of its own pictures one of ours stays so many
    std::function<double(int)> takes{};  // to draw that picture; ms
    double now = 0;
    int pictures = 0;
    double shown = 0;  // as which of its own the last one was

    bool show(Stage&) override {
        now += takes(pictures++);
        if (!waits) return true;
        shown = std::max(shown + each, std::ceil(now * hertz / 1000 - 1e-6));
        now = shown * 1000 / hertz;
        return true;
    }
    bool keepsPace() const override { return waits; }
};

/// Of the app on that display.
struct TenSeconds {
    explicit TenSeconds(const std::shared_ptr<Display>& display,
                        const std::function<double(int)>& roundTakes = {}) {
        Loop loop({.screen = Screen::window, .painter = display});
        Scope life{nullptr};
        int before = 0, inPicture = 0;
        loop.stage().frame.listen(life, [&](double seconds) {
            Painter::askForPicture();
            ++rounds;
            inPicture = std::exchange(before, display->pictures) == display->pictures ? inPicture + 1 : 1;
            most = std::max(most, inPicture);
            passed += seconds;
            if (roundTakes) display->now += roundTakes(rounds);
            if (display->now >= 10'000) loop.exit();
        });
        loop.run({[&] { return display->now; }, [&](double milliseconds) { display->now += milliseconds; }});
    }
    int rounds = 0, most = 0;  // the most for one picture
    double passed = 0;
};

std::function<double(int)> always(double milliseconds) {
    return [milliseconds](int) { return milliseconds; };
}

TEST(Pace, EachSecondHasSixtyRoundsWhateverItsPicturesTake) {
    const struct {
        const char* what;
        double hertz;
        bool waits;
        std::function<double(int)> takes;
        double rounds, pictures;  // a second
        int most;                 // rounds for a picture
        int each = 1;
    } cases[] = {
        {"16 ms", 60, true, always(16), 60, 60, 1},
        {"18 ms", 60, true, always(18), 60, 30, 2},
        {"40 ms", 60, true, always(40), 60, 20, 3},
        {"every third late", 60, true, [](int i) { return i % 3 ? 5. : 20.; }, 60, 45, 2},
        {"a stall of 2 s", 60, true, [](int i) { return i == 100 ? 2000. : 5.; }, 49.8, 48, 19},
        {"told early and late", 1e5, true, [](int i) { return i % 2 ? 15. : 18.3; }, 60, 60, 1},
        {"a clock that is behind", 59, true, always(5), 59, 59, 1},
        {"a clock that is ahead", 61, true, always(5), 61, 61, 1},
        {"18 ms, shown at once", 1e5, true, always(18), 60, 55.6, 2},
        {"120 Hz, each second", 120, true, always(15), 60, 60, 1, 2},
        {"120 Hz, each second, 18 ms", 120, true, always(18), 60, 40, 2, 2},
        {"120 Hz, not each second as it said", 120, true, always(5), 60.8, 60.8, 1},
        {"90 Hz", 90, false, always(5), 60, 60, 1},
        {"120 Hz", 120, false, always(16), 60, 60, 1},
        {"120 Hz, 18 ms", 120, false, always(18), 60, 55.6, 2},
        {"120 Hz, 22 ms", 120, false, always(22), 60, 45.5, 2},
        {"120 Hz, 40 ms", 120, false, always(40), 60, 25, 3},
    };
    for (const auto& [what, hertz, waits, takes, rounds, pictures, most, each] : cases) {
        const auto display = std::make_shared<Display>();
        display->hertz = hertz;
        display->waits = waits;
        display->each = each;
        display->takes = takes;
        const TenSeconds run(display);
        EXPECT_NEAR(run.rounds / 10., rounds, 0.3) << what;
        EXPECT_NEAR(display->pictures / 10., pictures, 0.3) << what;
        EXPECT_EQ(run.most, most) << what;
        EXPECT_NEAR(run.passed, run.rounds / 60., 1e-6) << what;
    }
}

TEST(Pace, APhoneThatIsTooSlowForTheRoundsShowsThemAllTheSame) {
    const auto display = std::make_shared<Display>();
    display->takes = always(5);
    const TenSeconds run(display, always(20));
    EXPECT_LE(run.most, 4);
    EXPECT_GT(display->pictures, 150);
}

TEST(Pace, AWindowThatWasMinimisedFollowsItsDisplayAgain) {
    const auto display = std::make_shared<Display>();
    display->hertz = 59;
    display->takes = always(5);
    Loop loop({.screen = Screen::window, .painter = display});
    Scope life{nullptr};
    int rounds = 0;
    loop.stage().frame.listen(life, [&] {
        Painter::askForPicture();
        if (++rounds == 59) loop.leave();
        if (rounds == 11 * 59) loop.exit();
    });
    loop.run({[&] { return display->now; },
              [&](double milliseconds) {
                  display->now += milliseconds;
                  if (loop.away() && display->now > 10'000) loop.comeBack();
              }});
    EXPECT_NEAR(display->pictures, rounds, 2);
}

/// A browser's page with rounds of one length. The browser has its turn between those of the loop.
struct Page {
    explicit Page(double roundTakes) {
        display->takes = always(5);
        loop.stage().frame.listen(life, [this, roundTakes] {
            Painter::askForPicture();
            ++rounds;
            display->now += roundTakes;
        });
    }
    void turn(double browserTakes) {
        display->now += browserTakes;
        loop.turn(pace, {[this] { return display->now; }, nullptr}, [] {});
    }

    const std::shared_ptr<Display> display = std::make_shared<Display>();
    Loop loop{{.screen = Screen::window, .painter = display}};
    Pace pace{0};
    int rounds = 0;
    Scope life{nullptr};
};

TEST(Pace, AfterALongRoundTheBrowserHasItsTurn) {
    Page page(300);
    for (int turns = 1; turns <= 3; ++turns) {
        page.turn(100);  // in which six rounds fall due
        EXPECT_EQ(page.rounds, turns);
    }
}

TEST(Pace, LongRoundsAreShownThoughTheBrowserIsSlowToo) {
    Page page(70);
    for (int turns = 0; turns < 20; ++turns) page.turn(30);
    EXPECT_GE(page.display->pictures, 10);
}

TEST(Pace, SlowPicturesAndRoundsTogetherDontSlowTheGame) {
    const auto display = std::make_shared<Display>();
    display->takes = always(40);
    EXPECT_GT(TenSeconds(display, always(10)).rounds, 590);
}

TEST(Pace, RoundsThatAreALittleTooSlowLeaveTheGameHalfItsSpeed) {
    for (const double slow : {17, 20, 25}) {
        for (const int each : {1, 2}) {
            const auto display = std::make_shared<Display>();
            display->takes = always(20);
            const TenSeconds run(display, [each, slow](int round) { return round % each == 0 ? slow : 3; });
            EXPECT_GE(run.rounds, each == 1 ? 295 : 450) << slow << " ms, one of " << each;
            EXPECT_GE(display->pictures, 95) << slow << " ms, one of " << each;
        }
    }
}

TEST(Pace, AFewSlowRoundsHardlySlowTheGame) {
    const struct {
        double picture;  // ms
        int each;        // so many rounds one is slow
        double slow;     // ms
        double others = 0.1;
    } cases[] = {{18, 21, 15}, {45, 31, 36}, {45, 31, 48}, {5, 31, 48}, {70, 15, 48, 3}};
    for (const auto& [picture, each, slow, others] : cases) {
        const auto display = std::make_shared<Display>();
        display->takes = always(picture);
        const TenSeconds run(display, [=](int round) { return round % each == 0 ? slow : others; });
        EXPECT_GT(run.rounds, 595) << picture << " ms, and " << slow;
    }
}

}  // namespace
}  // namespace engine
