#pragma once

#include <utility>

#include "engine/data/Geometry.h"
#include "engine/life/Notice.h"
#include "engine/picture/Texture.h"

namespace engine {

class DisplayObject;
class Stage;

/// How a picture is laid on.
struct Paint {
    unsigned tint = 0xffffff;  // multiplied; white is none
    double alpha = 1;
    Smoothing smoothing = Smoothing::plain;
};

/// Draws the display tree. This one draws nothing: for the thousands of rounds that nobody sees.
class Painter {
public:
    static Painter* current();  // the open one, or none

    Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;
    virtual ~Painter();

    // Something looks different than before: the next round has to draw.
    static void askForPicture() { asked_ = pictureAsked_ = true; }
    // Something changed, but perhaps out of view: the next round looks whether it has to.
    static void askForLook() { asked_ = true; }
    static bool takeAsked() { return std::exchange(asked_, false); }

    // What draw() of an object may call. Places are in the object's own space.

    /// A child with its place, alpha, blend mode, mask and filter; hidden ones are left out.
    virtual void draw(DisplayObject&) {}
    virtual void rectangle(const Rect&, unsigned /*colour*/) {}
    /// The whole untrimmed picture fills the place.
    virtual void picture(const Texture&, const Rect&, const Paint& = {}) {}
    /// The same, moved within the object: for what shows many pictures.
    virtual void picture(const Texture&, const Rect&, const Matrix&, const Paint& = {}) {}

    // The loop's side.

    /// A round's last step: the tree and what lies over it. False: nothing looks different, and it stays.
    virtual bool show(Stage&) { return true; }
    virtual BitmapPtr picture(Stage&) { return nullptr; }   // the same as a picture
    virtual void loseGraphics() {}                          // as phones do: everything comes back
    virtual Point toStage(Point window) { return window; }  // of the mouse or a finger
    virtual void showKeyboard(bool) {}                      // a phone's, on the screen
    virtual int drawCalls() const { return 0; }             // of the last round
    virtual double driverMilliseconds() const { return 0; }
    virtual bool keepsPace() const { return false; }  // `show` waits for the display, sixty times a second

    // The textures' side.

    virtual void prepare(Texture::Pixels&) {}  // brings them to the graphics side now, not when first drawn
    virtual void forget(Texture::Pixels&) {}
    virtual void clear(Texture::Pixels&, std::uint32_t /*colour*/) {}
    /// Into a picture; the matrix leads from the object's own space to the picture's.
    virtual void drawInto(Texture::Pixels&, DisplayObject&, const Matrix&) {}
    virtual BitmapPtr read(Texture::Pixels&) { return nullptr; }
    virtual bool prepareSome(Texture::Pixels&) { return true; }  // a round's share; true: all are there

    Notice<> graphicsLost;  // and are there again, without what was drawn into pictures

protected:
    static bool takePictureAsked() { return std::exchange(pictureAsked_, false); }

private:
    static inline bool asked_ = true, pictureAsked_ = true;
};

}  // namespace engine
