#include "ImageFile.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <sstream>
#include <vector>
// jpeglib needs stdio's types before it
#include <jpeglib.h>

#include "engine/picture/PngWriter.h"

namespace bake {
namespace {

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

/// A file gets its name when it is whole: an app that reads meanwhile sees the old one.
std::filesystem::path partOf(const std::filesystem::path& file) { return file.string() + ".part"; }

File open(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    File out(std::fopen(partOf(file).c_str(), "wb"), std::fclose);
    if (!out) throw Fault({file.string(), 0}, "can't write");
    return out;
}

void closeWhole(File out, const std::filesystem::path& file) {
    bool failed = std::ferror(out.get());
    if (std::fclose(out.release()) != 0 || failed) throw Fault({file.string(), 0}, "can't write");
    std::filesystem::rename(partOf(file), file);
}

/// Its colours not premultiplied, as picture files hold them.
uint32_t straight(uint32_t pixel) {
    uint32_t alpha = pixel >> 24, result = alpha << 24;
    if (alpha == 0 || alpha == 255) return pixel;
    for (int shift : {16, 8, 0})
        result |= std::min(255u, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
    return result;
}

}  // namespace

void writePng(const Surface& surface, const std::filesystem::path& file) {
    engine::PngWriter png(surface.width(), surface.height());
    std::vector<uint32_t> line(static_cast<size_t>(surface.width()));
    for (int y = 0; y < surface.height(); ++y) {
        std::transform(surface.row(y), surface.row(y) + surface.width(), line.begin(), straight);
        png.write(line);
    }
    auto bytes = png.take();
    writeFile({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, file);
}

void writeJpg(const Surface& surface, const std::filesystem::path& file) {
    auto out = open(file);
    jpeg_compress_struct jpeg;
    jpeg_error_mgr error;
    jpeg.err = jpeg_std_error(&error);
    jpeg_create_compress(&jpeg);
    jpeg_stdio_dest(&jpeg, out.get());
    jpeg.image_width = static_cast<JDIMENSION>(surface.width());
    jpeg.image_height = static_cast<JDIMENSION>(surface.height());
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 90, TRUE);
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor =
        1;  // full colour: no fringes at bright edges
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<unsigned char> line(static_cast<size_t>(surface.width()) * 3);
    for (int y = 0; y < surface.height(); ++y) {
        unsigned char *rows = line.data(), *to = rows;
        for (int x = 0; x < surface.width(); ++x)
            for (int shift : {16, 8, 0}) *to++ = static_cast<unsigned char>(surface.row(y)[x] >> shift);
        jpeg_write_scanlines(&jpeg, &rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    closeWhole(std::move(out), file);
}

std::string readFile(const std::filesystem::path& file) {
    std::ostringstream bytes;
    bytes << std::ifstream(file, std::ios::binary).rdbuf();
    return bytes.str();
}

void writeFile(std::string_view bytes, const std::filesystem::path& file) {
    auto out = open(file);
    std::fwrite(bytes.data(), 1, bytes.size(), out.get());
    closeWhole(std::move(out), file);
}

}  // namespace bake
