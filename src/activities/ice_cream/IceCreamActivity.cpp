/*
 * Plays one order from the customer's arrival to the last bite. The steps chain through callbacks:
 * the walk, the bubble, the order shown in it, the building by taps on the counter, and the eating
 * by taps on the ice cream. now_ holds what belongs to the visit and is reset in Stopped, while
 * the number of the next order is kept in the app's settings. Right and wrong taps both work from
 * the ice cream's expected element, and a finger helps a child who is stuck.
 */
#include "activities/ice_cream/IceCreamActivity.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/endings/OfferGift.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::ice_cream {

namespace {

constexpr const char* NEXT_ORDER_KEY = "icecream_level";
constexpr const char* CUSTOMERS[] = {"boy_", "girl_"};
constexpr double CUSTOMER_FPS = 20;
// A customer 300 high stands with his middle 150 above the table's top edge, so the cone's middle
// comes 270 lower, 120 below that edge.
constexpr double CONE_BELOW_CUSTOMER = 0.9;  // middle to middle, in the customer's heights
constexpr unsigned WRONG_TAPS_FOR_HINT = 5;
constexpr double FINGER_SCALE = 0.7, FINGER_PRESSED = 0.9;

// Seconds.
constexpr double WALK = 4, BEFORE_BUBBLE = 0.5, FADE_IN = 1, FINGER_PRESS = 0.5;
constexpr double BEFORE_FIRST_HIGHLIGHT = 1, BEFORE_NEXT_HIGHLIGHT = 0.5;
constexpr double BEFORE_SERVING = 1.5, BEFORE_EATING_HINT = 1, APPLAUSE = 3;

}  // namespace

IceCreamActivity::IceCreamActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      sheet_(needs().Sheet(xml.attribute("folder") + "/icecream_activity")),
      customers_(needs().Sheet(xml.attribute("folder") + "/animations")),
      waterDrop_(needs().Sound("activity_ice_cream/water-droplet-01.mp3")),
      vanMusic_(needs().Sound("activity_ice_cream/ice-cream-van-music.mp3", 0.1)),
      orderReady_(needs().Sound("activity_ice_cream/order_ready.mp3")),
      slurps_{needs().Sound("activity_ice_cream/icecream_slurp_1.mp3"),
              needs().Sound("activity_ice_cream/icecream_slurp_2.mp3")},
      scenery_(needs(), xml.child("scenery")),
      back_(needs(), xml),
      counter_(xml) {
    newBackgroundVolume = 0;
}

void IceCreamActivity::Run() {
    ReportStartEvent();
    const auto stored = gameInfo().setting().appSettingObject().get(NEXT_ORDER_KEY).toWhole();
    // A stored number outside 0 to ORDERS - 1 begins again with the first order, so OrderAt gets a
    // valid index.
    now_.order = stored >= 0 && stored < ORDERS ? static_cast<unsigned>(stored) : 0;

    layer().addChild(Smoothed(OverStage(sheet_.MakeImage("sky_bg"))));
    scenery_.Show(mainJuggler(), run(), layer());
    counter_.Show(
        layerPtr(), sheet_.atlas(), [this](const std::string& item) { TableItemClicked(item); },
        OrGiveUp([this] {
            // The back button takes its place from the counter's controls, and the bubble is an
            // object of the counter, so both wait until it has loaded.
            back_.Show(run(), counter_.controls(), Counter::BACK, [this] { BackClick(); });
            counter_.think()->setAlpha(0);
            LetCustomerIn();
        }),
        [this] { GiveUp(); });
    if (gameInfo().setting().isMusicOn()) vanMusic_.PlayLoop(run());
}

void IceCreamActivity::Stopped() {
    counter_.Close();
    now_ = {};
    ReportCompletionEvent();
}

// The customer and the order

