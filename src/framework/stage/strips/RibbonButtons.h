#pragma once

#include "engine/effects/Scroller.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

class SceneAssets;

/// The buttons at the two ends of an upright strip, which page it. Their pictures are files of a scene.
class RibbonButtons {
public:
    RibbonButtons(const Xml& xml, SceneAssets& files, Scroller& strip);  // `up_button`, `down_button`

    double Show();  // when the files are loaded; answers a button's height
    void Listen();
    void Pause();
    void Remove();

private:
    struct Button {
        unsigned asset;
        ButtonClickTracker tracker;
        ImagePtr image = nullptr;  // the scene's
    };
    void Page(int direction);

    SceneAssets& files_;
    Scroller& strip_;
    Button up_, down_;
};

}  // namespace game
