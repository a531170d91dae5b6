#include "activities/helicopter/HelicopterBombAnimation.h"

#include "activities/common/Movements.h"
#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/falling/GameFireworks.h"
#include "activities/helicopter/Catching.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game::helicopter {

namespace {

constexpr int GIFTS_FOR_FIREWORKS = 3;
constexpr double CLIP_FPS = 12;

// Seconds.
constexpr double HELICOPTER_DELAY = 5, WIDE_HELICOPTER_DELAY = 6.5;
constexpr double OBJECTS_FALLING_TIME = 4.5;
constexpr double BASKET_FADE_DELAY = 1.5;
constexpr double FIREWORKS_DELAY = 0.5, FIREWORKS_TIME = 2.5;
constexpr double GAME_END_DELAY = 1;

}  // namespace

HelicopterBombAnimation::HelicopterBombAnimation(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND |
                                                  ANIMATION_LOWER_BACKGROUND_MUSIC | ANIMATION_HAS_AD_BANNER),
      sheet_(needs().Sheet(Required(xml, "spritesheet"))),
      scenery_(needs(), xml.child("scenery")),
      back_(needs(), xml),
      background_(xml.child("activity_background")),
      basketBack_(Required(xml, "basket_2_image")),
      basketFront_(Required(xml, "basket_1_image")),
      helicopterMovie_(Required(xml, "helicopter_movie"), "", DesignScale()),
      bombMovie_(Required(xml, "bomb_movie"), "", DesignScale()),
      boomMovie_(Required(xml, "boom_movie"), "", DesignScale()),
      gift_(Required(xml, "gifts"), xml.child("gifts").attribute("name_prefix")),
      giftKinds_(xml.child("gifts").whole("num_images")),
      helicopterSound_(needs().Sound(Required(xml, "helicopter_sound"))),
      boomSound_(needs().Sound(Required(xml, "boom_sound"))),
      fallingSound_(needs().Sound(Required(xml, "falling_object_sound"))),
      captureSound_(needs().Sound(Required(xml, "gift_capture_sound"))),
      fireworks_(GameFireworks(needs(), xml.child("firework_animation"))),
      passSeconds_(IsStageWide() ? WIDE_HELICOPTER_DELAY : HELICOPTER_DELAY) {
    if (giftKinds_ < 1) throw Error(name() + " has no gifts: num_images must be at least 1");
    if (!xml.child("activity_background"))
        backgroundFile_ = needs().Picture(RequiredText(Required(xml, "background"), "image"));
}

void HelicopterBombAnimation::Run() {
    // Not Require: the element names all these prefixes, and they may end in any letter.
    sheet_.textures(gift_.name, giftKinds_);
    for (const AtlasItemInfo* late : {&bombMovie_, &boomMovie_}) sheet_.textures(late->name);
    ReportStartEvent();
    now_.bombSlot = static_cast<int>(Utils::RandomIndex(NUM_OBJECTS_TO_DROP - 1));  // never the last
    now_.nextGift = static_cast<int>(Utils::RandomIndex(giftKinds_));

    layer().addChild(OverStage(MakeBackground()));
    scenery_.Show(juggler(), run(), layer());
    now_.basket = std::make_shared<Basket>(MakeImage(basketBack_), MakeImage(basketFront_));
    layer().addChild(now_.basket);
    ShowHelicopter();
    now_.air = std::make_shared<Container>();
    layer().addChild(now_.air);
    hint_.Show(juggler(), layer(), *now_.basket);
    now_.basket->touched.listen(run(), [this](TouchEvent& event) {
        if (event.on(event.listener, Touch::began)) hint_.Held();
    });
    back_.Show(run(), layer(), [this] { ReportExitEvent(), onAnimComplete(); });
}

void HelicopterBombAnimation::Stopped() {
    hint_.Remove();
    now_ = {};
    ReportCompletionEvent();
}

ImagePtr HelicopterBombAnimation::MakeBackground() const {
    return backgroundFile_ ? backgroundFile_->MakeImage() : sheet_.MakeImage(background_.name);
}

ImagePtr HelicopterBombAnimation::MakeImage(const AtlasItemInfo& item, const std::string& suffix) const {
    const ImagePtr image = sheet_.MakeImage(item.name + suffix);
    item.dim.InitDisplayObjectDims(*image);
    return image;
}

ClipPtr HelicopterBombAnimation::MakeClip(const AtlasItemInfo& item) const {
    const ClipPtr clip = sheet_.MakeClip(item.name, CLIP_FPS);
    item.dim.InitDisplayObjectDims(*clip);
    return clip;
}

