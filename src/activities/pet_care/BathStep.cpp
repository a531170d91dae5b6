/*
 * Carries what the bath's steps have in common: a strip of pictures at the bottom of the scene,
 * where a tap stops the hint and goes to Selected, and the clearing up afterwards. The constructor
 * builds the strip, and a subclass reports its end through Done. The destructor ends life_ before
 * it disposes of the owned objects, so that no tween or sound callback reaches them.
 */
#include "activities/pet_care/BathStep.h"

#include "activities/common/Placing.h"

namespace game::pet_care {

bool Bath::IsOnPet(const DisplayObject& tool) const {
    // Cuts the pet's bounds off at the water. Both rectangles are in the scene's units, since the
    // pet is its child.
    Rect washingArea = pet->bounds();
    washingArea.height = WaterLine() - washingArea.y;
    return tool.boundsIn(scene).overlaps(washingArea);
}

BathStep::BathStep(Bath& bath, const Strip& strip) : bath_(bath) { InitSelector(strip); }

BathStep::~BathStep() {
    life_.end();
    for (const DisplayPtr& object : owned_) object->dispose();
}

void BathStep::InitSelector(const Strip& strip) {
    const AssetManger& images = bath_.play.images();
    std::vector<DisplayPtr> cells;
    for (const ImagePtr& image : images.getImages(strip.prefix)) {
        // Sized before the picture is lifted, so a lift doesn't change the layout. The box's
        // ground is child 0 and the picture child 1, where itemOf looks.
        const auto cell = std::make_shared<Box>(image->width(), image->height());
        cell->name = "pick_" + image->name;
        image->setY(-strip.lift * image->height());
        image->touchable = false;
        cell->addChild(image);
        cells.push_back(cell);
    }
    const auto itemOf = [](const DisplayPtr& cell) -> const Image& {
        return static_cast<const Image&>(*static_cast<const Container&>(*cell).childAt(1));
    };
    strip_ = std::make_shared<CardsGrid>(
        cells,
        CardsGrid::Layout{.grid_height = STRIP_HEIGHT,
                          .starting_y = 1 - STRIP_HEIGHT,
                          .num_rows = 1,
                          .num_cols = strip.columns,
                          .margin_percent = strip.margin,
                          .slideTime = 0.3,
                          .xPartialItemMargin = 0.3,
                          .clickHandler = bath_.play.host.orGiveUp([this, itemOf](const DisplayPtr& cell) {
                              isPicked_ = true;
                              bath_.hint.Stop();
                              Selected(itemOf(cell));
                          })});
    // A hand that stayed would tap on whatever lies there now. One that shows how to rub may stay.
    strip_->onCurrentPageIndexChange = [this](unsigned page) {
        if (isPicked_) return;
        page == 0 ? bath_.hint.Resume() : bath_.hint.Pause();
    };
    strip_->AlignLeftOnFirstPage(strip.alignLeft && strip_->numPages() > 1);
    bath_.scene.addChild(strip_);
    Own(strip_);

    for (const DisplayPtr& cell : cells) {
        bath_.costs.AddCost(itemOf(cell).name, std::static_pointer_cast<Container>(cell),
                            {strip_->clickTrackers().at(cell->name).get()}, images.GetAtlas("main"),
                            {.widthScale = strip.tagWidth});
    }
    // The hint is shared by all steps, so one left by the step before must go first.
    bath_.hint.Stop();
    if (strip.clickHint && !cells.empty()) bath_.hint.Tap(*cells.front(), 0.5);
}

void BathStep::Done() {
    if (!std::exchange(isDone_, true)) bath_.offerGo();
}

void BathStep::SlideStripAway(std::function<void()> then) {
    // No more picks while it slides out to the right. If the step ends first, sliding_ ends with
    // life_ and the follow-up doesn't run.
    strip_->touchable = false;
    bath_.play.host.clock.tween(sliding_.anew(), *strip_, 1).x(1.1 * StageWidth()).then([this, then] {
        strip_->dispose();
        if (then) then();
    });
}

void BathStep::PlayToolSound(const NeededSound& sound) {
    // The flag falls back when the sound ends, so quick calls in a row don't stack sounds.
    if (std::exchange(isSounding_, true)) return;
    toolSound_ = sound.Play(life_, [this] { isSounding_ = false; });
}

}  // namespace game::pet_care
