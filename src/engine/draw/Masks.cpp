// How the painter cuts: level rectangles by the driver's own clipping, all other shapes by counting for
// each pixel in how many masks it lies.
#include "engine/display/Image.h"
#include "engine/draw/GlPainter.h"

namespace engine {

namespace {

bool level(const Matrix& m) { return (m.b == 0 && m.c == 0) || (m.a == 0 && m.d == 0); }

}  // namespace

bool GlPainter::enterMask(DisplayObject& object) {
    DisplayObject& mask = *object.mask();
    const Matrix matrix = state_.matrix * object.maskMatrix();
    if (!mask.masksByAlpha() && !object.maskInverted() && level(matrix)) {
        Setting& inside = change();
        inside.clip = inside.clip.common(matrix.bounds(mask.ownBounds()));
        return !inside.clip.empty();
    }
    if (object.maskInverted()) {
        shapeOfAll(Step::Kind::enter);
        shape(Step::Kind::except, matrix, mask);
    } else {
        shape(Step::Kind::enter, matrix, mask);
    }
    ++change().depth;
    return true;
}

void GlPainter::leaveMask(int outside) {
    const bool counted = setting().depth > steps_.settings[outside].depth;
    state_.setting = outside;
    if (counted) shapeOfAll(Step::Kind::leave);
}

void GlPainter::shape(Step::Kind kind, const Matrix& matrix, DisplayObject& mask) {
    Step step{.kind = kind, .setting = state_.setting, .first = steps_.quads, .count = 1};
    const auto* image = dynamic_cast<const Image*>(&mask);
    if (image && mask.masksByAlpha()) {
        const TexturePtr& texture = image->texture();
        if (!texture || texture->released()) return;
        step.pixels = texture->pixels();
        step.threshold = float(std::max(image->maskThreshold(), 1.0 / 255)) - 0.002f;
        lay(matrix, texture->partOf(image->ownBounds()), texture->within(), 0xffffffff);
    } else {
        lay(matrix, mask.ownBounds(), {}, 0xffffffff);
    }
    steps_.steps.push_back(step);
}

void GlPainter::shapeOfAll(Step::Kind kind) {
    steps_.steps.push_back({.kind = kind, .setting = state_.setting, .first = steps_.quads, .count = 1});
    lay({}, setting().clip, {}, 0xffffffff);
}

}  // namespace engine
