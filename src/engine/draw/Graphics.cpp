#include "engine/draw/Graphics.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string_view>

#include "engine/draw/Rows.h"
#include "engine/life/Errors.h"
#include "engine/life/ForeignLeaks.h"

namespace engine {

namespace {

long contexts = 0;

constexpr double sheetBytes = 4e6;    // a large one
constexpr unsigned manyQuads = 2000;  // fewer are noted in no time

bool isSoftwareDriver() {
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name && std::string_view(name).find("llvmpipe") != std::string_view::npos;
}

/// Brings that many more rows. Some at a time: fresh memory for a whole sheet would take longer than the
/// rest.
void fill(Texture::Pixels& pixels, int most) {
    const Bitmap& picture = *pixels.source;
    const int width = picture.width(), end = std::min(picture.height(), pixels.rows + most);
    const int together = std::max(1, 65536 / width);
    std::vector<std::uint32_t> some(std::size_t(together) * width);
    glBindTexture(GL_TEXTURE_2D, pixels.name);
    while (pixels.rows < end) {
        const int count = std::min(together, end - pixels.rows);
        const auto from = picture.pixels().begin() + std::ptrdiff_t(pixels.rows) * width;
        std::transform(from, from + std::ptrdiff_t(count) * width, some.begin(), multiplied);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, pixels.rows, width, count, GL_RGBA, GL_UNSIGNED_BYTE,
                        some.data());
        pixels.rows += count;
    }
}

void setBlend(Blend blend) {
    if (blend == Blend::none) return glDisable(GL_BLEND);
    glEnable(GL_BLEND);
    switch (blend) {
        case Blend::add:
            return glBlendFunc(GL_ONE, GL_ONE);
        case Blend::erase:
            return glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
        default:
            return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
}

/// Those of one half of the bell curve, cut where it ends.
std::array<float, 13> bell(float width) {
    std::array<float, 13> weights{};
    float sum = 0;
    for (int i = 0; i < 13; ++i) {
        if (i > std::ceil(width * 3)) break;
        weights[i] = std::exp(-0.5f * i * i / (width * width));
        sum += i == 0 ? weights[i] : 2 * weights[i];
    }
    for (float& weight : weights) weight /= sum;
    return weights;
}

}  // namespace

Graphics::Graphics() : context_(++contexts), isSoftware_(isSoftwareDriver()) {
    glGenVertexArrays(1, &arrays_);
    glBindVertexArray(arrays_);
    glGenBuffers(1, &vertices_);
    glGenBuffers(1, &corners_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, corners_);
    for (unsigned place : {0, 1, 2}) glEnableVertexAttribArray(place);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, colour)));
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_DITHER);
}

// What it made goes with its context.
Graphics::~Graphics() = default;

void Graphics::prepare(Texture::Pixels& pixels) {
    if (pixels.freed || pixels.width <= 0 || pixels.height <= 0) return;
    if (pixels.context != context_) create(pixels);
    if (!pixels.source || pixels.rows == pixels.height) return;
    fill(pixels, pixels.height);
    pixels.rest();  // until another context asks for it
}

void Graphics::prepare(Texture::Pixels& pixels, std::vector<std::exception_ptr>& errors) {
    try {
        prepare(pixels);
    } catch (...) {
        errors.push_back(std::current_exception());
        pixels.free();
    }
}

bool Graphics::prepareSome(Texture::Pixels& pixels) {
    if (pixels.width <= 0 || pixels.height <= 0) return true;
    if (pixels.context != context_) create(pixels);
    fill(pixels, rowsForRound(pixels.width));
    if (pixels.rows < pixels.height) return false;
    pixels.rest();
    return true;
}

void Graphics::bindToFill(Texture::Pixels& pixels) {
    if (pixels.context != context_) create(pixels);
    glBindTexture(GL_TEXTURE_2D, pixels.name);
}

void Graphics::create(Texture::Pixels& pixels) {
    pixels.context = context_;
    pixels.rows = 0;
    pixels.mipmaps = false;
    pixels.smoothing = Smoothing::plain;
    pixels.frame = pixels.depths = 0;
    glGenTextures(1, &pixels.name);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, pixels.name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, pixels.width, pixels.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Smaller ones would mix the neighbours on a sheet.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 3);
    if (pixels.source) return;

    glGenFramebuffers(1, &pixels.frame);
    glGenRenderbuffers(1, &pixels.depths);
    glBindFramebuffer(GL_FRAMEBUFFER, pixels.frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pixels.name, 0);
    glBindRenderbuffer(GL_RENDERBUFFER, pixels.depths);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, pixels.width, pixels.height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, pixels.depths);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error("No picture of " + std::to_string(pixels.width) + " x " + std::to_string(pixels.height) +
                    " can be drawn into");
    glScissor(0, 0, pixels.width, pixels.height);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    setting_ = -1;
}

