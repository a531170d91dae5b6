#pragma once

#include <optional>
#include <string>
#include <vector>

#include "activities/common/Scenery.h"
#include "activities/common/corners/OwnBackButton.h"
#include "activities/math_bonus/Performers.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/widgets/DotsProgressBar.h"

namespace game::math_bonus {

/// A number is shown and spoken. Then containers fly across the stage until the time is up, and the child
/// taps those that hold it. A panel tells how it went.
class NumblazeBounsActivity : public AnimationInterface {
public:
    explicit NumblazeBounsActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    struct Content {
        std::string texture;
        NeededSound name;
    };
    struct Ammo {
        explicit Ammo(const Xml& xml);

        double startY;
        bool fliesUp;
        double periodMs;
        std::optional<std::string> shooter;
        double shooterScale, contentScale, cornerScale;
    };
    void ReadImages(const Xml& images);

    void RequirePictures() const;
    bool HasFrames(const std::optional<std::string>& prefix) const;

    void ShowTarget();
    void MoveToCorner(DisplayObject& target);
    void AddShooter();

    void CreateObject();
    ContainerPtr MakeObject(std::size_t content) const;
    Point StartOf(const DisplayObject& object) const;
    void ObjectClicked(Container& object, std::size_t content);
    void PlayRightSounds();
    void RightObjectClicked(const Container& object);
    void CreateExplodeAnim(const Rect& place);
    void RemoveObject(DisplayObject& object);

    void FinishedCollectingRequest();
    void EndIfClear();
    void PrintResults();

    const NeededSheet sheet_;
    const std::string background_;
    const Scenery scenery_;
    const OwnBackButton back_;
    const Ammo ammo_;
    const Xml explode_;
    const std::optional<std::string> runner_;
    std::vector<std::string> containers_;
    std::vector<Content> contents_;
    const NeededSound resultsSound_, explodeSound_, wrongSound_, startSound_;
    SoundsGroup* const runnerSounds_;  // or none

    struct State {
        std::size_t selectedContent = 0;
        unsigned correctAnswers = 0, wrongAnswers = 0;
        int inFlight = 0;
        bool enableContentAudioPlay = true;
        bool isTimeUp = false;
        bool hasBurst = false, hasRunner = false;
        ContainerPtr air;  // of the containers and their bursts, below the runners
        HeldSound fanfare{};
    } now_;
    DotsProgressBar timeBar_;
    Timer releases_, seconds_;
    Scope show_{&run()};  // all that moves until the results come
    std::optional<Shooter> shooter_;
};

}  // namespace game::math_bonus
