#include "engine/draw/Steps.h"

#include <algorithm>

namespace engine {

namespace {

bool isInView(const Vertex* corner, const Rect& clip) {
    const auto [left, right] = std::minmax({corner[0].x, corner[1].x, corner[2].x, corner[3].x});
    const auto [top, bottom] = std::minmax({corner[0].y, corner[1].y, corner[2].y, corner[3].y});
    return right > clip.x && left < clip.right() && bottom > clip.y && top < clip.bottom();
}

/// The corners of the step's next quad that can be seen, or none.
const Vertex* nextInView(const Steps& all, const Step& step, unsigned& quad) {
    while (quad < step.first + step.count) {
        const Vertex* corner = &all.vertices[std::size_t(quad++) * 4];
        if (isInView(corner, all.settings[step.setting].clip)) return corner;
    }
    return nullptr;
}

bool showTheSame(const Steps& all, const Step& step, const Steps& others, const Step& other) {
    unsigned quad = step.first, otherQuad = other.first;
    while (true) {
        const Vertex* corner = nextInView(all, step, quad);
        const Vertex* otherCorner = nextInView(others, other, otherQuad);
        if (!corner || !otherCorner) return corner == otherCorner;
        if (!std::equal(corner, corner + 4, otherCorner)) return false;
    }
}

}  // namespace

bool Steps::lookLike(const Steps& others) const {
    return settings == others.settings && colours == others.colours &&
           std::ranges::equal(steps, others.steps, [&](const Step& step, Step other) {
               if (!showTheSame(*this, step, others, other)) return false;
               other.first = step.first;
               other.count = step.count;
               return step == other;
           });
}

}  // namespace engine
