#include "engine/picture/Texture.h"

#include "engine/life/Errors.h"
#include "engine/life/NextRound.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Pixels.h"

namespace engine {

namespace {

long living = 0;
double livingBytes = 0;

std::shared_ptr<Texture::Pixels> pixelsOf(BitmapPtr picture) {
    const int width = picture->width(), height = picture->height();
    return std::make_shared<Texture::Pixels>(width, height, std::move(picture));
}

Rect allOf(const Texture::Pixels& pixels) { return {0, 0, double(pixels.width), double(pixels.height)}; }

/// A share of a large one a round: at once it would stop the game for a moment.
void uploadOn(Scope& scope, const std::shared_ptr<Texture::Pixels>& pixels,
              const std::function<void()>& ready) {
    auto* painter = Painter::current();
    if (!painter || painter->prepareSome(*pixels)) return ready();
    inNextRound(scope, [life = &scope, pixels, ready] { uploadOn(*life, pixels, ready); });
}

}  // namespace

Texture::Pixels::Pixels(int width_, int height_, BitmapPtr source_)
    : width(width_), height(height_), source(std::move(source_)) {
    ++living;
    livingBytes += 4.0 * width * height;
}

Texture::Pixels::~Pixels() { free(); }

void Texture::Pixels::free() {
    if (std::exchange(freed, true)) return;
    --living;
    livingBytes -= 4.0 * width * height;
    source = nullptr;
    if (auto* painter = Painter::current()) painter->forget(*this);
}

void Texture::Pixels::rest() {
    silhouette();  // later its file would have to be decoded anew
    source->rest();
}

const Silhouette& Texture::Pixels::silhouette() {
    if (!outline) outline.emplace(width, std::as_const(*source).pixels());
    return *outline;
}

Texture::Texture(std::shared_ptr<Pixels> pixels, Rect region, Rect frame)
    : pixels_(std::move(pixels)), region_(region), frame_(frame) {
    const double width = std::max(1, pixels_->width), height = std::max(1, pixels_->height);
    within_ = {region.x / width, region.y / height, region.width / width, region.height / height};
}

Texture::~Texture() = default;

TexturePtr Texture::from(BitmapPtr picture) {
    if (!picture) throw Error("A texture needs a picture");
    const auto pixels = pixelsOf(std::move(picture));
    TexturePtr texture(new Texture(pixels, allOf(*pixels), allOf(*pixels)));
    if (auto* painter = Painter::current()) painter->prepare(*pixels);
    return texture;
}

void Texture::load(Scope& scope, BitmapPtr picture, Callback<TexturePtr, std::string> ready) {
    const auto upload = [life = &scope, picture = std::move(picture), ready = std::move(ready)] {
        if (!picture) return ready(nullptr, "A texture needs a picture");
        const auto pixels = pixelsOf(picture);
        uploadOn(*life, pixels, [pixels, ready] {
            ready(TexturePtr(new Texture(pixels, allOf(*pixels), allOf(*pixels))), "");
        });
    };
    inNextRound(scope, upload);
}

TexturePtr Texture::part(TexturePtr sheet, Rect region, Rect frame) {
    if (!sheet || sheet->released()) throw Error("A part of a picture needs the picture");
    if (frame.empty()) frame = {0, 0, region.width, region.height};
    region.x += sheet->region_.x;
    region.y += sheet->region_.y;
    TexturePtr texture(new Texture(sheet->pixels_, region, frame));
    texture->sheet_ = std::move(sheet);
    return texture;
}

bool Texture::released() const { return !pixels_ || pixels_->freed; }

void Texture::release() {
    if (released() || sheet_) return;
    pixels_->free();
    pixels_ = nullptr;
    Painter::askForPicture();
}

const BitmapPtr& Texture::bitmap() const {
    static const BitmapPtr none;
    return pixels_ ? pixels_->source : none;
}

long Texture::count() { return living; }
double Texture::bytes() { return livingBytes; }

}  // namespace engine
