/*
 * Shows the pet with a bath and a food button, and sends the stage on to the scene that is picked.
 * Start makes the pet first, since the buttons use its name, and takes both levels at the same
 * moment. Taps and the return to the game are bound to choosing_, which Choose ends, so one choice
 * is made per visit. The pet then plays its happy movement before the scene is left.
 */
#include "activities/pet_care/SelectionScene.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/pet_care/AnimalStatusManager.h"
#include "framework/stage/strips/CardsGrid.h"

namespace game::pet_care {

namespace {

constexpr double WINDOW_X = 54.0 / 768, WINDOW_Y = 150.0 / 1280;  // of the stage
constexpr double PET_SCALE = 0.86;
constexpr double BUTTON_SIZE = 196, BUTTON_LIFT = 70;         // design units; the lift clears the ears
constexpr double BATH_BUTTON_X = 0.14, FOOD_BUTTON_X = 0.86;  // of the carpet
constexpr double INSIDE_RIM = 0.85;                           // of a button
constexpr double CARD_HEIGHT = 0.3, CARD_GROWTH = 0.5;

}  // namespace

void SelectionScene::Start() {
    name = "pet_room";
    play_.ShowScenery("room_scenery", life(), *this);
    AddWindows();
    pet_ = Scaled(play_.NewPet(), PET_SCALE);
    play_.UpdateAnimal(*pet_);

    auto records = AnimalStatusManager::getInstance();
    const AnimalStatus status = records.Of(pet_->name);
    const double now = Loop::current().wallClock();
    const double washLevel = status.WashLevel(now), foodLevel = status.FoodLevel(now);
    if (status.AreMealsOver(now)) records.Update(pet_->name, "eatCount", 0);
    const ContainerPtr bathButton = MakeButton("bath", washLevel, START_BATH_PHASE);
    const ContainerPtr foodButton = MakeButton("eat", foodLevel, START_EAT_PHASE);
    AddCard(bathButton, foodButton);

    pet_->Repeat(Looking("idle"));
    // Looking puts the wash status in front of the action, so a status of "dirty" gives
    // "dirty_waving" and then "dirty_waiting".
    OnTap(choosing_, pet_, [this] { pet_->PlayAnimationThenResume(Looking("waving"), Looking("waiting")); });
    play_.host.info.ShowAdBanner();
    // The levels are fixed at the time of Start, so the scene is asked for anew instead of being
    // brought up to date.
    Loop::current().returned.listen(choosing_, [this] { send(ANIMAL_SELECTION); });  // hours may have passed
    hint_.emplace(PetHint::Hand::fromBelow, self());
    // The hand points at the lower level, and at the bath when they are equal: 0.4 for the bath
    // and 0.7 for the food give the bath.
    hint_->Tap(washLevel <= foodLevel ? *bathButton : *foodButton);
}

void SelectionScene::AddWindows() {
    for (const bool isLeft : {true, false}) {
        const ImagePtr window = play_.images().getImage("choose_animal_window");
        const double edge = WINDOW_X * StageWidth();
        window->setPlace(isLeft ? edge : StageWidth() - edge - window->width(), WINDOW_Y * StageHeight());
        addChild(window);
    }
}

/// The level rises behind the button's picture, within its shape.
ContainerPtr SelectionScene::MakeButton(const std::string& id, double level, const char* event) {
    const auto picture = [this](const std::string& texture) {
        return Sized(play_.images().getImage(texture), BUTTON_SIZE, BUTTON_SIZE);
    };
    const auto bar =
        std::make_shared<FillBar>(FillBar::Direction::up, picture("red_fill"), picture("green_fill"));
    const ImagePtr shape = picture(pet_->name + "_btn");
    shape->setMaskThreshold(0.5);
    bar->name = id + "_level";
    bar->setMask(shape);
    bar->setValue(level);
    bar->setScale(INSIDE_RIM);
    const ImagePtr rim = picture(id + "_empty");
    // Follows setScale, so that the bar is centred at its final size. In design units that is 0.85
    // * 196 = 166.6, which leaves 14.7 for the rim on either side.
    CentreOn(*bar, rim->bounds().centre());

    const ContainerPtr button = NamedContainer(id + "_button");
    button->addChild(bar);
    button->addChild(rim);
    OnTap(choosing_, button, [this, id, event] { Choose(id, event); });
    return button;
}

void SelectionScene::AddCard(const ContainerPtr& bathButton, const ContainerPtr& foodButton) {
    const ImagePtr carpet = play_.images().getImage("carpet");
    const double width = carpet->width();
    carpet->touchable = false;
    pet_->setPlace((width - pet_->width()) / 2, BUTTON_LIFT * DesignScale());
    // The pet's lower edge falls at 0.6 of the carpet's height: with that edge at 800 and a carpet
    // 200 high, the carpet starts at 680.
    carpet->setY(pet_->bounds().bottom() - 0.6 * carpet->height());
    bathButton->setX(BATH_BUTTON_X * width - bathButton->width() / 2);
    foodButton->setX(FOOD_BUTTON_X * width - foodButton->width() / 2);

    const auto card = std::make_shared<Container>();
    for (const DisplayPtr& part : std::vector<DisplayPtr>{carpet, pet_, foodButton, bathButton})
        card->addChild(part);
    // The grown card takes 0.3 * 1.5 = 0.45 of the stage's height, so it starts at 0.55, or at
    // 0.45 when a banner takes a tenth.
    const double top = 1 - CARD_HEIGHT * (1 + CARD_GROWTH) - play_.host.info.bannerHeight() / StageHeight();
    const auto strip = std::make_shared<CardsGrid>(std::vector<DisplayPtr>{card},
                                                   CardsGrid::Layout{.grid_height = CARD_HEIGHT,
                                                                     .starting_y = top,
                                                                     .num_rows = 1,
                                                                     .num_cols = 1,
                                                                     .margin_percent = 0.02,
                                                                     .xPartialItemMargin = 0.5,
                                                                     .resizeOnScroll = true});
    strip->scaleFactor(CARD_GROWTH);
    addChild(strip);
}

void SelectionScene::Choose(const std::string& id, const char* event) {
    hint_->Stop();
    play_.host.info.soundMngr().PlayClickSound();
    play_.host.info.ReportEventWithParam("animal_washer_selection", id);
    const auto leave = [this, event] {
        pet_->Undress();
        play_.host.info.ShowInterstitialAd();
        send(event, pet_);
    };
    // The call with no delay takes leave out of the figure's completed signal, since send may end
    // this scene.
    pet_->Once(Looking("happy"), [this, leave] { play_.host.clock.call(life(), 0, leave); });
    // Without this a tap on the pet could replace the happy movement and drop leave with it. It
    // comes last because id refers into the tap listener that choosing_ holds.
    choosing_.end();
}

}  // namespace game::pet_care
