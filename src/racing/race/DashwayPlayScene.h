#pragma once

#include <memory>

#include "framework/features/activity/AnimationInterface.h"
#include "racing/race/PickUps.h"
#include "racing/race/RaceDialogs.h"
#include "racing/race/RaceSkins.h"

namespace game {

/// The road race: a drive over a number of pages on two lanes, with all that may happen on the way.
/// Its game clock and the road move by fixed steps, one a frame, and stand while the race is paused.
class DashwayPlayScene : public AnimationInterface {
public:
    explicit DashwayPlayScene(const Xml& xml);
    ~DashwayPlayScene() override;

    void Suspend() override;

    bool paused() const { return now_.paused; }
    bool isDriving() const { return isAnimationActive() && now_.entered && !now_.paused && !now_.finished; }
    const Background& road() const { return skins_.road(); }
    const PlayerCar& car() const { return car_; }
    PickUps& pickUps() { return pickUps_; }
    ObstaclesManager* obstacles() const { return obstacles_.get(); }  // none before a visit

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void Run() override;
    void Stopped() override;
    void UnloadContent() override;

private:
    void MakeRaceObjects();
    int RouteLength() const;  // pages to the finish line
    void PutTouchLayerDown();

    // Controls
    void ControlTapped(const std::string& name);
    void BackTapped();
    void ShopTapped();
    void HornTapped();
    void ChangeSpeed(int levels, const char* event);
    void SetSpeed(int level);
    int CurrSpeedLevel() const;
    void ApplyPageTime();  // the stored one, to all that is on the road

    // The drive
    void StartDrive();
    void AddEventsListners();
    void HearTaps();
    void AdvanceFrame();
    void PageCompleted();
    void ReleaseNext();
    void ReleaseBurst(const ObstacleInfo& item, int minCount, int maxCount);
    void PlayBackgroundSounds();

    // Breaks
    void PauseRace();
    void ResumeRace();
    void PauseTapped();
    void PauseClosed();

    // A crash
    void GameOver(const DisplayObject& item);
    void WatchVideo();
    void Countdown();

    // The finish
    void LevelEnd();
    void KeepStars();
    void LevelDone();
    void BankCoins();

    void FlurryLogEvent(const std::string& parameter, const std::string& value) const;

    Scope life_{nullptr};
    Clock gameJuggler_;
    RaceSkins skins_;
    RaceSounds sounds_;
    RaceEffects effects_;
    PlayerCar car_;
    HeadUpLayer headUp_;
    PickUps pickUps_;
    RaceDialogs dialogs_;
    const std::shared_ptr<Quad> touchLayer_;  // takes the taps on the road; darkens the screen from above
    std::unique_ptr<ObstaclesManager> obstacles_;
    NeededFireworks fireworks_;

    struct Now {
        unsigned bankedCoins = 0;  // of those collected
        int videos = 0;
        bool paused = false;
        bool started = false;  // the child has pressed play
        bool entered = false;  // and the car is on the road
        bool finished = false;
    };
    Now now_;
    Scope frames_{&run()}, taps_{&run()};
};

}  // namespace game
