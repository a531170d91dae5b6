#pragma once

#include "engine/display/Container.h"
#include "engine/display/Touch.h"

namespace engine {

/// The top of the tree; one unit is one screen pixel. What nothing else takes is touched here.
class Stage : public Container {
public:
    Stage(double width, double height);
    ~Stage() override;

    double stageWidth() const { return width_; }
    double stageHeight() const { return height_; }
    void resize(double width, double height);
    unsigned colour = 0xffffff;

    /// Lies over the tree and outside it: start logo, statistics, the stand-ins' ads.
    Container& over() { return *over_; }

    std::string_view className() const override { return "Stage"; }
    DisplayObject* hit(Point own) override;

    // The loop's side.
    struct Finger {
        int id;
        Touch::Phase phase;
        Point place;
        bool cancelled = false;
    };
    void feel(const std::vector<Finger>& fingers);  // this round's, told to whom they belong
    void tellFrame(double seconds);
    bool takeChanged();  // something to draw since the last call

private:
    double width_, height_;
    std::shared_ptr<Container> over_;
    struct Hands;
    std::unique_ptr<Hands> hands_;
};

/// Notes (weakly) the display objects that are made while it is on.
namespace recording {
void start();
void stop();
void share(const std::function<void()>& make);  // what is made inside is not noted
void clear();                                   // disposes each noted object that still lives, once
}  // namespace recording

}  // namespace engine
