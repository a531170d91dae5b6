#pragma once

#include "framework/Common.h"

namespace game {

/// Makes an image blink.
class OnOffImage {
public:
    void Start(const ImagePtr& image, double delayInMiliSec) {
        image->setVisible(true);
        Loop::current().time().tween(blinking_.anew(), delayInMiliSec / 1000).repeat(0).repeated([image] {
            image->setVisible(!image->visible());
        });
    }
    void Stop() { blinking_.end(); }  // the image stays as it is

private:
    Scope blinking_{nullptr};
};

}  // namespace game
