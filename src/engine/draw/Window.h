#pragma once

#include <string>

#include "engine/data/Geometry.h"

struct SDL_Window;

namespace engine {

/// The window, real or not, and the graphics context that draws into it.
class Window {
public:
    Window(bool invisible, double stageWidth, double stageHeight, const std::string& title);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    void show();   // what was drawn
    void renew();  // a new context, in which nothing is
    /// A stage that is held the other way turns the window, too.
    void fit(double stageWidth, double stageHeight);
    bool keepsPace() const { return keepsPace_; }  // `show` waits for the display, sixty times a second

    /// For how many of a display's pictures each of sixty a second stays, so that the display can keep the
    /// pace: none is left out or stays longer. 0: that doesn't come out even, and the loop keeps it.
    static int picturesOfDisplay(int hertz);

    void showKeyboard(bool shown);

    /// Where the stage lies: the largest place of its shape, in the middle. In drawn pixels.
    Rect place() const;
    Point toStage(Point window) const;

private:
    void makeContext();

    SDL_Window* window_ = nullptr;
    double stageWidth_, stageHeight_;
    bool keepsPace_ = false;
};

}  // namespace engine
