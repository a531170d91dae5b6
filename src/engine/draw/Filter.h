#pragma once

#include <memory>

namespace engine {

class DisplayObject;

/// Changes how one object and all below it look. One object carries at most a short chain.
class Filter {
public:
    enum class Kind { tint, saturation, glow, shadow, blur };

    static std::shared_ptr<Filter> tint(unsigned colour, double strength);  // mixed towards it, alpha kept
    static std::shared_ptr<Filter> saturation(double change);               // -1 grey, 0 as it is
    static std::shared_ptr<Filter> glow(unsigned colour = 0xffff00, double alpha = 1, double size = 1);
    static std::shared_ptr<Filter> shadow(double distance = 4, double angle = 0.785, unsigned colour = 0,
                                          double alpha = 0.5, double size = 1);
    static std::shared_ptr<Filter> blur(double x = 1, double y = 1);

    Kind kind = Kind::tint;
    unsigned colour = 0;
    double strength = 1;  // tint, saturation
    double alpha = 1;     // glow, shadow; may be animated
    double x = 0, y = 0;  // size of a blur or glow; offset of a shadow stands in distance and angle
    double distance = 0, angle = 0;
    std::shared_ptr<Filter> next;  // applied after this one
    DisplayObject* on = nullptr;   // whom it changes: one object at a time
};

}  // namespace engine
