#pragma once

#include "engine/display/Container.h"

namespace engine {

/// Pictures that lie over each other, for fingers to pick up. The finger takes what it sees: the topmost
/// picture that is painted there, or else one that is painted just beside it.
class Pile : public Container {
public:
    std::string_view className() const override { return "Pile"; }

protected:
    DisplayObject* hitInside(Point own) override;
};

}  // namespace engine
