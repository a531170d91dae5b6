#pragma once

#include <png.h>

#include <bit>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/life/Errors.h"

namespace engine {

/// Makes the bytes of a PNG file, row by row. The baker shares this header, not the engine's library.
class PngWriter {
public:
    PngWriter(int width, int height) : PngWriter() {
        guarded([&] {
            png_set_write_fn(png_, &file_, append, nullptr);
            png_set_compression_level(png_, 6);
            // Drawings repeat their colours: unfiltered they are a seventh smaller, and quicker to read.
            png_set_filter(png_, 0, PNG_FILTER_NONE);
            png_set_IHDR(png_, info_, png_uint_32(width), png_uint_32(height), 8, PNG_COLOR_TYPE_RGBA,
                         PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
            png_write_info(png_, info_);
            std::endian::native == std::endian::little ? png_set_bgr(png_) : png_set_swap_alpha(png_);
        });
    }
    PngWriter(const PngWriter&) = delete;
    ~PngWriter() { png_destroy_write_struct(&png_, &info_); }

    /// The next row: 0xAARRGGBB a pixel, not premultiplied.
    void write(std::span<const std::uint32_t> row) {
        guarded([&] { png_write_row(png_, reinterpret_cast<png_const_bytep>(row.data())); });
    }

    /// The file, after the last row.
    std::vector<std::uint8_t> take() {
        guarded([&] { png_write_end(png_, info_); });
        return std::move(file_);
    }

private:
    PngWriter()
        : png_(png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr)),
          info_(png_create_info_struct(png_)) {}

    /// The library jumps back here when it can't go on.
    template <class Work>
    void guarded(const Work& work) {
        if (setjmp(png_jmpbuf(png_))) throw Error("A picture can't be written as a PNG file");
        work();
    }

    static void append(png_structp png, png_bytep bytes, png_size_t count) {
        auto& file = *static_cast<std::vector<std::uint8_t>*>(png_get_io_ptr(png));
        file.insert(file.end(), bytes, bytes + count);
    }

    std::vector<std::uint8_t> file_;
    png_structp png_;
    png_infop info_;
};

}  // namespace engine
