#pragma once

#include <functional>
#include <string>

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

class AppSetting;

/// The store's "get it" badge in the current language, from a sheet of its own.
class StoreBadges {
public:
    StoreBadges(const std::string& path, bool isIOs, const AppSetting& setting);

    void Load(Scope& scope, std::function<void()> onLoadComplete);
    void Unload();

    ImagePtr badgeImage();  // a new one, or none; the one before it is disposed

    /// From any sheet of badges: the current language's, else the English one, else none.
    static ImagePtr BadgeOf(AtlasLoader& sheet, bool isIOs, const AppSetting& setting);

private:
    void DisposeImage();

    AtlasLoader loader_;
    const bool isIOs_;
    const AppSetting& setting_;
    ImagePtr badgeImage_;
};

}  // namespace game
