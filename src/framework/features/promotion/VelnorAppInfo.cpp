/*
 * Narrows a catalogue row to the ids and the link prefix of the running platform, and answers from
 * these which store page to open and whether the app is installed. The row itself is kept for the
 * name, the attributes and the picture flags.
 */
#include "framework/features/promotion/VelnorAppInfo.h"

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/services/FirebaseWrapper.h"
#include "framework/features/promotion/ProbixLib.h"

namespace game {

VelnorAppInfo::VelnorAppInfo(const AppRow& row) : row_(row) {
    const bool isIOS = AppOperatingSystems::IsIOSDevice();
    freeAppId_ = isIOS ? row.iosFreeAppId : row.androidFreeAppId;
    paidAppId_ = isIOS ? row.iosPaidAppId : row.androidPaidAppId;
    proAppId_ = isIOS ? "" : row.androidProAppId;
    linkPrefix_ = isIOS ? IOS_APP_BASE_ADDR : ANDRIOD_APP_BASE_ADDR;
    // Comes last because it reads the three ids set above.
    RefreshAppInstallationIndication();
}

std::string VelnorAppInfo::AppAdLink(bool preferFreeApp) const {
    if (!isAvailable()) return "";
    const bool prefersFree = preferFreeApp || (row_.attributes & APP_ATTRIBUTE_PREFER_FREE_APP);
    // With both editions the paid one wins unless the free one is preferred. With one edition the
    // preference has no effect: an empty paid id gives the free one, and a missing free app gives
    // the paid one.
    return linkPrefix_ + (paidAppId_.empty() || (prefersFree && hasFreeApp()) ? freeAppId_ : paidAppId_);
}

void VelnorAppInfo::OpenStorePage(bool preferFreeApp, std::string_view errorId) const {
    if (!Loop::current().outside().open(AppAdLink(preferFreeApp))) FirebaseWrapper::LogError(errorId);
}

void VelnorAppInfo::RefreshAppInstallationIndication() {
    const auto isThere = [](const std::string& id) {
        // An empty id is not asked about; it means there is no such edition.
        return !id.empty() && ProbixLib::IsApplicationInstalled(id);
    };
    isAppInstalled_ = isThere(freeAppId_) || isThere(paidAppId_) || isThere(proAppId_);
}

std::string VelnorAppInfo::Picture(unsigned kind, const char* folder, const char* ending) const {
    // With the POSTER bit set, a row named "ABC" gives "velnor_ads_popup/abc.png"; without it, an
    // empty path.
    return row_.pictures & kind ? folder + lowerCase(name()) + ending : "";
}

}  // namespace game
