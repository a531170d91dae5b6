/*
 * Lets the player choose a vehicle and then a map, sells what is locked, and starts the race with
 * the choice. LoadContent builds the cards and buttons once the sheets are there, AddSceneObjects
 * shows them, and Unload drops them. Both steps share one layout, and ShowStep swaps the strips;
 * whether the map strip has a parent tells the other methods which step it is. The strips report
 * the card in focus, which sets `vehicle_` or `map_`, and the next and play buttons act on these.
 */
#include "racing/selection/GameOptionsScene.h"

#include "framework/base/utils/Required.h"
#include "framework/screens/scenes/GameBase.h"
#include "racing/GameScore.h"

namespace game {

namespace {

// The order matters: `type_` and the buttons use these indexes, and the animations unpack the
// buttons as car, boat, plane, with the boat in the middle.
constexpr const char* TYPES[] = {"car", "boat", "plane"};
constexpr unsigned VEHICLE_COUNT_PER_TYPE = 11, MAP_COUNT_PER_TYPE = 3;
constexpr unsigned VEHICLE_DEFAULT_SELECTION_INDEX = 2, MAP_DEFAULT_SELECTION_INDEX = 1;
constexpr double FULL_TURN = 6.28319;
constexpr double BUTTON_DISTANCE = 250;  // design units

enum CardLayer { ground, picture };  // a map's card has only a ground; on top of what is locked, its price

Image& LayerOf(const Container& card, CardLayer layer) {
    return static_cast<Image&>(*card.children().at(layer));
}

std::string ButtonOf(const char* type) { return type + std::string("_select_btn"); }

/// It tells the index of the card that was tapped.
std::shared_ptr<FocusSelectionScrollContainer> MakeStrip(const Xml& xml,
                                                         std::function<void(unsigned)> onChange) {
    return std::make_shared<FocusSelectionScrollContainer>(
        xml, [onChange](const DisplayPtr& card) { onChange(static_cast<unsigned>(card->tag.toWhole())); });
}

// The tag carries the index that the strip reports later. The ground goes in first, as LayerOf
// finds it by its position.
ContainerPtr MakeCard(const std::string& kind, unsigned index, const TexturePtr& texture) {
    const auto card = std::make_shared<Container>();
    card->name = kind + "_" + std::to_string(index);
    card->tag = index;
    card->addChild(std::make_shared<Image>(texture));
    return card;
}

}  // namespace

GameOptionsScene::Prices::Prices(const Xml& info, std::size_t count) {
    // Without the element the list stays empty. For maps that means none is locked; for vehicles
    // the element is required.
    if (!info) return;
    costs = listFrom(info.attribute("costs"));
    tagPrefix = info.attribute("texture_prefix");
    if (costs.size() < count) throw Error("<" + info.name() + "> lacks costs");
}

GameOptionsScene::GameOptionsScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo)
    : AdScene(id, xml, game, gameInfo),
      layout_(xml.child("scene_layout"), {.blocking = false, .bgQuadClosing = false}),
      confirmation_(Required(xml, "purchase_confirmation_dialog")),
      notEnoughCoins_(Required(xml, "insufficient_coins_count_dialog")),
      vehiclePrices_(Required(xml, "vehicles_costs_info"), VEHICLE_COUNT_PER_TYPE),
      mapPrices_(xml.child("maps_costs_info"), MAP_COUNT_PER_TYPE),
      vehicleStrip_(MakeStrip(xml.child("scene_layout").child("vehicle_slider"),
                              [this](unsigned vehicle) { OnVehicleSelectionChange(vehicle); })),
      mapStrip_(
          MakeStrip(xml.child("scene_layout").child("map_slider"), [this](unsigned map) { map_ = map; })) {
    // Both popups send their buttons to the one GeneralHandler, which tells them apart by name.
    for (Dialog* popup : {&confirmation_, &notEnoughCoins_}) {
        popup->Centralize();
        popup->Init({}, {}, {}, [this](const DisplayPtr& control) { GeneralHandler(control->name); });
    }
}

// Before a visit

void GameOptionsScene::LoadContent(std::function<void()> onLoadComplete) {
    // The pictures come from the scene's sheets, so Build waits for these, and the caller hears of
    // it only when the cards exist.
    AdScene::LoadContent([this, onLoadComplete] {
        Build();
        onLoadComplete();
    });
}

