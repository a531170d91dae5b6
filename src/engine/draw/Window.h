#pragma once

#include <string>

#include "engine/data/Geometry.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

/// The window, real or not, and the graphics context that draws into it.
class Window {
public:
    Window(bool invisible, double stageWidth, double stageHeight, const std::string& title);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    void show();   // what was drawn
    bool lost();   // the system took the context away since the last call
    void renew();  // a new context, in which nothing is
    void fit(double stageWidth, double stageHeight);
    bool keepsPace() const { return keepsPace_; }  // `show` waits for the display

    void showKeyboard(bool shown);

    /// Where the stage lies: the largest place of its shape, in the middle. In drawn pixels.
    Rect place() const;
    Point toStage(Point window) const;

private:
    void makeContext();
    static int watch(void* window, SDL_Event* event);

    SDL_Window* window_ = nullptr;
    double stageWidth_, stageHeight_;
    bool lost_ = false, keepsPace_ = false;
};

}  // namespace engine
