/*
 * Turns each platform element of data.xml into an OperatingSystemInfo and decides, from the
 * device's manufacturer text, which platform the app runs on. A platform or child with an unknown
 * name throws instead of being skipped, so a misspelt element shows up at the start. The device
 * test is static, so Utils can drop elements meant for the other platform without an
 * AppOperatingSystems.
 */
#include "framework/base/services/AppOperatingSystems.h"

namespace game {

namespace {

// Finds system anywhere in the lower-cased manufacturer text, so it has to be given in small
// letters.
bool IsMadeFor(std::string_view system) {
    return lowerCase(Loop::current().device().manufacturer).find(system) != std::string::npos;
}

}  // namespace

OperatingSystemInfo::OperatingSystemInfo(const Xml& platform, std::string storePagePrefix)
    : storePagePrefix_(std::move(storePagePrefix)) {
    for (const Xml& child : platform.children()) {
        const std::string name = child.name();
        if (name == "version") {
            version = child.attribute("version");
        } else if (name == "admob") {
            adMobAppId = child.attribute("app_id");
            adMobBannerId = child.attribute("banner_id");
            adMobInterstitialId = child.attribute("interstitial_id");
            adMobRewardedVideoId = child.given("rewarded_video_id");
        } else if (name == "flurry") {
            flurryKey = child.attribute("free_ad_key");
        } else if (name == "vungle") {
            vungleAppId = child.attribute("app_id");
            vunglePlacement = child.attribute("placement");
            vungleBannerPlacement = child.given("banner_id");
            vungleInterstitialPlacement = child.given("interstitial_id");
            vungleRewardedPlacement = child.given("rewarded_video_id");
        } else if (name == "adcolony") {
            adcolonyAppId = child.attribute("app_id");
            adcolonyZoneId = child.attribute("zone_id");
        } else if (name == "app_site") {
            ReadSite(child);
        } else if (name == "general_ads_settings") {
            interstitialCappingFrequency = child.attribute("interstitial_capping_frequency");
            bannerHeight = child.has("banner_height") ? child.number("banner_height") : -1;
        } else {
            throw Error("data.xml: unsupported child " + name + " of " + platform.name());
        }
    }
}

void OperatingSystemInfo::ReadSite(const Xml& site) {
    const std::string link = site.attribute("free_ad_link");
    applicationId_ = link.empty() ? site.attribute("default_link") : link;
    appSite.reset();
    // With both links empty appSite stays absent, and appShareLink too unless share_link is given.
    if (HasApplicationId()) appSite = storePagePrefix_ + applicationId_;
    appShareLink = site.has("share_link") ? site.given("share_link") : appSite;
    freeAdAppSiteLink = storePagePrefix_ + link;
}

// Throws rather than hand out an empty id; where a missing store page is acceptable, ask
// HasApplicationId first, as RateWrapper::Init does.
const std::string& OperatingSystemInfo::ApplicationId() const {
    if (!HasApplicationId()) {
        throw Error("There is no store id: check app_site in data.xml and give free_ad_link or default_link");
    }
    return applicationId_;
}

AppOperatingSystems::AppOperatingSystems(const Xml& osInfo) {
    // A second element for the same platform replaces the first.
    for (const Xml& platform : osInfo.children()) {
        if (platform.name() == "android") {
            android_ = std::make_unique<OperatingSystemInfo>(platform, ANDRIOD_APP_BASE_ADDR);
        } else if (platform.name() == "ios") {
            ios_ = std::make_unique<OperatingSystemInfo>(platform, IOS_APP_BASE_ADDR);
        } else {
            throw Error("data.xml: unsupported operating system " + platform.name());
        }
    }
    isAndroid_ = IsMadeFor("android");
    isIOS_ = IsIOSDevice();
    // A manufacturer with "apple" but not "ios" in it selects the ios entry as well, while isIOS()
    // stays false.
    hasApplesStore_ = isIOS_ || IsMadeFor("apple");
}

bool AppOperatingSystems::IsIOSDevice() { return IsMadeFor("ios"); }

// An element without is_ios fits everywhere. With is_ios true it stays on iOS only; with false it
// stays on everything else, desktops included.
bool Utils::IsOfOtherPlatform(const Xml& element) {
    return element.has("is_ios") && element.isTrue("is_ios") != AppOperatingSystems::IsIOSDevice();
}

// Looks at direct children only: a marked element deeper down stays until this is called on its
// parent.
void Utils::RemovePlatformSpecificElements(const Xml& element) {
    for (const Xml& child : element.children()) {
        if (IsOfOtherPlatform(child)) child.remove();
    }
}

}  // namespace game
