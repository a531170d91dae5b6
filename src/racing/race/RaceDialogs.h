#pragma once

#include "racing/race/PauseDialog.h"
#include "racing/race/ShopDialog.h"

namespace game {

/// What opens over a race: the break, the end by a crash, the shop. An app may do without any of them;
/// showing says whether there is one.
class RaceDialogs {
public:
    explicit RaceDialogs(const Xml& playScene);

    /// For a new race. The break may have a place for the speed gauge, too.
    void Begin(const ClipPtr& gauge, const ButtonClickTracker::Handler& onTap);

    bool ShowPause(const ContainerPtr& layer, std::function<void()> onClose);
    bool ShowGameOver(unsigned coins, bool hasVideo, std::function<void()> onFailure);
    bool ShowShop();
    void Close();

private:
    std::unique_ptr<PauseDialog> pause_;
    std::unique_ptr<Dialog> gameOver_;
    std::unique_ptr<ShopDialog> shop_;
    ClipPtr gauge_;
};

}  // namespace game
