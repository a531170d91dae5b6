#include "racing/App.h"

#include "engine/display/Quad.h"
#include "engine/host/Loop.h"

namespace game {

using namespace engine;

namespace {

/// A car on an empty road.
class Road {
public:
    explicit Road(Loop& loop) {
        Stage& stage = loop.stage();
        stage.colour = 0x7ac74f;
        const auto road = std::make_shared<Quad>(stage.stageWidth() * 0.6, stage.stageHeight(), 0x5b6470);
        road->setX(stage.stageWidth() * 0.2);
        const auto car = std::make_shared<Quad>(120, 200, 0xe8413c);
        car->name = "car";
        car->setPivot(60, 100);
        car->setPlace(stage.stageWidth() / 2, stage.stageHeight() * 0.75);
        stage.addChild(road);
        stage.addChild(car);
        car->touched.listen(life_, [this, car = car.get(), &clock = loop.clock()](TouchEvent& event) {
            if (event.on(*car, Touch::began))
                clock.tween(hop_.anew(), *car, 0.3).rotation(car->rotation() + 1.57);
        });
    }

private:
    Scope life_{nullptr};
    Scope hop_{&life_};
};

}  // namespace

App racingApp() {
    return {.start = [](Loop& loop) { return std::make_shared<Road>(loop); }};
}

}  // namespace game
