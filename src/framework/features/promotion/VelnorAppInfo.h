#pragma once

#include <string>
#include <string_view>

namespace game {

/// What the catalogue says of one app, for all platforms. An empty id: there is no such edition.
struct AppRow {
    enum Pictures : unsigned { ICON = 1, POSTER = 2, BANNERS = 4 };

    std::string_view name;  // in capitals; in small letters it names the pictures
    std::string_view androidFreeAppId, androidPaidAppId, iosFreeAppId, iosPaidAppId;
    unsigned pictures = 0;
    unsigned categories = 0;
    std::string_view androidProAppId = {};  // never promoted, but whoever has it has the app
    unsigned attributes = 0;
};

/// One of the house's apps, as the running device sees it.
class VelnorAppInfo {
public:
    // The five themed families are one category.
    static constexpr unsigned APP_MEMORY_CATEGORY = 1, APP_COLORING_CATEGORY = 1,
                              APP_SLIDE_PUZZLE_CATEGORY = 1, APP_JIGSAW_PUZZLE_CATEGORY = 1,
                              APP_DRESSING_CATEGORY = 1;
    static constexpr unsigned APP_ATTRIBUTE_PREFER_FREE_APP = 1;

    explicit VelnorAppInfo(const AppRow& row);

    std::string name() const { return std::string(row_.name); }
    unsigned categories() const { return row_.categories; }
    bool isAvailable() const { return !freeAppId_.empty() || !paidAppId_.empty(); }  // in this device's store
    bool hasFreeApp() const { return !freeAppId_.empty(); }
    bool isInstalled() const { return isAppInstalled_; }  // as the app started

    // Empty when it has no such picture.
    std::string iconPath() const { return Picture(AppRow::ICON, "", ""); }  // in the popup's sheets
    std::string largePopUpPath() const { return Picture(AppRow::POSTER, "velnor_ads_popup/", ".png"); }
    std::string bannerPath1() const { return Picture(AppRow::BANNERS, "velnor_banner/", "_1.png"); }
    std::string bannerPath2() const { return Picture(AppRow::BANNERS, "velnor_banner/", "_2.png"); }

    /// The store page of the paid edition, unless the caller or the row prefers the free one.
    /// An app with one edition has one page.
    std::string AppAdLink(bool preferFreeApp) const;
    void OpenStorePage(bool preferFreeApp, std::string_view errorId) const;  // a refusal is reported

private:
    void RefreshAppInstallationIndication();
    std::string Picture(unsigned kind, const char* folder, const char* ending) const;

    AppRow row_;
    std::string freeAppId_, paidAppId_, proAppId_, linkPrefix_;  // of the running platform
    bool isAppInstalled_ = false;
};

}  // namespace game
