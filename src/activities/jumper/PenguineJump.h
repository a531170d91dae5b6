#pragma once

#include <memory>
#include <optional>

#include "activities/jumper/play/GamePlay.h"
#include "activities/jumper/screens/SelectGameModeScene.h"
#include "activities/jumper/screens/TopControls.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game::jumper {

/// A little penguin climbs into the sky, level by level or without end. This is all that lies around a game:
/// the choice of the mode, the game over and the ways on from it.
class PenguineJump : public AnimationInterface {
public:
    explicit PenguineJump(const Xml& xml);

    void Suspend() override;
    GamePlay* gamePlay() const { return gamePlay_.get(); }  // none on the mode screen

protected:
    void Run() override;
    void Stopped() override;

private:
    void ShowModeScreen();
    void OnStartGamePlay(Mode mode);
    void Play();
    void ReportMode(const char* moment) const;

    void OnBackClicked();
    void OnExitClicked();

    void OnGameOver();
    void AnimateDeadPenguin(bool renewsAfterwards);
    void ShowFeedbackDialog(const GamePlay::Result& result);
    void FeedbackDialogEventHandler(const DisplayObject& control);
    void RemoveDeadPenguin();
    void RenewGame();

    const Xml feedbackXML_;
    JumperGameInfo info_;

    std::shared_ptr<SelectGameModeScene> selectModeScene_;
    std::shared_ptr<TopControls> topControls_;
    std::unique_ptr<GamePlay> gamePlay_;
    std::optional<FeedbackDialog> feedbackDialog_;
    ClipPtr deadCharacter_;
    Scope playing_{&run()};  // from a game's start or renewal until it is over
    Scope rising_{&run()};
};

}  // namespace game::jumper
