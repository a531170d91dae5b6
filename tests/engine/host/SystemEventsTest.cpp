#include "engine/host/SystemEvents.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <csignal>

#include "engine/display/Quad.h"
#include "engine/display/TextInput.h"
#include "engine/host/Loop.h"
#include "engine/picture/Painter.h"

namespace engine {
namespace {

/// What the system says, as the app hears it.
class SystemEventsTest : public testing::Test {
protected:
    static void SetUpTestSuite() {  // whoever starts the tests may ignore them, as nohup does
        for (const int signal : {SIGHUP, SIGTERM}) std::signal(signal, SIG_DFL);
    }
    SystemEventsTest() {
        loop_.stage().touched.listen(scope_, [this](TouchEvent& event) {
            for (const Touch& touch : event.touches)
                heard_ += std::string(1, "hbmse"[touch.phase]) + std::to_string(std::lround(touch.global.x)) +
                          "," + std::to_string(std::lround(touch.global.y)) + " ";
        });
        loop_.listenToKeys(scope_, 0, [this](Key& key) {
            heard_ += (key.control ? "^" : "") + std::to_string(key.code) + key.text + " ";
        });
        loop_.left.listen(scope_, [this] { heard_ += "left "; });
        loop_.returned.listen(scope_, [this] { heard_ += "returned "; });
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    }

    static void say(
        unsigned type, const std::function<void(SDL_Event&)>& what = [](SDL_Event&) {}) {
        SDL_Event event{};
        event.type = type;
        what(event);
        SDL_PushEvent(&event);
    }
    static void moveMouse(int x, int y, bool pressed) {
        say(SDL_MOUSEMOTION, [&](SDL_Event& event) {
            event.motion.x = x;
            event.motion.y = y;
            event.motion.state = pressed ? SDL_BUTTON_LMASK : 0;
        });
    }
    static void button(unsigned type, int x, int y, unsigned which = 0) {
        say(type, [&](SDL_Event& event) {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
            event.button.which = which;
        });
    }
    static void key(SDL_Keycode code, unsigned short with = 0) {
        say(SDL_KEYDOWN, [&](SDL_Event& event) {
            event.key.keysym.sym = code;
            event.key.keysym.mod = with;
        });
    }
    static void window(SDL_WindowEventID what) {
        say(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = what; });
    }
    std::string round() {
        events_.take();
        loop_.round();
        return std::exchange(heard_, "");
    }

