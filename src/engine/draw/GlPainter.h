#pragma once

#include <exception>
#include <span>

#include "engine/display/Filter.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Window.h"
#include "engine/picture/Painter.h"

namespace engine {

/// Notes the tree as a list of steps and has them carried out in one go.
class GlPainter : public Painter {
public:
    GlPainter(bool invisible, double stageWidth, double stageHeight, const std::string& title);
    ~GlPainter() override;

    void draw(DisplayObject& object) override;
    void rectangle(const Rect& place, unsigned colour) override;
    void picture(const Texture& texture, const Rect& place, const Paint& paint) override;
    void picture(const Texture& texture, const Rect& place, const Matrix& matrix,
                 const Paint& paint) override;

    bool show(Stage& stage) override;
    BitmapPtr picture(Stage& stage) override;
    void loseGraphics() override;
    Point toStage(Point window) override { return window_.toStage(window); }
    void showKeyboard(bool shown) override { window_.showKeyboard(shown); }
    int drawCalls() const override { return drawCalls_; }
    double driverMilliseconds() const override { return driverMilliseconds_; }
    bool keepsPace() const override { return window_.keepsPace(); }

    void prepare(Texture::Pixels& pixels) override;
    bool prepareSome(Texture::Pixels& pixels) override;
    void forget(Texture::Pixels& pixels) override;
    void clear(Texture::Pixels& pixels, std::uint32_t colour) override;
    void drawInto(Texture::Pixels& pixels, DisplayObject& object, const Matrix& matrix) override;
    BitmapPtr read(Texture::Pixels& pixels) override { return graphics_->read(pixels); }

protected:
    Graphics& graphics() { return *graphics_; }

private:
    /// What holds for the object that is being drawn.
    struct State {
        Matrix matrix;  // own space to the target's pixels
        double alpha = 1;
        Blend blend = Blend::normal;
        int setting = 0;
    };

    void fit(const Stage& stage);  // the app may have turned it since the window opened
    void begin(Texture::Pixels* target);
    void into(Texture::Pixels* target);
    void wipe(std::uint32_t colour);
    void drawTree(Stage& stage);
    void drawWithLooks(DisplayObject& object);
    void drawItself(DisplayObject& object);
    void finish();
    void run();
    void tellErrors();

    void lay(const Matrix& matrix, const Texture& texture, const Rect& place, const Paint& paint);
    void lay(const Matrix& matrix, const Rect& place, const Rect& within, std::uint32_t colour);
    void countQuad(Texture::Pixels* pixels, bool trilinear, bool tinted);  // to its neighbours, where it may
    Setting& change();                                                     // from the next step on
    const Setting& setting() const { return steps_.settings[state_.setting]; }

    bool enterMask(DisplayObject& object);  // false: nothing is left to see
    void leaveMask(int outside);
    void shape(Step::Kind kind, const Matrix& matrix, DisplayObject& mask);
    void shapeOfAll(Step::Kind kind);

    using Chain = std::span<const Filter* const>;
    void drawFiltered(DisplayObject& object, Chain filters);
    void drawApart(DisplayObject& object, Chain filters);
    void leaveFilter();
    Texture::Pixels* blurred(Texture::Pixels* picture, double across, double down);
    void copy(Step::Kind kind, Texture::Pixels* from, Texture::Pixels* to, double across, double down);
    Texture::Pixels* spare(int width, int height);  // freed already: the driver has no room for it

    Window window_;
    std::unique_ptr<Graphics> graphics_;
    double stageWidth_, stageHeight_;
    double zoom_ = 1;      // pixels of the target to one of the stage
    Steps steps_, shown_;  // the present ones; those of the picture on the screen
    State state_;
    std::vector<std::exception_ptr> errors_;  // of what could not be drawn
    int drawCalls_ = 0;
    double driverMilliseconds_ = 0;

    /// Pictures for filters, kept from round to round while they are used.
    struct Spare {
        std::unique_ptr<Texture::Pixels> pixels;
        int user;   // how many filters lie around the one that has it; 0: free again
        bool used;  // in this round
    };
    std::vector<Spare> spares_;
    int filtersAround_ = 0;
};

}  // namespace engine
