#include "engine/display/Recording.h"

#include <utility>

#include "engine/display/DisplayObject.h"
#include "engine/display/Stage.h"

namespace engine {

void Recording::share(const std::function<void()>& make) {
    const struct Pause {
        bool before = std::exchange(on_, false);
        ~Pause() { on_ = before; }
    } pause;
    make();
}

void Recording::add(DisplayObject& object) {
    if (!on_) return;
    object.note_ = static_cast<int>(all_.size());
    all_.push_back(&object);
}

void Recording::remove(DisplayObject& object) {
    if (object.note_ >= 0) all_[std::exchange(object.note_, -1)] = nullptr;
}

void Recording::disposeAll() {
    // What is made meanwhile waits for the next call.
    std::vector<DisplayPtr> living;
    for (DisplayObject* object : std::exchange(all_, {})) {
        if (!object) continue;
        object->note_ = -1;
        if (DisplayPtr held = object->weak_from_this().lock()) living.push_back(std::move(held));
    }
    for (const DisplayPtr& object : living) {
        Stage* stage = object->stage();
        if (!stage || !object->within(stage->over())) object->dispose();
    }
}

}  // namespace engine
