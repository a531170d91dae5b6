#include "framework/features/decoration/DecorationSelector.h"

#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/strips/CardsGrid.h"

namespace game {

namespace {

constexpr double NEIGHBOUR_SHOWN = 0.4;  // of an item of the next page
constexpr double OVERPULL = 0.1;         // of the stage's width

unsigned UsualColumns() {
    const Stage& stage = Loop::current().stage();
    return stage.stageWidth() > stage.stageHeight() ? 6 : 5;
}

}  // namespace

struct DecorationSelector::Slot {
    explicit Slot(DecorationSelector& owner)
        : tap([this, selector = &owner] { selector->OnItemClickTracker(*this); }),
          drag([selector = &owner] { selector->OnStartTouch(); },
               std::bind_front(&DecorationSelector::OnStartDrag, &owner),
               std::bind_front(&DecorationSelector::OnStopDrag, &owner)) {}

    void Listen() {
        drag.StartTracking(cell);
        tap.StartTracking(cell);
    }

    ContainerPtr cell;  // its first child is the image
    ButtonClickTracker tap;
    DecorationItemTracker drag;
};

DecorationSelector::DecorationSelector(const Xml& xml, StopHandler onStopDrag,
                                       DecorationItemTracker::Handler onSelectionStart, const Layout& layout)
    : prefix_(xml.given("images_prefix").value_or("dec_")),
      onStopDrag_(std::move(onStopDrag)),
      onSelectionStart_(std::move(onSelectionStart)),
      heightPrecentage_(layout.heightPrecentage),
      startYPrecentage_(layout.startYPrecentage),
      numColumnsItems_(layout.numColumnsItems ? layout.numColumnsItems : UsualColumns()),
      parent_(layout.parentObject),
      enableStopDragOnClick_(layout.enableStopDragOnClick) {
    for (int i = 0; i < xml.whole("num_images"); ++i) byNumber_.push_back(std::make_unique<Slot>(*this));
    if (const std::string name = xml.given("banner_name").value_or("decoration_banner"); !name.empty()) {
        const Stage& stage = Loop::current().stage();
        const AssetDimensions band(0, startYPrecentage_ * stage.stageHeight(), stage.stageWidth(),
                                   heightPrecentage_ * stage.stageHeight());
        banner_.emplace(Xml(), name, -1, &band);
    }
    if (const Xml costs = xml.child("costs")) {
        costs_ = std::make_unique<ItemsCostManager>("decoration", costs);
        if (costs.has("price_width_percent")) priceWidth_ = costs.number("price_width_percent");
    }
}

DecorationSelector::~DecorationSelector() = default;

void DecorationSelector::Load(Scope&, std::function<void()> onLoadComplete, const AtlasPtr& atlas) {
    atlas_ = atlas;
    if (costs_) costs_->Parse();
    if (onLoadComplete) onLoadComplete();
}

// Showing

void DecorationSelector::AddSelectorObjects(const AtlasPtr& atlas,
                                            const std::vector<std::string>& lastObjects, bool animate) {
    atlas_ = atlas;
    if (!grid_) BuildItems();
    if (costs_) costs_->ClearTrackers();
    Reorder(lastObjects);
    if (banner_) {
        const ImagePtr& band = banner_->image();
        if (band->visible() || !band->parent()) Parent().addChild(band);
        band->setVisible(true);
    }
    ShowGrid(animate);
}

void DecorationSelector::BuildItems() {
    slots_.clear();
    for (unsigned k = 0; k < byNumber_.size(); ++k) {
        Slot& slot = *byNumber_[k];
        slot.cell = MakeCell(k + DecorationStartIndex());
        if (!slot.cell) continue;
        slots_.push_back(&slot);
        if (!costs_) continue;
        costs_->AddCost(std::to_string(k), slot.cell, {&slot.tap, &slot.drag}, atlas_,
                        {.widthScale = priceWidth_, .startingY = 1});
    }
    if (banner_) banner_->AssignTexture(atlas_ ? atlas_->texture(banner_->name) : nullptr);
}

ContainerPtr DecorationSelector::MakeCell(unsigned number) {
    const DisplayPtr image = CreateObject(std::to_string(number), true);
    if (!image) {
        FirebaseWrapper::LogError("DecorationSelector", "Missing image " + prefix_ + std::to_string(number));
        return nullptr;
    }
    image->name = std::to_string(number);
    const auto cell = std::make_shared<Container>();
    cell->addChild(image);
    return cell;
}

void DecorationSelector::Reorder(const std::vector<std::string>& lastObjects) {
    std::stable_partition(slots_.begin(), slots_.end(), [&](const Slot* slot) {
        return std::count(lastObjects.begin(), lastObjects.end(), slot->cell->childAt(0)->name) == 0;
    });
    for (std::size_t i = 0; i < slots_.size(); ++i) slots_[i]->cell->name = std::to_string(i);
}

void DecorationSelector::ShowGrid(bool animate) {
    if (grid_) {
        grid_->AddEventsListener();
    } else {
        const std::vector<ContainerPtr> cells = DecImages();
        grid_ = std::make_shared<CardsGrid>(std::vector<DisplayPtr>(cells.begin(), cells.end()),
                                            CardsGrid::Layout{.grid_height = heightPrecentage_,
                                                              .starting_y = startYPrecentage_,
                                                              .num_rows = 1,
                                                              .num_cols = static_cast<int>(numColumnsItems_),
                                                              .xPartialItemMargin = NEIGHBOUR_SHOWN});
        grid_->DisableFullScreenTouchTracking();
        grid_->xLimitMinMax(OVERPULL);
    }
    Parent().addChild(grid_);
    if (animate && grid_->numPages() > 1) {
        grid_->SetCurrentPage(grid_->numPages() - 1);
        grid_->AdjustClipsLocations(false);
        grid_->SetCurrentPage(0);
    }
    grid_->AdjustClipsLocations(animate);  // it may have been hidden between two pages
}

void DecorationSelector::AddEventsListners() {
    if (!grid_) throw Error("No object to Track!!!");
    DiscardDragged();
    listens_ = true;
    for (Slot* slot : slots_) slot->Listen();
    if (!costs_) return;
    costs_->StartTrackers();
    costs_->StopOriginalTrackers();
}

void DecorationSelector::RemoveEventsListners(unsigned excludedItem) {
    const Slot* excluded = excludedItem < slots_.size() ? slots_[excludedItem] : nullptr;
    if (drag_.slot != excluded) DiscardDragged();
    listens_ = excluded != nullptr;
    for (Slot* slot : slots_) {
        if (slot != excluded) slot->drag.Pause();
        slot->tap.Pause();
    }
    if (costs_) costs_->ClearTrackers();
}

void DecorationSelector::RemoveSelectorObjects(bool isTotalRemove) {
    if (!grid_) return;
    DiscardDragged();
    if (banner_) banner_->image()->setVisible(false);
    grid_->removeFromParent();
    if (!isTotalRemove) return;
    RemoveEventsListners();
    for (Slot* slot : std::exchange(slots_, {})) std::exchange(slot->cell, nullptr)->dispose();
    std::exchange(grid_, nullptr)->dispose();
    if (banner_) banner_->Dispose();
    atlas_ = nullptr;
}

// Choosing

void DecorationSelector::OnStartDrag(const DisplayPtr& item, DecorationItemTracker& tracker) {
    const auto found =
        std::find_if(slots_.begin(), slots_.end(), [&](Slot* slot) { return &slot->drag == &tracker; });
    if (!listens_ || drag_.slot || found == slots_.end()) return tracker.Pause();
    Slot& slot = **found;
    const unsigned number = TextureIndex(*slot.cell);
    const ContainerPtr copy = MakeCell(number);
    if (!copy) return tracker.Pause();
    copy->name = item->name;
    grid_->SwapItem(item, copy);
    slot.cell = copy;

    drag_ = {&slot, item};
    RemoveEventsListners(static_cast<unsigned>(found - slots_.begin()));
    grid_->RemoveEventsListener();
    grid_->StopSliding();

    // The tracker adds the finger's whole way, of which the strip may have gone a part.
    const Point place = Parent().toOwn(tracker.ObjectStartPoint());
    Parent().addChild(item);
    item->setPlace(place.x, place.y);
    if (!onSelectionStart_) return;
    copy->tag = prefix_ + std::to_string(number);
    onSelectionStart_(item, tracker);
}

void DecorationSelector::OnStopDrag(const DisplayPtr& item, DecorationItemTracker& tracker) {
    if (!drag_.slot) return;
    const ContainerPtr copy = drag_.slot->cell;
    EndDrag();
    AddEventsListners();  // before the handler, which may throw or take the selector down
    const StopHandler handler = StopDragCallback();
    if (!handler) return;

    const DisplayPtr image = Unwrap(static_cast<Container&>(*item));
    PlaySound(image);
    const std::weak_ptr<Tracker> alive = tracker.Weak();
    const unsigned result = handler({image, tracker, copy, false});
    if (result & ON_STOP_DRAG_DISPOSE_IMAGE) image->dispose();
    if (result & ON_STOP_DRAG_REMOVE_SELECTOR_EVENTS_LISTNERS && !alive.expired()) RemoveEventsListners();
}

void DecorationSelector::OnItemClickTracker(Slot& slot) {
    const StopHandler handler = StopDragCallback();
    if (!enableStopDragOnClick_ || !handler || !listens_ || drag_.slot) return;
    const std::string number = std::to_string(TextureIndex(*slot.cell));
    const DisplayPtr copy = CreateObject(number, true);
    if (!copy) return;
    copy->name = number;
    copy->setScale(GameInfo::gloablGameInfo().scale());
    const std::weak_ptr<Tracker> alive = slot.drag.Weak();
    const unsigned result = handler({copy, slot.drag, slot.cell, true});
    if (result & ON_STOP_DRAG_REMOVE_SELECTOR_EVENTS_LISTNERS && !alive.expired()) RemoveEventsListners();
}

/// The image takes its cell's place, and the cell goes.
DisplayPtr DecorationSelector::Unwrap(Container& cell) {
    const DisplayPtr image = cell.childAt(0);
    const Point place = cell.matrix() * Point{image->x(), image->y()};
    image->setPlace(place.x, place.y);
    ScaleObject(*image, cell);
    Parent().addChild(image);
    cell.dispose();
    return image;
}

void DecorationSelector::EndDrag() {
    Slot& slot = *std::exchange(drag_, {}).slot;
    slot.drag.Pause();
    slot.drag.SetTrackedObject(slot.cell);
    grid_->AddEventsListener();
}

/// Nobody would hear the end of its drag.
void DecorationSelector::DiscardDragged() {
    if (!drag_.slot) return;
    drag_.item->dispose();
    EndDrag();
}

// Items

DisplayPtr DecorationSelector::CreateObject(const std::string& textureSuffix, bool) {
    const std::string suffix = textureSuffix.substr(textureSuffix.starts_with(prefix_) ? prefix_.size() : 0);
    const TexturePtr texture = atlas_ ? atlas_->texture(prefix_ + suffix) : nullptr;
    if (!texture) return nullptr;
    const auto image = std::make_shared<Image>(texture);
    image->name = suffix;
    return image;
}

unsigned DecorationSelector::TextureIndex(const Container& cell) const {
    const std::string& name = cell.childAt(0)->name;
    return unsignedFrom(name.substr(name.starts_with(prefix_) ? prefix_.size() : 0));
}

void DecorationSelector::ScaleObject(DisplayObject& obj, const Container& cell) const {
    obj.setScale(cell.scaleX(), cell.scaleY());
}

void DecorationSelector::ApplyColor(unsigned color) {
    for (const Slot* slot : slots_) {
        if (const auto image = std::dynamic_pointer_cast<Image>(slot->cell->childAt(0)))
            image->setTint(color);
    }
}

void DecorationSelector::coinsCounter(const std::shared_ptr<CoinsCounter>& counter) {
    if (costs_) costs_->coinsCounter = counter;
}

std::vector<ContainerPtr> DecorationSelector::DecImages() const {
    std::vector<ContainerPtr> cells;
    for (const Slot* slot : slots_) cells.push_back(slot->cell);
    return cells;
}

std::vector<DecorationItemTracker*> DecorationSelector::imagesDragTrackers() const {
    std::vector<DecorationItemTracker*> trackers;
    for (Slot* slot : slots_) trackers.push_back(&slot->drag);
    return trackers;
}

Container& DecorationSelector::Parent() const {
    const ContainerPtr parent = parent_.lock();
    return parent ? *parent : Loop::current().stage();
}

}  // namespace game
