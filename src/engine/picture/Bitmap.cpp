/*
 * Holds a picture as 32-bit ARGB pixels, row after row without gaps, and decodes, copies and
 * encodes it. A decoded bitmap also keeps its file, so rest can drop the pixels and wake can
 * decode them again when they are read. The non-const pixels() gives up that file, as the picture
 * may then differ from it, and from there on the pixels stay in memory. PNG files go through
 * libpng, others through SDL_image; encodePng writes a share of the rows in each round.
 */
#include "engine/picture/Bitmap.h"

#include <SDL_image.h>
#include <png.h>

#include <bit>
#include <cstring>

#include "engine/life/Errors.h"
#include "engine/life/NextRound.h"
#include "engine/picture/LateDecoding.h"
#include "engine/picture/PngWriter.h"

namespace engine {

Bitmap::Bitmap(int width, int height, std::uint32_t fill) : width_(width), height_(height) {
    // Checked before the memory is taken: the largest picture, at four bytes a pixel, needs 1 GiB.
    if (width < 0 || height < 0 || width > 16384 || height > 16384)
        throw Error("A picture can't be " + std::to_string(width) + " x " + std::to_string(height));
    pixels_.assign(std::size_t(width) * height, fill);
}

namespace {

struct Free {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, Free>;

Surface decoded(std::span<const std::uint8_t> file) {
    if (file.empty()) return nullptr;
    static const int ready = IMG_Init(IMG_INIT_JPG);  // once, though several threads decode
    static_cast<void>(ready);
    // The 1 lets SDL_image close the reader; the bytes remain the caller's.
    Surface found(IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1));
    if (!found || found->w > 16384 || found->h > 16384) return nullptr;
    // Others are converted as they are copied: fresh memory takes longer than the work.
    if (!found->format->palette && !SDL_HasColorKey(found.get())) return found;
    // The later SDL_ConvertPixels is told only a pixel format, so a palette or a colour key would
    // be lost there; these surfaces are converted whole, while both are still known.
    return Surface(SDL_ConvertSurfaceFormat(found.get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

/// Straight into its place: by way of a surface a sheet takes nearly twice as long.
std::optional<PictureSize> decodePng(std::span<const std::uint8_t> file, std::vector<std::uint32_t>& pixels) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    // Frees what libpng holds on the early returns too.
    const std::unique_ptr<png_image, void (*)(png_image*)> freed(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return std::nullopt;
    if (png.width > 16384 || png.height > 16384) return std::nullopt;
    // The pixel 0xFF112233 lies in little-endian memory as 33 22 11 FF, which is blue, green, red,
    // alpha.
    png.format = std::endian::native == std::endian::little ? PNG_FORMAT_BGRA : PNG_FORMAT_ARGB;
    pixels.resize(std::size_t(png.width) * png.height);
    if (!png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr)) return std::nullopt;
    return PictureSize{int(png.width), int(png.height)};
}

std::optional<PictureSize> decodeInto(std::span<const std::uint8_t> file,
                                      std::vector<std::uint32_t>& pixels) {
    // The content decides, not a name. The size is asked first because the comparison reads eight
    // bytes.
    if (file.size() >= 8 && png_sig_cmp(file.data(), 0, 8) == 0) return decodePng(file, pixels);
    const Surface from = decoded(file);
    if (!from) return std::nullopt;
    pixels.resize(std::size_t(from->w) * from->h);
    // The surface's rows may be padded, hence its own pitch; the target's are exactly four bytes a
    // pixel.
    SDL_ConvertPixels(from->w, from->h, from->format->format, from->pixels, from->pitch,
                      SDL_PIXELFORMAT_ARGB8888, pixels.data(), from->w * 4);
    return PictureSize{from->w, from->h};
}

}  // namespace

std::shared_ptr<Bitmap> Bitmap::decode(std::span<const std::uint8_t> file) {
    auto picture = std::make_shared<Bitmap>(0, 0);
    auto size = sizeIfDecodedLate(file);  // then it begins at rest
    if (!size) size = decodeInto(file, picture->pixels_);
    if (!size) return nullptr;
    picture->width_ = size->width;
    picture->height_ = size->height;
    // A copy, since the span belongs to the caller and wake may need the file much later.
    picture->file_ = std::make_shared<Bytes>(file.begin(), file.end());
    return picture;
}

void Bitmap::rest() const {
    // Without a file the pixels stay: nothing could bring them back.
    if (file_ && !isAwake_) pixels_ = std::vector<std::uint32_t>();  // {} would keep the memory
}

void Bitmap::wake() const {
    if (!file_ || !pixels_.empty()) return;
    // Sized first, so that if decoding gives up early there are still zeros for pixel() to index.
    pixels_.resize(std::size_t(width_) * height_);
    decodeInto(*file_, pixels_);
}

std::span<std::uint32_t> Bitmap::pixels() {
    // Woken before the file goes, or a resting picture would lose its content.
    wake();
    file_ = nullptr;
    return pixels_;
}

std::span<const std::uint32_t> Bitmap::pixels() const {
    wake();
    return pixels_;
}

std::uint32_t Bitmap::pixel(int x, int y) const {
    // Outside the picture all is transparent, and asking there doesn't wake it.
    if (x < 0 || y < 0 || x >= width_ || y >= height_) return 0;
    return pixels()[std::size_t(y) * width_ + x];
}

void Bitmap::setPixel(int x, int y, std::uint32_t colour) {
    if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
    pixels()[std::size_t(y) * width_ + x] = colour;
}

void Bitmap::copy(const Bitmap& from, const Rect& part, int x, int y) {
    const int left = int(part.x), top = int(part.y);
    // Only what lies within both pictures.
    const int firstX = std::max({0, -left, -x}), firstY = std::max({0, -top, -y});
    // The bounds count from the part's corner: with part.x 10, part.width 20 and x -5, firstX is
    // 5, so source column 15 lands in target column 0, and endX is at most 20.
    const int endX = std::min({int(part.width), from.width_ - left, width_ - x});
    const int endY = std::min({int(part.height), from.height_ - top, height_ - y});
    if (firstX >= endX) return;
    const auto source = from.pixels();
    const auto target = pixels();
    for (int row = firstY; row < endY; ++row)
        std::memmove(&target[std::size_t(y + row) * width_ + x + firstX],
                     &source[std::size_t(top + row) * from.width_ + left + firstX],
                     std::size_t(endX - firstX) * 4);
}

namespace {

std::span<const std::uint32_t> rowOf(const Bitmap& picture, int y) {
    return picture.pixels().subspan(std::size_t(y) * picture.width(), picture.width());
}

}  // namespace

Bytes Bitmap::png() const {
    PngWriter file(width_, height_);
    for (int y = 0; y < height_; ++y) file.write(rowOf(*this, y));
    return file.take();
}

namespace {

struct Writing {
    explicit Writing(const Bitmap& asItIs) : picture(asItIs), file(picture.width(), picture.height()) {}

    // Declared before file, whose size is read from it.
    const Bitmap picture;  // a copy, whoever paints on
    PngWriter file;
    int row = 0;
};

void writeOn(Scope& scope, std::shared_ptr<Writing> writing, std::function<void(Bytes)> ready) {
    // The scope is held by its address alone, so it must outlive the waiting call; the shared
    // writing carries the rows done so far from round to round.
    inNextRound(scope, [life = &scope, writing, ready] {
        const Bitmap& picture = writing->picture;
        // A picture 1000 wide gets 101 rows a round, one 16384 wide gets 7.
        const int some = 1 + 100'000 / picture.width();  // take a few milliseconds
        const int end = std::min(picture.height(), writing->row + some);
        // y refers to the stored row, so the next round goes on where this one stopped.
        for (int& y = writing->row; y < end; ++y) writing->file.write(rowOf(picture, y));
        if (end == picture.height())
            ready(writing->file.take());
        else
            writeOn(*life, writing, ready);
    });
}

}  // namespace

void encodePng(Scope& scope, BitmapPtr picture, std::function<void(Bytes)> ready) {
    writeOn(scope, std::make_shared<Writing>(*picture), std::move(ready));
}

}  // namespace engine
