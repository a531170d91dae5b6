#pragma once

#include <optional>

#include "activities/fishing/LevelMap.h"
#include "activities/fishing/LevelPage.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::fishing {

/// A deer on a jetty casts its line wherever the child taps in the water. A visit begins on the map of the
/// levels; each level asks for points or for certain fish, and leads on to the next.
class FisherGamePlay : public AnimationInterface {
public:
    explicit FisherGamePlay(const Xml& xml);

    const FishesPool& pool() const { return *pool_; }  // of a run

protected:
    void Run() override;
    void Stopped() override;

private:
    void RefreshLevelDialog();
    void StartFromMap(int level);
    void BuildGamePage(int level);
    void onExitClicked(bool reportCompletion);
    void CloseScreen();

    const Kit kit_;
    const int rows_, columns_;
    std::optional<FishesPool> pool_;
    std::unique_ptr<LevelMap> map_;  // one of these two
    std::unique_ptr<LevelPage> page_;
};

}  // namespace game::fishing
