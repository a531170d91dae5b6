#pragma once

#include "activities/laundry/Garments.h"
#include "activities/laundry/Layout.h"
#include "engine/display/Pile.h"

namespace game::laundry {

/// The back of a basket, what lies in it, and its front. The clothes show only within its outline.
/// Until it is moved, its own space is that of the stage.
class Basket : public Container {
public:
    static std::vector<std::string> Parts();  // what a layout leaves to it

    Basket(Scope& scope, Layout& layout, Kind kind, const TexturePtr& outline);

    const Rect place;  // where the layout has it
    const Kind kind;
    const ImagePtr back, front;
    const ContainerPtr content = std::make_shared<Pile>();

    /// Its middle, moved by those shares of its size.
    Point Inside(double across, double down) const;
    /// To about that share of its height below the middle.
    void Toss(DisplayObject& garment, double down) const;
    void LiftContent(Container& above);  // all of it as one thing, to be seen whole
    void PutContentBack();

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds(place); }

private:
    const ImagePtr mask_;
};

using BasketPtr = std::shared_ptr<Basket>;

}  // namespace game::laundry
