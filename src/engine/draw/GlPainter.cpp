#include "engine/draw/GlPainter.h"

#include <chrono>

#include "engine/display/Image.h"
#include "engine/display/Stage.h"

namespace engine {

namespace {

class Stopwatch {
public:
    double milliseconds() const {
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start_).count();
    }

private:
    std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};

/// Bytes red, green, blue, alpha, multiplied by alpha.
std::uint32_t bytesOf(unsigned colour, double alpha) {
    if (colour == 0xffffff && alpha >= 1) return 0xffffffff;
    const auto part = [alpha](unsigned channel) { return std::uint32_t(channel * alpha + 0.5); };
    return part(colour >> 16 & 255) | part(colour >> 8 & 255) << 8 | part(colour & 255) << 16 |
           part(255) << 24;
}

}  // namespace

GlPainter::GlPainter(bool invisible, double stageWidth, double stageHeight, const std::string& title)
    : window_(invisible, stageWidth, stageHeight, title),
      graphics_(std::make_unique<Graphics>()),
      stageWidth_(stageWidth),
      stageHeight_(stageHeight) {}

GlPainter::~GlPainter() = default;

// The loop's side.

bool GlPainter::show(Stage& stage) {
    fit(stage);
    const Rect place = window_.place();
    graphics_->setScreen(place, stageWidth_, stageHeight_);
    zoom_ = place.width / stageWidth_;
    begin(nullptr);
    drawTree(stage);
    zoom_ = 1;
    const bool isDifferent = takePictureAsked() || !steps_.lookLike(shown_);
    if (isDifferent) {
        run();
        const Stopwatch time;
        window_.show();
        driverMilliseconds_ += time.milliseconds();
        std::swap(steps_, shown_);
    }
    tellErrors();
    return isDifferent;
}

BitmapPtr GlPainter::picture(Stage& stage) {
    fit(stage);
    Texture::Pixels target(int(stageWidth_), int(stageHeight_), nullptr);
    begin(&target);
    drawTree(stage);
    finish();
    return read(target);
}

void GlPainter::drawTree(Stage& stage) {
    wipe(0xff000000 | stage.colour);
    draw(stage);
    draw(stage.over());
}

void GlPainter::fit(const Stage& stage) {
    stageWidth_ = stage.stageWidth();
    stageHeight_ = stage.stageHeight();
    window_.fit(stageWidth_, stageHeight_);
}

void GlPainter::loseGraphics() {
    window_.renew();
    graphics_ = std::make_unique<Graphics>();
    askForPicture();
    graphicsLost.tell();
}

void GlPainter::prepare(Texture::Pixels& pixels) {
    if (pixels.source) std::as_const(*pixels.source).pixels();  // waking it is our own time
    const Stopwatch time;
    graphics_->prepare(pixels);
    driverMilliseconds_ += time.milliseconds();
}

bool GlPainter::prepareSome(Texture::Pixels& pixels) {
    if (pixels.source) std::as_const(*pixels.source).pixels();
    const Stopwatch time;
    const bool isReady = graphics_->prepareSome(pixels);
    driverMilliseconds_ += time.milliseconds();
    return isReady;
}

void GlPainter::forget(Texture::Pixels& pixels) {
    graphics_->forget(pixels);
    shown_.clear();  // another picture may come to its address
}

void GlPainter::clear(Texture::Pixels& pixels, std::uint32_t colour) {
    begin(&pixels);
    wipe(colour);
    finish();
}

void GlPainter::drawInto(Texture::Pixels& pixels, DisplayObject& object, const Matrix& matrix) {
    begin(&pixels);
    state_.matrix = matrix;
    drawWithLooks(object);
    finish();
}

void GlPainter::begin(Texture::Pixels* target) {
    steps_.clear();
    state_ = {};
    into(target);
}

void GlPainter::into(Texture::Pixels* target) {
    const double width = target ? target->width : stageWidth_,
                 height = target ? target->height : stageHeight_;
    steps_.settings.push_back({target, {0, 0, width, height}});
    state_.setting = int(steps_.settings.size()) - 1;
}

void GlPainter::finish() {
    run();
    tellErrors();
}

void GlPainter::run() {
    const Stopwatch time;
    drawCalls_ = graphics_->run(steps_, errors_);
    driverMilliseconds_ += time.milliseconds();
    std::erase_if(spares_, [](const Spare& spare) { return !spare.used; });
    for (Spare& spare : spares_) spare.used = false;
}

void GlPainter::tellErrors() {
    for (const std::exception_ptr& error : std::exchange(errors_, {}))
        runGuarded([&error] { std::rethrow_exception(error); });
}

