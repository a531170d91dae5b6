#include "racing/timed/DashwayActivity.h"

#include "activities/common/Movements.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "racing/GameScore.h"
#include "racing/timed/Layouts.h"
#include "racing/timed/Rules.h"

namespace game::timed {

namespace {

constexpr double FRAME_RATE = 60;  // the road moves by frames
constexpr double CLIP_RATE = 24;
constexpr double QUIET_MUSIC = 0.2;
constexpr double PICK_UP_FADE_SECONDS = 0.5, AFTER_FINISH = 3, AFTER_CRASH = 2;  // seconds

double PageTime() { return GameScore::Instance().TotalTimeToCompleteStageHeight(); }
unsigned Balance() { return GameScore::Instance().TotalNumOfCoins(); }

}  // namespace

DashwayActivity::DashwayActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND),
      road_(RoadLayout(xml.attribute("folder"))),
      sounds_(xml.child("sounds"), needs()),
      sheet_(needs().Sheet(xml.attribute("folder") + "/play_items")),
      controlsSheet_(needs().Sheet(xml.attribute("folder") + "/controls")),
      smoke_(needs().Particles(xml.attribute("folder") + "/smoke_particle")),
      controls_(ControlsLayout(), {.blocking = false}),
      shop_(ShopLayout(xml.attribute("folder")), xml.isTrue("free_version"), ShopDialog::Stock::toyCars) {
    needs().Chosen([this]() -> Needs& { return road_.needs(); });
    // A tall phone shows the controls in its middle; this one belongs in the corner.
    AssetPositionInfo& back = *controls_.DialogPositioner().GetAssetPosition("back_bt");
    back.dim.InitFromObject(back.origDim);
}

// A run

void DashwayActivity::Run() {
    savedFrameRate_ = Loop::current().frameRate();
    Loop::current().setFrameRate(FRAME_RATE);
    gameInfo().musicMngr().LowerTo(run(), QUIET_MUSIC);
    road_.SetDyChangePerFrame(PageTime());
    road_.AddPagesObjects(layer());

    now_.tab = std::make_shared<CoinsTab>(sheet_);
    now_.tab->Show(Balance());
    now_.tab->setVisible(false);
    layer().addChild(now_.tab);

    now_.smoke = smoke_.InitializeParticleSystem();
    now_.smoke->setScale(gameInfo().scale());
    now_.smoke->touchable = false;
    layer().addChild(now_.smoke);

    now_.drive = std::make_unique<Drive>(layer(), sheet_, sounds_, road_);
    now_.drive->coinCollected.listen(run(), [this](Point place) { CollectCoin(place); });
    now_.smoke->setPlace(drive().car()->x(), drive().car()->y());
    now_.smoke->start();
    mainJuggler().add(run(), *now_.smoke);
    ShowControls();
}

void DashwayActivity::Stopped() {
    road_.StopMoving();
    road_.RemovePagesObjects();
    shop_.CloseDialog();
    controls_.CloseDialog();
    controls_.SetAtlas(nullptr);
    now_ = {};
    Loop::current().setFrameRate(savedFrameRate_);
}

void DashwayActivity::Suspend() {
    if (!seconds_.running()) return;
    seconds_.stop();  // the second that is under way begins anew
    seconds_.start(driving_);
}

// Before the drive

void DashwayActivity::ShowControls() {
    now_.gauge = sheet_.MakeClip("speed_level_", 1);
    now_.gauge->pause();
    now_.gauge->setCurrentFrame(SpeedLevels{now_.gauge->frameCount()}.LevelShownFor(PageTime()));
    controls_.SetAtlas(controlsSheet_.atlas());
    controls_.Init({}, {{"speed_mc", now_.gauge}}, {},
                   [this](const DisplayPtr& control) { ControlClicked(control->name); },
                   {"back_bt", "play_bt", "car_shop", "speed_up", "speed_down"});
    controls_.ShowDialog({.parentSprite = layerPtr(),
                          .playAnimation = true,
                          .onFailure = [this] { GiveUp(); },
                          .exits = {"play_bt"}});
}

void DashwayActivity::ControlClicked(const std::string& control) {
    gameInfo().soundMngr().PlayClickSound();
    if (control == "play_bt")
        PlayClicked();
    else if (control == "car_shop")
        shop_.ShowDialog([this] { RefreshSelectedCar(); });
    else if (control == "back_bt")
        onAnimComplete();
    else
        ChangeSpeed(control == "speed_up" ? 1 : -1, control);
}

