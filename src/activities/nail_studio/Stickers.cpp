#include "activities/nail_studio/Stickers.h"

#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "activities/common/Taps.h"
#include "framework/stage/display/Display.h"

namespace game::nail_studio {

namespace {

constexpr unsigned STICKERS_PER_PAGE = 4;
constexpr double STICKER_TAG = 0.75;
constexpr double STICKER_SCALE = 0.65, TRASH_SCALE = 1.5;

}  // namespace

Stickers::Stickers(Workbench& bench)
    : bench_(bench),
      trash_(Scaled(std::make_shared<ToggleButton>(bench.kit.assets.texture("trash_opened"),
                                                   bench.kit.assets.texture("trash_locked")),
                    TRASH_SCALE)) {
    trash_->name = "trash";
}

// From the strip

PagedStripPtr Stickers::AddStickersStrip() {
    const NeededSheet& sheet = bench_.kit.patternsStickers;
    const auto place = [](Image& copy, Point start) {
        copy.setScale(STICKER_SCALE * DesignScale());
        copy.setPlace(start.x, start.y - copy.height());
    };
    std::vector<StripItem> items;
    for (const std::string& name : InNaturalOrder(sheet.atlas()->names("sticker_"))) {
        const auto drop = [this, name](const ImagePtr& copy) {
            if (copy->bounds().overlaps(bench_.nail())) Place(name, copy->bounds().centre());
            copy->dispose();
        };
        items.push_back({.picture = sheet.MakeImage(name),
                         .priceName = name,
                         .onTap = [this, name] { Place(name, bench_.nail().centre()); },
                         .place = place,
                         .onDrop = drop,
                         .showsAtOnce = true});
    }
    return AddStrip(bench_, "stickers", sheet, items, STICKERS_PER_PAGE, STICKER_TAG);
}

void Stickers::Place(const std::string& name, Point centre) {
    const ImagePtr sticker = Scaled(bench_.kit.patternsStickers.MakeImage(name), STICKER_SCALE);
    sticker->name = "placed_" + name;
    CentreOn(*sticker, centre);
    bench_.layer().AddSticker(sticker);
    Track(sticker);
    bench_.MarkTouched();
}

// On the nail

void Stickers::Start() {
    Stop();
    for (const DisplayPtr& sticker : bench_.layer().stickers()) Track(sticker);
}

void Stickers::Stop() {
    trackers_.clear();
    for (const auto& [sticker, place] : std::exchange(held_, {})) PutBack(sticker, place);
    trash_->removeFromParent();
}

void Stickers::Track(const DisplayPtr& sticker) {
    trackers_
        .emplace_back([this](const DisplayPtr& held) { PickUp(held); },
                      [this](const DisplayPtr& held) { LetGo(held); },
                      [this](const DisplayPtr& held) { trash_->SetSelected(IsOverTrash(*held)); })
        .StartTracking(sticker);
}

void Stickers::PickUp(const DisplayPtr& sticker) {
    trash_->SetSelected(false);
    trash_->setPlace((bench_.nail().x - trash_->width()) / 2, bench_.nail().y);
    bench_.screen->addChild(trash_);
    Utils::ChangeParent(sticker, *bench_.screen);
    held_[sticker] = {sticker->x(), sticker->y()};
}

bool Stickers::IsOverTrash(const DisplayObject& sticker) const {
    return sticker.bounds().overlaps(trash_->bounds());
}

void Stickers::LetGo(const DisplayPtr& sticker) {
    const Point before = held_.extract(sticker).mapped();
    if (IsOverTrash(*sticker)) {
        Click();
        sticker->dispose();
    } else {
        PutBack(sticker,
                sticker->bounds().overlaps(bench_.nail()) ? Point{sticker->x(), sticker->y()} : before);
    }
    if (held_.empty()) trash_->removeFromParent();
}

void Stickers::PutBack(const DisplayPtr& sticker, Point place) {
    sticker->setPlace(place.x, place.y);
    bench_.layer().AddSticker(sticker);
}

}  // namespace game::nail_studio
