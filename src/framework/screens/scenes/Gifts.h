#pragma once

#include "framework/Common.h"

namespace game {

class GameBase;

/// Takes gifts that are due, in turn with the gifts scene. It stands in `globals` under its class name.
class AdditionalGiftHandler {
public:
    virtual ~AdditionalGiftHandler() = default;
    virtual bool ready() const = 0;
    virtual void handler() = 0;
};

/// Counts the chances for a gift: one is due at the first, and again after `threshold` others.
class Gifts {
public:
    explicit Gifts(GameBase& game) : game_(game) {}

    unsigned threshold = 3;
    bool AreDue() const;
    bool Give(bool backToCurrentScene, bool isClick, bool stickersOnly);  // whether one was due
    void SceneFailed();  // to load: the gift stays due, and the child comes to where it would have led

private:
    void OpenScene(bool backToCurrentScene, bool isClick, bool stickersOnly);

    GameBase& game_;
    unsigned counter_ = 0;
};

}  // namespace game