void DashwayActivity::ChangeSpeed(int levels, const std::string& event) {
    const SpeedLevels gauge{now_.gauge->frameCount()};
    const int level = std::clamp(now_.gauge->currentFrame() + levels, 0, gauge.count - 1);
    now_.gauge->setCurrentFrame(level);
    GameScore::Instance().SetTotalTimeToCompleteStageHeight(gauge.PageTime(level));
    road_.SetDyChangePerFrame(PageTime());
    Report(event, textFrom(PageTime()));
}

void DashwayActivity::RefreshSelectedCar() {
    if (!isAnimationActive()) return;  // the shop has gone with the run
    now_.drive->TakeSelectedCar();
    now_.tab->Show(Balance());
    Report("selected_car_id", std::to_string(GameScore::Instance().SelectedCar()));
}

// The drive

void DashwayActivity::PlayClicked() {
    shop_.CloseDialog();  // one that still loads would open over the drive
    controls_.CloseDialog();
    road_.StartMoving();
    now_.tab->setVisible(true);
    now_.drive->Start();

    Stage& stage = gameInfo().stage();
    stage.frame.listen(driving_, [this](double seconds) { onEnterFrame(seconds); });
    stage.touched.listen(driving_, [this](TouchEvent& event) { onTouched(event); });
    seconds_.ticked.listen(driving_, [this] { GameEndHandler(); });
    seconds_.reset();
    seconds_.start(driving_);
}

void DashwayActivity::onTouched(TouchEvent& event) {
    const auto touches = event.allOn(gameInfo().stage());
    if (std::ranges::count(touches, Touch::began, &Touch::phase) > 0) now_.drive->Turn();
}

void DashwayActivity::onEnterFrame(double seconds) {
    const Drive::Outcome outcome = now_.drive->Advance(seconds);
    if (outcome == Drive::Outcome::crashed) return GameOver();
    if (now_.pickUp) now_.pickUp->setY(now_.pickUp->y() - road_.DyChangePerFrame() / 2);
    now_.smoke->setPlace(drive().car()->x(), drive().car()->y());
    if (outcome == Drive::Outcome::finished) Finish();
}

void DashwayActivity::GameEndHandler() {
    if (seconds_.count() == TOTAL_GAME_TIME_IN_SEC) now_.drive->ShowFinishLine();
}

void DashwayActivity::CollectCoin(Point place) {
    now_.pickUp = PlayClip("coin_anim_", place);
    juggler().tween(driving_, *now_.pickUp, PICK_UP_FADE_SECONDS).alpha(0);
    now_.tab->Show(GameScore::Instance().Coins().Increase(1), true);
    sounds_.coin.Play();
}

ClipPtr DashwayActivity::PlayClip(std::string_view prefix, Point place) {
    const ClipPtr clip = sheet_.MakeClip(prefix, CLIP_RATE);
    MakeToy(*clip);
    clip->setPlace(place.x, place.y);
    layer().addChild(clip);
    PlayOnce(mainJuggler(), run(), *clip);
    return clip;
}

// Its end

void DashwayActivity::Finish() {
    Report("stage_height_time_completion_success", textFrom(PageTime()));
    EndDrive(AfterFinish(PageTime()), AFTER_FINISH);
    gameInfo().soundMngr().PlayFeedbackSound();
}

void DashwayActivity::GameOver() {
    Report("stage_height_time_completion_fail", textFrom(PageTime()));
    Report("game_over_timer_in_sec", std::to_string(seconds_.count()));
    EndDrive(AfterCrash(PageTime(), seconds_.count()), AFTER_CRASH);
    const Image& car = *drive().car();
    PlayClip("exp_", {car.x(), car.y() - car.height() / 2});
    sounds_.explosion.Play();
}

void DashwayActivity::EndDrive(double nextPageTime, double secondsToLeave) {
    driving_.end();
    road_.StopMoving();
    GameScore::Instance().SetTotalTimeToCompleteStageHeight(nextPageTime);
    mainJuggler().call(run(), secondsToLeave, [this] { onAnimComplete(); });
}

void DashwayActivity::Report(const std::string& parameter, const std::string& value) const {
    gameInfo().ReportEventWithProperties("dashway_activity", {{parameter, value}});
}

}  // namespace game::timed
