#include "engine/display/Stage.h"

#include <algorithm>
#include <cmath>

#include "engine/display/Touches.h"
#include "engine/picture/Painter.h"

namespace engine {

Stage::Stage(double width, double height)
    : width_(width),
      height_(height),
      over_(std::make_shared<Container>()),
      touches_(std::make_unique<Touches>(*this)) {
    stage_ = this;
    over_->stage_ = this;
}

Stage::~Stage() {
    for (const auto& listener : frameListeners_)
        if (const DisplayPtr object = listener.lock()) object->framesFrom_ = nullptr;
    over_->reach(nullptr, nullptr);
}

void Stage::resize(double width, double height) {
    width_ = width;
    height_ = height;
    changed();
}

double Stage::tapStray() const { return std::floor(std::min(width_, height_) * 40 / 768); }

DisplayPtr Stage::under(Point place) {
    if (DisplayObject* hit = over_->hit(place)) return hit->shared_from_this();
    if (DisplayObject* hit = this->hit(place)) return hit->shared_from_this();
    return shared_from_this();
}

void Stage::listFrameListener(DisplayObject& object) {
    if (object.framesFrom_ == this || &object == this) return;
    object.framesFrom_ = this;
    frameListeners_.push_back(object.weak_from_this());
}

void Stage::tellFrame(double seconds) {
    frame.tell(seconds);
    bool gaps = false;
    const std::size_t count = frameListeners_.size();
    for (std::size_t i = 0; i < count; ++i) {
        const DisplayPtr object = frameListeners_[i].lock();
        if (object && object->stage_ == this && object->frame.heard()) {
            object->frame.tell(seconds);
        } else {
            if (object) object->framesFrom_ = nullptr;
            frameListeners_[i].reset();
            gaps = true;
        }
    }
    if (gaps) std::erase_if(frameListeners_, [](const auto& listener) { return listener.expired(); });
}

}  // namespace engine
