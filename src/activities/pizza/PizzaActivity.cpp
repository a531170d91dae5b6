#include "activities/pizza/PizzaActivity.h"

#include "activities/common/NeedDialog.h"
#include "activities/common/Placing.h"
#include "activities/common/RequiredObject.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/KeepInReach.h"
#include "activities/common/endings/FulfilTask.h"
#include "activities/pizza/Layouts.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::pizza {

namespace {

constexpr int PLATES_IN_ROW = 6, CHEESE_PLATE = 1;
constexpr double KNEADING_FPS = 6, TIMER_FPS = 1;
constexpr double SHORT_OF_THE_EDGE = 50;  // stage pixels, on the way to the oven
constexpr double FINGER_PRESSED = 0.9;

// Seconds.
constexpr double BOTTLE_SHRINK_SECONDS = 1, BEFORE_SLIDE = 1, SLIDE = 1;
constexpr double BEFORE_SERVING = 1, FINGER_PRESS = 0.5;
constexpr double APPLAUSE = 3, SILENT_END = 1;

}  // namespace

PizzaActivity::PizzaActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      sheet_(needs().Sheet(xml.attribute("path") + "/pizza_activity")),
      masks_(needs().Sheet(xml.attribute("path") + "/pizza_masks")),
      hit_(needs().Sound("activity_pizza/audio/whoosh-and-hit-01.mp3")),
      ketchup_(needs().Sound("activity_pizza/audio/katchup.mp3")),
      slide_(needs().Sound("activity_pizza/audio/sheds.mp3")),
      sizzle_(needs().Sound("activity_pizza/audio/bbq.mp3")),
      bell_(needs().Sound("activity_pizza/audio/desk-call-bell-03.mp3")),
      yummy_(needs().Sound("activity_pizza/audio/yummy.mp3")),
      bite_(needs().Sound("activity_pizza/audio/eat_pizza.mp3")),
      fire_(needs().Particles("activity_pizza/fire_particle")),
      back_(needs(), xml),
      background_(BackgroundLayout(xml), {.blocking = false}),
      doughs_(DoughLayout(), AboveBanner()),
      tools_(ToolsLayout(), AboveBanner()),
      plates_(PlatesLayout(xml), AboveBanner()),
      oven_(OvenLayout(xml), {.blocking = false}),
      garden_(GardenLayout(xml), AboveBanner()),
      bottleTracker_(
          nullptr, [](const DisplayPtr& bottle) { KeepInReach(*bottle); },
          [this](const DisplayPtr& bottle) { OnTamatoToolMove(*bottle); }) {
    NeedDialog(needs(), sheet_, background_);
}

void PizzaActivity::Run() {
    if (AdWrapperInterface* ads = gameInfo().adWrapper()) ads->Suspend();  // until a dough is chosen
    ReportStartEvent();
    Show(background_, layerPtr(), [this] { OpenDoughSelection(); });
}

void PizzaActivity::Stopped() {
    bottleTracker_.StopTracking();
    for (Dialog* layout : {&background_, &doughs_, &tools_, &plates_, &oven_, &garden_}) {
        layout->CloseDialog();
        layout->Init({});
    }
    now_ = {};
    ResumeAds();
    ReportCompletionEvent();
}

// On the kitchen table

void PizzaActivity::OpenDoughSelection() {
    now_.back = back_.Show(run(), background_.DialogPositioner(), "back", [this] { BackClick(); });
    doughs_.Init({}, {}, {},
                 OrGiveUp([this](const DisplayPtr& dough) { DoughTypeClicked(std::string(dough->name)); }));
    Show(doughs_, layerPtr(), [] {});
}

void PizzaActivity::DoughTypeClicked(const std::string& name) {
    ResumeAds();
    doughs_.CloseDialog();
    std::vector<TexturePtr> frames = sheet_.textures("dough_");
    frames.push_back(sheet_.texture(name));
    now_.dough = std::make_shared<Clip>(std::move(frames), KNEADING_FPS);
    now_.dough->setLoop(false);
    mainJuggler().add(run(), *now_.dough);
    hit_.Play();
    StartTomatoSaucePhase(static_cast<unsigned>(name.back() - '0'));
}

