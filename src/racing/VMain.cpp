/*
 * Assembles what the framework needs to run this app: factories for the game and the ad wrapper,
 * and the table of mini-games. The constructor passes them to the loader with the app's id and
 * promotion weights.
 */
#include "racing/VMain.h"

#include "activities/MiniGames.h"
#include "framework/base/ads/AdvertWrapper.h"
#include "framework/features/promotion/AppsWeights.h"
#include "racing/DashwayGame.h"
#include "racing/timed/DashwayActivity.h"

namespace game {

namespace {

ActivityTypes AllGames() {
    ActivityTypes types = MiniGames();
    types["dashway_activity"] = MakeActivity<timed::DashwayActivity>;  // shares its store with the road race
    return types;
}

}  // namespace

// Static and free of members, because the constructor calls it while loader_ is still to be built.
AppInput VMain::MakeInput() {
    return {
        .gameClass = [](const Xml& dataXml,
                        GameInfo& info) { return std::make_shared<DashwayGame>(dataXml, info); },
        .adWrapperClass = [](const AppOperatingSystems& operatingSystems, AppSetting& setting,
                             Stage&) { return std::make_unique<AdvertWrapper>(operatingSystems, setting); },
        .activityTypes = AllGames(),
        .isFamilyModeEnabled = true};
}

VMain::VMain()
    : logo_("assets/global/splash/logo.png"),
      loader_(MakeInput(), OWN_APP_ID, AppsWeights::VelnorAppsWeights(OWN_APP_ID), Orientation::portait,
              AppDevelopers::TAMBU) {}

}  // namespace game