void GameOptionsScene::Build() {
    made_ = {};
    for (Dialog* dialog : {&layout_, &confirmation_, &notEnoughCoins_}) dialog->SetAtlas(Atlas("main"));
    for (std::size_t i = 0; i < std::size(TYPES); ++i) {
        // Frame 1 marks the chosen type and frame 0 the others. The clip is paused because its
        // frames show a state, not a film.
        made_.typeButtons[i] =
            std::make_shared<Clip>(Pictures("main", TYPES[i] + std::string("_btn_"), 2), 1);
        made_.typeButtons[i]->pause();
    }
    for (unsigned i = 0; i < VEHICLE_COUNT_PER_TYPE; ++i) made_.vehicleCards.push_back(MakeVehicleCard(i));
    // Stands for the chosen vehicle in the map step. It starts with the default card's picture and
    // follows the selection from then on.
    made_.chosen = std::make_shared<Image>(
        LayerOf(*made_.vehicleCards[VEHICLE_DEFAULT_SELECTION_INDEX], picture).texture());
    const auto maps = Pictures("main", "map_" + type(), MAP_COUNT_PER_TYPE);
    for (unsigned i = 0; i < MAP_COUNT_PER_TYPE; ++i) {
        made_.mapCards.push_back(MakeCard("map", i, maps[i]));
        if (IsMapLocked(i)) AddPrice(*made_.mapCards[i], mapPrices_, i);
    }

    vehicleStrip_->Items({made_.vehicleCards.begin(), made_.vehicleCards.end()});
    mapStrip_->Items({made_.mapCards.begin(), made_.mapCards.end()});
}

ContainerPtr GameOptionsScene::MakeVehicleCard(unsigned vehicle) {
    const ContainerPtr card = MakeCard("vehicle", vehicle, Picture("vehicles", type() + "_bg"));
    const auto image = std::make_shared<Image>(Pictures("vehicles", type(), VEHICLE_COUNT_PER_TYPE)[vehicle]);
    // Centres the vehicle on its background.
    image->setPlace((card->width() - image->width()) / 2, (card->height() - image->height()) / 2);
    card->addChild(image);
    // The price goes on last. LayerOf counts on ground and picture at 0 and 1, and ShowPurchase
    // takes the price off from the end.
    if (IsVehicleLocked(vehicle)) AddPrice(*card, vehiclePrices_, vehicle);
    return card;
}

void GameOptionsScene::AddPrice(Container& card, const Prices& prices, unsigned index) {
    // The costs are kept as text, so a cost of 500 is shown by the picture whose name is the
    // prefix followed by 500.
    card.addChild(std::make_shared<Image>(Picture("main", prices.tagPrefix + prices.costs[index])));
}

// May return more than `count`, never fewer, so callers can use each index below it.
std::vector<TexturePtr> GameOptionsScene::Pictures(const std::string& sheet, const std::string& prefix,
                                                   std::size_t count) {
    std::vector<TexturePtr> pictures = AtlasTextures(sheet, prefix);
    if (pictures.size() < count) throw Error(name() + ": its sheet " + sheet + " has too few of " + prefix);
    return pictures;
}

TexturePtr GameOptionsScene::Picture(const std::string& sheet, const std::string& pictureName) {
    if (const TexturePtr texture = AtlasTextureFromName(sheet, pictureName)) return texture;
    throw Error(name() + ": its sheet " + sheet + " has no picture " + pictureName);
}

std::string GameOptionsScene::type() const { return TYPES[type_]; }

// The visit

void GameOptionsScene::AddSceneObjects() {
    AdScene::AddSceneObjects();
    Dialog::DisplayObjects objects{{"selected_veh", made_.chosen}};
    Dialog::Handlers handlers{{"next_btn", [this] { OnNextClick(); }},
                              {"back_btn", [this] { OnBackClick(); }},
                              {"play_btn", [this] { OnPlayClick(); }},
                              {"home_btn", [this] { game().LoadPreviousScene(); }}};
    for (unsigned i = 0; i < std::size(TYPES); ++i) {
        objects[ButtonOf(TYPES[i])] = made_.typeButtons[i];
        handlers[ButtonOf(TYPES[i])] = [this, i] { OnVehicleTypeChange(i); };
    }
    // Invisible during the vehicle step; HideTypeButtons fades it in.
    made_.chosen->setAlpha(0);
    layout_.Init(handlers, objects, {{"money", GameScore::Instance().TotalNumOfCoins()}});
    layout_.ShowDialog({.onLoadComplete = [this] {
        // Must come before the type is set: while the map strip is on the stage,
        // OnVehicleTypeChange does nothing.
        ShowStep(false);
        OnVehicleTypeChange(type_);
    }});
}

void GameOptionsScene::AddEventsListners() {
    AdScene::AddEventsListners();
    layout_.StartEventsTracking();
    // The strips are no part of the layout's tracking, so they are switched on and off beside it.
    vehicleStrip_->AddEventsListners();
    mapStrip_->AddEventsListners();
}