void Graphics::forget(Texture::Pixels& pixels) {
    if (pixels.context != context_) return;
    pixels.context = 0;
    forgottenBytes_ += 4.0 * pixels.width * pixels.height;
    glDeleteTextures(1, &pixels.name);
    if (pixels.frame) glDeleteFramebuffers(1, &pixels.frame);
    if (pixels.depths) glDeleteRenderbuffers(1, &pixels.depths);
}

BitmapPtr Graphics::read(Texture::Pixels& pixels) {
    prepare(pixels);
    auto picture = std::make_shared<Bitmap>(pixels.width, pixels.height);
    if (pixels.freed) return picture;
    glBindFramebuffer(GL_FRAMEBUFFER, pixels.frame);
    glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, picture->pixels().data());
    setting_ = -1;
    for (std::uint32_t& c : picture->pixels()) {
        const std::uint32_t alpha = c >> 24;
        if (alpha == 0) {
            c = 0;
            continue;
        }
        const auto whole = [alpha](std::uint32_t channel) {
            return std::min(255u, (channel * 255 + alpha / 2) / alpha);
        };
        c = alpha << 24 | whole(c & 255) << 16 | whole(c >> 8 & 255) << 8 | whole(c >> 16 & 255);
    }
    return picture;
}

void Graphics::setScreen(const Rect& place, double stageWidth, double stageHeight) {
    screen_ = place;
    stageWidth_ = stageWidth;
    stageHeight_ = stageHeight;
}

int Graphics::run(const Steps& steps, std::vector<std::exception_ptr>& errors) {
    const ForeignLeaks ignored;
    const bool isFrame = isSoftware_ && !steps.settings.empty() && !steps.settings.front().target;
    if (isFrame) waitForOldFrames(steps.quads);
    // Drawing into them binds them: that must not happen in the middle.
    for (const Setting& setting : steps.settings)
        if (setting.target) prepare(*setting.target, errors);
    for (const Step& step : steps.steps) {
        if (step.pixels) prepare(*step.pixels, errors);
        if (step.under) prepare(*step.under, errors);
    }
    const auto isMissing = [](const Texture::Pixels* pixels) { return pixels && pixels->freed; };
    upload(steps);
    setting_ = -1;
    int calls = 0;
    for (const Step& step : steps.steps) {
        const Setting& setting = steps.settings[step.setting];
        if (isMissing(setting.target) || isMissing(step.pixels) || isMissing(step.under)) continue;
        if (setting_ != step.setting) {
            enter(setting);
            setting_ = step.setting;
        }
        if (step.kind == Step::Kind::wipe) {
            glColorMask(true, true, true, true);  // a mask's shape may have been the last
            glClearColor(step.colour[0], step.colour[1], step.colour[2], step.colour[3]);
            if (!setting.target) glDisable(GL_SCISSOR_TEST);  // beside the stage too
            glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
            glEnable(GL_SCISSOR_TEST);
        } else {
            try {
                calls += draw(steps, step);
            } catch (...) {
                errors.push_back(std::current_exception());
            }
        }
    }
    glColorMask(true, true, true, true);
    if (!isFrame) return calls;
    if (forgottenBytes_ > sheetBytes) letOldPicturesGo();
    frameBefore_ = std::exchange(lastFrame_, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    return calls;
}

/// The software driver would note dozens of frames before it draws them, and keep the pictures of all. So
/// each waits for the last one to be drawn; but one that takes long to note only for the one before that.
void Graphics::waitForOldFrames(unsigned quads) {
    if (quads < manyQuads || forgottenBytes_ > sheetBytes) glFinish();
    if (!frameBefore_) return;
    glClientWaitSync(frameBefore_, GL_SYNC_FLUSH_COMMANDS_BIT, GL_TIMEOUT_IGNORED);
    glDeleteSync(frameBefore_);
    frameBefore_ = nullptr;
}

/// The software driver notes a frame in one of several places, with all its textures, which stay until that
/// place is used again: after some games that is a hundred megabytes. Small frames that wait behind a large
/// one, the screen's, use every place.
void Graphics::letOldPicturesGo() {
    constexpr int size = 256, places = 16;
    Texture::Pixels scratch(size, size, nullptr);
    prepare(scratch);
    glScissor(0, 0, size - 1, size - 1);  // a whole one would be wiped at once, and its place free again
    for (int place = 0; place < places; ++place) {
        glClear(GL_COLOR_BUFFER_BIT);
        glFlush();
    }
    forget(scratch);
    forgottenBytes_ /= 4;  // a busy machine may miss some places: after much, the next frames do it again
}

void Graphics::upload(const Steps& steps) {
    glBindVertexArray(arrays_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(sizeof(Vertex) * 4 * steps.quads), steps.vertices.get(),
                 GL_STREAM_DRAW);
    if (steps.quads <= cornersMade_) return;

    // The corners of every quad are the same: made once for as many as there ever were.
    cornersMade_ = steps.room;
    std::vector<std::uint32_t> corners;
    corners.reserve(std::size_t(cornersMade_) * 6);
    for (std::uint32_t first = 0; first < cornersMade_ * 4; first += 4)
        for (const std::uint32_t corner : {0, 1, 2, 2, 1, 3}) corners.push_back(first + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners.size() * 4), corners.data(), GL_STATIC_DRAW);
}

