#include "framework/features/promotion/MoreAppsPopup.h"

#include <algorithm>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Random.h"
#include "framework/features/promotion/AdsUtils.h"
#include "framework/features/promotion/AppsWeights.h"
#include "framework/features/promotion/StoreBadges.h"
#include "framework/stage/touch/DoubleTap.h"
#include "framework/stage/touch/Veil.h"

namespace game {

namespace {

const std::string FIRST_SHEET = "velnor_ads_popup/more_apps_1", SECOND_SHEET = "velnor_ads_popup/more_apps_2";
constexpr double LARGE_POPUP_CHANCE = 0.2;  // on the start screen, outside family mode
constexpr double BACKDROP_ALPHA = 0.5;
constexpr double EXIT_REACH = 0.6;  // on every side, by its width

}  // namespace

bool MoreAppsPopup::isAvailable(const Assets& assets) {
    return assets.IsAssetAvailable(FIRST_SHEET + ".png");
}

MoreAppsPopup::MoreAppsPopup(const VelnorApps& apps, unsigned gameId,
                             const std::vector<unsigned>& appsWeights, bool isFamilyModeEnabled,
                             bool isMoreAppsParentControlled)
    : info_(GlobalGameInfo::Instance()),
      apps_(apps),
      isFamilyModeEnabled_(isFamilyModeEnabled),
      isMoreAppsParentControlled_(isMoreAppsParentControlled),
      isAdsModeEnabled_(AdsUtils::IsAdsModeEnabled()),
      layout_(info_.stage(), info_.scaleX(), info_.scaleY()),
      firstSheet_(FIRST_SHEET, false, false),
      secondSheet_(SECOND_SHEET, false, false),
      badges_("spritesheets/google_play_badges", false, false),
      iconsRandomizer_(apps, gameId, "MoreAppsIconsRandomizer", appsWeights),
      posters_(apps, gameId, appsWeights) {
    const std::vector<unsigned> favoured = AppPriority::HighPriorityApps(gameId);
    for (unsigned id = 0; id < VelnorApps::NUM_APPS; ++id) {
        if (apps.App(id).iconPath().empty()) continue;
        (std::ranges::count(favoured, id) ? firstPriorityApps_ : secondPriorityApps_).push_back(id);
    }
}

// Loading

void MoreAppsPopup::LoadCriticalAssets(Scope& scope, std::function<void()> onLoadComplete,
                                       bool isStartScene) {
    if (state_ == State::building || state_ == State::loaded) return onLoadComplete();
    Unload();  // what a move that was given up has left
    state_ = State::reading;
    read_.Keep(scope, std::move(onLoadComplete));
    if (isFamilyModeEnabled_ || (isStartScene && Loop::current().random() < LARGE_POPUP_CHANCE))
        posters_.Draw();

    const Done readLargePopup = [this] {
        if (!posters_.isDrawn()) return read_.Tell();
        posters_.Read([this] { badges_.Load(loading_, [this] { read_.Tell(); }); });
    };
    ReadSheet(firstSheet_, [this, readLargePopup] { ReadSheet(secondSheet_, readLargePopup); });
}

void MoreAppsPopup::LoadRemainingAssets() {
    if (state_ != State::reading) return;
    state_ = State::building;
    const Done finish = [this] { state_ = State::loaded; };
    const Done buildLargePopup = [this, finish] {
        if (!posters_.isDrawn()) return finish();
        posters_.MakeImage([this, finish] { badges_.LoadAtlas(loading_, finish); });
    };
    BuildSheet(firstSheet_, [this, buildLargePopup] { BuildSheet(secondSheet_, buildLargePopup); });
}

void MoreAppsPopup::ReadSheet(AtlasLoader& sheet, Done next) {
    sheet.Load(loading_, [this, files = sheet.files(), next] {
        std::ranges::any_of(files, &IAsset::isLoadFailed) ? GiveUp() : next();
    });
}

void MoreAppsPopup::BuildSheet(AtlasLoader& sheet, Done next) {
    sheet.LoadAtlas(loading_, [this, next](bool isBuilt) { isBuilt ? next() : GiveUp(); });
}

/// It counts as loaded, since the start screen may be waiting for that.
void MoreAppsPopup::GiveUp() {
    state_ = State::loaded;
    posters_.Drop();
    read_.Tell();
}

void MoreAppsPopup::Unload() {
    if (std::exchange(state_, State::unloaded) == State::unloaded) return;
    loading_.end();
    TakeOffStage();
    posters_.Drop();
    for (AtlasLoader* sheet : {&firstSheet_, &secondSheet_, &badges_}) sheet->Unload();
    read_.TellLater();
}

// Showing

bool MoreAppsPopup::ShowAd(bool isBackButton, bool largePopupEnabled, bool parentControlConfirmed) {
    if (isAdActive()) return true;
    if (!MayShow(isBackButton, parentControlConfirmed) || !isLoadCompleted()) return false;
    if (!firstSheet_.Atlas() || !secondSheet_.Atlas()) return false;
    if (!MakeImage("exit")) {
        runGuarded([] { throw Error("The sheets of the other apps have no picture \"exit\""); });
        return false;  // nobody would get out
    }
    if (isBackButton) ++adShowCounter_;
    isBackButton_ = isBackButton;
    info_.HideAdBanner();
    isLargePopupActive_ = largePopupEnabled && posters_.isDrawn();
    if (isLargePopupActive_ && !posters_.image()) return false;

    Stage& stage = info_.stage();
    layer_ = std::make_shared<Container>();
    layer_->name = "more_apps_popup";
    stage.addChild(layer_);
    layer_->addChild(Veil(0, BACKDROP_ALPHA));

    isLargePopupActive_ ? AddLargePopup() : AddIconsGrid();
    AddExit(isLargePopupActive_ ? layout_.posterExit : layout_.panelExit);
    info_.ReportEventWithParam("velnor_ad_on_exit", isLargePopupActive_ ? "popup" : "more_apps_icons");
    return true;
}

bool MoreAppsPopup::isComing() const {
    const bool isLoading = state_ == State::reading || state_ == State::building || posters_.isLoading();
    return isLoading && MayShow(true, false);
}

bool MoreAppsPopup::MayShow(bool isBackButton, bool parentControlConfirmed) const {
    if (isMoreAppsParentControlled_ && !parentControlConfirmed) return false;
    return !isBackButton || adShowCounter_ < (isFamilyModeEnabled_ ? 1 : MAX_BACK_BUTTON_SHOW_COUNTER);
}

void MoreAppsPopup::AddLargePopup() {
    const ImagePtr poster = Add(posters_.image(), layout_.poster);
    poster->name = "large_popup";
    largePopupButton_.StartTracking(poster);
    if (!info_.operatingSystems().isIOS())
        Add(StoreBadges::BadgeOf(badges_, false, info_.setting()), layout_.badge);
}

void MoreAppsPopup::AddIconsGrid() {
    Add(MakeImage("all_apps_pop_up_bg"), layout_.panel);
    Add(MakeImage("all_apps_pop_up_title"), layout_.title);

    if (iconsRandomizer_.numActiveApps() < layout_.cells()) iconsRandomizer_.ResetCurrAppsWeights();
    std::vector<DisplayPtr> icons;
    TakeIcons(firstPriorityApps_, FIRST_PRIORITY_APPS_NUM, icons);
    TakeIcons(secondPriorityApps_, layout_.cells(), icons);
    Utils::RandomizeArray(icons);

    CardsGrid::Layout grid = layout_.grid;
    grid.clickHandler = [this](const DisplayPtr& icon) {
        IconClicked(static_cast<unsigned>(icon->tag.toWhole()));
    };
    layer_->addChild(std::make_shared<CardsGrid>(std::move(icons), grid));
}

/// Apps that can't be promoted here have no weight, like those that were tapped.
void MoreAppsPopup::TakeIcons(std::vector<unsigned>& candidates, unsigned upTo,
                              std::vector<DisplayPtr>& icons) {
    Utils::RandomizeArray(candidates);
    for (const unsigned app : candidates) {
        if (icons.size() >= upTo) return;
        if (iconsRandomizer_.CurrAppWeight(app) == 0) continue;
        const ImagePtr icon = MakeImage(apps_.App(app).iconPath());
        if (!icon) continue;
        icon->tag = app;
        icons.push_back(icon);
    }
}

/// It takes taps from farther than it is seen: a small finger that misses it would open the store.
void MoreAppsPopup::AddExit(const AssetDimensions& dim) {
    const ImagePtr picture = Add(MakeImage("exit"), dim);
    picture->touchable = false;
    const Rect reach = picture->bounds().grown(EXIT_REACH * dim.width);
    const auto area = std::make_shared<Quad>(reach.width, reach.height, 0);
    area->setPlace(reach.x, reach.y);
    area->setAlpha(0);
    area->name = std::exchange(picture->name, "");
    layer_->addChild(area);
    exitButton_.StartTracking(area);
}

ImagePtr MoreAppsPopup::Add(const ImagePtr& image, const AssetDimensions& dim) {
    if (!image) return nullptr;
    dim.InitDisplayObjectDims(*image);
    layer_->addChild(image);
    return image;
}

/// From either sheet; none when neither has it.
ImagePtr MoreAppsPopup::MakeImage(const std::string& name) {
    TexturePtr texture = firstSheet_.AtlasTextureFromName(name);
    if (!texture) texture = secondSheet_.AtlasTextureFromName(name);
    if (!texture) return nullptr;
    const auto image = std::make_shared<Image>(texture);
    image->name = name;
    return image;
}

// Taps

void MoreAppsPopup::LargePopupClicked() {
    const unsigned app = posters_.app();
    posters_.Tapped();
    RemoveAd();
    OpenStorePage(app, "velnor_large_popup_clicked");
}

void MoreAppsPopup::IconClicked(unsigned app) {
    iconsRandomizer_.ReduceCurrWeight(app);
    OpenStorePage(app, "velnor_icon_popup_clicked");
}

void MoreAppsPopup::OpenStorePage(unsigned app, const std::string& event) {
    info_.flurry().LogEvent(event, {{"name", apps_.App(app).name()}});
    apps_.App(app).OpenStorePage(isAdsModeEnabled_, "MorAppsPopupUrl");
}

bool MoreAppsPopup::RemoveAd() {
    if (!isAdActive()) return false;
    TakeOffStage();
    if (isLargePopupActive_) {
        posters_.Draw();
        if (posters_.isDrawn()) posters_.MakeImage();
    }
    if (!isBackButton_) adShowCounter_ = 0;
    IgnoreDoubleTap();
    return true;
}

void MoreAppsPopup::TakeOffStage() {
    exitButton_.StopTracking();
    largePopupButton_.StopTracking();
    if (layer_) std::exchange(layer_, nullptr)->dispose();
}

}  // namespace game
