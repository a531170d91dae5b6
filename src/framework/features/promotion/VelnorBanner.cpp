/*
 * Shows two pictures of one app in turn and brings in another app after a tap. nextAppIndex_ is
 * the app drawn and loading, currentAppIndex_ the one on show; ShowNextApp moves the first into
 * the second and unloads the app it replaces. AddBanner expects that Load has completed.
 * RemoveBanner leaves the current app's pictures loaded, and the next change of app unloads them.
 */
#include "framework/features/promotion/VelnorBanner.h"

#include <cmath>

#include "framework/base/assets/AssetsLoader.h"
#include "framework/base/state/GlobalGameInfo.h"
#include "framework/features/gate/ParentsControl.h"
#include "framework/features/promotion/AdsUtils.h"
#include "framework/features/promotion/StoreBadges.h"

namespace game {

namespace {

constexpr double BANNER_HEIGHT = 150;  // design units
constexpr double BADGE_OVERLAP = 1.4;  // its height, by the room above the picture
constexpr double SHORT_TURN = 0.5, LONG_TURN = 3;

GlobalGameInfo& Info() { return GlobalGameInfo::Instance(); }

// Cut to whole pixels: at a scale of 1.25 the height of 150 becomes 187, not 187.5.
double Scaled(double height) { return std::trunc(height * Info().scaleX()); }

}  // namespace

VelnorBanner::VelnorBanner(const Xml& xml, const VelnorApps& apps, unsigned appId,
                           const std::vector<unsigned>& appWeights, ParentsControl* parentControl,
                           StoreBadges* storeBadgets)
    : apps_(apps),
      appsRandomizer_(apps, appId, "BannerAppsWeights", appWeights),
      parentControl_(parentControl),
      storeBadgets_(storeBadgets),
      isAdsModeEnabled_(AdsUtils::IsAdsModeEnabled()),
      pictureHeight_(Scaled(BANNER_HEIGHT)),
      adHeight_(std::max(pictureHeight_, storeBadgets ? Scaled(xml.number("height")) : 0)) {
    adSprite_->name = "velnor_banner";
    adSprite_->setY(Info().stage().stageHeight() - adHeight_);
    RegisterPictures();
    // Needs the filled pictures_, as do the lookups with at() later: an app without both pictures
    // must not be drawn.
    appsRandomizer_.DisableApps([this](unsigned id) { return !pictures_.contains(id); });
}

// Its pictures

void VelnorBanner::RegisterPictures() {
    Assets& assets = Info().assets();
    for (unsigned id = 0; id < VelnorApps::NUM_APPS; ++id) {
        const VelnorAppInfo& app = apps_.App(id);
        const std::string first = app.bannerPath1(), second = app.bannerPath2();
        if (!app.isAvailable() || app.isInstalled() || first.empty()) continue;
        // Both files must be there, since the banner alternates between them.
        if (!assets.IsAssetAvailable(first) || !assets.IsAssetAvailable(second)) continue;
        const auto add = [&assets](const std::string& file) {
            return assets.Asset(assets.AddAsset(file, false, nullptr, true, false, "velnor_banner"));
        };
        pictures_[id] = {add(first), add(second)};
    }
}

void VelnorBanner::Load(Scope& scope, std::function<void()> onLoadComplete) {
    if (!onLoadComplete) return;
    DrawNextApp();
    LoadNextApp(scope, std::move(onLoadComplete));
}

void VelnorBanner::DrawNextApp() {
    DropNextApp();
    nextAppIndex_ = appsRandomizer_.RandomApp();
}

void VelnorBanner::LoadNextApp(Scope& scope, std::function<void()> onLoadComplete) {
    // With nothing drawn there is nothing to load, and an app that is drawn again while it shows
    // has its pictures already. Either way the callback runs before this returns.
    if (nextAppIndex_ == NONE || nextAppIndex_ == currentAppIndex_) return onLoadComplete();
    const auto& [first, second] = pictures_.at(nextAppIndex_);
    const std::string& folder = Info().assets().globalAssetsPath();
    AssetsLoader(scope, {{first, folder}, {second, folder}}, std::move(onLoadComplete));
}

void VelnorBanner::UnloadApp(unsigned app) {
    if (app == NONE) return;
    for (const AssetPtr& picture : pictures_.at(app)) picture->Unload();
}

void VelnorBanner::DropNextApp() {
    // Ended before the index is cleared, or a late callback could reach ShowNextApp without a next
    // app.
    loading_.end();
    isLoadInProgress_ = false;
    // The draw may have hit the app on show, whose pictures must stay loaded.
    if (nextAppIndex_ != currentAppIndex_) UnloadApp(nextAppIndex_);
    nextAppIndex_ = NONE;
}

// On the stage

void VelnorBanner::AddBanner() {
    // Nothing was drawn, or an earlier call has already used up what Load had drawn.
    if (nextAppIndex_ == NONE) return;
    Info().stage().addChild(adSprite_);
    ShowNextApp();
}

void VelnorBanner::ShowNextApp() {
    // Compared before the exchange below; the same app drawn again keeps its pictures. On the
    // first showing the current index is NONE, which UnloadApp ignores.
    if (currentAppIndex_ != nextAppIndex_) UnloadApp(currentAppIndex_);
    currentAppIndex_ = std::exchange(nextAppIndex_, NONE);
    if (picture_) picture_->setVisible(false);        // until the new app has a picture to show
    ShowPicture(*pictures_.at(currentAppIndex_)[1]);  // stays if the first one is broken
    ShowFirstPicture(SHORT_TURN);
    AddBadge();
}

// This and ShowSecondPicture start each other by the clock. A new app's first picture stands for
// 0.5 seconds, then the second for 0.5 and the first for 3, and so on from there.
void VelnorBanner::ShowFirstPicture(double seconds) {
    ShowPicture(*pictures_.at(currentAppIndex_)[0]);
    Loop::current().clock().call(turn_.anew(), seconds, [this] { ShowSecondPicture(); });
}

void VelnorBanner::ShowSecondPicture() {
    IAsset& second = *pictures_.at(currentAppIndex_)[1];
    // Returning without a new timer ends the alternation: what shows now stays until the app
    // changes.
    if (!second.isLoaded())
        return FirebaseWrapper::LogError("AppError", "Banner Second Image is not loaded.");
    ShowPicture(second);
    Loop::current().clock().call(turn_.anew(), SHORT_TURN, [this] { ShowFirstPicture(LONG_TURN); });
}

/// One that failed to load loses its turn.
void VelnorBanner::ShowPicture(IAsset& asset) {
    const TexturePtr texture = asset.texture();
    if (!texture) return;
    if (!picture_) {
        picture_ = std::make_shared<Image>(texture);
        picture_->name = "velnor_banner_picture";
        picture_->setWidth(Info().stage().stageWidth());
        picture_->setHeight(pictureHeight_);
        picture_->setY(adHeight_ - pictureHeight_);
        // At the bottom of the sprite, so that the badge lies above the picture.
        adSprite_->addChildAt(picture_, 0);
    }
    picture_->setTexture(texture);
    picture_->setVisible(true);
}

void VelnorBanner::AddBadge() {
    // Runs at each change of app. Asking for a new badge disposes the former one, so they don't
    // pile up on the sprite.
    const ImagePtr badge = storeBadgets_ ? storeBadgets_->badgeImage() : nullptr;
    if (!badge) return;
    // With an ad 200 high and a picture 150 high the room is 50, and the badge becomes 70 high.
    badge->setScale((adHeight_ - pictureHeight_) * BADGE_OVERLAP / badge->height());
    badge->setX((Info().stage().stageWidth() - badge->width()) / 2);
    adSprite_->addChild(badge);
}

void VelnorBanner::RemoveBanner() {
    // Gives up a load that a tap began. An app that Load has drawn for the coming AddBanner is
    // kept.
    if (isLoadInProgress_) DropNextApp();
    turn_.end();
    adSprite_->removeFromParent();
    adSprite_->removeChildren();
    // The next ShowPicture then builds a new image and adds it to the emptied sprite.
    picture_ = nullptr;
}

// Touches

void VelnorBanner::AddEventsListners() {
    const bool isGuarded = parentControl_ && parentControl_->IsVelnorAdsControlled();
    hold_.StartTracking(adSprite_, isGuarded ? parentControl_ : nullptr);
}

void VelnorBanner::Clicked() {
    // Kept aside because ShowNextApp may run before the end of this method and change
    // currentAppIndex_.
    const unsigned tapped = currentAppIndex_;
    Info().soundMngr().PlayClickSound();
    // Before the draw, so that the tapped app can come up again only after a reset of all weights.
    appsRandomizer_.ReduceCurrWeight(tapped);
    // While a load runs, a further tap opens the page but draws no other app.
    if (!isLoadInProgress_) {
        DrawNextApp();
        // After a reset the tapped app may be drawn again; it already shows, so there is nothing
        // to change.
        if (nextAppIndex_ == tapped) nextAppIndex_ = NONE;
        // Set before the load, which may call back at once. With nothing drawn the callback comes
        // too, finds false here and leaves the banner as it is.
        isLoadInProgress_ = nextAppIndex_ != NONE;
        LoadNextApp(loading_, [this] {
            if (std::exchange(isLoadInProgress_, false)) ShowNextApp();
        });
    }
    apps_.App(tapped).OpenStorePage(isAdsModeEnabled_, "VelnorBannerUrl");
}

}  // namespace game
