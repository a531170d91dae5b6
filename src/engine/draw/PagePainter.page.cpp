#include "engine/draw/PagePainter.h"

#include <GLES3/gl3.h>
#include <emscripten.h>

#include "engine/draw/Rows.h"
#include "engine/life/Errors.h"
#include "engine/picture/LateDecoding.h"

// Instead of the browser's own, whose answer waits for all uploads. None of our pictures is too large.
extern "C" GLenum glCheckFramebufferStatus(GLenum) { return GL_FRAMEBUFFER_COMPLETE; }

namespace engine {

namespace {

// clang-format off
EM_JS(int, decode, (const void* file, int size), { return pictures.decode(HEAPU8.slice(file, file + size)); });
EM_JS(bool, isAnswered, (int number), { return Boolean(pictures.decoded.get(number)); });
EM_JS(bool, isDecoded, (int number), { return pictures.decoded.get(number).pixels.length > 0; });
EM_JS(void, forgetDecoded, (int number), { pictures.forget(number); });
/// To the texture that is bound.
EM_JS(void, bringRows, (int number, int width, int first, int count), {
    GLctx.texSubImage2D(GLctx.TEXTURE_2D, 0, 0, first, width, count, GLctx.RGBA, GLctx.UNSIGNED_BYTE,
        pictures.decoded.get(number).pixels, first * width * 4);
});
EM_JS(int, sizeOfSilhouette, (int number), { return pictures.decoded.get(number).silhouette.length; });
EM_JS(void, copySilhouette, (int number, void* to), { HEAPU8.set(pictures.decoded.get(number).silhouette, to); });

// In a thread of the browser's, where a second program runs.
EM_JS(void, takeFile, (void* to), { HEAPU8.set(Module.file, to); });
EM_JS(void, answer, (const void* pixels, int size, const void* silhouette, int cells), {
    Module.answer(HEAPU8.slice(pixels, pixels + size), HEAPU8.slice(silhouette, silhouette + cells));
});
// clang-format on

Silhouette silhouetteOf(int number, int width) {
    Bytes painted(static_cast<std::size_t>(sizeOfSilhouette(number)));
    copySilhouette(number, painted.data());
    return {width, {painted.begin(), painted.end()}};
}

}  // namespace

extern "C" EMSCRIPTEN_KEEPALIVE void decodePicture(int size) {
    Bytes file(static_cast<std::size_t>(size));
    takeFile(file.data());
    const BitmapPtr picture = Bitmap::decode(file);
    if (!picture) return answer(nullptr, 0, nullptr, 0);
    const auto pixels = picture->pixels();
    const Silhouette silhouette(picture->width(), pixels);
    const Bytes painted(silhouette.painted().begin(), silhouette.painted().end());
    std::ranges::transform(pixels, pixels.begin(), multiplied);
    answer(pixels.data(), static_cast<int>(pixels.size_bytes()), painted.data(),
           static_cast<int>(painted.size()));
}

PagePainter::PagePainter(double stageWidth, double stageHeight, const std::string& title)
    : GlPainter(false, stageWidth, stageHeight, title) {
    putOffDecoding(true);
    // The browser makes them beside the game: else a picture would wait. Changes of colours are rare.
    for (unsigned what = 0; what < Program::all; ++what) {
        if (what & Program::changed) continue;
        graphics().beginProgram(what);
        begun_.push(what);
    }
}

bool PagePainter::show(Stage& stage) {
    // Asking for one waits for the driver: with each of the splash's first pictures, not in a game.
    if (!begun_.empty()) {
        runGuarded([this] { graphics().finishProgram(begun_.front()); });
        begun_.pop();
    }
    return GlPainter::show(stage);
}

bool PagePainter::prepareSome(Texture::Pixels& pixels) {
    const Bytes* file = pixels.source ? pixels.source->restingFile() : nullptr;
    if (!file) return GlPainter::prepareSome(pixels);
    int& number = decoding_[&pixels];
    if (!number) number = decode(file->data(), static_cast<int>(file->size()));
    if (!isAnswered(number)) return false;
    if (!isDecoded(number)) {
        endDecoding(pixels);
        return GlPainter::prepareSome(pixels);  // decodes it here: WebKit's threads fail once in a while
    }

    graphics().bindToFill(pixels);
    const int count = std::min(pixels.height - pixels.rows, rowsForRound(pixels.width));
    bringRows(number, pixels.width, pixels.rows, count);
    pixels.rows += count;
    if (pixels.rows < pixels.height) return false;
    pixels.outline = silhouetteOf(number, pixels.width);
    endDecoding(pixels);
    return true;
}

void PagePainter::endDecoding(Texture::Pixels& pixels) {
    const auto found = decoding_.find(&pixels);
    if (found == decoding_.end()) return;
    forgetDecoded(found->second);
    decoding_.erase(found);
}

void PagePainter::forget(Texture::Pixels& pixels) {
    endDecoding(pixels);
    GlPainter::forget(pixels);
}

}  // namespace engine
