#pragma once

#include <functional>
#include <vector>

namespace engine {

class DisplayObject;

/// Notes (weakly) the display objects that are made while it is on.
class Recording {
public:
    static void start() { on_ = true; }
    static void stop() { on_ = false; }
    static void share(const std::function<void()>& make);  // what is made inside is not noted
    /// Disposes each noted object that still lives, once; what lies over the stage is no game's, and stays.
    static void clear() { share(disposeAll); }

private:
    friend class DisplayObject;
    static void add(DisplayObject& object);
    static void remove(DisplayObject& object);
    static void disposeAll();

    static inline bool on_ = false;
    static inline std::vector<DisplayObject*> all_;  // with gaps where one has died
};

}  // namespace engine
