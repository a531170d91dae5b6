/*
 * Lets a number of bubbles rise from the bottom of the stage, and sends the coins of a tapped one
 * upwards. Start sets up the layer and the values; Release lets one bubble go and calls itself by
 * the clock until numBubbles_, the count still to come, is zero. A bubble ends in Destroy, either
 * above the top edge or after its pop animation, and the last one leads to Complete. Timers,
 * tweens and the layer hang on play_, so ending it clears them together.
 */
#include "framework/features/rewards/BlowBubbles.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/touch/DoubleTap.h"
#include "framework/stage/touch/Veil.h"

namespace game {

namespace {

constexpr double POP_FPS = 16;
constexpr double COIN_GAP = 0.2;  // seconds

GlobalGameInfo& Info() { return GameInfo::gloablGameInfo(); }

double DrawRiseSeconds() {
    const bool isLandscape = Info().stage().stageWidth() > Info().stage().stageHeight();
    return isLandscape ? Utils::RandomRange(1.7, 4.2) : Utils::RandomRange(3, 6);
}

}  // namespace

// Its clip stands still during the rise; Pop hands it to the clock, and as it doesn't loop, its
// last frame can end the bubble.
class BlowBubbles::Bubble : public Container {
public:
    Bubble(const Atlas& atlas, unsigned coins, ButtonClickTracker::Handler onTap)
        : value(coins),
          clip(std::make_shared<Clip>(RequiredPictures(atlas, "bub_anm_", "The sheet of the coin bubbles"),
                                      POP_FPS)),
          tap(std::move(onTap)) {
        name = "coin_bubble";
        clip->name = "bubble";
        clip->setLoop(false);
        clip->setScale(Info().scale());
        addChild(clip);

        // A value of 3 looks for "plus_3". Without such a picture the bubble has no label but
        // keeps its value.
        const TexturePtr picture = value > 0 ? atlas.texture("plus_" + std::to_string(value)) : nullptr;
        if (!picture) return;
        label = Utils::CreateImage(picture, 0, 0, clip->width() / 2);
        label->name = "coin";
        label->setPlace((clip->width() - label->width()) / 2, (clip->height() - label->height()) / 2);
        addChild(label);
    }

    const unsigned value;
    const ClipPtr clip;
    ImagePtr label;  // none: it is empty
    ButtonClickTracker tap;
};

/// Holds the layer on the stage for as long as the play lasts.
struct BlowBubbles::Sky : Keepable {
    explicit Sky(ContainerPtr shown) : layer(std::move(shown)) { Info().stage().addChild(layer); }
    void left() override { layer->dispose(); }
    const ContainerPtr layer;
};

BlowBubbles::BlowBubbles(Clock& clock, Scope& scope, AtlasPtr atlas, unsigned numBubbles,
                         const CoinsCounterPtr& coinsControl, std::function<void()> onComplete,
                         double bgAlpha)
    : clock_(clock),
      atlas_(std::move(atlas)),
      coinsControl_(coinsControl),
      onComplete_(std::move(onComplete)),
      bgAlpha_(bgAlpha),
      numBubbles_(numBubbles),
      play_(&scope) {
    layer_->name = "coin_bubbles";
}

BlowBubbles::~BlowBubbles() = default;

void BlowBubbles::Start(const std::vector<unsigned>& content) {
    if (numBubbles_ == 0) {
        // By the clock rather than directly, because onComplete may destroy this object while the
        // caller is still inside Start.
        clock_.call(play_, 0, [this] { Complete(); });
        return;
    }
    // Checked after the early return: without bubbles no sheet is needed.
    if (!atlas_) throw Error("Coin bubbles need a sheet");
    Info().soundMngr().PlayFeedbackSound();
    // Added first, so that it lies beneath the bubbles.
    layer_->addChild(Veil(0, bgAlpha_));
    sky_.add(play_, std::make_shared<Sky>(layer_));

    // The index is the worth and the entry its share: {2, 0, 3} gives 0, 0, 2, 2, 2. These are
    // odds, not a stock, as a drawn value stays in: here a bubble is worth 2 three times in five.
    for (unsigned value = 0; value < content.size(); ++value)
        values_.insert(values_.end(), content[value], value);
    Info().HideAdBanner();
    Release();
}

void BlowBubbles::Release() {
    // Without values the bubble is an empty one, worth zero.
    const unsigned value = values_.empty() ? 0 : values_[Utils::RandomIndex(values_.size())];
    const auto bubble = std::make_shared<Bubble>(
        *atlas_, value, [this](const DisplayPtr& tapped) { Pop(static_cast<Bubble&>(*tapped)); });
    const Stage& stage = Info().stage();
    // Just below the bottom edge, at a place where its whole width fits on the stage.
    bubble->setPlace(Utils::RandomRange(0, stage.stageWidth() - bubble->width()), stage.stageHeight());
    layer_->addChild(bubble);
    ++onScreen_;
    // Rises until it is wholly above the top edge; an untapped bubble ends there and pays nothing.
    clock_.tween(play_, *bubble, DrawRiseSeconds()).y(-bubble->height()).then([this, bubble] {
        Destroy(*bubble);
    });
    bubble->tap.StartTracking(bubble);
    if (--numBubbles_ > 0) clock_.call(play_, Utils::RandomRange(1, 4) / 2, [this] { Release(); });
}

void BlowBubbles::Pop(Bubble& bubble) {
    // A second tap during the pop animation would pay the coins again.
    bubble.tap.StopTracking();
    bubble.touchable = false;  // its drops don't shield the next one
    // Also drops the tween's closing step. Otherwise Destroy could run twice for one bubble and
    // count onScreen_ down too far.
    clock_.removeTweens(bubble);
    if (Supplies* hub = Supplies::instance()) hub->PlayBubbleSound();
    // A plain pointer, since the listener sits on the bubble's own clip and a shared one would
    // make the two hold each other. The layer keeps the bubble until Destroy.
    bubble.clip->lastFrameShown.listen(play_, [this, popped = &bubble] { Destroy(*popped); });
    clock_.add(play_, *bubble.clip);

    if (bubble.label) bubble.label->dispose();
    // Counted at the tap, while successBlow_ waits for the landing.
    collectedCoins_ += bubble.value;
    FlyCoins(bubble.value, bubble.boundsIn(Info().stage()).centre());
}

void BlowBubbles::FlyCoins(unsigned coins, Point from) {
    // The coins fly straight up: the target has the same x, at the top edge.
    const auto flight = CoinsCounter::Fly(play_, coinsControl_.lock(),
                                          {.texture = atlas_->texture("coin"),
                                           .coins = coins,
                                           .from = from,
                                           .to = {from.x, 0},
                                           .gap = COIN_GAP,
                                           .scale = Info().scale()});
    flight->landed.listen(landing_, [this] {
        ++successBlow_;
        if (Supplies* hub = Supplies::instance()) hub->PlayCoinsSound();
    });
}

void BlowBubbles::Destroy(Bubble& bubble) {
    bubble.dispose();
    // Both counts matter: the stage may be empty for a moment while further bubbles are still to
    // come.
    if (--onScreen_ == 0 && numBubbles_ == 0) Complete();
}

void BlowBubbles::Complete() {
    const auto onComplete = onComplete_;  // it may destroy us
    // Takes the layer off the stage through Sky before the callback runs.
    play_.end();
    IgnoreDoubleTap();
    if (onComplete) onComplete();
}

}  // namespace game
