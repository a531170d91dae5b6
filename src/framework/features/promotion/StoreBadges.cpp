/*
 * Looks up the store badge for the current language in a sheet and remembers the last image it
 * handed out. A new request or an unload disposes that image, so a caller must not keep using an
 * earlier one.
 */
#include "framework/features/promotion/StoreBadges.h"

#include "framework/base/settings/AppSetting.h"

namespace game {

StoreBadges::StoreBadges(const std::string& path, bool isIOs, const AppSetting& setting)
    : loader_(path, false, true, "store_badges"), isIOs_(isIOs), setting_(setting) {}

void StoreBadges::Load(Scope& scope, std::function<void()> onLoadComplete) {
    if (!loader_.Atlas()) loader_.Unload();  // what a load that failed or was given up has left
    loader_.Load(scope, std::move(onLoadComplete));
}

void StoreBadges::Unload() {
    // The image goes before the sheet that its texture comes from.
    DisposeImage();
    loader_.Unload();
}

ImagePtr StoreBadges::badgeImage() {
    DisposeImage();
    return badgeImage_ = BadgeOf(loader_, isIOs_, setting_);
}

ImagePtr StoreBadges::BadgeOf(AtlasLoader& sheet, bool isIOs, const AppSetting& setting) {
    const std::string prefix = isIOs ? "" : "google_play_badge_";
    // For "de" this is "de" on iOS and "google_play_badge_de" elsewhere; the English fallback
    // takes the same prefix.
    TexturePtr texture = sheet.AtlasTextureFromName(prefix + setting.language().language);
    if (!texture) texture = sheet.AtlasTextureFromName(prefix + "en");
    if (!texture) return nullptr;
    const auto badge = std::make_shared<Image>(texture);
    badge->name = "store_badge";
    return badge;
}

void StoreBadges::DisposeImage() {
    // The member is emptied before the disposal, so a second call finds nothing to dispose.
    if (badgeImage_) std::exchange(badgeImage_, nullptr)->dispose();
}

}  // namespace game
