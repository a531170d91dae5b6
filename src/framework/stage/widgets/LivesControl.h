#pragma once

#include <string>
#include <vector>

#include "framework/base/settings/SettingsObject.h"

namespace game {

/// A row of lives, spread evenly over a box. How many are left is stored under its owner's name.
class LivesControl : public Container {
public:
    LivesControl(const std::string& owner, const TexturePtr& textureOn, const TexturePtr& textureOff,
                 unsigned numLives, double width, double height);  // the box, in stage pixels

    void Reset();
    bool Increment();  // false: all were there
    bool Decrement();  // false: none is left

    std::string_view className() const override { return "LivesControl"; }

private:
    void Keep(unsigned count);
    void ShowCount();

    std::vector<ClipPtr> icons_;  // never played: frame 0 is a life, frame 1 a lost one
    const unsigned numLives_;
    SettingsObject stored_;
    unsigned count_;
};

}  // namespace game
