#pragma once

#include <exception>

#include "engine/draw/Programs.h"
#include "engine/draw/Steps.h"

struct __GLsync;

namespace engine {

/// The driver's side: keeps the pixels of textures in one graphics context, and carries out steps.
class Graphics {
public:
    Graphics();  // in the present context
    ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    void beginProgram(unsigned what) { programs_.begin(what); }
    void finishProgram(unsigned what) { programs_.use(what); }
    void prepare(Texture::Pixels& pixels);
    /// Or notes what went wrong: then that picture is missing from now on, and nobody tries again.
    void prepare(Texture::Pixels& pixels, std::vector<std::exception_ptr>& errors);
    bool prepareSome(Texture::Pixels& pixels);  // true: all are there
    void bindToFill(Texture::Pixels& pixels);   // for whoever brings its rows
    void forget(Texture::Pixels& pixels);
    BitmapPtr read(Texture::Pixels& pixels);

    /// The screen shows a stage of that size at that place of the window.
    void setScreen(const Rect& place, double stageWidth, double stageHeight);
    /// Tells how many draw calls it took, and what went wrong with some of them.
    int run(const Steps& steps, std::vector<std::exception_ptr>& errors);

private:
    void create(Texture::Pixels& pixels);
    void upload(const Steps& steps);
    void enter(const Setting& setting);
    bool draw(const Steps& steps, const Step& step);  // false: the driver can't
    void bind(Texture::Pixels& pixels, bool trilinear);
    void setStencil(const Step& step, int depth);
    const Program* programFor(const Steps& steps, const Step& step);
    void waitForOldFrames(unsigned quads);
    void letOldPicturesGo();

    const long context_;
    const bool isSoftware_;
    double forgottenBytes_ = 0;  // that the software driver may still keep
    __GLsync *lastFrame_ = nullptr, *frameBefore_ = nullptr;
    Programs programs_;
    unsigned arrays_ = 0, vertices_ = 0, corners_ = 0;
    unsigned cornersMade_ = 0;
    Rect screen_;
    double stageWidth_ = 1, stageHeight_ = 1;

    // What the driver was told last.
    std::array<float, 4> view_{};
    int setting_ = -1;
};

}  // namespace engine