void PizzaActivity::StartTomatoSaucePhase(unsigned dough) {
    const AssetDimensions& plate = tools_.DialogPositioner().GetAssetPosition("plate_pizza")->dim;
    const Point corner{(StageWidth() - plate.width) / 2, (StageHeight() - plate.height) / 2};
    tools_.DialogPositioner().UpdateAssetsPosition(corner.x, corner.y);

    now_.pizza = std::make_shared<Pizza>();
    layer().addChild(now_.pizza);
    tools_.Init({}, {{"dough_animation", now_.dough}});
    Show(tools_, now_.pizza, [this, dough, corner, factor = plate.scale()] {
        Tool("pizza_peel")->setX(StageWidth());
        now_.pizza->LaySpots(sheet_, dough, corner, factor);
        const DisplayPtr bottle = Tool("tomato_sauce_tool");
        now_.pizza->addChild(bottle);
        bottleTracker_.StartTracking(bottle);
    });
}

void PizzaActivity::OnTamatoToolMove(DisplayObject& bottle) {
    if (!now_.pizza->Spread(bottle)) return;
    if (!std::exchange(now_.isSquirting, true)) ketchup_.Play(run(), [this] { now_.isSquirting = false; });
    if (!now_.pizza->isCovered()) return;
    tools_.DialogPositioner().GetAssetPosition(bottle.name)->FinishAnimation();
    mainJuggler().tween(run(), bottle, BOTTLE_SHRINK_SECONDS).scale(0);
    StartTopsPhase();
}

void PizzaActivity::StartTopsPhase() {
    plates_.Init({{"fwd", OrGiveUp([this] { TopsPhaseDone(); })}});
    Show(plates_, layerPtr(), [this] { FillPlates(); });
}

void PizzaActivity::FillPlates() {
    RequiredObject(plates_.DialogPositioner(), "fwd");
    now_.air = std::make_shared<Container>();
    layer().addChild(now_.air);
    for (int number = 1; number <= PLATES_IN_ROW; ++number) {
        const std::string name = "plate_" + std::to_string(number);
        const auto take = [this, number](const DisplayPtr& topping) {
            const bool isTaken = now_.pizza->Take(topping, number == CHEESE_PLATE);
            if (isTaken) gameInfo().soundMngr().PlayClickSound();
            return isTaken;
        };
        now_.plates.emplace_back(mainJuggler(), RequiredObject(plates_.DialogPositioner(), name),
                                 sheet_.textures(name + "_"), now_.air, take);
    }
}

void PizzaActivity::TopsPhaseDone() {
    now_.plates.clear();
    now_.air->dispose();
    plates_.CloseDialog();
    layer().addChildAt(Tool("plate_pizza"), layer().indexOf(*now_.pizza));  // it stays behind
    FetchPizza(StageWidth() - SHORT_OF_THE_EDGE, [this] { OpenOvenView(); });
}

// In the oven

void PizzaActivity::OpenOvenView() {
    if (isAdBannerAllowed()) gameInfo().HideAdBanner();
    now_.timer = sheet_.MakeClip("timer_", TIMER_FPS);
    now_.timer->setLoop(false);
    oven_.Init({}, {{"timer_animation", now_.timer}});
    Show(oven_, layerPtr(), [this] {
        background_.CloseDialog();
        now_.back->dispose();
        Tool("plate_pizza")->removeFromParent();
        if (const DisplayPtr floor = oven_.DialogPositioner().GetObjectAtPosition("background"))
            layer().addChildAt(floor, 0);  // beneath the pizza
        AnimateFireParticle();
        sizzle_.PlayLoop(baking_);
        MoveObject(*now_.pizza, 0, [this] { StartTimer(); });
    });
}

void PizzaActivity::AnimateFireParticle() {
    fire_.Animate(mainJuggler(), RequiredObject(oven_.DialogPositioner(), "coal_3"));
    fire_.ParticleSystem()->setScale(DesignScale());
}

void PizzaActivity::StartTimer() {
    WithdrawPeel([] {});
    now_.timer->passed.listen(baking_, OrGiveUp([this] { PizzaIsReady(); }));
    mainJuggler().add(baking_, *now_.timer);
}

