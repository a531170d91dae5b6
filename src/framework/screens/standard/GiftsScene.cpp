/*
 * Lets the player pick one sticker, award or animated figure as a gift and adds it to a stored
 * collection, or just shows that collection in gallery mode. Each load reads the mode from the
 * globals and so settles which selector and which stored list the visit uses. Showing puts the
 * parts on the stage in layers and keeps them in now_, whose mayChoose allows a single gift. A
 * drop or click from the strip ends in GiftItemSelected, and removing the scene objects disposes
 * of what was shown and empties now_.
 */
#include "framework/screens/standard/GiftsScene.h"

#include "framework/base/utils/Required.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/decoration/SkeletonDecorationSelector.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/icons/SimpleButtonControl.h"
#include "framework/screens/selection/PagesOnOffDots.h"
#include "framework/stage/animation/FireworkAnimation.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/strips/CardsGrid.h"
#include "framework/stage/widgets/HintManager.h"

namespace game {

namespace {

constexpr const char* SHEET = "main";
// collection() indexes this with the numeric value of kind_, so the order has to follow that of
// GiftKind.
constexpr const char* COLLECTIONS[] = {"userStickersName", "userAwardsName",
                                       "userAnimatedStickersName"};  // by kind
constexpr const char* COUNTER_PICTURE = "circular_coins_counter";

// In seconds.
constexpr double FIREWORKS_BEGIN = 0.5, FIREWORKS_END = 5;
constexpr double HINT_IN_GALLERY = 10, HINT_AFTER_GIFT = 2;

constexpr double HAND_SCALE = 0.6;
constexpr double VEIL_ALPHA = 0.5;
constexpr double OVERPULL = 0.1;       // of the stage's width
constexpr double COUNTER_MARGIN = 25;  // design units

AtlasPtr CoinsAtlas() {
    const GameUtils* hub = GameUtils::instance();
    return hub ? hub->CoinsAtlas() : nullptr;
}

ContainerPtr CellOf(const DisplayPtr& item) {
    const auto cell = std::make_shared<Container>();
    cell->addChild(item);
    return cell;
}

}  // namespace

// Interstitials are asked for only where there is an ad wrapper. The layout is fixed here for the
// scene's whole life, with room for the banner if one is available.
GiftsScene::GiftsScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes)
    : AdScene(id, xml, game, gameInfo,
              gameInfo.adWrapper() ? attributes | ATTRIBUTE_INTERSITIAL_AD_ENABLE : attributes),
      layout_(gameInfo.gameStage().stageWidth(), gameInfo.gameStage().stageHeight(), gameInfo.scale(),
              isAdBannerAvailable() ? gameInfo.bannerHeight() : 0) {}

GiftsScene::~GiftsScene() = default;

void GiftsScene::Init() {
    AdScene::Init();
    back_ = std::make_unique<SimpleButtonControl>(Required(xml(), "back_button"), *this,
                                                  [this](Scene&) { GoBack(); });
    MakeSelectors();
    MakeCollections();
    selectSound_ = gameInfo().soundMngr().AddXmlSound(Required(xml(), "gift_select_sound"), virtualSceneId());
    // The shared fireworks win over the scene's own element. With neither, fireworks_ stays null
    // and holdsFireworks_ never becomes true, which is what guards the later calls.
    fireworks_ = FireworkAnimation::Shared();
    if (const Xml own = xml().child("firework_animation"); own && !fireworks_) {
        fireworks_ = FireworkAnimation::Create(own);
    }
}

