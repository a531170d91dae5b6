#pragma once

#include "engine/display/Container.h"
#include "engine/display/Keys.h"
#include "engine/display/Touch.h"

namespace engine {

class Touches;

/// The top of the tree; one unit is one screen pixel. What nothing else takes is touched here.
class Stage : public Container {
public:
    Stage(double width, double height);
    ~Stage() override;

    double stageWidth() const { return width_; }
    double stageHeight() const { return height_; }
    void resize(double width, double height);
    double tapStray() const;  // how far a tap may stray, across and down: whole pixels
    unsigned colour = 0xffffff;

    /// Lies over the tree and outside it: start logo, statistics, the stand-ins' ads. Takes touches first,
    /// and the stage hears nothing of them.
    Container& over() { return *over_; }

    /// What a finger would touch here: the stage itself where nothing else is.
    DisplayPtr under(Point place);

    Keys& keys() { return keys_; }

    std::string_view className() const override { return "Stage"; }

    // The loop's side.
    Touches& touches() { return *touches_; }
    void tellFrame(double seconds);

private:
    friend class DisplayObject;
    friend class FrameNotice;
    void listFrameListener(DisplayObject& object);

    double width_, height_;
    std::shared_ptr<Container> over_;
    std::unique_ptr<Touches> touches_;
    Keys keys_;
    std::vector<std::weak_ptr<DisplayObject>> frameListeners_;
};

}  // namespace engine
