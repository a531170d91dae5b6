#pragma once

#include "framework/screens/selection/ChallengesSliderScene.h"

namespace game {

/// The levels of the chosen map: open ones show their stars. After a win the next one breaks its lock.
class LevelSelectionScene : public ChallengesSliderScene {
public:
    using ChallengesSliderScene::ChallengesSliderScene;

    void AddSceneObjects() override;

protected:
    void Init() override;
    void UpdateChallengesSprites(const Sprites& cards) override;
    void ChallengeClicked(const DisplayPtr& card) override;
    unsigned TextureIndex(unsigned gridIndex) const override;

private:
    unsigned Map() const;
    unsigned FirstLevel() const { return Map() * numChallenges(); }  // levels are counted through all maps
    void AnimateLevelUnlock(unsigned cardIndex);
    void BreakLock(const ContainerPtr& card);

    unsigned unlockedLevelsCount_ = 0;
    unsigned lockBreakPart1SoundId_ = 0, lockBreakPart2SoundId_ = 0;
    Scope unlocking_{&visit()};  // the music is quiet meanwhile
};

}  // namespace game