void GiftsScene::MakeSelectors() {
    // The selectors share this handler, and its return value tells them what to do with the
    // dropped image.
    const DecorationSelector::StopHandler chosen = [this](const DecorationSelector::Drop& drop) {
        return GiftItemSelected(drop.image, drop.selectorClick);
    };
    const double stageHeight = gameInfo().gameStage().stageHeight();
    // The selectors take shares of the stage's height, not pixels: a strip from 1000 to 1200 on a
    // stage 1200 high starts at 0.833 and is 0.167 high.
    const DecorationSelector::Layout strip = {.heightPrecentage = layout_.strip.height / stageHeight,
                                              .startYPrecentage = layout_.strip.y / stageHeight,
                                              .enableStopDragOnClick = true};
    stickers_ =
        std::make_unique<DecorationSelector>(Required(xml(), "stickers_selector"), chosen, nullptr, strip);
    // Awards and animated stickers are optional, and their pointers stay null without an element.
    // ReadMode() must therefore not choose a kind that has no selector.
    if (const Xml awards = xml().child("awards_selector")) {
        awards_ = std::make_unique<DecorationSelector>(awards, chosen, nullptr, strip);
    }
    if (const Xml figures = xml().child("animated_stickers_selector")) {
        animatedStickers_ = std::make_unique<SkeletonDecorationSelector>(figures, chosen, nullptr, strip);
    }
}

void GiftsScene::MakeCollections() {
    Store& store = gameInfo().setting().appSettingObject();
    bool made = false;
    for (const char* key : COLLECTIONS) {
        // collection() reads these settings as lists without a check, so anything else stored
        // under the key, or nothing, is replaced by an empty list. Lists that exist are left
        // alone, and the store is flushed only after a change.
        if (store.get(key).isList()) continue;
        store.set(key, Value::list());
        made = true;
    }
    if (made) store.flush();
}

// Loading

void GiftsScene::LoadContent(std::function<void()> onLoadComplete) {
    // Comes before the rest, since selector() and the choice about fireworks depend on the mode
    // read here.
    ReadMode();
    AdScene::LoadContent([this, onLoadComplete] {
        // The steps are chained: base content, then fireworks if this visit has them, then the
        // selector, which reports the end of the load.
        const auto loadSelector = [this, onLoadComplete] { selector().Load(loading(), onLoadComplete); };
        ReleaseFireworks();  // of a load that came to no visit
        // Set before the load starts, so that leaving during it still releases the fireworks.
        holdsFireworks_ = fireworks_ && !isGallery_;
        holdsFireworks_ ? fireworks_->Load(loading(), loadSelector) : loadSelector();
    });
}

bool GiftsScene::IsSet(const char* flag) const { return gameInfo().Globals()[flag].toText() == "true"; }

// The stickers flag beats the animated one. With neither set, awards are the default if the scene
// has a selector for them, and stickers if it has not.
void GiftsScene::ReadMode() {
    using namespace GlobalVariables;
    isGallery_ = IsSet(GIFT_GALLERY_MODE_ENABLED);
    kind_ = GiftKind::stickers;
    if (IsSet(STICKERS_GIFT_MODE_ENABLED)) return;
    if (IsSet(ANIMATED_STICKERS_GIFT_MODE_ENABLED)) {
        // Called for its check alone: selector() dereferences animatedStickers_ for this kind.
        Required(xml(), "animated_stickers_selector");
        kind_ = GiftKind::animatedStickers;
    } else if (awards_) {
        kind_ = GiftKind::awards;
    }
}

DecorationSelector& GiftsScene::selector() const {
    if (kind_ == GiftKind::animatedStickers) return *animatedStickers_;
    return kind_ == GiftKind::awards ? *awards_ : *stickers_;
}

// Hands out the list inside the store, not a copy, so an append by the caller changes the setting
// itself and needs only a flush.
Value::List& GiftsScene::collection() const {
    return gameInfo().setting().appSettingObject().get(COLLECTIONS[static_cast<int>(kind_)]).asList();
}

// Showing

