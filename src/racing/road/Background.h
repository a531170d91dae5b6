#pragma once

#include <functional>
#include <string>
#include <vector>

#include "racing/road/RoadPages.h"

namespace game {

/// The road of one level: two pages that scroll down in turn, and after so many pages the finish line.
/// The race moves it by its own steps. A private member of whoever owns the callbacks.
class Background : public RoadPages {
public:
    explicit Background(const Xml& xml, std::function<void()> backgroundCompleteHandler = nullptr);

    // Before and after a visit.
    AtlasPtr Atlas() const;  // that the race gave, else the level's own, or none
    void SetAtlas(AtlasPtr atlas) { atlas_ = std::move(atlas); }  // for the finish line
    void AddPagesObjects(Container& sprite) override;
    void RemovePagesObjects() override;

    // The drive.
    void StartMoving(double fullStageCount, std::function<void()> onComplete);  // pages to the finish line
    void StopMoving() { stopped_ = true; }
    void Resume();  // with the pages that were left
    void AdvanceTime(double delta);
    bool NewElementsAllowed() const;  // moving, and the finish is not near

    double Speed() const { return speed_; }  // stage pixels a second
    double DyChangePerFrame() const;         // seconds a page
    void SetDyChangePerFrame(double seconds);

    const std::vector<double>& LanesCenter() const { return lanesCenter_; }  // stage pixels
    double FinishLineStartX() const { return finishLineStartX_; }            // design units
    const std::string& ObstaclePrefix() const { return obstaclePrefix_; }

private:
    void MakeFinishLine();
    void PageCompleted(Container& page, Container& other);  // it goes back on top of the other one

    AtlasPtr atlas_;
    const double finishLineStartX_;  // design units
    std::vector<double> lanesCenter_;
    const std::string obstaclePrefix_;
    const std::function<void()> backgroundCompleteHandler_;

    double speed_ = 0;
    double remainingFullStageCount_ = -1;  // below 0: the route is over
    std::function<void()> onComplete_;
    ImagePtr finishLineImage_;
    bool stopped_ = true;
};

}  // namespace game