void HelicopterBombAnimation::ShowHelicopter() {
    const ClipPtr clip = MakeClip(helicopterMovie_);
    layer().addChild(clip);
    now_.helicopter =
        std::make_unique<Helicopter>(juggler(), run(), clip, passSeconds_, [this] { DropGift(); });
    OnTap(falling_, clip, [this] {
        if (now_.helicopter->isWhollyOnStage()) DropGift();
    });
    juggler().loop(run(), helicopterSound_);
}

// What falls

void HelicopterBombAnimation::DropGift() {
    if (now_.dropped == NUM_OBJECTS_TO_DROP) return;
    const int slot = now_.dropped++;
    const DisplayPtr object = slot == now_.bombSlot ? MakeBomb() : NextGift();
    now_.helicopter->Release(*object);
    now_.air->addChild(object);
    now_.fallingSounds[slot] = fallingSound_.Play();
    juggler()
        .tween(falling_, *object, OBJECTS_FALLING_TIME)
        .y(StageHeight() + object->height())
        .each([this, object, slot] { FallingObjectAnimationUpdate(object, slot); })
        .then([this, object] { FallingObjectCompleted(*object); });
}

DisplayPtr HelicopterBombAnimation::NextGift() {
    const ImagePtr gift = MakeImage(gift_, std::to_string(now_.nextGift));
    gift->touchable = false;
    now_.nextGift = (now_.nextGift + 1) % giftKinds_;
    return gift;
}

DisplayPtr HelicopterBombAnimation::MakeBomb() {
    const ClipPtr bomb = MakeClip(bombMovie_);
    juggler().add(falling_, *bomb);
    OnTap(falling_, bomb, [this](const DisplayPtr& tapped) { BombClicked(*tapped); });
    return bomb;
}

void HelicopterBombAnimation::FallingObjectAnimationUpdate(const DisplayPtr& object, int slot) {
    const Rect basket = now_.basket->bounds();
    if (slot == now_.bombSlot) {
        if (CatchesBomb(basket, object->bounds(), StageHeight())) BombCaught(object);
    } else if (CatchesGift(basket, object->bounds(), StageHeight())) {
        GiftCaught(object, slot);
    }
}

void HelicopterBombAnimation::FallingObjectCompleted(DisplayObject& object) {
    object.dispose();
    ObjectFinished();
}

void HelicopterBombAnimation::GiftCaught(const DisplayPtr& gift, int slot) {
    juggler().removeTweens(*gift);
    now_.fallingSounds[slot] = {};
    captureSound_.Play();
    now_.basket->AddGiftToBasket(gift);
    ObjectFinished();
}

void HelicopterBombAnimation::BombCaught(const DisplayPtr& bomb) {
    now_.bombCaught = true;
    now_.dropped = NUM_OBJECTS_TO_DROP;
    falling_.end();
    now_.fallingSounds = {};
    now_.air->removeChildren();
    hint_.Remove();
    juggler().tween(run(), *now_.basket, BASKET_FADE_DELAY, easeInOut).alpha(0);
    ShowBoom(*bomb, [this] { CarsActivityCompleted(); });
}

void HelicopterBombAnimation::BombClicked(DisplayObject& bomb) {
    ShowBoom(bomb);
    ObjectFinished();
}

void HelicopterBombAnimation::ShowBoom(DisplayObject& bomb, std::function<void()> then) {
    const ClipPtr boom = MakeClip(boomMovie_);
    CentreOn(*boom, bomb.bounds().centre());
    now_.air->addChild(boom);
    PlayOnce(juggler(), run(), *boom, std::move(then));
    now_.boomSound = boomSound_.Play();
    juggler().removeTweens(bomb);
    bomb.dispose();
}

// The end

void HelicopterBombAnimation::ObjectFinished() {
    if (++now_.finished == NUM_OBJECTS_TO_DROP) CarsActivityCompleted();
}

void HelicopterBombAnimation::CarsActivityCompleted() {
    now_.basket->StopDragging();
    hint_.Remove();
    falling_.end();
    if (now_.bombCaught || now_.basket->gifts() < GIFTS_FOR_FIREWORKS || !fireworks_)
        return ActiveGameEndTimer();

    const ContainerPtr sky = NamedContainer("fireworks");
    sky->touchable = false;
    layer().addChild(sky);
    fireworks_.Start(sky, {}, FIREWORKS_DELAY);
    juggler().call(run(), FIREWORKS_TIME, [this] { fireworks_.StopSoftly(), ActiveGameEndTimer(); });
}

void HelicopterBombAnimation::ActiveGameEndTimer() {
    now_.helicopter->Halt();
    juggler().call(run(), GAME_END_DELAY, [this] { FinishGame(); });
}

void HelicopterBombAnimation::FinishGame() {
    fireworks_.Stop();
    onAnimComplete();
}

}  // namespace game::helicopter
