#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/data/Geometry.h"

namespace engine {

class Texture;

/// Where a picture is painted, to four pixels. It stays while the pixels rest, and takes a five-hundredth of
/// their memory.
class Silhouette {
public:
    Silhouette(int width, std::span<const std::uint32_t> pixels);
    Silhouette(int width, std::vector<bool> painted);  // as another one has it

    bool touches(const Rect& area) const;  // within the picture; faint shadows don't count
    const std::vector<bool>& painted() const { return painted_; }

private:
    int columns_;
    std::vector<bool> painted_;  // row by row
};

/// In the pixels of the untrimmed picture. One that is drawn into counts as painted all over.
bool isPaintedIn(const Texture& texture, Rect area);

}  // namespace engine