void IceCreamActivity::LetCustomerIn() {
    const std::string who = OneOf(CUSTOMERS);
    const ClipPtr walker = MakeCustomer(who);
    // The pivot is in the middle, so this starts the walker wholly beyond the left edge, with his
    // lower edge on the table's top. The walk ends when his right edge touches the bubble's left.
    walker->setPlace(-walker->width(), counter_.table()->y() - walker->height() / 2);
    mainJuggler()
        .tween(run(), *walker, WALK)
        .x(counter_.think()->bounds().x - walker->width() / 2)
        .then(OrGiveUp([this, walker, who] {
            // The walking clip gives way to an eating one of the same child in the same place. It
            // stands still until the first bite plays it.
            now_.customer = MakeCustomer("eating_animation_" + who);
            now_.customer->setLoop(false);
            now_.customer->stop();
            now_.customer->setPlace(walker->x(), walker->y());
            walker->dispose();
            mainJuggler()
                .tween(run(), *counter_.think(), FADE_IN)
                .delay(BEFORE_BUBBLE)
                .alpha(1)
                .then(OrGiveUp([this] { ShowOrder(); }));
        }));
}

/// Behind the table.
ClipPtr IceCreamActivity::MakeCustomer(const std::string& prefix) {
    const ClipPtr clip = Scaled(customers_.MakeClip(prefix, CUSTOMER_FPS));
    Utils::AlignPivots(*clip);
    clip->touchable = false;  // it passes the back button
    // Inserting at the table's own index puts the clip just below it, yet above the sky and the
    // scenery added earlier.
    layer().addChildAt(clip, layer().indexOf(*counter_.table()));
    mainJuggler().add(run(), *clip);
    return clip;
}

void IceCreamActivity::ShowOrder() {
    now_.bubble =
        std::make_shared<OrderBubble>(mainJuggler(), sheet_, OrderAt(now_.order), counter_.orderScale());
    const Rect think = counter_.think()->bounds();
    now_.bubble->setPlace(think.x, think.y);
    layer().addChild(now_.bubble);
    now_.bubble->AnimateOrderElements(waterDrop_, OrGiveUp([this] { StartBuilding(); }));
}

// Building

void IceCreamActivity::StartBuilding() {
    const Clip& customer = *now_.customer;
    const Point cone{customer.x(), customer.y() + CONE_BELOW_CUSTOMER * customer.height()};
    // Has to exist before Listen below, because TableItemClicked reads its expected element
    // without a check.
    now_.iceCream = std::make_shared<IceCream>(mainJuggler(), sheet_, OrderAt(now_.order), cone);
    now_.iceCream->touchable = false;  // on a wide stage it may stand before an item
    layer().addChild(now_.iceCream);
    counter_.Listen();
    mainJuggler().call(run(), BEFORE_FIRST_HIGHLIGHT,
                       [this] { now_.bubble->Highlight(now_.iceCream->built()); });
}

void IceCreamActivity::TableItemClicked(const std::string& item) {
    IgnoreSecondHalf();  // the order's next element is another one
    if (item == ItemOf(now_.iceCream->expected().name))
        AddElement();
    else
        CountWrongTap();
}

void IceCreamActivity::AddElement() {
    gameInfo().soundMngr().PlayCorrectSound();
    // Only wrong taps since the last right one count towards a hint.
    now_.wrongTaps = 0;
    RemoveFinger();
    // built() is still the index of the element being added. Add raises it at once, so this line
    // can't move below.
    now_.bubble->MakeClear(now_.iceCream->built());
    now_.iceCream->Add([this] {
        mainJuggler().call(run(), BEFORE_NEXT_HIGHLIGHT,
                           [this] { now_.bubble->Highlight(now_.iceCream->built()); });
    });
    // True as soon as the last element is added, while it is still falling; the 1.5 seconds before
    // serving leave room for its fall of 0.3.
    if (!now_.iceCream->isComplete()) return;

    Report("level_complete", now_.order);
    // With the order complete there is no expected element, so no further tap may reach
    // TableItemClicked.
    counter_.StopListening();
    Store& store = gameInfo().setting().appSettingObject();
    // Saved when the order is built, not when it is eaten, so leaving during the meal still brings
    // the next one. After the last order comes number 0 again.
    store.set(NEXT_ORDER_KEY, (now_.order + 1) % ORDERS);
    store.flush();
    mainJuggler().call(run(), BEFORE_SERVING, OrGiveUp([this] { StartEating(); }));
}

