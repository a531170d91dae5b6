#pragma once

#include <functional>
#include <memory>

#include "framework/Common.h"
#include "framework/base/ads/AdWrapperInterface.h"
#include "framework/features/info/ActivityTypes.h"

namespace game {

class AppOperatingSystems;
class AppSetting;
class GameBase;
class GameInfo;

/// What an app hands to the framework as it starts.
struct AppInput {
    std::function<std::shared_ptr<GameBase>(const Xml& dataXml, GameInfo& gameInfo)> gameClass;
    /// Only iOS may do without.
    std::function<std::unique_ptr<AdWrapperInterface>(const AppOperatingSystems&, AppSetting&, Stage&)>
        adWrapperClass;
    std::string storeBadgesPath = {};  // a sheet of badges for the banner of our other apps; empty: none
    ActivityTypes activityTypes = {};
    bool isFamilyModeEnabled = false;
    unsigned frameRate = 0;  // 0: 60
};

}  // namespace game
