#include "ImageFile.h"

#include <png.h>

#include <cstdio>
#include <fstream>
#include <vector>
// jpeglib needs stdio's types before it
#include <jpeglib.h>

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

/// Straight colours, as picture files hold them.
void straighten(const uint32_t* from, int width, unsigned char* to, bool alpha) {
    for (int x = 0; x < width; ++x) {
        uint32_t pixel = from[x], a = pixel >> 24;
        for (int shift = 16; shift >= 0; shift -= 8) {
            uint32_t part = pixel >> shift & 255;
            *to++ = static_cast<unsigned char>(
                alpha && a && a < 255 ? std::min(255u, (part * 255 + a / 2) / a) : part);
        }
        if (alpha) *to++ = static_cast<unsigned char>(a);
    }
}

}  // namespace

void writePng(const Surface& surface, const std::filesystem::path& file) {
    auto out = open(file);
    auto* png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    auto* info = png_create_info_struct(png);
    std::vector<unsigned char> line(static_cast<size_t>(surface.width()) * 4);
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        throw Fault({file.string(), 0}, "can't write");
    }
    png_init_io(png, out.get());
    png_set_compression_level(png, 6);
    // Drawings repeat their colours: unfiltered they are a seventh smaller, and quicker to write and to read.
    png_set_filter(png, 0, PNG_FILTER_NONE);
    png_set_IHDR(png, info, static_cast<png_uint_32>(surface.width()),
                 static_cast<png_uint_32>(surface.height()), 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    for (int y = 0; y < surface.height(); ++y) {
        straighten(surface.row(y), surface.width(), line.data(), true);
        png_write_row(png, line.data());
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    closeWhole(std::move(out), file);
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
        straighten(surface.row(y), surface.width(), line.data(), false);
        unsigned char* rows = line.data();
        jpeg_write_scanlines(&jpeg, &rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    closeWhole(std::move(out), file);
}

void writeFile(const std::string& bytes, const std::filesystem::path& file) {
    auto out = open(file);
    std::fwrite(bytes.data(), 1, bytes.size(), out.get());
    closeWhole(std::move(out), file);
}

}  // namespace bake
