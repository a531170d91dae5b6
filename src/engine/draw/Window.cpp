#include "engine/draw/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/life/Errors.h"
#include "engine/life/ForeignLeaks.h"

namespace engine {

namespace {

constexpr const char* offscreen = "offscreen";  // the driver that is left when there is no display

bool isOffscreen() { return SDL_GetCurrentVideoDriver() == std::string_view(offscreen); }

/// As much of the stage's size as the display has room for.
SDL_Point sizeFor(double stageWidth, double stageHeight) {
    double part = 1;
    SDL_Rect room;
    if (!isOffscreen() && SDL_GetDisplayUsableBounds(0, &room) == 0)
        part = std::min({1.0, room.w * 0.95 / stageWidth, room.h * 0.92 / stageHeight});
    return {int(stageWidth * part), int(stageHeight * part)};
}

[[noreturn]] void fail(const std::string& what) { throw Error(what + ": " + SDL_GetError()); }

}  // namespace

Window::Window(bool invisible, double stageWidth, double stageHeight, const std::string& title)
    : stageWidth_(stageWidth), stageHeight_(stageHeight) {
    const ForeignLeaks ignored;
    if (invisible) SDL_SetHint(SDL_HINT_VIDEODRIVER, offscreen);
    const bool isDriverGiven = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("No display");
    if (!isDriverGiven && isOffscreen()) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw Error("There is no display to open a window on");
    }
    SDL_EnableScreenSaver();  // off by default: a forgotten phone would shine until it is empty
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);

    const SDL_Point size = sizeFor(stageWidth, stageHeight);
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window_) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        fail("No window");
    }
    makeContext();
    SDL_StopTextInput();  // until something takes text
}

Window::~Window() {
    const ForeignLeaks ignored;
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::makeContext() {
    if (!SDL_GL_CreateContext(window_)) fail("No OpenGL ES 3");
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &mode);
    const int each = mode.refresh_rate ? picturesOfDisplay(mode.refresh_rate) : 1;  // a browser doesn't tell
    keepsPace_ = each && SDL_GL_SetSwapInterval(each) == 0 && SDL_GL_GetSwapInterval() == each;
    if (!keepsPace_) SDL_GL_SetSwapInterval(0);
}

int Window::picturesOfDisplay(int hertz) {
    const int each = static_cast<int>(std::lround(hertz / 60.0));
    return std::abs(hertz - 60 * each) <= each ? each : 0;
}

void Window::show() { SDL_GL_SwapWindow(window_); }

void Window::renew() {
    const ForeignLeaks ignored;
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());  // the system may have replaced ours
    makeContext();
}

void Window::fit(double stageWidth, double stageHeight) {
    if ((stageWidth > stageHeight) != (stageWidth_ > stageHeight_)) {
        const SDL_Point size = sizeFor(stageWidth, stageHeight);
        SDL_SetWindowSize(window_, size.x, size.y);
        SDL_SetWindowPosition(window_, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
    }
    stageWidth_ = stageWidth;
    stageHeight_ = stageHeight;
}

void Window::showKeyboard(bool shown) { shown ? SDL_StartTextInput() : SDL_StopTextInput(); }

Rect Window::place() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    const double scale = std::min(width / stageWidth_, height / stageHeight_);
    // A width in whole pixels costs a tall stage up to two of its height. They are no bar, but would show as
    // a line.
    const auto drawn = [](double size, int room) {
        return room - std::round(size) < 3 ? room : std::round(size);
    };
    const double across = drawn(stageWidth_ * scale, width), down = drawn(stageHeight_ * scale, height);
    return {std::floor((width - across) / 2), std::floor((height - down) / 2), across, down};
}

Point Window::toStage(Point point) const {
    int width = 0, height = 0, drawnWidth = 0, drawnHeight = 0;
    SDL_GetWindowSize(window_, &width, &height);
    SDL_GL_GetDrawableSize(window_, &drawnWidth, &drawnHeight);
    const Rect all = place();
    if (width == 0 || height == 0 || all.empty()) return {};
    return {(point.x * drawnWidth / width - all.x) * stageWidth_ / all.width,
            (point.y * drawnHeight / height - all.y) * stageHeight_ / all.height};
}

}  // namespace engine