void PizzaActivity::PizzaIsReady() {
    baking_.end();
    bell_.Play();
    FetchPizza(StageWidth(), [this] { StartEatingPhase(); });
}

// In the garden

void PizzaActivity::StartEatingPhase() {
    if (isAdBannerAllowed()) gameInfo().ShowAdBanner();
    Show(garden_, layerPtr(), [this] {
        oven_.CloseDialog();
        fire_.Unload(false);
        layer().addChild(Tool("plate_pizza"));
        layer().addChild(now_.pizza);
        mainJuggler().call(run(), BEFORE_SERVING, [this] { Serve(); });
    });
}

void PizzaActivity::Serve() {
    MoveObject(*now_.pizza, 0, [this] { WithdrawPeel([this] { EnablePizzaClick(); }); });
}

void PizzaActivity::EnablePizzaClick() {
    const Rect dough = now_.dough->bounds();
    now_.finger = sheet_.MakeImage("finger");
    now_.finger->setPlace(dough.centre().x, dough.centre().y);
    now_.pizza->addChild(now_.finger);
    mainJuggler().tween(eating_, *now_.finger, FINGER_PRESS).scale(FINGER_PRESSED).repeat(0).reverse();
    yummy_.Play();
    now_.pizza->MakeMasks(masks_.atlas(), dough);
    now_.dough->touchable = true;
    OnTap(eating_, now_.pizza, [this] { OnPizzaClick(); });
}

void PizzaActivity::OnPizzaClick() {
    now_.pizza->Bite();
    now_.finger->removeFromParent();
    bite_.Play();
    if (!now_.pizza->isEaten()) return;
    eating_.end();
    FulfilTask();
    if (GameBase::CurrentGame().GiveGift(false, false)) return;
    const double seconds = gameInfo().soundMngr().PlayFeedbackSound() ? APPLAUSE : SILENT_END;
    mainJuggler().call(run(), seconds, [] { GameBase::CurrentGame().LoadPreviousScene(); });
}

// What all phases use

/// The oven has no back button: a layout that can't be shown must end the run.
void PizzaActivity::Show(Dialog& layout, const ContainerPtr& parent, std::function<void()> onShown) {
    layout.SetAtlas(sheet_.atlas());
    layout.ShowDialog({.onLoadComplete = OrGiveUp(std::move(onShown)),
                       .parentSprite = parent,
                       .playAnimation = true,
                       .onFailure = [this] { GiveUp(); }});
}

void PizzaActivity::MoveObject(DisplayObject& object, double targetX, std::function<void()> onComplete) {
    mainJuggler()
        .tween(run(), object, SLIDE)
        .delay(BEFORE_SLIDE)
        .x(targetX)
        .started([this] { slide_.Play(); })
        .then(OrGiveUp(std::move(onComplete)));
}

void PizzaActivity::FetchPizza(double targetX, std::function<void()> onComplete) {
    const double underPizza = tools_.DialogPositioner().GetAssetPosition("pizza_peel")->dim.x;
    MoveObject(*Tool("pizza_peel"), underPizza,
               [this, targetX, onComplete] { MoveObject(*now_.pizza, targetX, onComplete); });
}

void PizzaActivity::WithdrawPeel(std::function<void()> onComplete) {
    MoveObject(*Tool("pizza_peel"), StageWidth(), std::move(onComplete));
}

DisplayPtr PizzaActivity::Tool(const std::string& name) const {
    return RequiredObject(tools_.DialogPositioner(), name);
}

Dialog::Settings PizzaActivity::AboveBanner() const {
    return {.blocking = false,
            .scaleY = gameInfo().scaleY() * (StageHeight() - bannerHeight()) / StageHeight()};
}

void PizzaActivity::ResumeAds() const {
    if (AdWrapperInterface* ads = gameInfo().adWrapper()) ads->Resume();
}

void PizzaActivity::BackClick() {
    gameInfo().soundMngr().PlayClickSound();
    ResumeAds();
    ReportExitEvent();
    onAnimComplete();
}

}  // namespace game::pizza