void GiftsScene::AddSceneObjects() {
    using namespace GlobalVariables;
    AdScene::AddSceneObjects();
    // Starts the visit afresh, which also puts backSteps back to its default before the flag below
    // may raise it.
    now_ = {};
    if (IsSet(GIFT_SCENE_POP_2_SCENES_ON_BACK)) {
        // The request holds for one visit, so it is used up here; otherwise the next visit would
        // go back two scenes as well.
        gameInfo().Globals()[GIFT_SCENE_POP_2_SCENES_ON_BACK] = "false";
        now_.backSteps = 2;
    }

    std::vector<std::string> collected;
    for (const Value& name : collection()) collected.push_back(name.toText());
    selector().AddSelectorObjects(Atlas(SHEET), collected);
    // Right after the strip's objects, so that the veil lies over them. The order of the calls in
    // this method is the order of the layers.
    if (isGallery_) {
        VeilStrip();
        HintBackAfter(HINT_IN_GALLERY);
    }
    ShowPicture("empty_board", layout_.board);
    ShowPicture(kind_ == GiftKind::awards ? "awards" : "stickers", layout_.title);
    back_->AddSceneObject();
    ShowGifts(collected);
    now_.mayChoose = !isGallery_;

    if (holdsFireworks_) ShowFireworks();
    // Either side can prevent the ad: the global for this visit, or the attribute, which the
    // constructor adds when there is a wrapper.
    if (!IsSet(IS_ADS_DISABLED_IN_GIFT_SCENE) && IsAnyAttributeSet(ATTRIBUTE_INTERSITIAL_AD_ENABLE)) {
        gameInfo().ShowInterstitialAd();
    }
    ShowCoinsCounter();
}

/// On top of the stage, until the visit ends.
void GiftsScene::Show(const DisplayPtr& object) {
    now_.shown.push_back(object);
    gameInfo().gameStage().addChild(object);
}

void GiftsScene::ShowPicture(const std::string& name, const Rect& place) {
    const TexturePtr texture = AtlasTextureFromName(SHEET, name);
    // A sheet without the picture just leaves it out.
    if (!texture) return;
    const ImagePtr picture = Utils::CreateImage(texture, place.x, place.y, place.width, place.height);
    picture->name = name;
    picture->touchable = false;
    Show(picture);
}

void GiftsScene::ShowGifts(const std::vector<std::string>& names) {
    std::vector<DisplayPtr> cells;
    for (const std::string& name : names) {
        // Stored names that the selector can make nothing of are skipped, so the grid may have
        // fewer cells than the collection has entries.
        if (const DisplayPtr gift = selector().CreateObject(name, false)) cells.push_back(CellOf(gift));
    }
    // A visit with a choice needs a free cell at the end for the new gift. A gallery needs one
    // only when it has nothing to show, so that the grid is never empty. With 16 gifts on a page
    // of 4 by 4, the placeholder is the 17th cell and opens a second page.
    if (!isGallery_ || cells.empty()) {
        now_.placeholder = MakePlaceholder();
        now_.placeholder->setVisible(false);
        cells.push_back(CellOf(now_.placeholder));
    }

    const double stageHeight = gameInfo().gameStage().stageHeight();
    now_.grid = std::make_shared<CardsGrid>(
        std::move(cells), CardsGrid::Layout{.grid_height = layout_.grid.height / stageHeight,
                                            .starting_y = layout_.grid.y / stageHeight,
                                            .num_rows = layout_.rows,
                                            .num_cols = layout_.columns,
                                            .margin_percent = 0.06,
                                            .xPartialItemMargin = 0.001});
    now_.grid->name = "gifts";
    now_.grid->DisableFullScreenTouchTracking();
    now_.grid->xLimitMinMax(OVERPULL);

    // A collection whose dots don't fit any more goes without.
    const unsigned pages = now_.grid->numPages();
    const Rect& band = layout_.dots;
    // Reckons each dot as wide as the band is high, with gaps of the same width. A band of 800 by
    // 30 takes 13 pages, as 25 * 30 = 750, but not 14, as 27 * 30 = 810.
    if (pages > 1 && (2 * pages - 1) * band.height <= band.width) {
        dots_ = std::make_unique<PagesOnOffDots>(SHEET, "white_dot", "gray_dot",
                                                 AssetDimensions(band.x, band.y, band.width, band.height),
                                                 pages, *this);
        // The grid gets a bare pointer while dots_ owns the object, so the dots must outlive the
        // grid's use of them.
        now_.grid->pagesDots(dots_.get());
    }
    Show(now_.grid);
}

