/*
 * Runs one race, from the wait at the start to a crash or the finish. Run prepares layers,
 * controls and speed, StartDrive sends the car in, and from then on AdvanceFrame moves the road,
 * the obstacles and the game clock at each stage frame. Two clocks divide the work: gameJuggler_
 * stands still in a pause, while mainJuggler() goes on. The speed is kept in GameScore as a page
 * time, and ApplyPageTime brings it to the road and the obstacles.
 */
#include "racing/race/DashwayPlayScene.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/animation/FireworkAnimation.h"
#include "racing/GameScore.h"

namespace game {

namespace {

// The step is fixed, whatever time has really passed, so a slow frame slows the race down instead
// of making things jump. At 60 frames a second, 60 x 0.016 gives 0.96 game seconds per second.
constexpr double GAME_STEP = 0.016;  // seconds of game time a round
constexpr double RELEASE_SECONDS = 0.2;
constexpr double DIALOG_DELAY = 2, CELEBRATION = 5;
constexpr double QUIET_MUSIC = 0.2;  // of its volume

// One quad with two uses: below the race's layer it catches the steering taps, and on top of the
// stage it darkens the road for the countdown.
std::shared_ptr<Quad> MakeTouchLayer(const Stage& stage) {
    auto layer = std::make_shared<Quad>(stage.stageWidth(), stage.stageHeight(), 0);
    layer->setAlpha(0.6);
    layer->name = "touch_layer";
    return layer;
}

double PageTime() { return GameScore::Instance().TotalTimeToCompleteStageHeight(); }

}  // namespace

DashwayPlayScene::DashwayPlayScene(const Xml& xml)
    : AnimationInterface("Dashway",
                         ANIMATION_HAS_OWN_BACKGROUND |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      skins_(xml, needs(), [this] { PageCompleted(); }),
      sounds_(Required(xml, "sounds"), needs()),
      effects_(xml, needs(), gameJuggler_, mainJuggler()),
      car_(gameJuggler_, mainJuggler()),
      headUp_(Required(xml, "controls_dialog")),
      pickUps_(gameJuggler_, effects_, sounds_, car_, headUp_),
      dialogs_(xml),
      touchLayer_(MakeTouchLayer(gameInfo().stage())) {
    pickUps_.crashed.listen(life_, [this](const DisplayObject& item) { GameOver(item); });
    if (const Xml own = xml.child("firework_animation"); own && !FireworkAnimation::Shared())
        FireworkAnimation::Create(own);
    fireworks_ = needs().Fireworks();
    gameInfo().globals()["selected_map_index"] = 0;
    gameInfo().globals()["selected_level_index"] = 0;
    gameInfo().globals()["selected_veh_type"] = "car";
}

DashwayPlayScene::~DashwayPlayScene() = default;

// A visit

void DashwayPlayScene::LoadContent(std::function<void()> onLoadComplete) {
    MakeRaceObjects();
    onLoadComplete();
}

void DashwayPlayScene::MakeRaceObjects() {
    const NeededSheet& sheet = skins_.sheet();
    const Background& road = skins_.road();
    headUp_.SetAtlas(sheet.atlas());
    Dictionary& globals = gameInfo().globals();
    const std::string prefix = globals["selected_veh_type"].toText() + "_";
    const auto vehicles = sheet.textures(prefix);
    // Told in any race: a child may pay for the one that is missing.
    runGuarded([&] { sheet.textures(prefix, globals["num_vehicles"].toWhole()); });
    // The stored car may be beyond what this sheet offers and then gives way to the first: with 4
    // vehicles, car 5 becomes 0.
    const unsigned car = GameScore::Instance().SelectedCar();
    car_.Make(vehicles[car < vehicles.size() ? car : 0], road.LanesCenter());

    using Type = ObstacleTypes;
    obstacles_ =
        std::make_unique<ObstaclesManager>(car_.holder(), road.LanesCenter(), gameJuggler_, pickUps_);
    // For each kind: its weight in the draw, how many there are (or one of each picture), and how many pages
    // may pass without one. What the sheet lacks stays away.
    const Atlas& items = *sheet.atlas();
    obstacles_->InitObjectsPoolFromTexture(items.texture("coin_anim_1"), Type::COIN, 0.5, 10, 1);
    obstacles_->InitObjectsPoolFromTexture(items.texture("weapon_item"), Type::WEAPON, 0.075, 1, 5);
    obstacles_->InitObjectsPoolFromTexture(items.texture("magnet"), Type::MAGNET, 0.075, 1, 5);
    obstacles_->InitObjectsPoolFromTexture(items.texture("shield"), Type::SHIELD, 0.075, 1, 5);
    obstacles_->InitObjectsPoolFromTextures(vehicles, Type::VEHICLE, 0.4, 1);
    obstacles_->InitObjectsPoolFromTextures(items.textures(road.ObstaclePrefix()), Type::OBSTACLE, 0.15, 2);
}

void DashwayPlayScene::UnloadContent() {
    // Run and Stopped need obstacles_, so the content has to be loaded again before the next race.
    obstacles_ = nullptr;
    headUp_.SetAtlas(nullptr);
}

// A race

void DashwayPlayScene::Run() {
    // The banked coins go back to zero here, just before pickUps_ begins anew. BankCoins pays the
    // difference between the two counts, so they have to start a race in step.
    now_ = {};
    pickUps_.Begin(layerPtr(), skins_.sheet().atlas()->texture("weapon_item"), *obstacles_);
    PutTouchLayerDown();
    gameInfo().musicMngr().Lower(run(), QUIET_MUSIC);

    Background& road = skins_.road();
    if (!road.Atlas()) road.SetAtlas(skins_.sheet().atlas());
    road.AddPagesObjects(layer());
    car_.Wait(layer());
    effects_.Begin(layerPtr(), car_.holder(), skins_.sheet().atlas());
    const auto onTap = [this](const DisplayPtr& tapped) { ControlTapped(tapped->name); };
    headUp_.Show(layerPtr(), {.pages = RouteLength(),
                              .bannerHeight = static_cast<double>(gameInfo().bannerHeight()),
                              .onTap = onTap,
                              .onFailure = [this] { GiveUp(); }});
    dialogs_.Begin(headUp_.gauge(), onTap);
    ApplyPageTime();
    headUp_.gauge()->setCurrentFrame(CurrSpeedLevel());
    effects_.Start(RaceEffects::smoke);
}

int DashwayPlayScene::RouteLength() const {
    // Level index 0 gives 50 pages, level index 3 gives 50 + 30 = 80.
    return 50 + 10 * static_cast<int>(gameInfo().globals()["selected_level_index"].toNumber());
}

void DashwayPlayScene::Stopped() {
    // Banking comes first, while pickUps_ still has this race's count. The purge then drops
    // waiting calls such as ReleaseNext before the obstacles they would use are reset.
    BankCoins();
    gameJuggler_.purge();
    skins_.road().StopMoving();
    skins_.road().RemovePagesObjects();
    obstacles_->Reset();
    pickUps_.End();
    car_.Stop();
    effects_.End();
    dialogs_.Close();
    headUp_.Close();
    touchLayer_->removeFromParent();
}

void DashwayPlayScene::Suspend() { BankCoins(); }  // phones end apps that are away

/// It takes the taps that nothing in the race's own layer takes.
void DashwayPlayScene::PutTouchLayerDown() {
    Stage& stage = gameInfo().stage();
    touchLayer_->removeFromParent();
    // The quad takes the index of the race's layer and pushes that layer up by one, from 2 to 3
    // for instance. It was taken off first because its own place could shift the index.
    stage.addChildAt(touchLayer_, stage.indexOf(layer()));
}

// Controls

void DashwayPlayScene::ControlTapped(const std::string& name) {
    FlurryLogEvent("button_clicked", name);
    using Race = DashwayPlayScene;
    static const std::map<std::string_view, void (*)(Race&)> actions = {
        {"back_bt", [](Race& race) { race.BackTapped(); }},
        {"play_bt", [](Race& race) { race.StartDrive(); }},
        {"car_shop", [](Race& race) { race.ShopTapped(); }},
        {"speed_up", [](Race& race) { race.ChangeSpeed(1, "speed_up"); }},
        {"speed_down", [](Race& race) { race.ChangeSpeed(-1, "speed_down"); }},
        {"speed_btn", [](Race& race) { race.pickUps_.StartBoost(); }},
        {"weapon_btn", [](Race& race) { race.pickUps_.FireRocket(); }},
        {"horn_btn_mc", [](Race& race) { race.HornTapped(); }},
        {"pause_btn", [](Race& race) { race.PauseTapped(); }},
        {"continue_btn", [](Race& race) { race.dialogs_.Close(); }},
        {"backward_btn", [](Race&) { GameBase::CurrentGame().LoadPreviousScene(); }},
        {"replay_btn", [](Race& race) { race.Restart(); }},
        {"one_more_life_btn", [](Race& race) { race.WatchVideo(); }},
    };
    if (const auto action = actions.find(name); action != actions.end()) action->second(*this);
}

void DashwayPlayScene::BackTapped() {
    gameInfo().soundMngr().PlayClickSound();
    onAnimComplete();
}

void DashwayPlayScene::ShopTapped() {
    if (dialogs_.ShowShop()) gameInfo().soundMngr().PlayClickSound();
}

/// The game clock stands until the car has entered.
void DashwayPlayScene::HornTapped() {
    if (headUp_.PressHorn(now_.entered ? gameJuggler_ : mainJuggler())) sounds_.Play("horn_btn_sound");
}

void DashwayPlayScene::ChangeSpeed(int levels, const char* event) {
    gameInfo().soundMngr().PlayClickSound();
    Clip& gauge = *headUp_.gauge();
    gauge.setCurrentFrame(gauge.currentFrame() + levels);
    SetSpeed(gauge.currentFrame());
    FlurryLogEvent(event, textFrom(PageTime()));
}

void DashwayPlayScene::SetSpeed(int level) {
    GameScore::Instance().SetTotalTimeToCompleteStageHeight(headUp_.Levels().PageTime(level));
    ApplyPageTime();
}

int DashwayPlayScene::CurrSpeedLevel() const { return headUp_.Levels().LevelShownFor(PageTime()); }

void DashwayPlayScene::ApplyPageTime() {
    Background& road = skins_.road();
    const double before = road.Speed();
    road.SetDyChangePerFrame(PageTime());
    // Going from speed 5 to 7, the obstacles get the difference 2 and the new speed 7; an
    // unchanged speed is not passed on.
    if (road.Speed() != before) obstacles_->ChangeObstaclesSpeed(road.Speed() - before, road.Speed());
}

// The drive

void DashwayPlayScene::StartDrive() {
    // A second tap ends here, or the road, the car and the release chain would be started twice.
    if (std::exchange(now_.started, true)) return;
    gameInfo().soundMngr().PlayClickSound();
    headUp_.DriveBegins();
    skins_.road().StartMoving(RouteLength(), [this] { LevelEnd(); });
    car_.DriveIn([this] { effects_.FollowCar(); },
                 [this] {
                     // Set before AddEventsListners: if the race is paused just now, no taps are
                     // heard there, and ResumeRace needs this flag to make up for it.
                     now_.entered = true;
                     AddEventsListners();
                 });
    // Both calls wait on the game clock, which begins to move when the car has entered. The first
    // release thus comes about 63 frames after that, as 1 / 0.016 is 62.5.
    gameJuggler_.call(run(), 1, [this] { ReleaseNext(); });
    gameJuggler_.call(run(), 3, [this] { PlayBackgroundSounds(); });
    sounds_.Play("car_start_sound");
}

void DashwayPlayScene::AddEventsListners() {
    gameInfo().stage().frame.listen(frames_.anew(), [this] { AdvanceFrame(); });
    if (!now_.paused) HearTaps();
}

/// By the press, not by a whole tap: a finger that rests on the road keeps no other from steering.
void DashwayPlayScene::HearTaps() {
    touchLayer_->touched.listen(taps_.anew(), [this](TouchEvent& event) {
        for (const Touch& touch : event.allOn(*touchLayer_))
            if (touch.phase == Touch::began) car_.SwitchLane();
    });
}

void DashwayPlayScene::AdvanceFrame() {
    if (now_.paused) return;
    gameJuggler_.advance(GAME_STEP);
    // A boost takes the road and the obstacles 0.032 seconds ahead per frame, while the game clock
    // keeps to 0.016, so timers on it do not run out sooner.
    const double step = pickUps_.IsBoosting() ? 2 * GAME_STEP : GAME_STEP;
    skins_.road().AdvanceTime(step);
    obstacles_->AdvanceTime(step);
    effects_.FollowCar();
}

void DashwayPlayScene::PageCompleted() {
    BankCoins();  // the app may end at any time
    obstacles_->BackgroundCompleted();
    headUp_.PageCompleted();
}

void DashwayPlayScene::ReleaseNext() {
    // No new call is made here, which ends the release chain for this race.
    if (!skins_.road().NewElementsAllowed()) return;  // the finish is near
    const ObstacleInfo* item = obstacles_->AddObstacle(PageTime());
    if (item && item->ObsType() == ObstacleTypes::COIN) ReleaseBurst(*item, 1, 3);
    gameJuggler_.call(run(), RELEASE_SECONDS, [this] { ReleaseNext(); });
}

void DashwayPlayScene::ReleaseBurst(const ObstacleInfo& item, int minCount, int maxCount) {
    const ObstacleInfo* last = &item;
    // Each new item is told its predecessor and gets the route of the first. With 3 drawn, up to
    // three follow; a null result ends the burst early.
    for (int left = static_cast<int>(Utils::RandomRange(minCount, maxCount)); left > 0 && last; --left)
        last = obstacles_->AddObstacle(PageTime(), item.Route(), last);
}

void DashwayPlayScene::PlayBackgroundSounds() {
    sounds_.PlayBackgroundSound();
    gameJuggler_.call(run(), Utils::RandomRange(3, 10), [this] { PlayBackgroundSounds(); });
}

// Breaks

void DashwayPlayScene::PauseRace() {
    now_.paused = true;
    skins_.road().StopMoving();
    taps_.end();
    headUp_.StopTaps();
}

void DashwayPlayScene::ResumeRace() {
    // After a countdown the quad lies on top of the stage, so it goes back below the race's layer
    // before taps are heard again.
    PutTouchLayerDown();
    // A pause before the start must not set the road moving.
    if (now_.started) skins_.road().Resume();
    now_.paused = false;
    // GameOver stores a new page time without applying it; it takes effect here.
    ApplyPageTime();
    headUp_.StartTaps();
    if (now_.entered) HearTaps();
}

void DashwayPlayScene::PauseTapped() {
    headUp_.gauge()->setCurrentFrame(CurrSpeedLevel());
    // The race pauses only if the dialog really opens, as closing it is what resumes the race.
    if (dialogs_.ShowPause(layerPtr(), [this] { PauseClosed(); })) PauseRace();
}

void DashwayPlayScene::PauseClosed() {
    if (!isAnimationActive()) return;  // the race has been left, or begins anew
    if (now_.started)
        headUp_.gauge()->removeFromParent();
    else
        headUp_.TakeGaugeBack();
    ResumeRace();
}

// A crash

void DashwayPlayScene::GameOver(const DisplayObject& item) {
    const GameScore score = GameScore::Instance();
    // Logged before the next line replaces the stored time, because PageTime() reads the store at
    // each call.
    FlurryLogEvent("stage_height_time_completion_fail", textFrom(PageTime()));
    score.SetTotalTimeToCompleteStageHeight(headUp_.Levels().AfterCrash(PageTime()));
    BankCoins();
    if (score.HighScore() < pickUps_.coins()) score.SetHighScore(pickUps_.coins());
    PauseRace();
    car_.ShowOnTop();
    effects_.Explode(pickUps_.HalfWayTo(item), mainJuggler());
    sounds_.Play("explosion_sound");

    const bool hasVideo = gameInfo().HasRewardedVideo();
    // On the main clock, since PauseRace has just stopped the game clock and a call there would
    // not come. Without a dialog the scene is left at once, so the player is not stuck.
    mainJuggler().call(run(), DIALOG_DELAY, [this, hasVideo] {
        const auto leave = [this] { onAnimComplete(); };
        if (!dialogs_.ShowGameOver(pickUps_.coins(), hasVideo, leave)) leave();
    });
}

void DashwayPlayScene::WatchVideo() {
    AdWrapperInterface* ads = gameInfo().adWrapper();
    if (!ads) return;
    ads->ShowRewardedVideo(run(), [this] {
        dialogs_.Close();
        FlurryLogEvent("rewarded_videos_counter", std::to_string(++now_.videos));
        Countdown();
    });
}

/// Over a darkened road.
void DashwayPlayScene::Countdown() {
    gameInfo().stage().addChild(touchLayer_);
    effects_.CountDown([this] { sounds_.Play("countdown_sound"); },
                       [this] {
                           car_.ShowInItsPlace();
                           ResumeRace();
                       });
}

// The finish

void DashwayPlayScene::LevelEnd() {
    now_.finished = true;
    headUp_.StopTaps();
    // The page time is read here for the car's exit, before AfterFinish replaces it further down.
    car_.DriveOff(PageTime(), [this] { LevelDone(); });
    gameInfo().soundMngr().PlayFeedbackSound();
    obstacles_->FinishlineScreenReached();
    car_.FinishSwitch();
    effects_.GameClockCleared();
    GameScore::Instance().SetTotalTimeToCompleteStageHeight(SpeedLevels::AfterFinish(PageTime()));
    BankCoins();
    KeepStars();
}

/// At the finish line already: the child may leave before the car has driven off.
void DashwayPlayScene::KeepStars() {
    Dictionary& globals = gameInfo().globals();
    const std::int64_t level = globals["selected_level_global_index"].toWhole();
    const Value stars = GameScore::Instance().LevelScoreDictionary();
    // The value is live, so this changes the stored map itself. With level 12, entry 12 becomes 3,
    // and if entry 13 is missing, open_new_level is set; an entry of 0 means that level is already
    // open.
    stars.set(level, 3);
    GameScore::Instance().FlushSharedObject();
    if (stars[level + 1].missing()) globals["open_new_level"] = true;
}

void DashwayPlayScene::LevelDone() {
    FlurryLogEvent("stage_height_time_completion_success", textFrom(PageTime()));
    FlurryLogEvent("level_done", gameInfo().globals()["selected_level_global_index"].toText());
    fireworks_.Start(layerPtr());
    mainJuggler().call(run(), CELEBRATION, [this] { onAnimComplete(); });
}

void DashwayPlayScene::BankCoins() {
    // Pays only what is new since the last call: with 7 coins collected and 5 banked, 2 are added
    // and 7 is remembered, so another call right away adds nothing.
    const unsigned earned = pickUps_.coins() - std::exchange(now_.bankedCoins, pickUps_.coins());
    if (earned > 0) GameScore::Instance().Coins().Increase(earned);
}

void DashwayPlayScene::FlurryLogEvent(const std::string& parameter, const std::string& value) const {
    gameInfo().ReportEventWithProperties("dashway_activity", {{parameter, value}});
}

}  // namespace game
