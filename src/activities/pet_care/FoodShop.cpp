#include "activities/pet_care/FoodShop.h"

#include "activities/common/SpanStage.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::pet_care {

namespace {

// Design units, before the layout.
constexpr double ITEM_WIDTH = 233, ITEM_HEIGHT = 300, WARE_SIZE = 200;
constexpr double CRATE_WIDTH = 222, CRATE_HEIGHT = 130;

constexpr double FLIGHT_SECONDS = 1.5;

}  // namespace

FoodShop::FoodShop(GamePlay& play, FoodStock& stock, std::function<void()> onLeft)
    : play_(play),
      stock_(stock),
      onLeft_(std::move(onLeft)),
      stall_(Required(play.host.kit.xml, "shop_scene"), {.blocking = false}),
      costs_("animal_washer_food_shop", play.host.kit.xml.child("food_cost")) {
    costs_.Parse();
    costs_.coinsCounter = play.coinsCounter();

    // On the stage's bottom, however tall that is, and from edge to edge: the stall covers the plates and
    // leaves the back button free.
    AssetsPositionerInfo& layout = stall_.DialogPositioner();
    if (const AssetDimensions* box = layout.positionerDim())
        layout.UpdateAssetsPosition(box->x, StageHeight() - layout.PositionerRect().height);
    SpanStage(layout, "stall");
}

void FoodShop::Open(Container& kitchen, const char* from) {
    if (stall_.IsActive()) return;
    play_.host.info.ReportEventWithParam("animal_washer_enter_shop_from", from);
    Dialog::DisplayObjects items;
    for (const std::string& food : stall_.DialogPositioner().GetAssetPositionsWithPrefix("food_"))
        items[food] = MakeItem(food);
    costs_.OnItemClicked.listen(open_, [this](const DisplayPtr& item) { Paying(item->name); });

    stall_.SetAtlas(play_.images().GetAtlas("food"));
    stall_.Init({}, items, {}, [this](const DisplayPtr& tapped) {
        if (tapped->name != "done_btn") return;
        Close();
        onLeft_();
    });
    const auto opened = [this] {
        LetFingersGo();
        coinsCounterParent_ = play_.coinsCounter()->parent();
        layer_->addChild(play_.coinsCounter());
        play_.host.kit.sounds.shopEnter.Play();
    };
    kitchen.addChild(layer_);
    stall_.ShowDialog({.onLoadComplete = opened, .parentSprite = layer_});
}

void FoodShop::Close() {
    open_.end();
    if (coinsCounterParent_ && play_.coinsCounter()->stage())
        coinsCounterParent_->addChild(play_.coinsCounter());
    coinsCounterParent_ = nullptr;
    stall_.CloseDialog();
    layer_->dispose();
    taps_.clear();
    paid_.clear();
}

ContainerPtr FoodShop::MakeItem(const std::string& food) {
    const auto item = std::make_shared<Box>(ITEM_WIDTH * DesignScale(), ITEM_HEIGHT * DesignScale());
    if (play_.images().FindTexture("crate")) {
        const ImagePtr crate = Fitted(play_.images().getImage("crate"), CRATE_WIDTH, CRATE_HEIGHT);
        crate->setPlace((item->width() - crate->width()) / 2, item->height() - crate->height());
        item->addChild(crate);
    }
    const ImagePtr image = Fitted(play_.images().getImage(food), WARE_SIZE, WARE_SIZE);
    image->name = "offered_" + food;
    image->setPlace((item->width() - image->width()) / 2, 0);
    taps_.push_back(std::make_unique<ButtonClickTracker>([this, food, image] {
        if (paid_[food] > 0) {
            --paid_[food];
        } else {
            stock_.Add(food, 1);
        }
        FlyToCart(image);
    }));
    taps_.back()->StartTracking(item);
    costs_.AddCost(food, item, {taps_.back().get()}, play_.images().GetAtlas("food"));
    item->addChild(image);
    return item;
}

/// Told just before the coins are taken, whose flush then writes the portion too.
void FoodShop::Paying(const std::string& food) {
    const ItemsCostManager::Asset& cost = costs_.assets().at(food);
    if (cost.type == "video" || cost.price > play_.coinsCounter()->Value()) return;
    stock_.AddWithPayment(food);
    ++paid_[food];
}

void FoodShop::FlyToCart(const ImagePtr& shown) {
    play_.host.kit.sounds.shop.Play();
    const DisplayPtr cart = stall_.DialogPositioner().GetObjectAtPosition("cart");
    if (!cart) return;
    const Rect from = shown->boundsIn(*layer_), to = cart->boundsIn(*layer_);
    const auto copy = std::make_shared<Image>(shown->texture());
    Stretched(copy, from);
    copy->touchable = false;
    Utils::AlignPivots(*copy);
    layer_->addChild(copy);
    layer_->addChild(cart);
    shown->setAlpha(0);

    Clock& clock = play_.host.mainClock;
    clock.tween(open_, *copy, FLIGHT_SECONDS * (1 - shown->x() / StageHeight()), easeInBack)
        .x(to.centre().x)
        .y(to.centre().y)
        .alpha(0.7)
        .then([this, copy, shown] {
            copy->dispose();
            play_.host.mainClock.tween(open_, *shown, 0.2).alpha(1);
        });
}

}  // namespace game::pet_care
