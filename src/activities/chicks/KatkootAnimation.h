#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::chicks {

/// Ten chicks (katkoots) float down past a farmyard concert, and a tapped one dashes off sideways. Nobody
/// wins or loses: it is over when the last has left. Only the musician's music is heard.
class KatkootAnimation : public AnimationInterface {
public:
    explicit KatkootAnimation(const Xml& xml);

    void Resume() override;  // with a tune drawn anew

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;  // draws the musician of this visit
    void Run() override;

private:
    struct Musician {
        const char* frames;
        double fps;
        double width, height;  // design units
        SoundsGroup& tunes;
    };

    const Musician& musician() const { return isSakoKatkoot_ ? sako_ : guitar_; }
    void ShowMusician();
    void PlayTune();
    void ShowKatkoot(double seconds);
    void KatkootClicked(const Rect& place);
    void KatkootIsDone();

    const NeededSheet chicks_, musicians_;
    const Scenery scenery_;
    SoundsGroup& katkootSounds_;
    const Musician sako_, guitar_;

    bool isSakoKatkoot_ = false;
    FallingSchedule schedule_;
    Scope tune_{&run()};
};

}  // namespace game::chicks
