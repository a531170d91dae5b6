#pragma once

#include <string>
#include <vector>

#include "framework/stage/needs/Needed.h"

namespace game::spinner {

/// A panel with the hours, minutes and seconds until the next free spin.
class Countdown : public Container {
public:
    explicit Countdown(const NeededSheet& sheet);

    void Show(double milliseconds);
    const std::string& text() const { return text_; }  // "025959"

private:
    const std::vector<TexturePtr> textures_;
    std::vector<ImagePtr> digits_;
    std::string text_;
};

}  // namespace game::spinner
