#pragma once

#include "activities/whack_levels/GamePlay.h"
#include "activities/whack_levels/HammerShop.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::whack_levels {

/// Moles raid a vegetable garden, and the child bops as many as each level asks for.
/// This is the shell: the opening screen, the ways to the shop and to a play, and the way back from each.
class AnimalsHunterNew : public AnimationInterface {
public:
    explicit AnimalsHunterNew(const Xml& xml);

    const GamePlay* play() const { return play_.get(); }  // or none

protected:
    void Run() override;
    void Stopped() override;
    void UnloadContent() override { pool_.Unload(); }

private:
    void ShowTopView();
    void NewScreen();
    void CloseScreen();

    void ShowOpeningScene();
    void OnOpeningLoadComplete();
    void OnPlayButtonClicked();
    void OnShopButtonClicked();

    void OnBackClicked();
    void ReturnToOpeningScene(bool showInterstetial = true);  // from a result, or the shop

    Supplies supplies_;
    LevelsManager levels_;
    AnimalsPool pool_;
    Dialog opening_, topView_;
    HammerShop shop_;

    int shownBestScore_ = 0;  // the digits roll from it to a new one
    CoinsCounterPtr coinsCounter_;
    ContainerPtr screen_;  // below the top bar: the opening screen, the shop or the play
    std::unique_ptr<GamePlay> play_;
    Scope showing_{&run()};
};

}  // namespace game::whack_levels
