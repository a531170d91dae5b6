#pragma once

#include <cstdint>
#include <string>
#include <vector>

union SDL_Event;
struct SDL_Cursor;

namespace engine {

class Loop;
class Painter;

/// The person's languages, the preferred one first: "de-DE". English where the system names none.
std::vector<std::string> systemLanguages();

/// From now on the screen doesn't go dark by itself. Until then it does, as its owner has set it.
void keepAwake();

/// What the system tells the app: fingers, the mouse, keys, its coming and going.
class SystemEvents {
public:
    SystemEvents(Loop& loop, Painter& painter);
    ~SystemEvents();
    SystemEvents(const SystemEvents&) = delete;
    SystemEvents& operator=(const SystemEvents&) = delete;

    void take();  // all that wait
    void showPointer(bool overButton);

private:
    void take(const SDL_Event& event);
    void takeMouse(const SDL_Event& event);
    void takeFinger(const SDL_Event& event);

    Loop& loop_;
    Painter& painter_;
    std::vector<std::int64_t> fingers_;  // the system's ids; 0: a free place
    SDL_Cursor* hand_ = nullptr;
    bool handShown_ = false;
};

}  // namespace engine
