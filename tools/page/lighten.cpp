// lighten PICTURE: writes the PNG file as WebP of half the weight to the standard output. Smooth places stay
// as they are; where colours change fast they differ by less than an eye sees.
#include <png.h>
#include <webp/encode.h>

#include <cstdio>
#include <vector>

#include "engine/draw/Rows.h"

namespace {

/// A faint pixel looks the same in many colours. That which is most like its neighbour's keeps a glow smooth.
std::uint32_t smoothed(std::uint32_t colour, std::uint32_t neighbour) {
    for (int shift : {0, 8, 16}) {
        const auto part = [shift](std::uint32_t whole) { return whole >> shift & 255; };
        while (part(colour) != part(neighbour)) {
            const std::uint32_t step = 1u << shift;
            const std::uint32_t next = part(colour) < part(neighbour) ? colour + step : colour - step;
            if (engine::multiplied(next) != engine::multiplied(colour)) break;
            colour = next;
        }
    }
    return colour;
}

}  // namespace

int main(int, char** arguments) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&png, arguments[1])) return 1;
    png.format = PNG_FORMAT_BGRA;
    std::vector<std::uint32_t> pixels(std::size_t(png.width) * png.height);
    if (!png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr)) return 1;
    for (std::size_t at = 1; at < pixels.size(); ++at) {
        const bool isAbove = at >= png.width && pixels[at - png.width] >> 24 != 0;
        pixels[at] = smoothed(pixels[at], pixels[at - (isAbove ? png.width : 1)]);
    }

    WebPConfig config;
    WebPConfigInit(&config);
    config.lossless = 1;
    config.near_lossless = 20;
    WebPMemoryWriter file;
    WebPMemoryWriterInit(&file);
    WebPPicture picture;
    WebPPictureInit(&picture);
    picture.use_argb = 1;
    picture.width = int(png.width);
    picture.height = int(png.height);
    picture.writer = WebPMemoryWrite;
    picture.custom_ptr = &file;
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(pixels.data());
    const bool isWritten = WebPPictureImportBGRA(&picture, bytes, picture.width * 4) &&
                           WebPEncode(&config, &picture) &&
                           std::fwrite(file.mem, file.size, 1, stdout) == 1 && std::fflush(stdout) == 0;
    return isWritten ? 0 : 1;
}
