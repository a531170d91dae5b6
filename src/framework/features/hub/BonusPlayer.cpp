#include "framework/features/hub/BonusPlayer.h"

#include "framework/base/utils/Random.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game {

BonusPlayer::BonusPlayer(const Xml& animationActivities, GameInfo& gameInfo) {
    if (!animationActivities) return;
    activities_ = std::make_unique<AnimationActivities>(animationActivities, gameInfo, true);
    activities_->BuildAll();
}

void BonusPlayer::Arm(const std::string& key, int fewestLevels, int mostLevels) {
    countdowns_[key] = {fewestLevels, mostLevels,
                        static_cast<int>(Utils::RandomRange(fewestLevels, mostLevels))};
}

bool BonusPlayer::IsDueNext(const std::string& key) const {
    const auto found = countdowns_.find(key);
    return found != countdowns_.end() && found->second.left <= 1;
}

bool BonusPlayer::CountDown(const std::string& key) {
    const auto found = countdowns_.find(key);
    if (found == countdowns_.end() || --found->second.left > 0) return false;
    Arm(key, found->second.fewest, found->second.most);
    return true;
}

void BonusPlayer::Start(Scope& scope, const std::string& id, std::function<void()> onComplete) {
    Stop();
    completed_.Keep(scope, std::move(onComplete));
    running_ = Choose(id);
    if (!running_) return Completed();
    running_->Load(
        playing_, [this] { running_->StartAnimation(playing_, [this] { Completed(); }); },
        [this] { Completed(); });
}

AnimationInterface* BonusPlayer::Choose(const std::string& id) {
    if (!activities_) return nullptr;
    return id.empty() ? activities_->SelectActivity() : activities_->Activity(id);
}

void BonusPlayer::Completed() {
    PutAway();
    completed_.Tell();
}

void BonusPlayer::Stop() {
    completed_.Drop();
    PutAway();
}

void BonusPlayer::PutAway() {
    playing_.end();
    if (AnimationInterface* activity = std::exchange(running_, nullptr)) {
        activity->StopAnimation();
        activity->Unload();
    }
}

}  // namespace game
