#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/assets/AtlasLoader.h"
#include "framework/layout/AssetsPositionerInfo.h"

namespace game {

/// The road of one level: two pages that scroll down in turn, and after so many pages the finish line.
/// The race moves it by its own steps. A private member of whoever owns the callbacks.
class Background {
public:
    explicit Background(const Xml& xml, std::function<void()> backgroundCompleteHandler = nullptr);
    ~Background();

    // Before and after a visit.
    void LoadAssets(Scope& scope, std::function<void()> onLoadComplete);
    AtlasPtr Atlas();               // that the race gave, else the level's own, or none
    void SetAtlas(AtlasPtr atlas);  // for the finish line
    void AddPagesObjects(Container& sprite);
    void RemovePagesObjects();

    // The drive.
    void StartMoving(double fullStageCount, std::function<void()> onComplete);  // pages to the finish line
    void StopMoving();
    void Resume();  // with the pages that were left
    void AdvanceTime(double delta);
    bool NewElementsAllowed() const;  // moving, and the finish is not near

    double Speed() const;             // stage pixels a second
    double DyChangePerFrame() const;  // seconds a page
    void SetDyChangePerFrame(double seconds);

    const std::vector<double>& LanesCenter() const { return lanesCenter_; }  // stage pixels
    double FinishLineStartX() const { return finishLineStartX_; }            // design units
    const std::string& ObstaclePrefix() const { return obstaclePrefix_; }

    void PlaySoundEffect();
    void StopSoundEffect();

private:
    AtlasPtr atlas_;
    double finishLineStartX_ = 0;
    std::unique_ptr<AtlasLoader> atlasLoader_;
    std::vector<double> lanesCenter_;
    std::string obstaclePrefix_;
};

}  // namespace game
