#include "engine/picture/Bitmap.h"

#include <SDL_image.h>

#include <cstring>

#include "engine/host/Loop.h"
#include "engine/life/Errors.h"
#include "engine/picture/LateDecoding.h"
#include "engine/picture/PngWriter.h"

namespace engine {

Bitmap::Bitmap(int width, int height, std::uint32_t fill) : width_(width), height_(height) {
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
    static const int ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // once, though several threads decode
    static_cast<void>(ready);
    Surface found(IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1));
    if (!found || found->w > 16384 || found->h > 16384) return nullptr;
    // Others are converted as they are copied: fresh memory takes longer than the work.
    if (!found->format->palette && !SDL_HasColorKey(found.get())) return found;
    return Surface(SDL_ConvertSurfaceFormat(found.get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

void copyPixels(const SDL_Surface& from, std::vector<std::uint32_t>& pixels) {
    SDL_ConvertPixels(from.w, from.h, from.format->format, from.pixels, from.pitch, SDL_PIXELFORMAT_ARGB8888,
                      pixels.data(), from.w * 4);
}

}  // namespace

std::shared_ptr<Bitmap> Bitmap::decode(std::span<const std::uint8_t> file) {
    BitmapPtr picture;
    if (const auto size = sizeIfDecodedLate(file)) {  // it begins at rest
        picture = std::make_shared<Bitmap>(0, 0);
        picture->width_ = size->width;
        picture->height_ = size->height;
    } else {
        const Surface surface = decoded(file);
        if (!surface) return nullptr;
        picture = std::make_shared<Bitmap>(surface->w, surface->h);
        copyPixels(*surface, picture->pixels_);
    }
    picture->file_ = std::make_shared<Bytes>(file.begin(), file.end());
    return picture;
}

void Bitmap::rest() const {
    if (file_) pixels_ = std::vector<std::uint32_t>();  // {} would keep the memory
}

void Bitmap::wake() const {
    if (!file_ || !pixels_.empty()) return;
    pixels_.resize(std::size_t(width_) * height_);
    if (const Surface surface = decoded(*file_)) copyPixels(*surface, pixels_);
}

void Bitmap::stayAwake() {
    wake();
    file_ = nullptr;
}

std::span<std::uint32_t> Bitmap::pixels() {
    stayAwake();
    return pixels_;
}

std::span<const std::uint32_t> Bitmap::pixels() const {
    wake();
    return pixels_;
}

std::uint32_t Bitmap::pixel(int x, int y) const {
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

Bytes Bitmap::png() const {
    PngWriter writer(*this);
    while (!writer.write(height_)) {
    }
    return writer.take();
}

namespace {

/// Rows of so many pixels take a few milliseconds.
void writeOn(Scope& scope, BitmapPtr picture, std::shared_ptr<PngWriter> writer,
             std::function<void(Bytes)> ready) {
    Loop::current().time().call(scope, 0, [life = &scope, picture, writer, ready] {
        if (writer->write(1 + 100'000 / std::max(1, picture->width())))
            ready(writer->take());
        else
            writeOn(*life, picture, writer, ready);
    });
}

}  // namespace

void encodePng(Scope& scope, BitmapPtr picture, std::function<void(Bytes)> ready) {
    auto copy = std::make_shared<Bitmap>(*picture);  // as it is now, whoever paints on
    writeOn(scope, copy, std::make_shared<PngWriter>(*copy), std::move(ready));
}

}  // namespace engine
