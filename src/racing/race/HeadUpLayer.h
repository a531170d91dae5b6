#pragma once

#include "framework/stage/dialogs/Dialog.h"
#include "racing/race/SpeedLevels.h"
#include "racing/race/StatusClip.h"

namespace game {

/// What stands over the road: the play button and the speed gauge before a drive; coins, rockets, horn,
/// magnet, pause and the way to the finish during it.
class HeadUpLayer {
public:
    explicit HeadUpLayer(const Xml& controls) : controls_(controls, {.blocking = false}) {}

    void SetAtlas(const AtlasPtr& mapSheet);  // unless it has a sheet of its own; none: the visit is over

    struct Setup {
        int pages;            // to the finish line
        double bannerHeight;  // stage pixels to leave free below
        ButtonClickTracker::Handler onTap;
        std::function<void()> onFailure;  // nobody could start the drive
    };
    void Show(const ContainerPtr& layer, const Setup& setup);
    void Close();
    void StartTaps() { controls_.StartEventsTracking(); }
    void StopTaps() { controls_.StopEventsTracking(); }

    void DriveBegins();  // the lesson is over
    void PageCompleted();
    void ShowNumber(const std::string& name, unsigned value) { controls_.UpdateNumericField(name, value); }

    SpeedLevels Levels() const { return {gauge_->frameCount()}; }
    const ClipPtr& gauge() const { return gauge_; }
    void TakeGaugeBack();  // from the pause dialog

    bool PressHorn(Clock& clock);  // false: it still rests from the last time

    StatusClip magnet, boost;

private:
    void PlaceProgress(int pages);

    Dialog controls_;
    AtlasPtr atlas_;
    ClipPtr gauge_, horn_;
    double progressStep_ = 0;
    Scope showing_{nullptr}, hornRests_{&showing_};
};

}  // namespace game
