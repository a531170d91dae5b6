#include "activities/fruit/FruitsNinja.h"

#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game::fruit {

namespace {

struct Kind {
    const char* picture;
    double width, height;  // design units
    const char* slicing;
};
constexpr Kind KINDS[] = {
    {"s_banana", 96, 168, "banana_2_"},    {"s_carrot", 72, 204, "carrot_"}, {"s_corn", 96, 198, "corn_"},
    {"s_cucumber", 132, 198, "Cucumber_"}, {"s_grape", 132, 192, "Grape_"},  {"s_onion", 108, 192, "onion_"},
    {"s_orange", 162, 186, "orange_"},     {"s_zahra", 150, 180, "zahra_"},
};

constexpr double SLICING_SIZE = 300, HAND_SIZE = 300;  // design units, square
constexpr double SLICING_FPS = 10, HAND_FPS = 8;
constexpr double HAND_SECONDS = 6, FIRST_AFTER_HAND = 1;
constexpr double ROOM_ACROSS = 1.5;  // widths of a fruit, at least, from its left edge on

}  // namespace

FruitsNinja::FruitsNinja(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml)),
      backgrounds_(needs().Sheet(xml, "bg_path")),
      scenery_(needs(), xml.child("scenery")),
      back_(needs(), xml),
      slashSounds_(needs().Sounds(Required(xml, "slash_sounds_group"))) {}

void FruitsNinja::Run() {
    for (const Kind& kind : KINDS) sheet_.Require({kind.picture, kind.slicing});
    layer().addChild(OverStage(backgrounds_.MakeImage(IsStageWide() ? "back_landscape" : "back_portrait")));
    scenery_.Show(juggler(), run(), layer());

    FallingRules falls = {
        .count = MAX_FRUITS_NUM, .sameTimeChance = 0.2, .gapBase = 4, .fallBase = 6, .sprints = false};
    if (handTweenCounter_ > 0) {
        --handTweenCounter_;
        falls.firstRelease = FIRST_AFTER_HAND;
        ShowHand();
    }
    schedule_.Start(juggler(), run(), falls, [this](double seconds, int slot) {
        ShowFruit(fruits_.at(static_cast<std::size_t>(slot)), seconds);
    });

    Loop::current().stage().touched.listen(run(), [this](TouchEvent& event) { StageTouched(event); });
    back_.Show(run(), layer(), [this] { ReportExitEvent(), onAnimComplete(); });
    ReportStartEvent();
}

void FruitsNinja::Stopped() {
    fruits_ = {};
    ReportCompletionEvent();
}

void FruitsNinja::ShowHand() {
    const ClipPtr hand = Sized(sheet_.MakeClip("hand_", HAND_FPS), HAND_SIZE, HAND_SIZE);
    hand->touchable = false;
    hand->setPlace((StageWidth() - hand->width()) / 2, hand->height() / 5);
    layer().addChild(hand);
    juggler().add(run(), *hand);
    juggler().tween(run(), *hand, HAND_SECONDS).y(StageHeight() + hand->height()).then([hand] {
        hand->dispose();
    });
}

void FruitsNinja::ShowFruit(Fruit& fruit, double seconds) {
    fruit.kind = Utils::RandomIndex(std::size(KINDS));
    const Kind& kind = KINDS[fruit.kind];
    fruit.picture = Sized(sheet_.MakeImage(kind.picture), kind.width, kind.height);

    Image& picture = *fruit.picture;
    picture.name = "fruit";
    picture.touchable = false;  // the stage hears the swipes, and the back button stays in reach
    picture.setPlace(Between(0, StageWidth() - ROOM_ACROSS * picture.width()), -picture.height());
    layer().addChild(fruit.picture);
    juggler()
        .tween(run(), picture, seconds)
        .y(StageHeight() + picture.height())
        .then([this, fallen = &fruit] { FallingTweenCompleted(*fallen); });
}

void FruitsNinja::FallingTweenCompleted(Fruit& fruit) {
    std::exchange(fruit.picture, nullptr)->dispose();
    FruitIsDone();
}

void FruitsNinja::StageTouched(const TouchEvent& event) {
    for (const Touch& touch : event.touches) {
        if (touch.phase == Touch::moved) Swipe(touch);
    }
    for (const Touch& touch : event.touches) {
        if (touch.phase != Touch::ended) continue;
        for (Fruit& fruit : fruits_) fruit.cut.Forget(touch.id);
    }
}

void FruitsNinja::Swipe(const Touch& touch) {
    if (jugglerPaused()) return;  // that finger answers a question
    for (Fruit& fruit : fruits_) {
        if (fruit.picture && fruit.cut.Step(touch, fruit.picture->bounds())) PlayFruitMovie(fruit);
    }
}

void FruitsNinja::PlayFruitMovie(Fruit& fruit) {
    slashSounds_.PlayRandomSound();
    const ImagePtr whole = std::exchange(fruit.picture, nullptr);
    juggler().removeTweens(*whole);

    const ClipPtr halves =
        Sized(sheet_.MakeClip(KINDS[fruit.kind].slicing, SLICING_FPS), SLICING_SIZE, SLICING_SIZE);
    CentreOn(*halves, whole->bounds().centre());
    layer().addChildAt(halves, layer().indexOf(*whole));
    whole->dispose();
    PlayOnce(juggler(), run(), *halves, [this] { FruitIsDone(); });
}

void FruitsNinja::FruitIsDone() {
    if (schedule_.Done()) onAnimComplete();
}

}  // namespace game::fruit
