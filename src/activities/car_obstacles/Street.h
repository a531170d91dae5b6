#pragma once

#include "activities/car_obstacles/RoadPlanner.h"
#include "framework/stage/needs/Needed.h"

namespace game::car_obstacles {

inline constexpr double CAR_SCALE_RATIO = 0.6;

double LaneCentre(int lane);  // in whole stage pixels

/// The road of one run: nine screens, one above the other, of which two are on the stage at a time.
class Street : public Container {
public:
    static constexpr int NUM_BGs = 9;

    /// `decorate` is given each screen and its number, between the ground and what blocks the way.
    Street(const NeededSheet& sheet, const std::vector<Row>& rows,
           const std::function<void(Container&, int)>& decorate);

    void ScrollTo(double screens);  // from the start

    // Of a car, by its bounds on the stage.
    bool IsFinishedBy(const Rect& car) const;
    bool IsHitBy(const Rect& car) const;

private:
    struct Screen {
        ContainerPtr sprite;
        std::vector<ImagePtr> blockers;
    };

    void AddRow(const NeededSheet& sheet, const Row& row);
    void AddFinishLine(const NeededSheet& sheet);
    double Overlap(const Image& item, const Rect& car) const;

    std::vector<Screen> screens_;
    ImagePtr finishLine_;
    int currBgIndex_ = 0;  // the lower one on view
};

}  // namespace game::car_obstacles
