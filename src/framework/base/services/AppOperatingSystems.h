#pragma once

#include <memory>
#include <optional>
#include <string>

#include "framework/Common.h"

namespace game {

// An app's page in the store: its id follows.
inline constexpr const char* ANDRIOD_APP_BASE_ADDR = "https://play.google.com/store/apps/details?id=";
inline constexpr const char* IOS_APP_BASE_ADDR = "https://apps.apple.com/app/id";

/// What data.xml says of one platform: ids of ad units, the store page. "None" is an absent optional.
class OperatingSystemInfo {
public:
    OperatingSystemInfo(const Xml& platform, std::string storePagePrefix);

    const std::string& ApplicationId() const;  // in the store; an error without `app_site`
    bool HasApplicationId() const { return !applicationId_.empty(); }

    std::optional<std::string> appSite;       // the store page
    std::optional<std::string> appShareLink;  // for share texts
    std::string freeAdAppSiteLink;

    std::string version;
    std::string adMobAppId, adMobBannerId, adMobInterstitialId;  // empty: no such ad
    std::optional<std::string> adMobRewardedVideoId;
    std::string flurryKey;
    std::string vungleAppId, vunglePlacement;
    std::optional<std::string> vungleBannerPlacement, vungleInterstitialPlacement, vungleRewardedPlacement;
    std::string adcolonyAppId, adcolonyZoneId;
    std::string interstitialCappingFrequency = "10";
    double bannerHeight = -1;

private:
    void ReadSite(const Xml& site);

    std::string storePagePrefix_;
    std::string applicationId_;
};

/// The platforms that data.xml describes, and the one that the app runs on.
class AppOperatingSystems {
public:
    explicit AppOperatingSystems(const Xml& osInfo);

    const OperatingSystemInfo* android() const { return android_.get(); }
    const OperatingSystemInfo* ios() const { return ios_.get(); }
    /// On a page that of the phone which shows it, on a desktop the Android one. None without its element.
    const OperatingSystemInfo* curreOperatingSystem() const { return hasApplesStore_ ? ios() : android(); }

    static bool IsIOSDevice();  // for what is built before data.xml is read
    bool isAndroid() const { return isAndroid_; }
    bool isIOS() const { return isIOS_; }
    bool isMobileDevice() const { return isAndroid_ || isIOS_; }

private:
    std::unique_ptr<OperatingSystemInfo> android_, ios_;
    bool isAndroid_, isIOS_, hasApplesStore_;
};

namespace Utils {

/// Whether its `is_ios` keeps an element off the platform that the app runs on.
bool IsOfOtherPlatform(const Xml& element);
/// Removes such children.
void RemovePlatformSpecificElements(const Xml& element);

}  // namespace Utils

}  // namespace game
