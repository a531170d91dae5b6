#include "activities/nail_studio/NailEditor.h"

#include <algorithm>

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/TopBar.h"
#include "activities/nail_studio/Shapes.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::nail_studio {

namespace {

constexpr double RADAR_SCALE = 0.75, RADAR_MARGIN = 20;
constexpr double RADAR_BELOW_COUNTER = 0.05;  // of the stage's height, at the design scale
constexpr double BUTTON_AT = 0.4;             // of the height that it leaves free
constexpr double PULSE = 1.2, PULSE_SECONDS = 0.5;
constexpr double SHAPES_DELAY = 1;

}  // namespace

NailEditor::NailEditor(Kit& kit, Clock& clock, ContainerPtr layer, Fingers& fingers)
    : kit_(kit),
      clock_(clock),
      layer_(std::move(layer)),
      fingers_(fingers),
      hint_(GameUtils::instance()->HandPointer(), 1, NONE, {}, layer_) {}

// Coming

void NailEditor::Init(unsigned nailIndex, unsigned handColorIndex, Type editorType) {
    Close();
    type_ = editorType;
    nail_ = nailIndex - 1;
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    if (info.isAdsEnabled()) info.ShowAdBanner();

    const ContainerPtr screen = NamedContainer("nail_editor");
    layer_->addChild(screen);
    counter_ = TopBar::Show(entry_, *screen, kit_.assets.texture("home_btn"), [this] { Leave(); }).counter;
    kit_.costs.coinsCounter = counter_;
    bench_.emplace(kit_, clock_, screen, handColorIndex);
    bench_->decorated.listen(entry_, [this] { Decorated(); });
    if (type_ == Type::filing) shapes_ = AddShapesStrip(*bench_);
    next_ = AddButton("forward_btn", "next", [this] { Next(); });
    done_ = AddButton("done_btn", "done", [this] { Leave(); });

    ShowNail();
    if (type_ == Type::decorating) tools_.emplace(*bench_, *layer_, hint_, triedTools_);
    IgnoreDoubleTap();
}

ImagePtr NailEditor::AddButton(const char* picture, const char* name, std::function<void()> onTap) {
    const ImagePtr button = Scaled(kit_.assets.MakeImage(picture));
    button->name = name;
    button->setPlace(StageWidth() - TopBar::MARGIN * DesignScale() - button->width(),
                     BUTTON_AT * (StageHeight() - button->height()));
    Utils::AlignPivots(*button);
    button->setVisible(false);
    bench_->screen->addChild(button);
    OnTap(entry_, button, kit_.orGiveUp(std::move(onTap)));
    return button;
}

// One nail

void NailEditor::ShowNail() {
    ShowRadar();
    bench_->Show(fingers_[nail_]);
    if (!fingers_[nail_].IsSharp()) {
        filing_.emplace(*bench_, hint_, wasFileUsed_, [this] { Filed(); });
        return;
    }
    if (shapes_) SlideIn(clock_, entry_, *shapes_);
    UpdateButtons();
}

void NailEditor::ShowRadar() {
    if (radar_) radar_->dispose();
    radar_ = Scaled(std::make_shared<Image>(kit_.hand.textures("prgress_fin_", fingers_.size())[nail_]),
                    RADAR_SCALE);
    radar_->name = "radar_" + std::to_string(nail_ + 1);
    radar_->setPlace(StageWidth() - radar_->width() - RADAR_MARGIN * DesignScale(),
                     counter_->bounds().bottom() + RADAR_BELOW_COUNTER * DesignScale() * StageHeight());
    bench_->screen->addChildAt(radar_, 0);
}

void NailEditor::Filed() {
    filing_.reset();
    bench_->Reshape(1);
    shapes_->scrollTo(0);
    SlideIn(clock_, entry_, *shapes_).delay(SHAPES_DELAY).then([this] { UpdateButtons(); });
    collectedCoins_ += counter_->flyRandomCoins(bench_->nail().centre());
    ReportPhase(IsComplete() ? "all_nails_sharped" : "first_nail_sharped");
}

void NailEditor::Decorated() {
    UpdateButtons();
    ReportPhase(IsComplete() ? "all_nails_colored" : "first_nail_colored");
}

void NailEditor::Next() {
    if (!next_->visible()) return;  // it went while the finger was on it
    Click();
    IgnoreSecondHalf();  // it would pass over a nail
    HideNext();
    if (shapes_) Hide(*shapes_);
    if (tools_) tools_->Stop();
    bench_->PutAway();
    nail_ = (nail_ + 1) % fingers_.size();
    ShowNail();
    if (!tools_) return;
    tools_->Start();
    tools_->ShowHint();
}

// Going

void NailEditor::Leave() {
    Click();
    Close();
    IgnoreDoubleTap();
    IsComplete() ? EditDoneHandler() : BackHandler();
}

void NailEditor::Close() {
    if (!bench_) return;
    entry_.end();
    hint_.Stop();
    if (tools_) tools_->Stop();
    bench_->PutAway();  // the nail's layer is its own, and must not go with the screen
    filing_.reset();
    bench_->screen->dispose();
    tools_.reset();
    bench_.reset();
    shapes_ = nullptr;
}

// Next and Done

bool NailEditor::IsComplete() const {
    return std::ranges::all_of(fingers_, type_ == Type::filing ? &Finger::IsSharp : &Finger::IsDecorated);
}

void NailEditor::UpdateButtons() {
    if (!IsComplete()) return Show(*next_, type_ == Type::filing || fingers_[nail_].IsDecorated());
    HideNext();
    Show(*done_, true);
}

void NailEditor::Show(Image& button, bool pulsing) {
    button.setVisible(true);
    if (!pulsing || clock_.hasTweens(button)) return;
    clock_.tween(entry_, button, PULSE_SECONDS, easeIn).scale(PULSE * DesignScale()).repeat(0).reverse();
}

void NailEditor::HideNext() {
    clock_.removeTweens(*next_);
    Scaled(next_)->setVisible(false);
}

void NailEditor::ReportPhase(const std::string& phase) {
    if (!reported_.insert(phase).second) return;
    GameInfo::gloablGameInfo().ReportEventWithProperties(
        "manicure_editor", {{type_ == Type::filing ? "shapring_phase" : "coloring_phase", phase}});
}

}  // namespace game::nail_studio
