/*
 * Connects the pet game to the activity that hosts it: a run builds a GamePlay around the kit and
 * a set of host callbacks, passes the four scene events on to its SceneManager, and ends it when
 * the run stops. The exit event leaves for the previous scene.
 */
#include "activities/pet_care/AnimalWasher.h"

#include "framework/screens/scenes/GameBase.h"

namespace game::pet_care {

AnimalWasher::AnimalWasher(const Xml& xml)
    : AnimationInterface("animal_washer",
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      kit_(needs(), xml) {
    EnableLoadingPage = true;
}

void AnimalWasher::Run() {
    gameplay_.emplace(GamePlay::Host{.kit = kit_,
                                     .info = gameInfo(),
                                     .layer = layerPtr(),
                                     .clock = juggler(),
                                     .mainClock = mainJuggler(),
                                     .orGiveUp = OrGiveUp,
                                     .reportStart = [this] { ReportStartEvent(); },
                                     .reportCompletion = [this] { ReportCompletionEvent(); }});
    gameplay_->Start();
    for (const char* name : {ANIMAL_SELECTION, START_BATH_PHASE, START_EAT_PHASE, ANIMAL_DRESS_START})
        gameInfo().stage().listenTo(name, run(),
                                    OrGiveUp([this](const Event& event) { gameplay_->SceneManager(event); }));
    gameInfo().stage().listenTo(EXIT_ANIMAL_WASH, run(), [] { GameBase::CurrentGame().LoadPreviousScene(); });
}

// Stopping without a run is allowed, since gameplay_ is then empty. End comes before reset so that
// GamePlay can wind up while it still exists.
void AnimalWasher::Stopped() {
    if (gameplay_) gameplay_->End();
    gameplay_.reset();
}

}  // namespace game::pet_care
