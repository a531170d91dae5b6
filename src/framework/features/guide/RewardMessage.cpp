#include "framework/features/guide/RewardMessage.h"

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/Spins.h"
#include "framework/features/guide/Bubble.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr unsigned COINS_A_PICTURE = 10;
constexpr double TUMBLE_GAP = 0.03, TUMBLE_SECONDS = 1, TUMBLE_DEPTH = 150;  // the depth in design units
constexpr double FLIGHT_SECONDS = 0.7, LANDING_SCALE = 0.1;
constexpr double HEAP_STEP = 0.88, HEAP_SCATTER = 0.1;  // of a picture's size: a child can count them

}  // namespace

RewardMessage::RewardMessage(const Xml& xml, Bubble& parentBubble) : MessageBase(xml, parentBubble) {
    Spins();  // a new child has its first one from now on
}

/// A loose heap, two abreast, before an unseen backing that keeps its size the same whatever the amount.
void RewardMessage::InitMessageSprite(const TexturePtr& texture, Container& content) {
    const Rect size = Image(texture).ownBounds();
    const auto backing = std::make_shared<Quad>(2 * size.width, 2 * size.height, 0xffffff);
    backing->setAlpha(0);
    content.addChild(backing);

    const auto scatter = [] { return HEAP_SCATTER * (Loop::current().random() - 0.5); };
    const int amount = xml().whole("amount"), rows = (amount + 1) / 2;
    pictures_.clear();
    for (int i = 0; i < amount; ++i) {
        const bool isAlone = i == amount - 1 && i % 2 == 0;  // it lies on top, in the middle
        const double column = (isAlone ? 0 : i % 2 - 0.5) + scatter();
        const double row = (rows - 1) / 2.0 - i / 2 + scatter();
        const auto picture = std::make_shared<Image>(texture);
        picture->name = TextureName();
        picture->setPivot(size.width / 2, size.height / 2);
        picture->setPlace((1 + HEAP_STEP * column) * size.width, (1 + HEAP_STEP * row) * size.height);
        content.addChild(picture);
        pictures_.push_back(picture);
    }
}

bool RewardMessage::MessageClicked() {
    double delay = 0;
    for (const ImagePtr& picture : std::exchange(pictures_, {})) {
        Fly(*picture, delay += TUMBLE_GAP);
        picture->dispose();
    }
    return false;
}

void RewardMessage::Fly(const Image& picture, double delay) {
    const Stage& stage = Loop::current().stage();
    CoinFlight::Plan plan{.texture = picture.texture(),
                          .from = picture.boundsIn(stage).centre(),
                          .to = {stage.stageWidth(), stage.stageHeight() / 2},
                          .worth = COINS_A_PICTURE,
                          .scale = Utils::GlobalScale(picture)};
    const double lowest = stage.stageHeight() - picture.boundsIn(stage).height / 2;  // it stays in sight
    const Point floor{stage.stageWidth() / 2 + picture.x() - bubble().boundsIn(stage).width / 2,
                      std::min(plan.from.y + TUMBLE_DEPTH * GameInfo::Instance().scale(), lowest)};
    plan.path = [floor, delay](Clock& clock, Scope& scope, Image& coin, Point to, double) {
        clock.tween(scope, coin, TUMBLE_SECONDS, easeOutBounce).delay(delay).y(floor.y);
        clock.tween(scope, coin, TUMBLE_SECONDS).delay(delay).x(floor.x);
        clock.tween(scope, coin, FLIGHT_SECONDS, easeInBack).delay(TUMBLE_SECONDS).x(to.x);
        return clock.tween(scope, coin, FLIGHT_SECONDS).delay(TUMBLE_SECONDS).y(to.y).scale(LANDING_SCALE);
    };
    const std::string type = xml().attribute("type");
    if (type == "spins") Spins().Add(1);
    const auto flight = type == "coins" ? CoinsCounter::Fly(life_, CoinsCounter::OnStage(), std::move(plan))
                                        : CoinFlight::Launch(life_, std::move(plan));
    flight->landed.listen(life_, [] {
        if (Supplies* hub = Supplies::instance()) hub->PlayCoinsSound();
    });
}

}  // namespace game
