#include "racing/VMain.h"

#include "activities/MiniGames.h"
#include "framework/ads/AdvertWrapper.h"
#include "framework/promotion/AppsWeights.h"
#include "racing/DashwayGame.h"

namespace game {

AppInput VMain::MakeInput() {
    return {
        .gameClass = [](const Xml& dataXml,
                        GameInfo& info) { return std::make_shared<DashwayGame>(dataXml, info); },
        .adWrapperClass = [](const AppOperatingSystems& operatingSystems, AppSetting& setting,
                             Stage&) { return std::make_unique<AdvertWrapper>(operatingSystems, setting); },
        .activityTypes = MiniGames(),
        .isFamilyModeEnabled = true};
}

VMain::VMain()
    : logo_("assets/global/splash/logo.png"),
      loader_(MakeInput(), OWN_APP_ID, AppsWeights::VelnorAppsWeights(OWN_APP_ID), Orientation::portait,
              AppDevelopers::TAMBU) {}

}  // namespace game
