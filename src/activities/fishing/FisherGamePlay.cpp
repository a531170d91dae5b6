/*
 * Switches the activity between the level map and a level page. Run creates the fish pool and
 * shows the map; a chosen level opens a page, which leads to the next level or back to the map.
 * Each change goes through CloseScreen first, so map_ and page_ are not both set.
 */
#include "activities/fishing/FisherGamePlay.h"

#include "activities/fishing/NewFisherInfo.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::fishing {

namespace {

constexpr double MUSIC_VOLUME = 0.25;

}  // namespace

FisherGamePlay::FisherGamePlay(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      kit_(needs(), xml),
      rows_(xml.whole("levels_rows")),
      columns_(xml.whole("levels_cols")) {
    if (rows_ < 1 || columns_ < 1) throw Error(name() + " needs levels_rows and levels_cols");
    newBackgroundVolume = MUSIC_VOLUME;
    EnableLoadingPage = true;
    NewFisherInfo::OpenLevel(1);
}

void FisherGamePlay::Run() {
    pool_.emplace(kit_, juggler());
    RefreshLevelDialog();
}

void FisherGamePlay::Stopped() {
    // The page was given a reference to the pool, so it has to be closed before the pool goes.
    CloseScreen();
    pool_.reset();
}

void FisherGamePlay::RefreshLevelDialog() {
    const auto leave = [this] {
        gameInfo().soundMngr().PlayClickSound();
        GameBase::CurrentGame().LoadPreviousScene();
    };
    CloseScreen();
    map_ = std::make_unique<LevelMap>(
        kit_, juggler(), layer(),
        LevelMap::Setup{rows_, columns_, OrGiveUp([this](int level) { StartFromMap(level); }), leave});
}

void FisherGamePlay::StartFromMap(int level) {
    // Going on to the next level calls BuildGamePage directly and so skips this start event and
    // ad.
    gameInfo().soundMngr().PlayClickSound();
    gameInfo().ShowInterstitialAd();
    ReportStartEvent();
    BuildGamePage(level);
}

void FisherGamePlay::BuildGamePage(int level) {
    const auto goOn = [this, level] {
        // Level 14 leads to 15; after 15 the completion is reported and the map returns.
        level < FisherSettings::LAST_LEVEL ? BuildGamePage(level + 1) : onExitClicked(true);
    };
    CloseScreen();
    page_ = std::make_unique<LevelPage>(
        kit_, juggler(), *pool_, layer(), level,
        LevelPage::Handlers{OrGiveUp(goOn), OrGiveUp([this](bool report) { onExitClicked(report); })});
}

void FisherGamePlay::onExitClicked(bool reportCompletion) {
    if (reportCompletion) ReportCompletionEvent();
    RefreshLevelDialog();
    gameInfo().ShowInterstitialAd();
}

void FisherGamePlay::CloseScreen() {
    // The member is already null while Close runs, and the old screen is destroyed at the end of
    // the statement.
    if (map_) std::exchange(map_, nullptr)->Close();
    if (page_) std::exchange(page_, nullptr)->Close();
    IgnoreDoubleTap();
}

}  // namespace game::fishing
