/*
 * Runs one level from its building to its end: touches on the water go to LevelPlay, a time bar
 * runs beside it, and the page chooses the dialog that follows. Time running out leads to EndTime,
 * a winning catch to Passed, and isPassed_ settles the matter for the win when both happen. The
 * pool is lent by the caller, filled by LevelPlay and emptied in Close.
 */
#include "activities/fishing/LevelPage.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/TopBar.h"
#include "activities/common/endings/FulfilTask.h"
#include "activities/fishing/NewFisherInfo.h"
#include "engine/display/Touch.h"
#include "framework/base/utils/Random.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/features/info/GameInfo.h"

namespace game::fishing {

namespace {

constexpr double WATER = 0.48;            // of the stage's height
constexpr double STARS_AT = 0.4938;       // of the way from the back button to the counter
constexpr double BAR_BELOW = 1.2;         // times the counter's height
constexpr Point NO_COUNTER = {120, 200};  // design units: what stands for its left edge, and the bar's top
constexpr int FEWEST_STAR_FISH = 5, MOST_STAR_FISH = 7;
constexpr double EXTRA_SECONDS = 20;
constexpr double POINTS_CHEER_SECONDS = 1, GOALS_CHEER_SECONDS = 2;

GlobalGameInfo& Info() { return GameInfo::gloablGameInfo(); }

// With the back button at 20 and the counter at 820, the stars begin at 20 + 0.4938 * 800 = 415.
// Without a counter, a point 120 design units from the right edge of the stage takes its place.
double StarsX(const TopBar& top) {
    const double right = top.counter ? top.counter->x() : StageWidth() - NO_COUNTER.x * Info().scaleX();
    return top.back->x() + STARS_AT * (right - top.back->x());
}

}  // namespace

// The order of building matters. The touch area is added above the cove and below the top bar, so
// the back button stays within reach. The counter comes before the bar, which is placed beneath
// it, and both come before play_, whose setup takes the counter and whose callbacks use the bar.
LevelPage::LevelPage(const Kit& kit, AnimationJuggler& clock, FishesPool& pool, Container& parent, int level,
                     Handlers handlers)
    : kit_(kit),
      clock_(clock),
      pool_(pool),
      level_(level),
      handlers_(std::move(handlers)),
      timeOut_(kit, {.onMoreTime = [this] { AddTime(); },
                     .onVideoUnpaid = [this] { VideoWasCut(); },
                     .onExit = [onExit = handlers_.onExit] { onExit(true); }}) {
    layer_->name = "level_page";
    parent.addChild(layer_);
    cove_->touchable = false;
    layer_->addChild(cove_);
    cove_->addChild(OverStage(kit.pageBackground.MakeImage()));
    shadows_.emplace(kit, clock, *cove_);
    kit.pageScenery.Show(clock, life_, *cove_);
    ShowFishingArea();

    const TopBar top = TopBar::Show(
        life_, *layer_, kit.sheet.texture("back_btn"), [this] { BackToLevelDialog(); }, kit.hasCoinsCounter);
    counter_ = top.counter;
    StartTimeBar();
    play_.emplace(kit, clock, pool,
                  LevelPlay::Setup{.level = level,
                                   .layer = cove_,
                                   .counter = counter_,
                                   .starsX = StarsX(top),
                                   .onAllStars = [this] { bar_->setStarDisable(false); },
                                   .onPassed = [this] { Passed(); }});
    clock.loop(life_, kit.sea);
}

// An invisible picture stretched over the lower 48% of the stage takes the touches: on a stage 700
// high it is 336 high and begins at 364. A touch above it casts nothing.
void LevelPage::ShowFishingArea() {
    const ImagePtr area = kit_.sheet.MakeImage("quadArea");
    area->setAlpha(0);
    Resize(*area, StageWidth(), WATER * StageHeight());
    area->setY(StageHeight() - area->height());
    layer_->addChild(area);
    area->touched.listen(life_, [this](TouchEvent& event) {
        // The place is asked in the cove's coordinates, since the line and the fish live there.
        // play_ is still empty when the listener is set and is filled before the constructor ends.
        if (const Touch* touch = event.on(event.listener, Touch::began)) play_->Cast(touch->in(*cove_));
    });
}

void LevelPage::StartTimeBar() {
    const double scale = DesignScale();
    // For a counter at y 10 with height 50 and a scale of 2, the bar begins at 10 + 1.2 * 50 * 2 =
    // 130.
    const double top =
        counter_ ? counter_->y() + BAR_BELOW * counter_->height() * scale : NO_COUNTER.y * scale;
    bar_ = std::make_shared<TimeProgressBarVertical>(
        kit_.sheet.atlas(), clock_, FisherSettings::GetSettingeByLevel(level_).timer, top,
        static_cast<unsigned>(Utils::RandomRange(FEWEST_STAR_FISH, MOST_STAR_FISH)), &Info().soundMngr(),
        kit_.timeOut.index());
    bar_->Start(
        *cove_, [this] { EndTime(); }, [this] { pool_.PutFish(FishType::STAR, STAR_FISH); });
}

// Ending life_ first cancels the delayed call from Passed, which would otherwise open a success
// dialog on a page that is going away. success_ is there only once that call has run.
void LevelPage::Close() {
    life_.end();
    timeOut_.Close();
    if (success_) success_->Close();
    cheer_ = {};
    bar_->StopTimeOutSound();
    pool_.RemoveFishes();
    layer_->dispose();
}

// Leaving by this question reports no completion, while leaving from the time-out dialog does.
// onStay may be empty, as it is for the back button.
void LevelPage::BackToLevelDialog(std::function<void()> onStay) {
    ExitDialog::Show(
        life_, [onExit = handlers_.onExit] { onExit(false); }, std::move(onStay));
}

// The time runs out

void LevelPage::EndTime() {
    // A win just before the end of the time keeps the time-out dialog away. VideoWasCut comes
    // through here as well.
    if (!isPassed_) timeOut_.Show(level_);
}

void LevelPage::AddTime() {
    if (isPassed_) return;  // by a catch that was under way
    timeOut_.Close();
    bar_->AddTime(EXTRA_SECONDS);
}

// Leaving is offered first. A child who stays with no time left gets the time-out dialog again,
// and so is not left in a level without time.
void LevelPage::VideoWasCut() {
    if (isPassed_) return;
    BackToLevelDialog([this] {
        if (bar_->GetRemainingTime() <= 0) EndTime();  // else the reward has come after all
    });
}

// The level is passed

void LevelPage::Passed() {
    // Set before the rest, so that late calls of EndTime, AddTime and VideoWasCut do nothing from
    // here on.
    isPassed_ = true;
    FulfilTask();  // wherever the child goes from here
    timeOut_.Close();
    bar_->Pause();
    bar_->StopTimeOutSound();
    if (level_ < FisherSettings::LAST_LEVEL) NewFisherInfo::OpenLevel(level_ + 1);
    cheer_ = Info().soundMngr().PlayFeedbackSound();
    const bool hasGoals = !FisherSettings::GetSettingeByLevel(level_).goals().empty();
    // The success dialog waits for the cheer: two seconds in a level with goals, one in a level
    // with points.
    clock_.call(life_, hasGoals ? GOALS_CHEER_SECONDS : POINTS_CHEER_SECONDS,
                [this] { RunUpLevelFunctions(); });
}

void LevelPage::RunUpLevelFunctions() {
    Info().ReportEventWithProperties("fisher_passed_level", {{"id", std::to_string(level_)}});
    // LevelPlay leaves the seconds at 0, so they are filled in from the bar, cut to whole ones:
    // 41.9 becomes 41.
    LevelResult result = play_->result();
    result.seconds = static_cast<int>(bar_->GetActualTime());
    success_.emplace(kit_, result, counter_, handlers_.onWon);
}

}  // namespace game::fishing
