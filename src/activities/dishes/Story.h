#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "activities/dishes/Kit.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game::dishes {

/// A child and its mother before a tower of dirty dishes, and what they say, in two clouds: as a picture for
/// who can't read, and typed.
class Story {
public:
    /// `onTold` comes once: with the last letter, or with a tap before that.
    Story(const Kit& kit, AnimationJuggler& clock, Container& layer, std::function<void()> onTold);
    ~Story();  // its scene goes with it

private:
    void AddKitchen();
    void Say(const std::string& speaker, std::string_view text, Point place, std::function<void()> onTyped);
    void AddMomText();
    void SkipFlow();
    void End();

    const Kit& kit_;
    AnimationJuggler& clock_;
    const std::function<void()> onTold_;
    const ContainerPtr scene_ = std::make_shared<Container>();
    std::vector<ContainerPtr> clouds_;
    ButtonClickTracker tracker_{[this] { SkipFlow(); }};
    Scope life_{nullptr}, telling_{&life_}, typing_{&life_};
};

}  // namespace game::dishes
