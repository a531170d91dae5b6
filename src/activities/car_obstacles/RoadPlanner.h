#pragma once

#include <string>
#include <vector>

namespace game::car_obstacles {

inline constexpr int NUM_LANES = 4;
inline constexpr int FINISH_SCREEN = 7;  // the rows lie on the screens before it

/// What stands in one lane of a row.
struct Blocker {
    int lane;
    bool isParkedCar;  // else roadworks
    std::string picture;
    double jitter;  // below its row, in screens
};

struct Row {
    int screen;
    double height;  // above the bottom of its screen, in screens
    std::vector<Blocker> blockers;
};

/// Lays out roads that make the child change lanes, with more blocked ones the better it drives.
class RoadPlanner {
public:
    std::vector<Row> NewRoad();
    void Adapt(bool isWin);

    double TWO_OBS_PRECENT = EASIEST;  // the chance that a row blocks two lanes, not three

private:
    static constexpr double EASIEST = 0.9, HARDEST = 0.1;

    int ChooseLanes(int previousCount);
    std::vector<Blocker> Block(int count, double maxJitter) const;

    std::vector<int> xStreetIndex_{0, 1, 2, 3};      // a row blocks the first two or three of these
    std::vector<int> xStreetIndexCopy_{0, 1, 2, 3};  // ends with the lanes that were free before
};

}  // namespace game::car_obstacles
