#include "engine/host/SystemEvents.h"

#include <SDL.h>

#include <algorithm>
#include <csignal>

#include "engine/host/Loop.h"
#include "engine/picture/Painter.h"

namespace engine {

namespace {

constexpr int mouse = 0;  // the finger that its button is; real ones follow

int codeOf(SDL_Keycode pressed) {
    switch (pressed) {
        case SDLK_AC_BACK:
        case SDLK_ESCAPE:
            return Key::back;
        case SDLK_KP_ENTER:
            return Key::enter;
        case SDLK_DELETE:
            return Key::del;
        case SDLK_HOME:
            return Key::home;
        case SDLK_END:
            return Key::end;
        case SDLK_LEFT:
            return Key::left;
        case SDLK_RIGHT:
            return Key::right;
        case SDLK_UP:
            return Key::up;
        case SDLK_DOWN:
            return Key::down;
        default:
            if (pressed > SDLK_SPACE && pressed < SDLK_0) return 0;  // signs have the numbers of other keys
            return pressed >= SDLK_a && pressed <= SDLK_z ? pressed - SDLK_a + 'A' : pressed;
    }
}

Key keyOf(const SDL_Keysym& pressed) {
    Key key;
    key.code = codeOf(pressed.sym);
    key.control = pressed.mod & KMOD_CTRL;
    return key;
}

using DisplayEnd = int (*)(void* display);

/// The X library ends the program as soon as its display has ended. What is set here comes first.
void setDisplayEnd(DisplayEnd heard) {
    static void* const library = SDL_LoadObject("libX11.so.6");
    if (!library) return;
    const auto set =
        reinterpret_cast<DisplayEnd (*)(DisplayEnd)>(SDL_LoadFunction(library, "XSetIOErrorHandler"));
    if (set) set(heard);
}

/// A terminal that closes ends the app like a system that shuts down, which SDL tells as an event.
void hearTerminalEnd() {
    const auto before = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    if (before == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // it is to outlive its terminal
}

}  // namespace

std::vector<std::string> systemLanguages() {
    std::vector<std::string> languages;
    if (SDL_Locale* all = SDL_GetPreferredLocales()) {
        for (const SDL_Locale* each = all; each->language; ++each)
            languages.push_back(each->language + (each->country ? "-" + std::string(each->country) : ""));
        SDL_free(all);
    }
    if (languages.empty()) languages = {"en"};
    return languages;
}

void keepAwake() { SDL_DisableScreenSaver(); }

SystemEvents::SystemEvents(Loop& loop, Painter& painter) : loop_(loop), painter_(painter) {
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // else Android closes the app, and tells no key
    setDisplayEnd([](void*) { return Loop::current().exit(1), 0; });
    hearTerminalEnd();
}

SystemEvents::~SystemEvents() {
    setDisplayEnd(nullptr);
    if (hand_) SDL_FreeCursor(hand_);
}

void SystemEvents::take() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) take(event);
}

void SystemEvents::take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return loop_.exit();
        case SDL_APP_WILLENTERBACKGROUND:
            return loop_.leave();
        case SDL_APP_DIDENTERFOREGROUND:
            return loop_.comeBack();
        case SDL_RENDER_DEVICE_RESET:
            return painter_.loseGraphics();
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED ||
                event.window.event == SDL_WINDOWEVENT_HIDDEN)
                loop_.leave();
            if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_SHOWN)
                loop_.comeBack();
            if (event.window.event == SDL_WINDOWEVENT_LEAVE) loop_.hoverNowhere();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                loop_.cancelTouches();  // no release will come
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED ||
                event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                Painter::askForPicture();
            return;
        case SDL_KEYDOWN: {
            const Key key = keyOf(event.key.keysym);
            if (!event.key.repeat || key.code != Key::back) loop_.key(key);
            return;
        }
        case SDL_TEXTINPUT: {
            Key typed;
            typed.text = event.text.text;
            return loop_.key(std::move(typed));
        }
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return takeMouse(event);
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return takeFinger(event);
        default:
            return;
    }
}

void SystemEvents::takeMouse(const SDL_Event& event) {
    if (event.motion.which == SDL_TOUCH_MOUSEID) return;  // a finger, which is told as one
    if (event.type == SDL_MOUSEMOTION) {
        const Point place = painter_.toStage({double(event.motion.x), double(event.motion.y)});
        if (event.motion.state & SDL_BUTTON_LMASK) return loop_.move(place.x, place.y, mouse);
        return loop_.hover(place.x, place.y);
    }
    if (event.button.button != SDL_BUTTON_LEFT) return;
    const Point place = painter_.toStage({double(event.button.x), double(event.button.y)});
    if (event.type == SDL_MOUSEBUTTONDOWN) {
        loop_.hoverNowhere();
        return loop_.press(place.x, place.y, mouse);
    }
    loop_.move(place.x, place.y, mouse);
    loop_.lift(mouse);
}

void SystemEvents::takeFinger(const SDL_Event& event) {
    const SDL_TouchFingerEvent& touch = event.tfinger;
    const std::int64_t id = touch.fingerId + 1;
    auto known = std::find(fingers_.begin(), fingers_.end(), id);
    if (known == fingers_.end()) {
        if (event.type != SDL_FINGERDOWN) return;
        known = std::find(fingers_.begin(), fingers_.end(), 0);
        if (known == fingers_.end()) known = fingers_.insert(known, id);
        *known = id;
    }
    const int finger = static_cast<int>(known - fingers_.begin()) + 1;

    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(touch.windowID)) SDL_GetWindowSize(window, &width, &height);
    const Point place = painter_.toStage({touch.x * width, touch.y * height});
    if (event.type == SDL_FINGERDOWN) return loop_.press(place.x, place.y, finger);
    loop_.move(place.x, place.y, finger);
    if (event.type != SDL_FINGERUP) return;
    loop_.lift(finger);
    *known = 0;
}

void SystemEvents::showPointer(bool overButton) {
    if (std::exchange(handShown_, overButton) == overButton) return;
    if (!hand_) hand_ = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    SDL_SetCursor(overButton ? hand_ : SDL_GetDefaultCursor());
}

}  // namespace engine
