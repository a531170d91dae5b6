#include "activities/dishes/Tap.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"

namespace game::dishes {

namespace {

constexpr int CLOSED = 0, OPEN = 1;   // frames
constexpr Point HANDLE = {100, 104};  // design units, in the lower right corner
constexpr double POINTER_SECONDS = 2;
constexpr int DROPS = 10;
constexpr double DROP_SCALE = 1.3, DROP_GAP_SECONDS = 0.1, DROP_FALL_SECONDS = 0.5;

ClipPtr MakeTap(const NeededSheet& sheet) {
    return Scaled(
        std::make_shared<Clip>(std::vector{sheet.texture("sink_close"), sheet.texture("sink_open")}, 1));
}

}  // namespace

Tap::Tap(const Play& play, const Rect& sink) : play_(play), sink_(sink), tapMc_(MakeTap(play.kit.atlas)) {
    play.kit.atlas.Require({"pointer", "water_drop"});
    tapMc_->name = "tap";
    tapMc_->setPlace((StageWidth() - tapMc_->width()) / 2, sink.y - 0.9 * tapMc_->height());
    play_.scene.addChild(tapMc_);
}

void Tap::AddTapPointer() {
    if (pointer_) return;
    const Rect tap = tapMc_->bounds();
    pointer_ = Scaled(play_.kit.atlas.MakeImage("pointer"));
    pointer_->touchable = false;
    pointer_->setPlace(tap.right() - pointer_->width() / 2, tap.y + 0.15 * tap.height);
    play_.scene.addChild(pointer_);
    play_.clock.tween(pointing_, *pointer_, POINTER_SECONDS)
        .x(pointer_->x() - 0.6 * pointer_->width())
        .y(pointer_->y() + pointer_->height())
        .repeat(0)
        .reverse();
}

void Tap::AwaitTouch(std::function<void()> onClick) {
    AddTapPointer();
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    const Rect tap = tapMc_->bounds();
    const auto handle = std::make_shared<Quad>(HANDLE.x * info.scaleX(), HANDLE.y * info.scaleY(), 0);
    handle->name = "tap_handle";
    handle->setAlpha(0);
    handle->setPlace(tap.right() - handle->width(), tap.bottom() - handle->height());
    play_.scene.addChild(handle);
    OnTap(pointing_, handle, [this, onClick](const DisplayPtr& touched) {
        touched->dispose();
        std::exchange(pointer_, nullptr)->dispose();
        pointing_.end();
        onClick();
    });
}

void Tap::OpenWater(std::function<void()> onLanding) {
    tapMc_->setCurrentFrame(OPEN);
    play_.clock.loop(running_, play_.kit.waterDrops);
    waterDrops_ = std::make_shared<Container>();
    waterDrops_->touchable = false;
    play_.scene.addChild(waterDrops_);

    const Rect tap = tapMc_->bounds();
    for (const unsigned i : Utils::GetRandomIndexes(DROPS - 1, DROPS)) {
        const ImagePtr drop = Scaled(play_.kit.atlas.MakeImage("water_drop"), DROP_SCALE);
        drop->setPlace(tap.x + 0.04 * tap.width, tap.centre().y);
        waterDrops_->addChild(drop);
        play_.clock.tween(running_, *drop, DROP_FALL_SECONDS)
            .x(tap.x - tap.width / 2 + i * tap.width / DROPS)
            .y(sink_.y + 0.6 * sink_.height)
            .delay(i * DROP_GAP_SECONDS)
            .repeat(0)
            .repeated(onLanding);
    }
}

void Tap::StopWaterDrops() {
    tapMc_->setCurrentFrame(CLOSED);
    running_.end();
    std::exchange(waterDrops_, nullptr)->dispose();
}

}  // namespace game::dishes