// Never seen: it only lends its cell, centre and scale to the chosen gift. Awards use the first
// sticker's picture too, and so do animated stickers when figure "1" can't be made.
DisplayPtr GiftsScene::MakePlaceholder() {
    if (kind_ == GiftKind::animatedStickers) {
        if (const DisplayPtr figure = selector().CreateObject("1", false)) return figure;
    }
    const auto image =
        std::make_shared<Image>(AtlasTextureFromName(SHEET, stickers_->decImagePrefix() + "1"));
    image->setSmoothing(Smoothing::trilinear);
    return image;
}

void GiftsScene::ShowFireworks() {
    const auto layer = std::make_shared<Container>();
    layer->name = "fireworks";
    layer->touchable = false;
    Show(layer);
    fireworks_->StartFireworks(layer, NONE, FIREWORKS_BEGIN);
    // The soft stop after five seconds applies if no gift is chosen earlier; StopFireworks() ends
    // this timer and stops the show at once.
    Loop::current().clock().call(celebrating_, FIREWORKS_END, [this] { fireworks_->StopAnimationSoftly(); });
}

void GiftsScene::StopFireworks() {
    // The timer goes first, so that it can't reach fireworks that have been released or are in use
    // elsewhere.
    celebrating_.end();
    if (holdsFireworks_) fireworks_->StopAnimation();
}

void GiftsScene::ShowCoinsCounter() {
    const AtlasPtr coins = CoinsAtlas();
    if (!coins || !coins->texture(COUNTER_PICTURE)) return;
    // Only an explicit "false", in upper or lower case, turns the counter off.
    if (lowerCase(xml().child("coins_counter").attribute("enable")) == "false") return;
    const CoinsCounterPtr counter = CoinsCounter::create(
        {.numbers = {15, 68, 70, 25}, .bgTexture = COUNTER_PICTURE, .updateCoinsInstance = false});
    // Keeps the right edge 25 design units from the stage's edge, which is 50 pixels at scale 2,
    // and lines the top up with the back button.
    counter->setPlace(
        gameInfo().gameStage().stageWidth() - counter->width() - COUNTER_MARGIN * gameInfo().scale(),
        back_->y());
    Show(counter);
    selector().coinsCounter(counter);
}

void GiftsScene::VeilStrip() {
    const Rect& strip = layout_.strip;
    const auto veil = std::make_shared<Quad>(strip.width, strip.height, 0xffffff);
    veil->name = "veil";
    veil->setPlace(strip.x, strip.y);
    veil->setAlpha(VEIL_ALPHA);
    // The veil is only for the look and lets touches through. What stops a choice is mayChoose and
    // the selector's missing listeners.
    veil->touchable = false;
    Show(veil);
}

void GiftsScene::HintBackAfter(double seconds) {
    Loop::current().clock().call(hinting_.anew(), seconds, [this] {
        const AtlasPtr coins = CoinsAtlas();
        const DisplayPtr button = back_->icon();
        // Looked up when the time has come, not when the timer is set. Without the coins' atlas,
        // which has the hand's picture, or without an icon there is no hint.
        if (!coins || !button) return;
        backHint_ = std::make_unique<HintManager>(coins->texture("hand_pointer_side"), HAND_SCALE, NONE,
                                                  HintManager::Pivots{"left", "top"});
        HintManager::ShowClickHint(*backHint_,
                                   {button->bounds().centre().x, button->y() + backHint_->HintHeight() / 3});
    });
}

void GiftsScene::AddEventsListners() {
    AdScene::AddEventsListners();
    back_->AddEventsListners();
    // Listeners may be added again during a visit. The check keeps the strip inactive in a gallery
    // and after a gift has been chosen.
    if (now_.mayChoose) selector().AddEventsListners();
    if (now_.grid) now_.grid->AddEventsListener();
}

void GiftsScene::RemoveEventsListners() {
    AdScene::RemoveEventsListners();
    back_->RemoveEventsListners();
    selector().RemoveEventsListners();
    if (now_.grid) now_.grid->RemoveEventsListener();
}

// The gift

