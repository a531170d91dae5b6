#pragma once

#include <functional>
#include <memory>

#include "framework/stage/animation/FireworkAnimation.h"

namespace game {

/// The hub's own fireworks: so many seconds of them, just above a screen's background.
/// This app's hub has no `firework_animation`; the race has its own.
class FireworkShow {
public:
    FireworkShow(const Xml& fireworkAnimation, unsigned backgroundSound);

    void Play(Scope& scope, double seconds, std::function<void()> onComplete);  // calls back 1 s after them
    void Stop();

private:
    void Begin(double seconds);

    const std::shared_ptr<FireworkAnimation> fireworks_;
    const unsigned backgroundSound_;
    const ContainerPtr sky_ = std::make_shared<Container>();
    bool isUser_ = false;  // of the fireworks, which count their users
    Completion<> over_;
    Scope show_{nullptr}, afterwards_{nullptr};
};

}  // namespace game