void Graphics::enter(const Setting& setting) {
    // Pictures are drawn with their first row below, as they are read; the screen's first row is on top.
    double scaleX = 1, scaleY = 1, left = 0, top = 0, height = 0;
    if (Texture::Pixels* target = setting.target) {
        glBindFramebuffer(GL_FRAMEBUFFER, target->frame);
        glViewport(0, 0, target->width, target->height);
        view_ = {2.0f / float(target->width), 2.0f / float(target->height), -1, -1};
        target->mipmaps = false;
    } else {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(int(screen_.x), int(screen_.y), int(screen_.width), int(screen_.height));
        view_ = {float(2 / stageWidth_), float(-2 / stageHeight_), -1, 1};
        scaleX = screen_.width / stageWidth_;
        scaleY = screen_.height / stageHeight_;
        left = screen_.x;
        top = screen_.y;
        height = screen_.height;
    }
    // A pixel belongs to a rectangle that holds its middle.
    const auto edge = [](double place) { return int(std::ceil(place - 0.5)); };
    const int x = edge(setting.clip.x * scaleX), right = edge(setting.clip.right() * scaleX);
    int y = edge(setting.clip.y * scaleY), bottom = edge(setting.clip.bottom() * scaleY);
    if (!setting.target) {
        std::swap(y, bottom);
        y = int(height) - y;
        bottom = int(height) - bottom;
    }
    glScissor(int(left) + x, int(top) + y, std::max(0, right - x), std::max(0, bottom - y));
}

void Graphics::setStencil(const Step& step, int depth) {
    const bool shape =
        step.kind == Step::Kind::enter || step.kind == Step::Kind::except || step.kind == Step::Kind::leave;
    glColorMask(!shape, !shape, !shape, !shape);
    if (!shape && depth == 0) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    switch (step.kind) {
        case Step::Kind::enter:
            glStencilFunc(GL_EQUAL, depth, 255);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        case Step::Kind::except:
            glStencilFunc(GL_EQUAL, depth + 1, 255);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_DECR);
        case Step::Kind::leave:
            glStencilFunc(GL_LESS, depth, 255);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
        default:
            glStencilFunc(GL_EQUAL, depth, 255);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    }
}

void Graphics::bind(Texture::Pixels& pixels, bool trilinear) {
    glBindTexture(GL_TEXTURE_2D, pixels.name);
    if (trilinear && !std::exchange(pixels.mipmaps, true)) glGenerateMipmap(GL_TEXTURE_2D);
    const Smoothing smoothing = trilinear ? Smoothing::trilinear : Smoothing::plain;
    if (std::exchange(pixels.smoothing, smoothing) != smoothing)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                        trilinear ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
}

const Program* Graphics::programFor(const Steps& steps, const Step& step) {
    const int colours = steps.settings[step.setting].colours;
    unsigned what = 0;
    if (step.kind == Step::Kind::blur) {
        what = Program::blur;
    } else if (step.kind == Step::Kind::overlay) {
        what = Program::overlay;
    } else {
        if (step.pixels) what |= Program::picture;
        if (step.tinted) what |= Program::tinted;
        if (step.kind == Step::Kind::draw && colours >= 0) what |= Program::changed;
        if (step.threshold >= 0) what |= Program::cut;
    }
    const Program* program = programs_.use(what);
    if (!program) return nullptr;
    glUniform4fv(program->view, 1, view_.data());
    if (program->change >= 0) {
        static constexpr ColourChange same{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
        glUniformMatrix4fv(program->change, 1, GL_FALSE,
                           colours >= 0 ? steps.colours[colours].data() : same.data());
    }
    return program;
}

bool Graphics::draw(const Steps& steps, const Step& step) {
    const Program* program = programFor(steps, step);
    if (!program) return false;
    if (step.threshold >= 0) glUniform1f(program->threshold, step.threshold);
    if (step.kind == Step::Kind::blur) {
        const bool across = step.sizeX > 0;
        glUniform2f(program->shift, across ? 1.0f / float(step.pixels->width) : 0,
                    across ? 0 : 1.0f / float(step.pixels->height));
        glUniform1fv(program->weights, 13, bell(across ? step.sizeX : step.sizeY).data());
    } else if (step.kind == Step::Kind::overlay) {
        glUniform2f(program->shift, step.sizeX, step.sizeY);
        glUniform4fv(program->colour, 1, step.colour.data());
        glActiveTexture(GL_TEXTURE1);
        bind(*step.under, false);
        glActiveTexture(GL_TEXTURE0);
    }
    if (step.pixels) bind(*step.pixels, step.trilinear);
    setBlend(step.blend);
    setStencil(step, steps.settings[step.setting].depth);
    glDrawElements(GL_TRIANGLES, GLsizei(step.count * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t(step.first) * 6 * 4));
    return true;
}

}  // namespace engine
