#pragma once

#include "activities/car_obstacles/Street.h"
#include "activities/common/Scenery.h"
#include "engine/display/LeadingFinger.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::car_obstacles {

/// A go-kart drives up a street at night. Two buttons, or a swipe on it, take it from lane to lane around
/// roadworks and parked cars. The first bump loses, the finish line wins.
class CarObstaclesActivity : public AnimationInterface {
public:
    explicit CarObstaclesActivity(const Xml& xml);

    const RoadPlanner& planner() const { return planner_; }
    int lane() const { return now_.lane; }

protected:
    void Run() override;
    void Stopped() override;

private:
    struct State {
        std::shared_ptr<Street> street;
        DisplayPtr car, swipeArea;
        int lane = 0;
        LeadingFinger finger;  // on the car
        HeldSound resultSound;
    };

    void Decorate(Container& screen, int index);
    void AddButton(std::string_view name, double x, int direction);
    void AddCar();
    void PutCarOn(int lane);
    void Steer(int direction);
    void CarTouched(const TouchEvent& event);
    void InitBgsTween();
    void BgsTweenUpdated(double screens);
    void ActivityIsDone(bool isWin);

    const NeededSheet sheet_;
    SoundsGroup& failSounds_;
    const NeededSheet scenerySheet_;
    const Scenery finishScenery_;
    std::vector<Scenery> sceneries_;  // the other screens take them in turn

    RoadPlanner planner_;
    State now_;
    Scope driving_{&run()};
};

}  // namespace game::car_obstacles
