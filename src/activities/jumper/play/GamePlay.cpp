/*
 * Turns touches on the two halves into held flags, and once a frame passes each held side to the
 * mode's ArrowListener(). LayoutMain() has to come first, as it stacks the scene and attaches the
 * listeners. A running tutorial narrows the touches to the side it teaches, and a pause reaches
 * it, the stands and the character together.
 */
#include "activities/jumper/play/GamePlay.h"

#include "activities/jumper/Events.h"

namespace game::jumper {

GamePlay::GamePlay(JumperGameInfo& info, Container& parent) : info_(info) {
    info.MainAtlas.Require({"coin"});
    parent.addChild(sprite_);
}

GamePlay::~GamePlay() = default;

void GamePlay::LayoutMain(const DisplayPtr& background, const DisplayPtr& front) {
    sprite_->addChild(background);
    tilesManager().Layout(*sprite_);
    sprite_->addChild(jumper().shared_from_this());
    if (front) sprite_->addChild(front);
    halves_.emplace(*sprite_, 0, [this](Side side, const TouchEvent& event) { HearHalf(side, event); });
    sprite_->frame.listen(life_, [this] { Steer(); });
    sprite_->listenTo(TilesEvents::NEW_TILE_REACHED, life_,
                      [this](Event& event) { OnNewTileReached(event.data); });
}

bool GamePlay::Pause() {
    if (tutorial_) tutorial_->Pause();
    tilesManager().Pause();
    jumper().Pause();
    return !IsTraining();
}

void GamePlay::Resume() {
    if (tutorial_) tutorial_->Resume();
    jumper().Resume();
    tilesManager().Resume();
}

void GamePlay::Exit() {
    info_.sounds.StopJetpackSound();
    tutorial_.reset();
    sprite_->dispose();
    StoreProgress();
}

// The halves

void GamePlay::HearHalf(Side side, const TouchEvent& event) {
    // This is asked again for the second test, since OnArrowLifted() may move the tutorial to its
    // other side or switch the arrows off.
    const auto isLive = [&] { return areArrowsOn_ && (!tutorial_ || IsTeaching(side)); };
    // With two fingers on one half, lifting the first does not let go.
    const bool isDown = std::ranges::any_of(event.allOn(event.listener), &Touch::isDown);
    if (isLive() && !isDown && event.on(event.listener, Touch::ended)) {
        LetGo(side);
        OnArrowLifted();
    }
    if (isLive() && event.on(event.listener, Touch::began)) {
        isHeld_[Index(side)] = true;
        OnArrowPressed(side);
    }
}

void GamePlay::LetGo(Side side) {
    isHeld_[Index(side)] = false;
    jumper().ResetSpeedHorizintal();
}

void GamePlay::Steer() {
    for (const Side side : {Side::left, Side::right})
        if (IsHeld(side) && !jumper().IsPaused()) ArrowListener(side);
}

// Unlike LetGo(), this leaves the sideways speed as it is.
void GamePlay::StopSliding() { isHeld_ = {}; }

void GamePlay::SwitchArrows(bool on) {
    areArrowsOn_ = on;
    if (!on) LetGo(Side::left), LetGo(Side::right);
}

// The tutorial

bool GamePlay::EndToturialStep() {
    const bool isLast = IsTeaching(Side::left);
    if (isLast)
        tutorial_.reset();
    else if (tutorial_)
        Teach(Side::left);
    return isLast;
}

void GamePlay::Teach(Side side) {
    // Once the other side is taught, the end of a touch on this one goes unheard, and the side
    // would stay held.
    if (tutorial_) LetGo(tutorial_->side());
    tutorial_.emplace(info_, *sprite_, side);
    if (jumper().IsPaused()) tutorial_->Pause();
}

}  // namespace game::jumper
