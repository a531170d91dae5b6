#include "framework/features/promotion/AdsUtils.h"

#include <algorithm>

#include "framework/Common.h"

namespace game {

namespace {

bool IsAdsLanguage(const std::string& code) {
    constexpr std::string_view LANGUAGES[] = {"es", "pt", "tr", "ko", "ar", "th"};
    return std::ranges::count(LANGUAGES, lowerCase(code)) > 0;
}

}  // namespace

bool AdsUtils::IsAdsModeEnabled() {
    const Device& device = Loop::current().device();
    const std::string locale = device.languages.empty() ? "" : device.languages.front();
    return IsAdsLanguage(locale.substr(0, locale.find_first_of("-_"))) ||
           IsAdsLanguage(device.systemLanguage);
}

}  // namespace game