unsigned GiftsScene::GiftItemSelected(const DisplayPtr& image, bool selectorClick) {
    // A click in the strip counts wherever the image is, while a dragged image has to be dropped
    // on the board. Refused images are disposed of by the selector, and the player may try again
    // as long as mayChoose holds.
    if (!now_.mayChoose || !(selectorClick || LiesOnBoard(*image))) {
        return DecorationSelector::ON_STOP_DRAG_DISPOSE_IMAGE;
    }
    now_.mayChoose = false;
    // There is a placeholder here because mayChoose is true only outside the gallery, where
    // ShowGifts() always makes one.
    TakePlaceholdersCell(image);
    // The placeholder was the last cell, so the new gift is on the last page, which may not be the
    // one in view.
    if (const unsigned last = now_.grid->numPages() - 1; now_.grid->GetCurrentPage() != last) {
        now_.grid->SetCurrentPage(last);
        now_.grid->AdjustClipsLocations();
    }
    VeilStrip();

    // The name is what ShowGifts() later makes the object from. It is flushed at once, so the gift
    // is kept even if the game ends before the scene is left.
    collection().push_back(image->name);
    gameInfo().setting().appSettingObject().flush();

    gameInfo().soundMngr().PlaySound(selectSound_);
    StopFireworks();
    HintBackAfter(HINT_AFTER_GIFT);
    gameInfo().rateWrapper().Show(true);
    return DecorationSelector::ON_STOP_DRAG_REMOVE_SELECTOR_EVENTS_LISTNERS;
}

// The whole image has to lie inside, not just its centre. Left and top edges may touch the
// board's, right and bottom may not: on a board from 0 to 800, a right edge at 799 passes and one
// at 800 doesn't.
bool GiftsScene::LiesOnBoard(const DisplayObject& item) const {
    const Rect place = item.bounds(), &board = layout_.board;
    return place.x >= board.x && place.y >= board.y && place.right() < board.right() &&
           place.bottom() < board.bottom();
}

void GiftsScene::TakePlaceholdersCell(const DisplayPtr& item) {
    const DisplayPtr placeholder = std::exchange(now_.placeholder, nullptr);
    const Point centre = placeholder->bounds().centre();
    placeholder->parent()->addChild(item);
    // Scaled before it is placed, since width() and height() below have to be the final ones.
    // Around a centre of (60, 60), an item of 100 by 80 goes to (10, 20).
    item->setScale(placeholder->scale());
    item->setPlace(centre.x - item->width() / 2, centre.y - item->height() / 2);
    placeholder->dispose();
}

// Leaving

void GiftsScene::GoBack() {
    // Listeners go first, so that a second tap can't ask for the previous scene again while it
    // loads.
    RemoveEventsListners();
    backHint_ = nullptr;
    game().LoadPreviousScene(now_.backSteps);
}

void GiftsScene::UnloadUnneccessaryAssets() {
    ReleaseFireworks();
    AdScene::UnloadUnneccessaryAssets();
}

void GiftsScene::ReleaseFireworks() {
    // Has to come before the exchange, as StopFireworks() acts on the fireworks only while
    // holdsFireworks_ is true. The exchange then matches each load with one Unload(), however many
    // of the leaving paths come through here.
    StopFireworks();
    if (std::exchange(holdsFireworks_, false)) fireworks_->Unload();
}

void GiftsScene::RemoveSceneObjects() {
    backHint_ = nullptr;
    AdScene::RemoveSceneObjects();
    back_->RemoveSceneObject();
    // All of them: when the scene follows itself, the next kind has been read already.
    for (DecorationSelector* strip : {stickers_.get(), awards_.get(), animatedStickers_.get()}) {
        if (!strip) continue;
        strip->RemoveSelectorObjects(true);
        // The selector was lent the counter by ShowCoinsCounter(); it is taken back before the
        // counter is disposed of below.
        strip->coinsCounter(nullptr);
    }
    // now_ is emptied before the first object goes, so nothing reached from dispose() finds a grid
    // or placeholder of the ended visit there. The dots follow after the grid that points to them.
    for (const DisplayPtr& object : std::exchange(now_, {}).shown) object->dispose();
    dots_ = nullptr;
}

void GiftsScene::Unload(bool peformSafeUnloadOnly) {
    ReleaseFireworks();
    AdScene::Unload(peformSafeUnloadOnly);
    if (animatedStickers_) animatedStickers_->Unload();
}

}  // namespace game
