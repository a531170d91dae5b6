#pragma once

#include "engine/effects/Scroller.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

class Scene;

/// The buttons at the two ends of an upright strip, which page it. The scene loads their pictures.
class RibbonButtons {
public:
    RibbonButtons(const Xml& xml, Scene& scene, Scroller& strip);  // `up_button`, `down_button`

    double Show();  // when the scene has loaded; answers a button's height
    void Listen();
    void Pause();
    void Remove();

private:
    struct Button {
        unsigned asset;
        ButtonClickTracker tracker;
        ImagePtr image = nullptr;  // the scene's
    };
    unsigned Register(const std::string& file);
    void Page(int direction);

    Scene& scene_;
    Scroller& strip_;
    Button up_, down_;
};

}  // namespace game
