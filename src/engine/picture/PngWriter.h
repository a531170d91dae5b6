#pragma once

#include <memory>

#include "engine/picture/Bitmap.h"

namespace engine {

/// Makes the bytes of a PNG file, some rows at a time. The picture has to outlive it.
class PngWriter {
public:
    explicit PngWriter(const Bitmap& picture);
    ~PngWriter();

    bool write(int rows);  // true: that was the last one
    Bytes take();

private:
    void chunk(const char* kind, std::span<const std::uint8_t> content);

    const Bitmap& picture_;
    int row_ = 0;
    Bytes file_, packed_;
    struct Stream;
    std::unique_ptr<Stream> stream_;
};

}  // namespace engine
