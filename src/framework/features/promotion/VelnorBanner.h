#pragma once

#include <array>
#include <functional>
#include <map>

#include "framework/base/assets/IAsset.h"
#include "framework/features/gate/GateHold.h"
#include "framework/features/promotion/VelnorAppsRandomizer.h"

namespace game {

class StoreBadges;

/// A strip across the bottom of the stage that shows two pictures of one of the house's apps in turn.
/// A touch opens that app's store page and brings in another. One banner moves from scene to scene.
/// This app has no `velnor_banner`.
class VelnorBanner {
public:
    /// An app may do without the gate and the badges. With badges the element's `height` counts.
    VelnorBanner(const Xml& xml, const VelnorApps& apps, unsigned appId,
                 const std::vector<unsigned>& appWeights, ParentsControl* parentControl,
                 StoreBadges* storeBadgets);

    void Load(Scope& scope, std::function<void()> onLoadComplete);  // the next app, while the last one shows
    void AddBanner();
    void AddEventsListners();
    void RemoveEventsListners() { hold_.StopTracking(); }
    void RemoveBanner();

private:
    void RegisterPictures();
    void DrawNextApp();
    void LoadNextApp(Scope& scope, std::function<void()> onLoadComplete);
    void UnloadApp(unsigned app);
    void DropNextApp();

    void ShowNextApp();
    void ShowFirstPicture(double seconds);
    void ShowSecondPicture();
    void ShowPicture(IAsset& asset);
    void AddBadge();
    void Clicked();

    const VelnorApps& apps_;
    VelnorAppsRandomizer appsRandomizer_;
    ParentsControl* const parentControl_;
    StoreBadges* const storeBadgets_;
    const bool isAdsModeEnabled_;
    const double pictureHeight_, adHeight_;  // whole stage pixels; the badge has what lies between them

    std::map<unsigned, std::array<AssetPtr, 2>> pictures_;  // by catalogue number
    unsigned currentAppIndex_ = NONE, nextAppIndex_ = NONE;
    bool isLoadInProgress_ = false;  // of the app that follows a touch

    const ContainerPtr adSprite_ = std::make_shared<Container>();
    ImagePtr picture_;  // one for all textures: the end of a touch on a removed image would reach nobody
    GateHold hold_{[this] { Clicked(); }};
    Scope loading_{nullptr}, turn_{nullptr};
};

}  // namespace game
