/*
 * Names the curves a tween can follow and offers ease(), which applies one to a part of the time
 * from 0 to 1.
 */
#pragma once

#include <string_view>

namespace engine {

// The order matters: values index the name table and, after linear, the curves in groups of four.
enum class Transition {
    linear,
    easeIn,
    easeOut,
    easeInOut,
    easeOutIn,
    easeInBack,
    easeOutBack,
    easeInOutBack,
    easeOutInBack,
    easeInElastic,
    easeOutElastic,
    easeInOutElastic,
    easeOutInElastic,
    easeInBounce,
    easeOutBounce,
    easeInOutBounce,
    easeOutInBounce,
};
Transition transitionNamed(std::string_view name);  // an unknown name is an error
double ease(Transition transition, double part);

}  // namespace engine