void GameOptionsScene::RemoveEventsListners() {
    AdScene::RemoveEventsListners();
    layout_.StopEventsTracking();
    vehicleStrip_->RemoveEventsListners();
    mapStrip_->RemoveEventsListners();
}

void GameOptionsScene::RemoveSceneObjects() {
    ClosePopups();
    layout_.CloseDialog();
    // ShowStep puts the strips straight on the stage, so closing the layout doesn't remove them.
    vehicleStrip_->removeFromParent();
    mapStrip_->removeFromParent();
    AdScene::RemoveSceneObjects();
}

void GameOptionsScene::Unload(bool peformSafeUnloadOnly) {
    AdScene::Unload(peformSafeUnloadOnly);
    layout_.CloseDialog();
    // It must not keep the buttons and the picture that are dropped with `made_`. After this,
    // LoadContent has to run before the next visit.
    layout_.DisplayObjectsDictionary().clear();
    vehicleStrip_->Unload();
    mapStrip_->Unload();
    made_ = {};
}

// The vehicle

void GameOptionsScene::OnVehicleTypeChange(unsigned newType) {
    const ClipPtr button = made_.typeButtons[newType];
    // The type is already chosen. Going on would throw the strip back to the default vehicle.
    if (button->currentFrame() == 1) return;
    if (mapStrip_->parent()) return;  // the buttons are on their way out: it would choose a vehicle unpaid
    for (const ClipPtr& each : made_.typeButtons) each->setCurrentFrame(each == button ? 1 : 0);
    if (Container* parent = button->parent()) parent->addChild(button);
    type_ = newType;

    const auto pictures = Pictures("vehicles", type(), VEHICLE_COUNT_PER_TYPE);
    // The cards stay and only their textures change. The prices can stay too, because a lock
    // depends on the index alone: vehicle 3, once bought as a car, is also open as a boat and as a
    // plane.
    for (unsigned i = 0; i < VEHICLE_COUNT_PER_TYPE; ++i) {
        LayerOf(*made_.vehicleCards[i], ground).setTexture(Picture("vehicles", type() + "_bg"));
        LayerOf(*made_.vehicleCards[i], picture).setTexture(pictures[i]);
    }
    vehicleStrip_->Scroll(VEHICLE_DEFAULT_SELECTION_INDEX, true);
    OnVehicleSelectionChange(VEHICLE_DEFAULT_SELECTION_INDEX);  // the strip is silent if it had the focus
}

void GameOptionsScene::OnVehicleSelectionChange(unsigned vehicle) {
    vehicle_ = vehicle;
    // Takes the texture from the card, so on a change of type the cards must have their new
    // pictures before this runs.
    made_.chosen->setTexture(LayerOf(*made_.vehicleCards[vehicle], picture).texture());
}

void GameOptionsScene::OnNextClick() {
    IsVehicleLocked(vehicle_) ? OfferFor(vehiclePrices_.of(vehicle_)) : GoToMapSelection();
}

// The map

void GameOptionsScene::GoToMapSelection() {
    // The map cards were built for the type chosen at load time, so their pictures are brought up
    // to date on each way to this step. Prices depend on the index and stay.
    const auto maps = Pictures("main", "map_" + type(), MAP_COUNT_PER_TYPE);
    for (unsigned i = 0; i < MAP_COUNT_PER_TYPE; ++i) LayerOf(*made_.mapCards[i], ground).setTexture(maps[i]);
    ShowStep(true);
    HideTypeButtons();
    mapStrip_->Scroll(MAP_DEFAULT_SELECTION_INDEX);
}

void GameOptionsScene::OnBackClick() {
    ShowStep(false);
    ShowTypeButtons();
    vehicleStrip_->Scroll(VEHICLE_DEFAULT_SELECTION_INDEX);
}

void GameOptionsScene::OnPlayClick() { IsMapLocked(map_) ? OfferFor(mapPrices_.of(map_)) : StartGame(); }

void GameOptionsScene::StartGame() {
    // The race reads these when it is set up: ObstaclesManager takes its collision width from the
    // type and keeps the chosen car out of the traffic. They must be written before the next scene
    // loads.
    gameInfo().Globals()["selected_veh_type"] = type();
    gameInfo().Globals()["selected_map_index"] = map_;
    GameScore::Instance().SetSelectedCar(vehicle_);
    game().LoadNextScene();
}

// What isn't open yet

bool GameOptionsScene::IsVehicleLocked(unsigned vehicle) const {
    return !GameScore::Holds(GameScore::Instance().UnlockedVeciclesIndexes(), vehicle);
}

