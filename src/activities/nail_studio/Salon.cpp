#include "activities/nail_studio/Salon.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/TopBar.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::nail_studio {

namespace {

constexpr unsigned HAND_COLOURS = 5;
constexpr double RISE_SECONDS = 1;
constexpr double BAR_STRETCH = 1.5;
constexpr double BUTTON = 100;
constexpr double BAR_BUTTON = 0.85;                   // of the bar's height
constexpr double CAMERA_AT = 0.35, COLUMN_AT = 0.85;  // of the height that they leave free
constexpr double RINGS_DELAY = 0.5, POINTER_DELAY = 1.5;
constexpr double SIDE_POINTER_SCALE = 0.6;

}  // namespace

Salon::Salon(const Kit& kit, Clock& clock, const Fingers& fingers, Handlers handlers)
    : kit_(kit),
      clock_(clock),
      handlers_(std::move(handlers)),
      hand_(std::make_shared<HandSprite>(kit.assets, kit.hand.texture("hand_1"), fingers)),
      bar_(kit.assets.MakeImage("objects_bg")),
      pointer_(GameUtils::instance()->HandPointer(), 1, NONE, {}, screen_),
      sidePointer_(GameUtils::instance()->HandPointer("hand_pointer_side"), SIDE_POINTER_SCALE, NONE, {},
                   screen_) {
    screen_->name = "salon";
    Resize(*bar_, StageWidth(), BAR_STRETCH * bar_->height() * StageWidth() / bar_->width());
    bar_->setY(StageHeight() - bar_->height());
    screen_->addChild(hand_);
    screen_->addChild(bar_);

    hand_->UpdateNails();
    const Rect picture = hand_->Hand().boundsIn(*screen_);
    hand_->setPlace(StageWidth() / 2 - picture.centre().x, bar_->y());
    clock.tween(life_, *hand_, RISE_SECONDS).y(bar_->y() - picture.bottom()).then(kit_.orGiveUp([this] {
        AddControls();
    }));
}

Salon::~Salon() { screen_->dispose(); }

Rect Salon::photoSquare() const {
    const double side = hand_->Hand().height();
    return {hand_->x() + hand_->width() / 2 - side / 2, hand_->y(), side, side};
}

// Buttons

void Salon::AddControls() {
    screen_->addChild(buttons_);
    const double margin = TopBar::MARGIN * DesignScale(), size = BUTTON * DesignScale();
    const TopBar top = TopBar::Show(life_, *buttons_, kit_.assets.texture("home_btn"), handlers_.onBack);
    counter_ = top.counter;
    gallery_ = AddButton("gallery_btn", top.back->height(), [this] { StopHints(), handlers_.onGallery(); });
    gallery_->setPlace(top.back->bounds().right() + margin, top.back->y());

    camera_ = AddButton("camera_btn", size, handlers_.onCamera);
    camera_->setPlace(StageWidth() - margin - camera_->width(), CAMERA_AT * (StageHeight() - size));

    const double column = COLUMN_AT * (bar_->y() - 2 * size - margin);
    for (unsigned colour = 1; colour <= HAND_COLOURS; ++colour)
        runGuarded([&] {  // one without its pictures is left out
            kit_.hand.Require({"hand_" + std::to_string(colour), "finger_" + std::to_string(colour)});
            handColours_.push_back(colour);
        });
    handColour_ = AddButton("hand_color_btn", size, [this] { NextHandColour(); });
    handColour_->setPlace(margin, column);
    background_ = AddButton("bgs_btn", size, handlers_.onBackground);
    background_->setPlace(margin, column + size + margin);

    hand_->NailClickHandler = [this](unsigned nail) {
        if (!screen_->stage() || phase_ == Phase::photo) return;
        StopHints();
        handlers_.onEdit(nail);
    };
    const auto editFirst = [this] { hand_->NailClickHandler(1); };
    nailButton_ = AddButton("nail_type", BAR_BUTTON * bar_->height(), editFirst);
    brushButton_ = AddButton("coloring_btn", BAR_BUTTON * bar_->height(), editFirst);
    CentreOn(*nailButton_, bar_->bounds().centre());
    CentreOn(*brushButton_, bar_->bounds().centre());

    UpdateGalleryButton();
    Enter(Phase::filing);
    StartHints();
}

ImagePtr Salon::AddButton(const char* picture, double height, std::function<void()> onTap) {
    const ImagePtr button = kit_.assets.MakeImage(picture);
    button->setScale(height / button->height());
    buttons_->addChild(button);
    OnTap(life_, button, [this, onTap = std::move(onTap)] {
        if (!screen_->stage() || phase_ == Phase::photo) return;  // another finger was quicker
        Click();
        IgnoreSecondHalf();  // it would pass over a colour or a background
        onTap();
    });
    return button;
}

void Salon::NextHandColour() {
    if (handColours_.empty()) return;
    const auto next = std::ranges::upper_bound(handColours_, handColorIndex_);
    handColorIndex_ = next == handColours_.end() ? handColours_.front() : *next;
    hand_->UpdateHand(kit_.hand.texture("hand_" + std::to_string(handColorIndex_)));
}

void Salon::UpdateGalleryButton() { gallery_->setVisible(handlers_.hasPhotos()); }

// Phases

void Salon::Enter(Phase phase) {
    phase_ = phase;
    StopHints();
    hand_->HintShowPhase = phase == Phase::filing ? NailType::BROKEN : NailType::SHARP;
    nailButton_->setVisible(phase == Phase::filing);
    brushButton_->setVisible(phase != Phase::filing);
    camera_->setVisible(phase == Phase::photoReady);
    handColour_->setVisible(phase != Phase::photo);
    background_->setVisible(phase != Phase::photo);
}

void Salon::NailsChanged() {
    hand_->UpdateNails();
    counter_->MakeCurrent();
    counter_->RefreshValue();
    StartHints();
}

void Salon::StartHints() {
    clock_.call(life_, RINGS_DELAY, [this] { hand_->AddHints(clock_); });
    if (phase_ == Phase::photoReady) {
        const Rect camera = camera_->bounds();
        return HintManager::ShowClickHint(pointer_, {camera.centre().x, camera.y + 0.65 * camera.height});
    }
    clock_.call(pendingHint_.anew(), POINTER_DELAY, [this] {
        const Point button = bar_->bounds().centre();
        HintManager::ShowClickHint(sidePointer_, {button.x + pointer_.HintWidth(), button.y});
    });
}

void Salon::StopHints() {
    pendingHint_.end();
    pointer_.Stop();
    sidePointer_.Stop();
}

}  // namespace game::nail_studio
