#include "racing/race/RaceDialogs.h"

#include "racing/GameScore.h"

namespace game {

RaceDialogs::RaceDialogs(const Xml& playScene) {
    if (const Xml pause = playScene.child("pause_dialog")) {
        pause_ = std::make_unique<PauseDialog>(pause);
        pause_->Centralize();
    }
    if (const Xml over = playScene.child("game_over_dialog")) {
        gameOver_ = std::make_unique<Dialog>(over, Dialog::Settings{.bgQuadClosing = false});
        gameOver_->Centralize();
    }
    if (const Xml shop = playScene.child("shop_dialog"))
        shop_ = std::make_unique<ShopDialog>(shop, playScene.isTrue("free_version"));
}

void RaceDialogs::Begin(const ClipPtr& gauge, const ButtonClickTracker::Handler& onTap) {
    const Dialog::Numbers numbers{{"coins_count", 0}, {"high_score", 0}, {"cur_level_score", 0}};
    if (gameOver_) gameOver_->Init({}, {}, numbers, onTap);
    const bool hasGauge = pause_ && pause_->DialogPositioner().HasPosition("speed_mc");
    gauge_ = hasGauge ? gauge : nullptr;
    Dialog::DisplayObjects objects;
    if (gauge_) objects["speed_mc"] = gauge_;
    if (pause_) pause_->Init({}, objects, numbers, onTap);
}

bool RaceDialogs::ShowPause(const ContainerPtr& layer, std::function<void()> onClose) {
    if (!pause_) return false;
    if (gauge_) gauge_->setVisible(true);
    pause_->ShowDialog({.onClose = std::move(onClose), .parentSprite = layer});
    return true;
}

bool RaceDialogs::ShowGameOver(unsigned coins, bool hasVideo, std::function<void()> onFailure) {
    if (!gameOver_) return false;
    const GameScore score = GameScore::Instance();
    gameOver_->UpdateNumericField("high_score", score.HighScore());
    gameOver_->UpdateNumericField("cur_level_score", coins);
    gameOver_->UpdateNumericField("coins_count", score.TotalNumOfCoins());
    std::vector<std::string> hidden;
    if (!hasVideo) hidden.push_back("one_more_life_btn");
    gameOver_->ShowDialog({.hiddenPositions = hidden,
                           .onFailure = std::move(onFailure),
                           .exits = {"replay_btn", "back_bt", "backward_btn"}});
    return true;
}

bool RaceDialogs::ShowShop() {
    if (shop_) shop_->ShowDialog();
    return shop_ != nullptr;
}

void RaceDialogs::Close() {
    if (gameOver_) gameOver_->CloseDialog();
    if (pause_) pause_->CloseDialog();
    if (shop_) shop_->CloseDialog();
}

}  // namespace game