    Loop loop_{{.device = {.stageWidth = 100, .stageHeight = 60}, .screen = Screen::invisible}};
    SystemEvents events_{loop_, *Painter::current()};
    Scope scope_{nullptr};
    std::string heard_;
};

TEST_F(SystemEventsTest, AMouseButtonIsAFinger) {
    moveMouse(10, 20, false);
    EXPECT_EQ(round(), "h10,20 ");
    button(SDL_MOUSEBUTTONDOWN, 10, 20);
    button(SDL_MOUSEBUTTONDOWN, 70, 20, SDL_TOUCH_MOUSEID);  // a real finger's shadow
    EXPECT_EQ(round(), "b10,20 ");
    moveMouse(30, 25, true);
    EXPECT_EQ(round(), "m30,25 ");
    button(SDL_MOUSEBUTTONUP, 31, 25);
    EXPECT_EQ(round(), "m31,25 ");
    EXPECT_EQ(round(), "e31,25 ");
}

TEST_F(SystemEventsTest, AnotherWindowTakesTheThingOffThePointer) {
    button(SDL_MOUSEBUTTONDOWN, 10, 20);
    EXPECT_EQ(round(), "b10,20 ");
    window(SDL_WINDOWEVENT_FOCUS_LOST);
    moveMouse(30, 25, true);  // as the system believes, for the release went to the other window
    EXPECT_EQ(round(), "e10,20 ");
    EXPECT_EQ(round(), "");
}

TEST_F(SystemEventsTest, KeysHaveTheirCodes) {
    key(SDLK_ESCAPE);
    key(SDLK_AC_BACK);
    key(SDLK_a, KMOD_LCTRL);
    EXPECT_EQ(round(), "16777238 16777238 ^65 ");
    EXPECT_TRUE(SDL_GetHintBoolean(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, SDL_FALSE))
        << "or Android keeps its own";
}

TEST_F(SystemEventsTest, EverySignOfAKeyboardIsWrittenWhereTheCaretStands) {
    const auto input = std::make_shared<TextInput>(100, 60, TextFormat{.size = 10});
    loop_.stage().addChild(input);
    input->setText("ab");
    input->focus();
    for (const SDL_Keycode code : {SDLK_HOME, SDLK_RIGHT}) key(code);
    const std::string signs = "!\"#$%&'()*+,-./:;<=>?@[]^_`{|}~ 1";  // each has a key of its own somewhere
    for (const char sign : signs) {
        key(sign);
        events_.take();
        Key typed;
        typed.text = sign;
        loop_.key(std::move(typed));
    }
    round();
    EXPECT_EQ(input->text(), "a" + signs + "b");
}

TEST_F(SystemEventsTest, TheScreenMayGoDarkUntilTheAppKeepsItAwake) {
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    keepAwake();
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
}

TEST_F(SystemEventsTest, TheWindowComesAndGoes) {
    window(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_EQ(round(), "left ");
    key(SDLK_ESCAPE);
    window(SDL_WINDOWEVENT_RESTORED);
    EXPECT_EQ(round(), "returned ");
    say(SDL_QUIT);
    EXPECT_EQ(round(), "left ");
    EXPECT_TRUE(loop_.over());
}

TEST_F(SystemEventsTest, APictureThatTheSystemHasTakenOffTheScreenIsShownAgain) {
    int lost = 0;
    Painter::current()->graphicsLost.listen(scope_, [&lost] { ++lost; });
    for (const unsigned taken : {SDL_APP_DIDENTERFOREGROUND, SDL_RENDER_DEVICE_RESET}) {
        Painter::current()->show(loop_.stage());
        Painter::takeAsked();
        say(taken);
        events_.take();
        EXPECT_TRUE(Painter::takeAsked() && Painter::current()->show(loop_.stage())) << taken;
    }
    EXPECT_EQ(lost, 1);
}

TEST_F(SystemEventsTest, WhenItsTerminalClosesTheAppLeavesTheFrontAndEnds) {
    std::raise(SIGHUP);
    EXPECT_EQ(round(), "left ");
    EXPECT_TRUE(loop_.over());
}

TEST_F(SystemEventsTest, WhenItsDisplayEndsTheAppLeavesTheFrontAtOnce) {
    using Handler = int (*)(void* display);
    void* const library = SDL_LoadObject("libX11.so.6");
    const auto exchange =
        reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(library, "XSetIOErrorHandler"));
    const Handler handler = exchange(nullptr);
    handler(nullptr);  // after which that library ends the program
    EXPECT_EQ(heard_, "left ");
}

TEST_F(SystemEventsTest, ATouchDuringTheSleepIsHeardInTheRoundAfterIt) {
    double now = 0;
    const auto sleep = [&](double milliseconds) {
        heard_ += "sleep ";
        now += milliseconds;
        button(SDL_MOUSEBUTTONDOWN, 10, 20);
    };
    std::string heard;
    loop_.stage().frame.listen(scope_, [this, &heard] {
        heard_ += "round ";
        if (loop_.statistics().rounds == 2) heard = heard_, loop_.exit();
    });
    loop_.run({[&now] { return now; }, sleep});
    EXPECT_EQ(heard, "round sleep b10,20 round ");
}

TEST_F(SystemEventsTest, TheRoundsThatALatePictureHasMissedShareAQuickSwipe) {
    double now = 0;
    loop_.stage().frame.listen(scope_, [this, &now] {
        heard_ += "round ";
        if (loop_.statistics().rounds == 1) {
            now += 90;
            button(SDL_MOUSEBUTTONDOWN, 10, 20);
            moveMouse(50, 20, true);
            button(SDL_MOUSEBUTTONUP, 50, 20);
        }
    });
    loop_.run({[&now] { return now; }, [this](double) { loop_.exit(); }});
    EXPECT_EQ(heard_, "round b10,20 round m23,20 round m37,20 round m50,20 round e50,20 round left ");
}

TEST_F(SystemEventsTest, TheTimeForWhichThePhoneStopsTheAppDoesNotCount) {
    double now = 0;
    loop_.left.listen(scope_, [&now] { now += 60'000; });  // it stops inside the call that asks for events
    std::vector<double> rounds;
    loop_.stage().frame.listen(scope_, [this, &now, &rounds] {
        rounds.push_back(std::round(now));
        if (rounds.size() == 2) say(SDL_APP_WILLENTERBACKGROUND), say(SDL_APP_DIDENTERFOREGROUND);
        if (rounds.size() == 4) loop_.exit();
    });
    loop_.run({[&now] { return now; }, [&now](double milliseconds) { now += milliseconds; }});
    EXPECT_EQ(rounds, (std::vector<double>{0, 17, 60'033, 60'050}));
}

}  // namespace
}  // namespace engine
