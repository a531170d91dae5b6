#include "activities/pet_care/EatScene.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/KeepInReach.h"
#include "activities/pet_care/AnimalStatusManager.h"
#include "framework/base/utils/Random.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/stage/display/Display.h"

namespace game::pet_care {

namespace {

constexpr const char *HOT_FOOD = "food_1", *GIFT_BOX = "food_10";
constexpr const char* GIFT_PLACEMENT = "animal_washer_extra_food";
constexpr std::size_t FOODS = 8;
constexpr std::size_t LEAST_PLATES = 3;  // with the gift box
constexpr double MEAL_IN_BAR = 20;       // of the bar
// Of the stage.
constexpr double TABLE_TOP = 930.0 / 1280, STRIP_TOP = 935.0 / 1280;
constexpr double FRIDGE_FOOT = 0.64;
constexpr double ABOVE_TABLE = 0.8;  // of the pet
constexpr double JUMP_SECONDS = 3;   // by which a touch brings all that moves to its end

}  // namespace

bool IsInMouth(const Rect& food, const Rect& mouth) {
    const Rect both = food.common(mouth);
    return both.width >= 0.4 * food.width && both.height >= 0.2 * food.height;
}

EatScene::EatScene(GamePlay& play, PetPtr pet)
    : play_(play),
      clock_(play.host.mainClock),
      pet_(std::move(pet)),
      shop_(play, stock_, [this] { BuildStrip(); }) {}

void EatScene::Start() {
    name = "pet_kitchen";
    play_.host.info.HideAdBanner();
    play_.host.reportStart();
    progressbar_ = play_.InitProgressbar("eat");
    Furnish();
    BuildStrip();
    play_.host.info.ReportEventWithParam("animal_washer", "startEat");
}

void EatScene::End() {
    play_.host.reportCompletion();
    shop_.Close();
}

void EatScene::Furnish() {
    const ImagePtr fridge = play_.images().getImage("fridge_2");
    fridge->setPlace(StageWidth() - fridge->width(), FRIDGE_FOOT * StageHeight() - fridge->height());
    OnTap(life(), fridge, [this] { shop_.Open(*this, "fridge"); });

    table_ = play_.images().getImage("table");
    table_->setY(TABLE_TOP * StageHeight());
    Resize(*table_, StageWidth(), StageHeight() - table_->y());
    pet_->setPlace((StageWidth() - pet_->width()) / 2, table_->y() - ABOVE_TABLE * pet_->height());
    pet_->touchable = false;
    pet_->Part("mouth")->name = "pet_mouth";

    play_.ShowScenery("kitchen_scenery", life(), *this);
    for (const DisplayPtr& thing : std::vector<DisplayPtr>{fridge, pet_, table_}) addChild(thing);
}

// The plates

void EatScene::BuildStrip(const std::string& slideTo) {
    served_.end();
    for (const auto& portion : portions_) portion->image->dispose();
    portions_.clear();
    if (strip_) strip_->dispose();
    if (!isEating_) pet_->Repeat(Looking("idle"));

    std::vector<DisplayPtr> plates;
    const auto addPlate = [&](const std::string& food) {
        const auto plate = std::make_shared<Plate>(play_.images(), clock_, food);
        plates.push_back(plate);
        return plate;
    };
    addPlate(GIFT_BOX)->ShowGift([this] { AskForGift(); });
    std::size_t page = 0;
    for (const auto& [food, portions] : stock_.foods()) {
        if (!play_.images().FindTexture(food)) continue;  // damaged, or of another version
        if (page == 0 || food == slideTo) page = plates.size();
        const PlatePtr plate = addPlate(food);
        plate->ShowPortions(portions);
        Offer(plate, plate->Serve());
    }
    while (plates.size() < LEAST_PLATES) AddPlus(*addPlate(""));

    strip_ = std::make_shared<CardsGrid>(plates, CardsGrid::Layout{.grid_height = Plate::SIDE,
                                                                   .starting_y = STRIP_TOP,
                                                                   .num_rows = 1,
                                                                   .num_cols = 1,
                                                                   .slideTime = 0.3,
                                                                   .xPartialItemMargin = 0.5,
                                                                   .resizeOnScroll = true});
    strip_->scaleFactor(0.5);
    strip_->DisableFullScreenTouchTracking();
    addChildAt(strip_, indexOf(*table_) + 1);
    strip_->AddEventsListener();
    strip_->SetCurrentPage(static_cast<unsigned>(page));
    strip_->AdjustClipsLocations();
}

void EatScene::AddPlus(Plate& plate) {
    plate.ShowPlus([this] { shop_.Open(*this, "dish_plus"); });
}

void EatScene::AskForGift() {
    play_.host.info.soundMngr().PlayClickSound();
    const std::string food = "food_" + std::to_string(Utils::RandomIndex(FOODS) + 1);
    EarnByVideo(
        life(), GIFT_PLACEMENT, [this, food] { GiveGift(food); }, [food] { FoodStock().Add(food, 1); });
}

void EatScene::GiveGift(const std::string& food) {
    stock_.Add(food, 1);
    BuildStrip(food);
}

// From the plate to the mouth

void EatScene::Offer(const PlatePtr& plate, const ImagePtr& image) {
    Portion* portion = portions_.emplace_back(new Portion{plate, image}).get();
    portion->drag = std::make_unique<DragDropTracker>(
        [this, portion](const DisplayPtr& food, DragDropTracker&, const Touch* touch) {
            portion->held = touch->in(*food);
            clock_.advance(JUMP_SECONDS);
            if (portion->isOnPlate()) portion->scale = food->scale();
        },
        [this, portion] { Drop(*portion); },
        [this, portion](const DisplayPtr&, DragDropTracker&, const Touch* touch) { Lift(*portion, *touch); });
    portion->drag->DisableLocationUpdate = true;
    portion->drag->StartTracking(image);
}

/// From the plate only once the finger has gone up a little: until then its moves are the strip's.
void EatScene::Lift(Portion& portion, const Touch& touch) {
    DragDropTracker& drag = *portion.drag;
    if (!drag.DisableLocationUpdate) return;
    const double rise = drag.TouchStartPoint().y - touch.global.y;
    if (portion.isOnPlate() && rise <= Plate::SIDE * StageHeight() / 10) return;
    strip_->ManageTouch(true);
    Utils::ChangeParent(portion.image, *this);  // the other hand may move the plates
    const Point finger = touch.in(*this);
    portion.image->setPivot(portion.held.x, portion.held.y);
    portion.image->setPlace(finger.x, finger.y);
    if (isEating_) return;
    drag.DisableLocationUpdate = false;
    pet_->Once(Looking("eat_open_mouth"), nullptr, 4);
}

void EatScene::Drop(Portion& portion) {
    if (isEating_ && portion.isOnPlate()) return;
    if (isEating_) return KeepInReach(*portion.image);
    Utils::AlignPivots(*portion.image, "center", "bottom");
    clock_.call(served_, 0.1, [this] {
        strip_->ManageTouch(false);
        strip_->AdjustClipsLocations();
    });
    const bool isEaten = IsInMouth(portion.image->boundsIn(*this), pet_->Part("mouth")->boundsIn(*this));
    isEaten ? Eat(portion) : PutBack(portion);
}

void EatScene::Eat(const Portion& portion) {
    const std::string& food = portion.plate->food;
    progressbar_->setValue(progressbar_->value() + MEAL_IN_BAR);
    auto records = AnimalStatusManager::getInstance();
    const AnimalStatus status = records.Of(pet_->name);
    const double now = Loop::current().wallClock();
    records.Update(pet_->name, "eatCount", status.AreMealsOver(now) ? 1 : status.eatCount + 1);
    records.Update(pet_->name, "eatLastTime", now);
    stock_.Add(food, -1);
    portion.drag->StopTracking();
    ClearPlate(portion);
    Chew(food == HOT_FOOD);
}

void EatScene::ClearPlate(const Portion& portion) {
    const PlatePtr& plate = portion.plate;
    const std::vector<DisplayPtr>& plates = strip_->items();
    const int left = stock_.Portions(plate->food);
    if (left == 0 && plates.size() > LEAST_PLATES) {
        strip_->RemoveItem(static_cast<int>(std::ranges::find(plates, plate) - plates.begin()));
        strip_->SetCurrentPage(std::min(strip_->GetCurrentPage(), strip_->numPages() - 1));
        portion.image->dispose();
        return plate->dispose();
    }
    clock_.tween(served_, *portion.image, 0.2).scale(0).then([eaten = portion.image] { eaten->dispose(); });
    plate->ShowPortions(left);
    left > 0 ? Offer(plate, plate->ServeGrowing()) : AddPlus(*plate);
}

void EatScene::Chew(bool isHot) {
    const std::function<void()> rest = [this] {
        isEating_ = false;
        pet_->Repeat(Looking("idle"));
    };
    isEating_ = true;
    pet_->Once(Looking("eat_close_mouth"),
               [this, isHot, rest] { isHot ? pet_->Once(Looking("spicy"), rest) : rest(); });
}

void EatScene::PutBack(Portion& portion) {
    Utils::ChangeParent(portion.image, *portion.plate);
    const Point home = portion.plate->home();
    pet_->Once(Looking("eat_close_mouth"));
    clock_.tween(served_, *portion.image, 0.8, easeInOut)
        .x(home.x)
        .y(home.y)
        .scale(portion.scale)
        .each([this, flying = &portion, home, hasLanded = std::make_shared<bool>(false)] {
            if (flying->image->y() <= home.y - 5 || std::exchange(*hasLanded, true)) return;
            flying->plate->Wobble();
            flying->drag->DisableLocationUpdate = true;
            if (!isEating_) pet_->Repeat(Looking("idle"));
        });
}

}  // namespace game::pet_care
