#include "activities/common/falling/Air.h"

#include "engine/display/Pile.h"

namespace game {

namespace {

class Flock : public Pile {
public:
    std::string_view className() const override { return "Flock"; }

protected:
    DisplayObject* hitInside(Point own) override {
        DisplayObject* const topmost = Container::hitInside(own);
        if (!topmost) return nullptr;  // a pile is also felt just beside its pictures
        DisplayObject* const seen = Pile::hitInside(own);
        return seen ? seen : topmost;
    }
};

}  // namespace

Container& Air(Container& layer) {
    for (const DisplayPtr& child : layer.children())
        if (auto* flock = dynamic_cast<Flock*>(child.get())) return *flock;
    const auto flock = std::make_shared<Flock>();
    layer.addChild(flock);
    return *flock;
}

}  // namespace game