void IceCreamActivity::CountWrongTap() {
    gameInfo().soundMngr().PlayIncorrectSound();
    // The finger comes at the 5th, 10th and 15th wrong tap in a row, and so on.
    if (++now_.wrongTaps % WRONG_TAPS_FOR_HINT != 0) return;
    Report("failing_attempts_warning", now_.wrongTaps);
    if (const DisplayPtr item = counter_.Item(ItemOf(now_.iceCream->expected().name)))
        AnimateFingerClick(*item, 0);
}

// Eating

void IceCreamActivity::StartEating() {
    orderReady_.Play();
    AnimateFingerClick(*now_.iceCream, BEFORE_EATING_HINT);
    now_.bubble->StopPulsing();
    now_.iceCream->Glow();
    // It let touches through to the items while it was being built; now it has to take them
    // itself.
    now_.iceCream->touchable = true;
    OnTap(eating_, now_.iceCream, [this] { OnIcecreamClick(); });
}

void IceCreamActivity::OnIcecreamClick() {
    RemoveFinger();
    OneOf(slurps_).Play();
    now_.customer->stop();
    now_.customer->play();
    now_.iceCream->Bite();
    if (!now_.iceCream->isEaten()) return;
    // Nothing is left to bite, and another Bite would ask for a piece below the first. Ending the
    // scope stops the taps during the applause.
    eating_.end();
    gameInfo().soundMngr().PlayFeedbackSound();
    mainJuggler().call(run(), APPLAUSE, [this] { LevelDone(); });
}

// Leaving

void IceCreamActivity::LevelDone() {
    // Finishes here only if no gift is offered.
    if (!OfferGift(false)) onAnimComplete();
}

void IceCreamActivity::BackClick() {
    gameInfo().soundMngr().PlayClickSound();
    ReportExitEvent();
    onAnimComplete();
}

// The finger

void IceCreamActivity::AnimateFingerClick(const DisplayObject& target, double delay) {
    if (now_.finger) return;  // every step takes it away, so it points there already
    const ImagePtr finger = now_.finger = Scaled(sheet_.MakeImage("finger"), FINGER_SCALE);
    // The target may sit inside a dialog or another container, so its middle is worked out in the
    // layer's coordinates, where the finger is added.
    const Point centre = target.boundsIn(layer()).centre();
    finger->setPlace(centre.x, centre.y);
    finger->setAlpha(0);
    finger->touchable = false;
    layer().addChild(finger);
    // With a delay of 1 the finger fades in from second 1 to 2, and then presses for half a second
    // each way, from scale 0.7 to 0.63 before design scaling. repeat(0) goes on until RemoveFinger
    // ends pointing_.
    mainJuggler().tween(pointing_, *finger, FADE_IN).delay(delay).alpha(1);
    mainJuggler()
        .tween(pointing_, *finger, FINGER_PRESS)
        .delay(delay + FADE_IN)
        .scale(FINGER_PRESSED * finger->scale())
        .repeat(0)
        .reverse();
}

void IceCreamActivity::RemoveFinger() {
    pointing_.end();
    // Emptying now_.finger lets AnimateFingerClick show a new one. Without a finger this does
    // nothing, so callers needn't check.
    if (const ImagePtr finger = std::exchange(now_.finger, nullptr)) finger->dispose();
}

void IceCreamActivity::Report(const char* parameter, unsigned value) const {
    Parameters parameters;
    parameters[parameter] = std::to_string(value);
    gameInfo().flurry().LogEvent("icecream_activity", parameters);
}

}  // namespace game::ice_cream
