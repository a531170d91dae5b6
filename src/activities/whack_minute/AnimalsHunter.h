#pragma once

#include "activities/common/ChosenGround.h"
#include "activities/common/Hole.h"
#include "activities/common/Scenery.h"
#include "activities/whack_minute/Rules.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::whack_minute {

class ScoreBanner;

/// One minute at the fair: a hamster at a time peeps out of a tub, and a tap bops it for points.
/// Who bops the bomb is out. The best score is kept, and each full minute makes the next one harder.
class AnimalsHunter : public AnimationInterface {
public:
    explicit AnimalsHunter(const Xml& xml);

    const Difficulty& difficulty() const { return difficulty_; }

protected:
    void Run() override;
    void Stopped() override;

private:
    void AddHoles();

    void AddAnimal();
    void ReplaceAnimal();

    void onAnimalClicked(Point tap);
    void SwingHammer(const Rect& animal);
    void AnimalIsHit(const Rect& animal);
    void ShowHitScore(const Rect& animal);
    void BombIsHit();

    void ClearLevel();
    void onLevelFinished();
    int BestScore() const;
    void PlayFeedback();
    void CompleteAfter(double seconds);

    ImagePtr MakeImage(std::string_view picture) const;

    const Xml animals_, prefixes_;
    const double pictureScale_;
    const NeededSheet sheet_;
    const Scenery scenery_;
    AssetsPositionerInfo& holesMatrix_;
    const NeededSound hitSound_, bombSound_, failSound_, recordSound_;
    ChosenGround ground_;

    Difficulty difficulty_;
    struct Now {
        std::vector<Hole> holes;
        std::shared_ptr<ScoreBanner> banner;
        Appearance appearance;
        ContainerPtr sprite;  // stands at the animal's raised place
        ImagePtr animal;      // or the bomb
        bool isHit = false, isCleared = false;
        int score = 0;
        Tween blow;  // while the hammer comes down
    } now_;
};

}  // namespace game::whack_minute
