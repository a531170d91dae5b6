#pragma once

#include <memory>

namespace engine {

class DisplayObject;

/// Changes how one object and all below it look. One object carries at most a short chain.
/// Sizes are in screen pixels; a resolution below 1 makes a blur coarser, so wider.
class Filter {
public:
    enum class Kind { tint, saturation, glow, shadow, blur };

    static std::shared_ptr<Filter> tint(unsigned colour, double strength);  // mixed towards it, alpha kept
    static std::shared_ptr<Filter> saturation(double change);               // -1 grey, 0 as it is
    static std::shared_ptr<Filter> glow(unsigned colour, double alpha, double size = 1,
                                        double resolution = 1);  // an alpha above 1 makes a firm edge
    static std::shared_ptr<Filter> shadow();                     // black, to the right and below
    static std::shared_ptr<Filter> blur(double x, double y, double resolution = 1);

    Kind kind() const { return kind_; }
    unsigned colour() const { return colour_; }
    double strength() const { return strength_; }  // of a tint or a change of saturation
    double alpha() const { return alpha_; }        // of a glow or shadow; may be animated
    void setAlpha(double alpha);
    double sizeX() const { return sizeX_; }  // of a blur, glow or shadow
    double sizeY() const { return sizeY_; }
    double offset() const { return offset_; }  // of a shadow, both ways

    const std::shared_ptr<Filter>& next() const { return next_; }  // applied after this one
    void setNext(std::shared_ptr<Filter> next);

    DisplayObject* on = nullptr;  // whom it changes: one object at a time

private:
    explicit Filter(Kind kind) : kind_(kind) {}

    Kind kind_;
    unsigned colour_ = 0;
    double strength_ = 1, alpha_ = 1;
    double sizeX_ = 0, sizeY_ = 0, offset_ = 0;
    std::shared_ptr<Filter> next_;
};

using FilterPtr = std::shared_ptr<Filter>;

}  // namespace engine
