#pragma once

#include <map>
#include <vector>

#include "framework/Common.h"
#include "racing/road/ObstacleInfoPool.h"
#include "racing/road/RoadEvents.h"

namespace game {

/// Everything that comes down the road: what is released next, how it moves, what it meets, and what the
/// player's rockets hit. It shows its images in the layer of the player's car.
///
/// Every RELEASE_SECONDS the race asks for the next thing, until the finish is near. The rule for it:
/// - When: as soon as the newest one is wholly on the screen, and fewer than MAX_OBSTACLE_COUNT are there.
/// - Where: in any lane, by the dice.
/// - What: the kind that has been missing for too many pages, and of several the most overdue one; while all
///   its images are on the road, nothing comes. If no kind is overdue, the dice decide by the kinds' weights.
///   `DashwayPlayScene::MakeRaceObjects` sets both figures.
/// - How fast: with the road, as if it stood there. Only vehicles drive, each so slowly that it leaves the
///   screen after all that was there before it. `ObstacleInfo::Init` sets their speed.
/// - How far up: just above the screen. Only what blocks the way may begin higher: so high that it reaches
///   the player when the one that leaves the screen last has passed him.
/// A coin brings one to three more at once, in a row above it.
class ObstaclesManager {
public:
    static constexpr int ANY_ROUTE = 2147483647;

    /// routeCenters: stage pixels. The game clock stands while the race does.
    ObstaclesManager(DisplayPtr player, std::vector<double> routeCenters, Clock& gameJuggler,
                     RoadEvents& activity);

    // What there is to release. A second call for a type takes the place of the first. Pages without one of
    // the kind: more than the threshold, and it is next.
    void InitObjectsPoolFromTexture(const TexturePtr& texture, unsigned obsType, double typeWeight, int count,
                                    int starvationThreashold);
    /// One image each: a texture that is listed twice comes twice as often. Of vehicles, the one that the
    /// child drives stays out.
    void InitObjectsPoolFromTextures(std::vector<TexturePtr> textures, unsigned obsType, double typeWeight,
                                     int starvationThreashold);

    // During the race.
    /// The released item, or none; it lives until it leaves the road. The time is that of a page.
    /// With an item for a burst, a copy comes just above that one, by no rule and in its lane.
    ObstacleInfo* AddObstacle(double bgStageCompleteTimeSec, int route = ANY_ROUTE,
                              const ObstacleInfo* cloneForBurstObsInfo = nullptr);
    void AdvanceTime(double delta);
    void ChangeObstaclesSpeed(double deltaV, double roadSpeed);  // of the road: the change, and the new one
    void BackgroundCompleted();                                  // a page of the road
    void TriggeredRocket(DisplayPtr rocket) { triggeredRockets_.push_back(std::move(rocket)); }
    void SetSpeedPlayerMode() { playerMode_ |= PlayerMode::SPEED_ACTIVE; }
    void ClearSpeedPlayerMode() { playerMode_ &= ~PlayerMode::SPEED_ACTIVE; }
    void MagnetEffectEnd();          // tells the race, too
    void FinishlineScreenReached();  // clears the game clock; all that is on the road shrinks away
    void Reset();                    // clears the road at once, also after the clock was purged

    int ObstacleCount() const;
    unsigned playerMode() const { return playerMode_; }
    const std::map<int, std::vector<ObstacleInfo*>>& Routes() const {  // by lane, the oldest first
        return routeToObstacleInfoVector_;
    }

private:
    /// One type of items, with its images that are not on the road.
    struct Kind {
        unsigned obsType;
        double weight = 0;
        int starvationThreashold = 0;
        int starvationCounter = 0;  // pages since the last one was released
        std::vector<ImagePtr> images = {};
    };
    void Register(const std::vector<TexturePtr>& textures, unsigned obsType, double typeWeight,
                  int starvationThreashold);
    Kind& KindOf(unsigned obsType);
    Kind* ChooseKind();
    bool IsWanted(const Kind& kind) const;  // not a second magnet or shield
    bool PutOffIfRefused(const ObstacleInfo& item);
    static ImagePtr TakeImage(Kind& kind);
    const ObstacleInfo* LastBy(double (ObstacleInfo::*timer)() const) const;
    ObstacleInfo* AddCopy(const ObstacleInfo& source);
    ObstacleInfo& PutOnRoute(ObstacleInfo& item);

    bool MeetsPlayer(const ObstacleInfo& item) const;
    bool IsHit(const ObstacleInfo& item, const DisplayObject& other) const;
    bool HitPlayer(const ObstacleInfo& item);        // whether that ends the race
    void CheckMagnetMode(const ObstacleInfo& item);  // a near coin comes to the car
    void CheckRockets(std::vector<ObstacleInfo*>& items);

    void ReturnToPool(ObstacleInfo& item);
    ImagePtr GiveBack(ObstacleInfo& item);  // its image may stay on the screen for a moment
    void LeaveWreck(ObstacleInfo& item);

    const DisplayPtr player_;
    const std::vector<double> routeCenters_;
    Clock& gameJuggler_;
    RoadEvents& activity_;
    const double widthCollisionFactor_;
    std::vector<Kind> kinds_;  // in the order of their registration
    ObstacleInfoPool obstacleInfoPool_;
    std::map<int, std::vector<ObstacleInfo*>> routeToObstacleInfoVector_;
    std::vector<DisplayPtr> triggeredRockets_;
    unsigned playerMode_ = PlayerMode::REGULAR;
    unsigned retryObsType_ = NONE;
    int retryObsCount_ = 0;
    Scope life_{nullptr};
};

}  // namespace game