bool GameOptionsScene::IsMapLocked(unsigned map) const {
    return !mapPrices_.costs.empty() && !GameScore::Holds(GameScore::Instance().UnlockedMapsIndexes(), map);
}

// Having exactly the price is enough: 500 coins buy what costs 500. Nothing is spent here, as the
// purchase waits for the answer in the popup.
void GameOptionsScene::OfferFor(unsigned price) {
    (GameScore::Instance().TotalNumOfCoins() >= price ? confirmation_ : notEnoughCoins_)
        .ShowDialog({.wayOut = "exit_btn"});
}

void GameOptionsScene::GeneralHandler(const std::string& control) {
    // Noted before the popups close, since it asks whether the confirmation is open. The same
    // button name from the other popup buys nothing.
    const bool isAccepted = control == "accept_btn" && confirmation_.IsActive();
    if (isAccepted || control == "exit_btn") ClosePopups();
    // The map strip is on the stage only in the map step, so it tells which of the two was
    // offered.
    if (isAccepted) mapStrip_->parent() ? PurchaseCurrentMap() : PurchaseCurrentVehicle();
}

void GameOptionsScene::ClosePopups() {
    confirmation_.CloseDialog();
    notEnoughCoins_.CloseDialog();
}

void GameOptionsScene::PurchaseCurrentVehicle() {
    // The purchase comes first, so that ShowPurchase reads the coins that are left. The player
    // then moves on without another tap on next.
    GameScore::Instance().UnlockVecicle(vehicle_, vehiclePrices_.of(vehicle_));
    ShowPurchase(*made_.vehicleCards[vehicle_]);
    GoToMapSelection();
}

void GameOptionsScene::PurchaseCurrentMap() {
    GameScore::Instance().UnlockMap(map_, mapPrices_.of(map_));
    ShowPurchase(*made_.mapCards[map_]);
    StartGame();
}

// Only for a card that still has its price. From any other it would take off the vehicle's
// picture, or the ground of a map.
void GameOptionsScene::ShowPurchase(Container& card) {
    card.removeChildAt(card.childCount() - 1);  // its price
    layout_.UpdateNumericField("money", GameScore::Instance().TotalNumOfCoins(), true);
}

// From step to step

void GameOptionsScene::ShowStep(bool isMapStep) {
    (isMapStep ? vehicleStrip_ : mapStrip_)->removeFromParent();
    // Exactly one strip is on the stage after this, which is what the checks for the map strip's
    // parent depend on.
    Loop::current().stage().addChild(isMapStep ? mapStrip_ : vehicleStrip_);
    layout_.Hide({"next_btn"}, isMapStep);
    layout_.Hide({"back_btn", "play_btn"}, !isMapStep);
}

void GameOptionsScene::HideTypeButtons() {
    Clock& clock = Loop::current().clock();
    const auto& [car, boat, plane] = made_.typeButtons;
    // Car and plane roll to the boat from both sides for 1.5 seconds. Then all three shrink until
    // 1.7, and from 2 to 2.5 the chosen vehicle fades in where the layout has it.
    clock.tween(turning_.anew(), *car, 1.5, easeOutBounce).x(boat->x()).rotation(FULL_TURN);
    clock.tween(turning_, *plane, 1.5, easeOutBounce).x(boat->x()).rotation(-FULL_TURN);
    for (const ClipPtr& button : made_.typeButtons) clock.tween(turning_, *button, 0.2).scale(0).delay(1.5);
    clock.tween(turning_, *made_.chosen, 0.5).alpha(1).delay(2);
}

void GameOptionsScene::ShowTypeButtons() {
    Clock& clock = Loop::current().clock();
    const auto& [car, boat, plane] = made_.typeButtons;
    // The distance is in design units and has to be scaled: at a scale of 0.5, the buttons end up
    // 125 pixels from the boat.
    const double scale = gameInfo().scale(), apart = BUTTON_DISTANCE * scale;
    clock.tween(turning_.anew(), *made_.chosen, 0.5).alpha(0);
    for (const ClipPtr& button : made_.typeButtons)
        clock.tween(turning_, *button, 0.2).scale(scale).delay(0.5);
    // The way back in reverse order: the vehicle fades by 0.5, the buttons grow until 0.7, and car
    // and plane roll out from 1 to 2.5. Their places are reckoned from the boat, whose x neither
    // animation changes, so they come out the same however often the player goes back and forth.
    clock.tween(turning_, *car, 1.5, easeOutBounce).x(boat->x() - apart).rotation(-FULL_TURN).delay(1);
    clock.tween(turning_, *plane, 1.5, easeOutBounce).x(boat->x() + apart).rotation(FULL_TURN).delay(1);
}

}  // namespace game
