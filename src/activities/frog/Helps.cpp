#include "activities/frog/Helps.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::frog {

namespace {

constexpr double BUTTON_RISE = 3, TAG_DOWN = 0.788;  // in heights of the button
constexpr double TAG_SHIFT = 10;                     // design units

constexpr double HOLD_SECONDS = 9;
constexpr double SLIDE_SECONDS = 0.75, SHIVER_SECONDS = 0.1, COLLISION_DELAY = 0.5, GRIP_DELAY = 1;
constexpr double HAND_OVERLAP = 10, SHIVER = 6;     // design units
constexpr double DUST_HIGH = 0.1, DUST_LOW = 0.25;  // of a hand's height
constexpr double CLIP_FPS = 14;

constexpr double TORNADO_SECONDS = 5;

double Radius() { return WHEEL_SIZE / 2 * DesignScale(); }

}  // namespace

Helps::Helps(Supplies& supplies, Clock& play, AnimationJuggler& show, Container& layer, Wheel& wheel,
             CoinsCounter& coinsCounter, double ground)
    : supplies_(supplies),
      play_(play),
      show_(show),
      layer_(layer),
      wheel_(wheel),
      coinsCounter_(coinsCounter),
      ground_(ground) {}

// The button

void Helps::AddHelpButtons() {
    static constexpr Help HELPS[] = {{"time", 10, &Helps::StartHands}, {"tornado", 15, &Helps::StartTornado}};
    help_ = &OneOf(HELPS);
    RefreshHelpButton();
}

void Helps::RefreshHelpButton() {
    removeHelpButton();
    if (!CanHelp()) return;
    helpButton_ = Scaled(supplies_.sheet.MakeImage(Look()));
    const double width = helpButton_->width(), height = helpButton_->height();
    helpButton_->setPlace(StageWidth() - width, StageHeight() - BUTTON_RISE * height);
    layer_.addChild(helpButton_);
    OnTap(offered_, helpButton_, [this] { HelpOnClickButton(); });
    // Coins come from insects, videos and the shop, and some of them land late.
    helpButton_->frame.listen(offered_, [this] { RefreshLook(); });

    costHelpImage_ = Scaled(supplies_.sheet.MakeImage("w_" + std::to_string(help_->price)));
    costHelpImage_->touchable = false;
    costHelpImage_->setPlace(helpButton_->x() + width / 2 + TAG_SHIFT * DesignScale(),
                             helpButton_->y() + TAG_DOWN * height);
    layer_.addChild(costHelpImage_);
}

std::string Helps::Look() const {
    return help_->name + std::string(coinsCounter_.Value() >= help_->price ? "_on" : "_off");
}

void Helps::RefreshLook() {
    const std::string look = Look();
    if (helpButton_->name == look) return;
    helpButton_->name = look;
    helpButton_->setTexture(supplies_.sheet.texture(look));
}

bool Helps::CanHelp() const {
    if (!help_ || wheel_.insectsLeft() == 0) return false;
    return help_->start != &Helps::StartTornado || wheel_.hasHazards();
}

void Helps::FollowWheel() {
    if (!CanHelp()) removeHelpButton();
}

void Helps::removeHelpButton() {
    offered_.end();
    for (ImagePtr* image : {&helpButton_, &costHelpImage_}) Utils::Destroy(std::exchange(*image, nullptr));
}

void Helps::HelpOnClickButton() {
    if (!coinsCounter_.Spend(help_->price)) return;
    removeHelpButton();
    IgnoreSecondHalf();  // where the button was, a tap sends the tongue out
    (this->*help_->start)();
}

// The hands

void Helps::StartHands() {
    RemoveHands();
    leftHandImage_ = Scaled(supplies_.sheet.MakeImage("left_hand"));
    leftHandImage_->setPivot(leftHandImage_->ownBounds().width, 0);
    rightHandImage_ = Scaled(supplies_.sheet.MakeImage("right_hand"));
    rightHandImage_->setX(StageWidth());
    for (const ImagePtr& hand : {leftHandImage_, rightHandImage_}) {
        hand->touchable = false;
        hand->setY(wheel_.centre().y);
        layer_.addChild(hand);
    }

    handsDate_ = play_.time();
    show_.call(hands_, COLLISION_DELAY,
               [this] { supplies_.longSounds.collision = supplies_.collision.Play(); });
    play_.call(holding_, GRIP_DELAY, [this] {
        MakeDust();
        wheel_.PlayRoletaClockDirection(wheel_.clockwise(), true);
    });
    HandViberation(SLIDE_SECONDS, SHIVER);
}

void Helps::HandViberation(double seconds, double press) {
    if (play_.time() - handsDate_ >= HOLD_SECONDS) return LetGo();
    const double reach = Radius() - (HAND_OVERLAP + press) * DesignScale();
    play_.tween(holding_, *leftHandImage_, seconds).x(wheel_.centre().x - reach);
    play_.tween(holding_, *rightHandImage_, seconds).x(wheel_.centre().x + reach).then([this, press] {
        HandViberation(SHIVER_SECONDS, SHIVER - press);
    });
}

void Helps::MakeDust() {
    for (const int side : {-1, 1}) {
        const bool rimRises = (side < 0) == wheel_.clockwise();
        const ClipPtr dust = dust_.emplace_back(Scaled(supplies_.sheet.MakeClip("dust_", CLIP_FPS)));
        dust->touchable = false;
        CentreOn(*dust, {wheel_.centre().x + side * Radius(),
                         wheel_.centre().y + (rimRises ? DUST_LOW : DUST_HIGH) * leftHandImage_->height()});
        layer_.addChild(dust);
        play_.add(holding_, *dust);
    }
}

void Helps::RemoveDust() {
    for (const ClipPtr& dust : std::exchange(dust_, {})) dust->dispose();
}

void Helps::LetGo() {
    holding_.end();
    RemoveDust();
    supplies_.longSounds.collision = {};
    const double width = leftHandImage_->width();
    play_.tween(hands_, *leftHandImage_, SLIDE_SECONDS).x(-width);
    play_.tween(hands_, *rightHandImage_, SLIDE_SECONDS).x(StageWidth() + width).then([this] {
        RemoveHands();
        wheel_.PlayRoletaClockDirection(wheel_.clockwise());
    });
}

void Helps::RemoveHands() {
    hands_.end();
    RemoveDust();
    for (ImagePtr* hand : {&leftHandImage_, &rightHandImage_}) Utils::Destroy(std::exchange(*hand, nullptr));
}

// The tornado

void Helps::StartTornado() {
    const ClipPtr tornado = Scaled(supplies_.sheet.MakeClip("tor_", CLIP_FPS));
    tornado->touchable = false;
    tornado->setPlace(-tornado->width(), ground_ - tornado->height());
    layer_.addChild(tornado);
    play_.add(life_, *tornado);
    show_.play(life_, supplies_.tornado);
    play_.tween(life_, *tornado, TORNADO_SECONDS)
        .x(StageWidth())
        .each([this, tornado] { wheel_.BlowHazardsIn(tornado->bounds()); })
        .then([tornado] { tornado->dispose(); });
}

}  // namespace game::frog