void GlPainter::wipe(std::uint32_t colour) {
    const float alpha = float(colour >> 24) / 255;
    const auto part = [&](int shift) { return float(colour >> shift & 255) / 255 * alpha; };
    Step wipe{.kind = Step::Kind::wipe, .setting = state_.setting};
    wipe.colour = {part(16), part(8), part(0), alpha};
    steps_.steps.push_back(wipe);
}

// The tree.

void GlPainter::draw(DisplayObject& object) {
    if (!object.visible() || object.alpha() <= 0 || object.shownAsMaskOnly()) return;
    const Matrix before = state_.matrix;
    state_.matrix = before * object.matrix();
    drawWithLooks(object);
    state_.matrix = before;
}

void GlPainter::drawWithLooks(DisplayObject& object) {
    const double alpha = state_.alpha;
    const Blend blend = state_.blend;
    state_.alpha = alpha * object.alpha();
    state_.blend = object.blend();
    if (!object.mask() && !object.filter()) {
        drawItself(object);
    } else {
        const int setting = state_.setting;
        if (!object.mask() || enterMask(object)) {
            std::vector<const Filter*> filters;
            for (const Filter* filter = object.filter().get(); filter; filter = filter->next().get())
                filters.push_back(filter);
            drawFiltered(object, filters);
            if (object.mask()) leaveMask(setting);
        }
        state_.setting = setting;
    }
    state_.alpha = alpha;
    state_.blend = blend;
}

// An object that can't be drawn is missing alone. Who hears of it may change the tree: not before the end.
void GlPainter::drawItself(DisplayObject& object) {
    try {
        object.draw(*this);
    } catch (...) {
        errors_.push_back(std::current_exception());
    }
}

void GlPainter::rectangle(const Rect& place, unsigned colour) {
    countQuad(nullptr, false, true);
    lay(state_.matrix, place, {}, bytesOf(colour, state_.alpha));
}

void GlPainter::picture(const Texture& texture, const Rect& place, const Paint& paint) {
    lay(state_.matrix, texture, place, paint);
}

void GlPainter::picture(const Texture& texture, const Rect& place, const Matrix& matrix, const Paint& paint) {
    lay(state_.matrix * matrix, texture, place, paint);
}

void GlPainter::lay(const Matrix& matrix, const Texture& texture, const Rect& place, const Paint& paint) {
    Texture::Pixels* pixels = texture.pixels();
    if (!pixels || pixels->freed) return;
    bool trilinear = paint.smoothing == Smoothing::trilinear;
    if (trilinear) {  // down to half its size, plain smoothing sees every pixel too
        const double scaleX = place.width / texture.width(), scaleY = place.height / texture.height();
        const double width = scaleX * scaleX * (matrix.a * matrix.a + matrix.b * matrix.b);
        const double height = scaleY * scaleY * (matrix.c * matrix.c + matrix.d * matrix.d);
        trilinear = std::min(width, height) * zoom_ * zoom_ < 0.4;
    }
    const std::uint32_t colour = bytesOf(paint.tint, paint.alpha * state_.alpha);
    countQuad(pixels, trilinear, colour != 0xffffffff);
    lay(matrix, texture.partOf(place), texture.within(), colour);
}

void GlPainter::lay(const Matrix& m, const Rect& place, const Rect& within, std::uint32_t colour) {
    const float x = float(m.a * place.x + m.c * place.y + m.tx),
                y = float(m.b * place.x + m.d * place.y + m.ty);
    const float acrossX = float(m.a * place.width), acrossY = float(m.b * place.width);
    const float downX = float(m.c * place.height), downY = float(m.d * place.height);
    const float left = float(within.x), top = float(within.y);
    const float right = float(within.right()), bottom = float(within.bottom());
    Vertex* corner = steps_.quad();
    corner[0] = {x, y, left, top, colour};
    corner[1] = {x + acrossX, y + acrossY, right, top, colour};
    corner[2] = {x + downX, y + downY, left, bottom, colour};
    corner[3] = {x + acrossX + downX, y + acrossY + downY, right, bottom, colour};
}

void GlPainter::countQuad(Texture::Pixels* pixels, bool trilinear, bool tinted) {
    if (!steps_.steps.empty()) {
        Step& last = steps_.steps.back();
        if (last.pixels == pixels && last.setting == state_.setting && last.blend == state_.blend &&
            last.trilinear == trilinear && last.kind == Step::Kind::draw && last.threshold < 0) {
            last.tinted |= tinted;
            ++last.count;
            return;
        }
    }
    steps_.steps.push_back({.blend = state_.blend,
                            .trilinear = trilinear,
                            .tinted = tinted,
                            .setting = state_.setting,
                            .pixels = pixels,
                            .first = steps_.quads,
                            .count = 1});
}

Setting& GlPainter::change() {
    steps_.settings.push_back(setting());
    state_.setting = int(steps_.settings.size()) - 1;
    return steps_.settings.back();
}

}  // namespace engine
