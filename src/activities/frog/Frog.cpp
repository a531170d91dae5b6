#include "activities/frog/Frog.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/TopBar.h"
#include "activities/common/endings/CentreLoneExit.h"
#include "engine/display/Touches.h"
#include "framework/base/utils/Required.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::frog {

namespace {

constexpr double FROG_LIFT = 17;   // design units
constexpr double HERB_DOWN = 0.8;  // of the frog's height
constexpr double FAILURE_SECONDS = 1;
constexpr const char* PLAYED = "played";

Store& Stored() { return Loop::current().stores().named("FROG_INFO"); }

}  // namespace

Frog::Frog(const Xml& xml)
    : AnimationInterface("frog", ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      supplies_(needs(), xml),
      background_(needs().Picture(supplies_.folder + "/backgrounds/bg.png")),
      feedback_(needs().Sheet(supplies_.folder + "/feedback/feedback")),
      scenery_(needs(), xml.child("scenery")),
      figures_(needs().Figures(Required(xml, "dragon_animations"))),
      successXML_(Required(xml, "success")),
      failedXML_(Required(xml, "failed")),
      instructionsDialog_(Required(xml, "instruction_pos"), {.blocking = false, .bgQuadClosing = false}) {
    EnableLoadingPage = true;
}

bool Frog::IsFirstPlay() { return !Stored().has(PLAYED); }

void Frog::SetIsFirstPlay() {
    Stored().set(PLAYED, true);
    Stored().flush();
}

void Frog::Run() {
    InitialStaticDisplayObjects();
    choice_.emplace(supplies_, mainJuggler(), now_.frog,
                    OrGiveUp([this](int wheel) { OnWheelChosen(wheel); }));
    GenerateDialogs();
    ShowWheelChoice();
}

void Frog::Stopped() {
    choice_.reset();
    supplies_.longSounds = {};
    gameInfo().HideAdBanner();
    instructionsDialog_.CloseDialog();
    instructionsDialog_.DisplayObjectsDictionary().clear();
    successDialog_.reset();
    failedDialog_.reset();
    play_ = nullptr;
    now_ = {};
}

// The screen

void Frog::InitialStaticDisplayObjects() {
    layer().addChild(OverStage(background_.MakeImage()));
    scenery_.Show(mainJuggler(), run(), layer());

    const ImagePtr herb = Scaled(supplies_.sheet.MakeImage("herb"));
    const SkeletonSpritePtr frog = now_.frog = Scaled(figures_.GetAnimation("0", true));
    frog->name = "frog_figure";
    const Rect own = frog->ownBounds();
    frog->setPivot(own.x, own.y);
    const double feet =
        StageHeight() - gameInfo().bannerHeight() - herb->height() / 2 - FROG_LIFT * DesignScale();
    frog->setPlace((StageWidth() - frog->width()) / 2, feet - frog->height());
    now_.frogAtRest = frog->bounds();
    herb->setPlace((StageWidth() - herb->width()) / 2, frog->y() + HERB_DOWN * frog->height());
    layer().addChild(herb);
    layer().addChild(frog);

    now_.coinsCounter =
        TopBar::Show(run(), layer(), supplies_.sheet.texture("back_btn"), [this] { BackClick(); }).counter;
}

void Frog::GenerateDialogs() {
    successDialog_.emplace(successXML_, now_.coinsCounter, [this] { SuccessDialogEventHandler(); });
    failedDialog_.emplace(failedXML_, now_.coinsCounter,
                          [this](const DisplayPtr& obj) { FailedDialogEventHandler(obj); });
}

// The choice

void Frog::ShowWheelChoice() {
    PlayIdle(*now_.frog);
    choice_->Open(layer());
}

void Frog::OnWheelChosen(int wheel) {
    gameInfo().soundMngr().PlayClickSound();
    ReportStartEvent();
    gameInfo().ReportEventWithParam("frog_bg_selection", GetRoletaName(wheel));
    gameInfo().ShowInterstitialAd();
    IsFirstPlay() ? ShowInstructions(wheel) : StartRun(wheel);
}

void Frog::ShowInstructions(int wheel) {
    SetIsFirstPlay();
    LetFingersGo();
    const ImagePtr ground = background_.MakeImage();
    instructionsDialog_.SetAtlas(supplies_.sheet.atlas());
    const auto start = [this, wheel] {
        StartRun(wheel);
        instructionsDialog_.CloseDialog();
    };
    instructionsDialog_.Init({}, {{"bg", ground}}, {}, OrGiveUp(start));
    instructionsDialog_.ShowDialog({.onLoadComplete = [ground] { OverStage(ground)->setPlace(0, 0); }});
}

void Frog::StartRun(int wheel) {
    now_.playLayer = std::make_shared<Container>();
    layer().addChild(now_.playLayer);
    const GamePlay::Shell shell{.supplies = supplies_,
                                .play = playClock_,
                                .show = juggler(),
                                .frog = *now_.frog,
                                .frogAtRest = now_.frogAtRest,
                                .coinsCounter = *now_.coinsCounter,
                                .totals = now_.totals,
                                .orGiveUp = OrGiveUp};
    juggler().add(moving_, playClock_);
    play_ = std::make_unique<GamePlay>(shell, *now_.playLayer, wheel);
    play_->levelShown.listen(playing_, [this] {
        choice_->Hide();
        gameInfo().ShowAdBanner();
    });
    play_->won.listen(playing_, [this] { ShowFeedbackDialog(*successDialog_); });
    play_->lastLifeLost.listen(playing_, [this] { LoseRun(); });
    play_->StartRoletaLevel();
}

// The end of a run

void Frog::LoseRun() {
    moving_.end();
    now_.playLayer->touchable = false;
    Loop::current().stage().touches().letGoOf(*now_.playLayer);  // who holds a help's button buys it no more
    juggler().call(playing_, FAILURE_SECONDS, [this] {
        play_->DropShot();
        ShowFeedbackDialog(*failedDialog_);
    });
}

void Frog::ShowFeedbackDialog(FeedbackDialog& dialog) {
    ReportLevel("frog_finish_level");
    dialog.updateNumericField("totalInsects", now_.totals.insects);
    dialog.updateNumericField("totalCoinsCounter", now_.totals.coins);
    dialog.updateNumericField("level", play_->level());
    dialog.SetAtlas(feedback_.atlas());
    dialog.ShowDialog({.onLoadComplete = [layout = &dialog.GetPositioner()] { CentreLoneExit(*layout); }});
}

void Frog::SuccessDialogEventHandler() {
    ReportCompletionEvent();
    GameBase::CurrentGame().LoadPreviousScene();
}

void Frog::FailedDialogEventHandler(const DisplayPtr& obj) {
    if (obj && obj->name == "add_life") {
        now_.playLayer->touchable = true;
        juggler().add(moving_, playClock_);
        return play_->Continue();
    }
    ReportCompletionEvent();
    ReportLevel("frog_exit_level");
    ExitFailedDialog();
}

void Frog::ReportLevel(const char* event) {
    gameInfo().ReportEventWithParam(event, std::to_string(play_->level()));
}

// The ways out

void Frog::BackClick() {
    gameInfo().soundMngr().PlayClickSound();
    if (!play_) return void(GameBase::CurrentGame().LoadPreviousScene());
    ExitDialog::Show(playing_, [this] { ExitFailedDialog(); });
}

void Frog::ExitFailedDialog() {
    playing_.end();
    play_ = nullptr;
    std::exchange(now_.playLayer, nullptr)->dispose();
    ShowWheelChoice();
    gameInfo().ShowInterstitialAd();
}

}  // namespace game::frog
