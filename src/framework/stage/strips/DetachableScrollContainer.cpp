#include "framework/stage/strips/DetachableScrollContainer.h"

#include "engine/display/Touches.h"
#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/strips/RibbonButtons.h"
#include "framework/stage/strips/StripCell.h"
#include "framework/stage/strips/StripLayout.h"

namespace game {

namespace {

constexpr const char* USUAL_CONFIG =
    R"(<scroller_config x="200" y="0" width="200" height="768" orientation="vertical" scale_height="y"/>)";

constexpr double GAP = 10;
constexpr double ITEM_SHARE = 0.9;  // of a cell's side
constexpr double LANDING_SECONDS = 0.5;
constexpr double POP_DELAY = 0.1, POP_SECONDS = 0.15, SPARKLE_SECONDS = 0.3, SCROLL_SECONDS = 0.3;

}  // namespace

struct DetachableScrollContainer::Config {
    Xml xml;
    Rect place = StripPlace(xml);
    bool isHorizontal = xml.attribute("orientation") == "horizontal";
};

DetachableScrollContainer::DetachableScrollContainer(const Xml& xml, DropHandler itemDropHandler,
                                                     SceneAssets* files)
    : DetachableScrollContainer(Config{xml ? xml : Xml::parse(USUAL_CONFIG)}, std::move(itemDropHandler),
                                files) {}

DetachableScrollContainer::DetachableScrollContainer(const Config& config, DropHandler itemDropHandler,
                                                     SceneAssets* files)
    : Scroller(config.place.width, config.place.height,
               config.isHorizontal ? Direction::horizontal : Direction::vertical),
      side_(config.isHorizontal ? config.place.height : config.place.width),
      length_(config.isHorizontal ? config.place.width : config.place.height),
      itemDropHandler_(std::move(itemDropHandler)) {
    setPlace(config.place.x, config.place.y);
    setLayout(GAP);
    setBackground(DarkBand(1, 1, 0.5));
    if (const Xml effect = config.xml.child("init_effect"))
        effect_ = std::make_unique<ParticleAnimator>(effect);
    if (files && config.xml.has("up_button"))
        buttons_ = std::make_unique<RibbonButtons>(config.xml, *files, *this);
}

DetachableScrollContainer::~DetachableScrollContainer() = default;

void DetachableScrollContainer::dispose() {
    Clear();
    if (buttons_) buttons_->Remove();
    if (effect_) effect_->Unload();
    Scroller::dispose();
}

// Filling

void DetachableScrollContainer::Items(std::shared_ptr<ItemList> items) {
    Clear();
    if (buttons_) {
        const double inset = buttons_->Show();
        setLayout(GAP, inset, inset);
    }
    Loop::current().clock().add(filling_, clock_);
    list_ = std::move(items);
    isReady_ = isPaused_ = false;

    for (const DisplayPtr& item : *list_) {
        const auto cell = std::make_shared<StripCell>(side_, 0.05);
        cell->setAlpha(0);
        addItem(cell);
        entries_.push_back({item, cell, {item->pivotX(), item->pivotY()}, {item->scaleX(), item->scaleY()}});
        ItemsTransitionOnSet ? Land(entries_.back()) : PutInCell(entries_.back());
        if (effect_) item->setVisible(false);
    }
    if (!effect_ || entries_.empty()) return Ready();
    setScrolling(false);
    effect_->Load(filling_, [this] { PopIn(0); });
}

/// The items go back to their owner as they came.
void DetachableScrollContainer::Clear() {
    Cancel();
    touches_.end();
    filling_.end();
    if (effect_) effect_->Unload(false);
    for (const Entry& entry : std::exchange(entries_, {})) {
        entry.item->removeFromParent();
        entry.item->setPivot(entry.pivot.x, entry.pivot.y);
        entry.item->setScale(entry.scale.x, entry.scale.y);
        if (effect_) entry.item->setVisible(true);
    }
    list_ = std::make_shared<ItemList>();
    removeItems();
    scrollTo(0);
}

void DetachableScrollContainer::Land(const Entry& entry) {
    DisplayObject& item = *entry.item;
    Utils::AlignPivots(item);
    if (!item.parent()) Loop::current().stage().addChild(entry.item);
    const Point target = item.parent()->toOwn(entry.cell->toGlobal({side_ / 2, side_ / 2}));
    item.setAlpha(1);
    clock_.tween(filling_, item, LANDING_SECONDS, ItemsTransitionOnSet->transition)
        .delay(ItemsTransitionOnSet->delay)
        .scale(ScaleToFit(item, ITEM_SHARE * side_))
        .x(target.x)
        .y(target.y)
        .then([this, entry] { PutInCell(entry); });
}

void DetachableScrollContainer::PutInCell(const Entry& entry) const {
    DisplayObject& item = *entry.item;
    Utils::AlignPivots(item);
    item.setScale(ScaleToFit(item, ITEM_SHARE * side_));
    item.setPlace(side_ / 2, side_ / 2);
    entry.cell->setAlpha(1);
    entry.cell->addChild(entry.item);
}

void DetachableScrollContainer::PopIn(std::size_t index) {
    if (index == entries_.size()) {
        clock_.call(filling_, 1, [this] { effect_->Unload(false); });
        return Ready();
    }
    const DisplayPtr item = entries_[index].item;
    item->setScale(0);
    item->setVisible(true);
    clock_.tween(filling_, *item, POP_SECONDS, easeOut)
        .delay(POP_DELAY)
        .scale(ScaleToFit(*item, ITEM_SHARE * side_))
        .then([this, item, index] {
            if (static_cast<double>(index + 1) * side_ > length_)
                scrollTo(position() + side_, SCROLL_SECONDS);
            effect_->Animate(clock_, item, SPARKLE_SECONDS);
            PopIn(index + 1);
        });
}

void DetachableScrollContainer::Ready() {
    isReady_ = true;
    setScrolling(true);
    if (!isPaused_) AddEventsListners();
}

// Touches

void DetachableScrollContainer::AddEventsListners() {
    isPaused_ = false;
    if (buttons_) buttons_->Listen();
    if (!isReady_) return;
    Loop::current().stage().touched.listen(touches_.anew(), [this](TouchEvent& event) { Hear(event); });
    removedFromStage.listen(touches_, [this] { Cancel(); });
}

void DetachableScrollContainer::RemoveEventsListners() {
    isPaused_ = true;
    Cancel();
    touches_.end();
    if (buttons_) buttons_->Pause();
}

void DetachableScrollContainer::Hear(const TouchEvent& event) {
    const bool isOut = held_ && held_->detached;
    const Touch* touch = event.withId(isOut ? held_->finger : leadingFinger());
    if (!touch || touch->cancelled) return Cancel();
    if (isOut && event.on(*this, Touch::began)) {
        Cancel();
        return Loop::current().stage().touches().letGoOf(*this);  // else the finger would take it again
    }
    if (!held_ || held_->finger != touch->id) Take(*touch);
    if (!held_) return;
    if (touch->phase != Touch::ended || held_->detached) Follow(*touch);
    if (touch->phase == Touch::ended) Drop();
}

void DetachableScrollContainer::Take(const Touch& touch) {
    held_.reset();
    for (const Entry& entry : entries_) {
        if (touch.target->within(*entry.cell) && entry.item->within(*entry.cell)) {
            held_ = Held{entry, touch.id, entry.item->toOwn(touch.start)};
        }
    }
}

void DetachableScrollContainer::Follow(const Touch& touch) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    const Entry& entry = held_->entry;
    DisplayObject& item = *entry.item;
    if (!held_->detached) {
        if (ownBounds().contains(touch.in(*this))) return;
        held_->detached = true;
        stopScrolling();
        item.setScale(entry.scale.x, entry.scale.y);
        item.setPivot(held_->point.x, held_->point.y);
        info.stage().addChild(entry.item);
        itemLeft.tell();
    }
    item.setPlace(touch.global.x, touch.global.y);
    const double tooLow = item.bounds().bottom() - (info.stage().stageHeight() - info.bannerHeight());
    if (tooLow > 0) item.setY(item.y() - tooLow);
}

void DetachableScrollContainer::Drop() {
    const Held held = *std::exchange(held_, std::nullopt);
    if (!held.detached) return;
    const Entry& entry = held.entry;
    const DisplayPtr kept = shared_from_this();  // the handler may let the strip go, or fill it anew
    const auto isDropped = [&](const Entry& other) { return other.item == entry.item; };
    const auto place = std::find_if(entries_.begin(), entries_.end(), isDropped) - entries_.begin();
    entries_.erase(entries_.begin() + place);

    Utils::MovePivot(*entry.item, entry.pivot);
    CancelCurrentDeatachment = false;
    if (itemDropHandler_) itemDropHandler_(entry.item);
    if (!entry.cell->within(*this)) return;
    if (CancelCurrentDeatachment) return PutInCell(*entries_.insert(entries_.begin() + place, entry));
    std::erase(*list_, entry.item);
    removeItem(entry.cell);
}

void DetachableScrollContainer::Cancel() {
    const std::optional<Held> held = std::exchange(held_, std::nullopt);
    if (held && held->detached) PutInCell(held->entry);
}

}  // namespace game
