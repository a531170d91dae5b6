/*
 * Shows candies in three strips and passes each tapped or dragged one to its owner as a copy on
 * the layer. The constructor makes the empty strips and the bar of dishes, then opens the animated
 * one. Choose switches between strips and fills one through AddCell on its first visit. The same
 * wasChosen flags steer the hint, which points only at dishes not yet opened. Close ends dish
 * taps, candy trackers and scrolling together, while the pictures stay on the layer.
 */
#include "activities/cake/CandyShelf.h"

#include <cmath>

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/info/GameInfo.h"

namespace game::cake {

namespace {

// Design units.
constexpr double SHELF_HEIGHT = 150, CELL_GAP = 18, INSET = 10;
constexpr double CELL_WIDTH = 100, CELL_HEIGHT = 0.9 * SHELF_HEIGHT;

constexpr double FILLED = 0.9;  // of a cell by a large candy, of the bar by a dish
constexpr double IDLE_DISH_ALPHA = 0.3;
constexpr double HAND_SCALE = 0.6;
constexpr unsigned CANDIES_BEFORE_UP_HINT = 2, CANDIES_BEFORE_SIDE_HINT = 4;

// The rows must keep the order of the enum UP, SIDE, ANIMATED, because one index serves both this
// table and dishes_.
constexpr struct {
    const char *name, *picture, *candy;  // the last names each of its candies
    std::vector<Candy> Assortment::*candies;
} DISHES[] = {{"up", "up_objects", "up_cnd", &Assortment::up},
              {"side", "down_objects", "down_cnd", &Assortment::side},
              {"animated", "animated_objects", "animated_up_cnd", &Assortment::animated}};

// A picture that already fits keeps its size. In a cell of 100 by 135, one of 200 by 150 is wider
// than tall and is brought to a width of 90.
void ShrinkInto(Image& picture, const Image& filler) {
    if (picture.width() <= filler.width() && picture.height() <= filler.height()) return;
    if (picture.width() > picture.height())
        FitWidth(picture, FILLED * filler.width());
    else
        FitHeight(picture, FILLED * filler.height());
}

}  // namespace

CandyShelf::CandyShelf(const ContainerPtr& layer, const Assortment& assortment, ItemsCostManager& costs,
                       Setup setup)
    : layer_(layer),
      assortment_(assortment),
      costs_(costs),
      setup_(std::move(setup)),
      hint_(setup_.base.atlas()->texture("hand_pointer_side"), HAND_SCALE, NONE, std::nullopt, layer) {
    setup_.candies.Require({"quad"});
    // The strips come before the bar, but their y can be set only once the bar has its height and
    // place. Choose comes last because it touches the strip and the image of every dish.
    for (std::size_t i = 0; i < dishes_.size(); ++i) dishes_[i].strip = CreateScroller(DISHES[i].candy);
    const ContainerPtr bar = AddCandiesTypes();
    bar->setY(setup_.bottom - bar->height());
    for (const Dish& dish : dishes_) dish.strip->setY(bar->y() - dish.strip->height());
    Choose(ANIMATED);
}

// The up dish is hinted at first, and the side dish only after up has been opened. The counts must
// be exceeded: the up hint needs a third candy and the side hint a fifth.
void CandyShelf::ShowCategorySelectionHint(unsigned candies) {
    const bool knowsUp = dishes_[UP].wasChosen;
    const Dish& next = dishes_[knowsUp ? SIDE : UP];
    if (next.wasChosen || candies <= (knowsUp ? CANDIES_BEFORE_SIDE_HINT : CANDIES_BEFORE_UP_HINT)) return;
    const Rect dish = next.image->boundsIn(*layer_);
    HintManager::ShowClickHint(hint_, {dish.x + 0.8 * dish.width, dish.y + 0.4 * dish.height});
}

void CandyShelf::Close() {
    StopHint();
    open_.end();
    costs_.ClearTrackers();
    for (const Dish& dish : dishes_) {
        dish.strip->StopTracking();
        dish.strip->stopScrolling();
        dish.strip->setScrolling(false);
    }
}

// The strips

PagedStripPtr CandyShelf::CreateScroller(const std::string& imageName) {
    const double scale = DesignScale();
    const auto strip = std::make_shared<PagedStrip>(
        PagedStrip::Layout{.height = SHELF_HEIGHT * scale,
                           .gap = CELL_GAP * scale,
                           .inset = INSET * scale,
                           .pageWidth = StageWidth() - (CELL_WIDTH / 2 + INSET) * scale});
    strip->name = imageName + "_strip";
    strip->setBackground(setup_.base.MakeImage("banner"));
    layer_->addChild(strip);
    return strip;
}

// The transparent quad gives every cell the same size whatever its picture measures, and the
// picture is centred on it. The callbacks hold the candy by value, so they don't depend on the
// reference passed in here.
void CandyShelf::AddCell(PagedStrip& strip, const Candy& candy, const std::string& imageName) {
    const ImagePtr filler = Sized(setup_.candies.MakeImage("quad"), CELL_WIDTH, CELL_HEIGHT);
    filler->setAlpha(0);
    const ImagePtr picture = Scaled(setup_.candies.MakeImage(candy.name));
    picture->name = imageName;
    ShrinkInto(*picture, *filler);
    CentreOn(*picture, filler->bounds().centre());
    const ContainerPtr cell = NamedContainer(candy.name);
    cell->addChild(filler);
    cell->addChild(picture);

    const PagedStrip::Drag drag = {
        .picture = picture,
        .parent = layer_,
        .place =
            [picture](Image& copy, Point start) {
                // The scale is set before the place, which is worked out from the scaled size. A
                // copy of 60 by 80 started at (200, 300) goes to (170, 220), with its bottom
                // centre at the touch.
                copy.name = picture->name;
                copy.setScale(picture->scale());
                copy.setPlace(start.x - copy.width() / 2, start.y - copy.height());
            },
        .isOut = [](const Image& copy, Point start,
                    Point finger) { return std::abs(finger.y - start.y) > copy.height() / 2; },
        .onOut = [this, candy] { setup_.onOut(candy); },
        .onDrop = [this, candy](const ImagePtr& copy) { setup_.onDrop(candy, copy); }};
    const auto trackers = strip.Add(
        cell, [this, candy, picture] { ObjectClicked(candy, *picture); }, drag);
    // The cost manager gets the cell's trackers too; Close has it clear them, so that candies stop
    // answering.
    costs_.AddCost(candy.name, cell, trackers, setup_.candies.atlas());
}

// The picture sits inside a cell of a strip, so its bounds are converted to the layer's
// coordinates before the copy is centred there. From then on the owner's callback decides what
// becomes of the copy.
void CandyShelf::ObjectClicked(const Candy& candy, const Image& picture) {
    Click();
    const ImagePtr copy = setup_.candies.MakeImage(candy.name);
    copy->name = picture.name;
    copy->setScale(picture.scale());
    CentreOn(*copy, picture.boundsIn(*layer_).centre());
    layer_->addChild(copy);
    setup_.onTap(candy, copy);
}

// The dishes

ContainerPtr CandyShelf::AddCandiesTypes() {
    const ImagePtr ground = setup_.base.MakeImage("choose_objects_banner");
    FitWidth(*ground, StageWidth());
    const auto bar = std::make_shared<Container>();
    bar->addChild(ground);
    for (std::size_t i = 0; i < dishes_.size(); ++i) {
        const ImagePtr image = dishes_[i].image = setup_.base.MakeImage(DISHES[i].picture);
        image->name = DISHES[i].name;
        FitHeight(*image, FILLED * ground->height());
        // Every gap is based on the up dish's width, whose image is set in the first round, before
        // this line needs it. With a stage 1000 wide and dishes of 200, the gap is 100 and the
        // dishes start at 100, 400 and 700.
        const double gap = (StageWidth() - 3 * dishes_[UP].image->width()) / 4;
        const double left = i == 0 ? 0 : dishes_[i - 1].image->bounds().right();
        image->setPlace(left + gap, (ground->height() - image->height()) / 2);
        bar->addChild(image);
        OnTap(open_, image, [this, i] { onCandyDishClicked(i); });
    }
    layer_->addChild(bar);
    return bar;
}

// The flag is read before Choose sets it. Going back to a dish opened earlier leaves a running
// hint alone, since that hint points at another one.
void CandyShelf::onCandyDishClicked(std::size_t dish) {
    Click();
    if (!dishes_[dish].wasChosen) StopHint();
    Choose(dish);
}

void CandyShelf::Choose(std::size_t index) {
    Dish& chosen = dishes_[index];
    for (const Dish& dish : dishes_) {
        dish.strip->setVisible(&dish == &chosen);
        dish.image->setAlpha(&dish == &chosen ? 1 : IDLE_DISH_ALPHA);
    }
    // The exchange marks the dish and tells whether it was opened before, so its cells are added
    // and the event is reported once. The constructor's own choice counts as such a first opening.
    if (std::exchange(chosen.wasChosen, true)) return;
    for (const Candy& candy : assortment_.*DISHES[index].candies)
        runGuarded([&] { AddCell(*chosen.strip, candy, DISHES[index].candy); });  // without its picture: none
    GameInfo::gloablGameInfo().ReportEventWithParam("cake_dish_selection", chosen.image->name);
}

}  // namespace game::cake
