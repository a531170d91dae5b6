#pragma once

#include <vector>

namespace engine {

class DisplayObject;

/// The display objects that were made while the recording was on.
class Notes {
public:
    static void add(DisplayObject& object);
    static void remove(DisplayObject& object);
    static void disposeAll();

    static inline bool on = false;

private:
    static inline std::vector<DisplayObject*> all_;  // with gaps where one has died
};

}  // namespace engine
