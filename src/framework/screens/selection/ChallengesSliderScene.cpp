#include "framework/screens/selection/ChallengesSliderScene.h"

#include "framework/base/utils/Required.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/SceneSequence.h"
#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/screens/selection/CardParts.h"

namespace game {

namespace {

std::vector<unsigned> NumbersFrom(const std::string& list) {
    std::vector<unsigned> numbers;
    if (list.empty()) return numbers;
    for (const std::string& number : listFrom(list)) numbers.push_back(unsignedFrom(number));
    return numbers;
}

}  // namespace

ChallengesSliderScene::ChallengesSliderScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo,
                                             SceneSequence* sceneSequence)
    : AdScene(id, xml, game, gameInfo, ATTRIBUTE_USE_VIRTUAL_ID) {
    SetRelatedSceneSequence(sceneSequence);
}

// What the element says

void ChallengesSliderScene::Init() {
    AdScene::Init();
    if (const Xml list = xml().child("challenges")) {
        ReadChallenges(list);
    } else if (const Xml sheet = xml().child("challenges_spritesheet")) {
        ReadSheet(sheet);
    } else {
        throw Error(name() + " has no challenges");
    }
    if (const Xml grid = xml().child("grid")) ReadGrid(grid);
    if (const Xml dots = xml().child("page_dots")) dots_ = std::make_unique<PagesDots>(dots, *this);
}

void ChallengesSliderScene::ReadChallenges(const Xml& list) {
    listName_ = list.attribute("name");
    const ParentsControl* gate = gameInfo().parentsControl();
    const bool isGuarded = gate && gate->IsVelnorAdsControlled();
    for (const Xml& challenge : list.children("challenge")) {
        Card card{.name = challenge.attribute("id")};
        if (challenge.has("file")) {
            card.file = AddFile(RequiredText(challenge, "file"));
        } else {
            card.picture = std::make_unique<AtlasItemInfo>(challenge);
        }
        for (const Xml& image : challenge.children("image")) {
            if (image.has("spritesheet_id")) {
                card.innerPictures.push_back(std::make_unique<AtlasItemInfo>(image));
            } else {
                card.innerFiles.push_back(AddFile(RequiredText(image, "file")));
            }
        }
        Track(card, isGuarded && IsChallengeBelongToVelnor(card.name, numChallenges()));
        cards_.push_back(std::move(card));
    }
}

void ChallengesSliderScene::ReadSheet(const Xml& list) {
    listName_ = list.attribute("name");
    sheet_ = {.loader = std::make_unique<AtlasInfo>(RequiredText(list, "path"), files()),
              .prefix = list.attribute("challenges_prefix"),
              .cardBackground = list.attribute("card_bg"),
              .backgroundScale = list.number("bg_scale"),
              .order = NumbersFrom(list.attribute("challenges_order")),
              .ignored = NumbersFrom(list.attribute("ignored_indexes"))};
    const unsigned positions = list.natural("num_challenges");
    if (list.has("challenges_order") && sheet_.order.size() < positions) {
        throw Error("Unexpected challenges_order length '" + std::to_string(sheet_.order.size()) +
                    "'; it should be a list with '" + std::to_string(positions) + "' ids separated by ','");
    }
    for (unsigned position = 0; position < positions; ++position) {
        if (std::ranges::count(sheet_.ignored, position)) continue;
        Card card{.name = std::to_string(position)};
        Track(card, false);
        cards_.push_back(std::move(card));
    }
}

void ChallengesSliderScene::RequireSheet() const {
    if (!sheet_.loader)
        throw Error("<" + xml().name() + "> needs <challenges_spritesheet>, not <challenges>");
}

void ChallengesSliderScene::ReadGrid(const Xml& grid) {
    grid_ = ReadGridLayout(grid);
    grid_.resizeOnScroll = grid.isTrue("resize_on_scroll");
    if (grid.has("bg")) plate_ = AddFile(RequiredText(grid, "bg"));
    isSwipeAreaSmall_ = grid.isTrue("is_full_touch_screen_disabled");
}

unsigned ChallengesSliderScene::AddFile(const std::string& file) {
    return AddSceneAsset(SceneAssetInfo(gameInfo().assets().AddAsset(file)), false);
}

void ChallengesSliderScene::Track(Card& card, bool isGated) {
    if (isGated) {
        card.hold =
            std::make_unique<LongTouchTracker>([this](const DisplayPtr& obj) { VelnorAdLongTouchStart(obj); },
                                               [this](const DisplayPtr& obj) { VelnorAdLongTouchStop(obj); });
    } else {
        card.tap =
            std::make_unique<ButtonClickTracker>([this](const DisplayPtr& obj) { ChallengeClicked(obj); });
    }
}

void ChallengesSliderScene::AdjustGridHeight(double bannerHeight) {
    const double stageHeight = gameInfo().gameStage().stageHeight();
    grid_.grid_height = std::min(grid_.grid_height, 1 - grid_.starting_y - bannerHeight / stageHeight);
}

unsigned ChallengesSliderScene::TextureIndex(unsigned gridIndex) const {
    return sheet_.order.empty() ? gridIndex : sheet_.order.at(gridIndex) - 1;
}

unsigned ChallengesSliderScene::currentPageIndex() const {
    return challengeSelectionGrid_ ? challengeSelectionGrid_->GetCurrentPage() : pageLeft_;
}

std::optional<unsigned> ChallengesSliderScene::ChallengeIndex(const DisplayPtr& obj) const {
    const auto found = std::ranges::find(sprites_, obj);
    if (found == sprites_.end()) return std::nullopt;
    return static_cast<unsigned>(found - sprites_.begin());
}

// The visit

void ChallengesSliderScene::LoadAtlasesAsync(Scope& scope, std::function<void()> onLoadComplete) {
    if (!sheet_.loader) return AdScene::LoadAtlasesAsync(scope, std::move(onLoadComplete));
    const auto left = std::make_shared<int>(2);
    const auto loaded = [left, onLoadComplete] {
        if (--*left == 0) onLoadComplete();
    };
    AdScene::LoadAtlasesAsync(scope, loaded);
    sheet_.loader->LoadAtlasAsync(scope, loaded);
}

void ChallengesSliderScene::AddSceneObjects() {
    DisposeCards();
    for (const Card& card : cards_) {
        sprites_.push_back(std::make_shared<Container>());
        sprites_.back()->name = card.name;
    }
    AdWrapperInterface* ads = gameInfo().adWrapper();
    if (ads) ads->BlockInterstitialAd();
    runGuarded([this] { AdScene::AddSceneObjects(); });
    if (ads) ads->UnblockInterstitialAd();

    AddChallengesGrid();
    ReorderAssets();
    RateWrapper::instance().Show(true);
}

void ChallengesSliderScene::AddChallengesGrid() {
    if (sheet_.loader) {
        FillFromSheet();
    } else {
        FillFromList();
    }
    UpdateChallengesSprites(sprites_);

    CardsGrid::Layout layout = grid_;
    if (plate_ != NONE) layout.bgImage = image(plate_);
    if (challengeSelectionGrid_) challengeSelectionGrid_->dispose();
    challengeSelectionGrid_ =
        std::make_shared<CardsGrid>(std::vector<DisplayPtr>(sprites_.begin(), sprites_.end()), layout);
    CardsGrid& grid = *challengeSelectionGrid_;
    if (isBannerAvailable() || isSwipeAreaSmall_) grid.DisableFullScreenTouchTracking();
    if (onPageChange_) {
        grid.onCurrentPageIndexChange = [this](unsigned page) { onPageChange_(sprites_, page); };
    }
    const unsigned page = UpdateCurrentPage();
    grid.SetCurrentPage(page == NONE ? pageLeft_ : page);
    grid.pagesDots(dots_.get());
    ShowGrid(challengeSelectionGrid_, layout.bgImage);
}

/// A sheet with fewer pictures than cards begins again with the first one.
void ChallengesSliderScene::FillFromSheet() {
    const AtlasPtr atlas = GridAtlas();
    const auto pictures = atlas ? atlas->textures(sheet_.prefix) : std::vector<TexturePtr>();
    if (pictures.empty()) throw Error(name() + ": its sheet has no cards \"" + sheet_.prefix + "\"");
    const TexturePtr background = atlas->texture(sheet_.cardBackground);
    unsigned position = 0;
    for (const ContainerPtr& sprite : sprites_) {
        while (std::ranges::count(sheet_.ignored, position)) ++position;
        const auto picture = std::make_shared<Image>(pictures[TextureIndex(position++) % pictures.size()]);
        if (background) {
            const auto behind = std::make_shared<Image>(background);
            if (sheet_.backgroundScale > 0) behind->setScale(sheet_.backgroundScale);
            sprite->addChild(behind);
            picture->setPlace((behind->width() - picture->width()) / 2,
                              (behind->height() - picture->height()) / 2);
        }
        sprite->addChild(picture);
    }
}

void ChallengesSliderScene::FillFromList() {
    for (std::size_t i = 0; i < cards_.size(); ++i) {
        const Card& card = cards_[i];
        ImagePtr picture;
        if (card.file != NONE) {
            picture = image(card.file);
        } else if (const TexturePtr texture = AtlasTexture(*card.picture)) {
            card.picture->AssignTexture(texture);
            picture = card.picture->image();
        }
        if (!picture) continue;  // its file is missing
        picture->setPlace(0, 0);
        sprites_[i]->addChild(picture);
        AddInnerPictures(card, *sprites_[i]);
    }
}

void ChallengesSliderScene::AddInnerPictures(const Card& card, Container& sprite) {
    const double width = sprite.width(), height = sprite.height();
    for (const unsigned file : card.innerFiles) {
        const ImagePtr inner = image(file);
        if (!inner) continue;
        inner->setWidth(0.85 * width);
        inner->setScaleY(inner->scaleX());
        inner->setPlace((width - inner->width()) / 2, 10);
        sprite.addChild(inner);
    }
    for (const auto& info : card.innerPictures) {
        AddInnerPicture(sprite, {width, height}, *info, AtlasTexture(*info));
    }
}

void ChallengesSliderScene::AddEventsListners() {
    AdScene::AddEventsListners();
    for (std::size_t i = 0; i < sprites_.size(); ++i) {
        if (cards_[i].tap) cards_[i].tap->StartTracking(sprites_[i]);
        if (cards_[i].hold) cards_[i].hold->StartTracking(sprites_[i]);
    }
    if (challengeSelectionGrid_) challengeSelectionGrid_->AddEventsListener();
}

void ChallengesSliderScene::RemoveEventsListners() {
    AdScene::RemoveEventsListners();
    for (const Card& card : cards_) {
        if (card.tap) card.tap->StopTracking();
        if (!card.hold) continue;
        card.hold->StopTracking();
        gameInfo().parentsControl()->StopShow();  // the finger may still be down
    }
    if (challengeSelectionGrid_) challengeSelectionGrid_->RemoveEventsListener();
}

void ChallengesSliderScene::ChallengeClicked(const DisplayPtr& obj) {
    const std::string chosen = obj->name;
    gameInfo().analyticsWrapper().LogEvent(listName_, {{"id", chosen}});
    PlayClickSound();
    RemoveEventsListners();
    gameInfo().gameState = GameInfo::RANDOM_GAME;
    gameInfo().challengeId = chosen;
    gameInfo().lastUnlockedChallengeId.clear();
    SceneSequence* sequence = RelatedSceneSequence();
    if (!sequence || !sequence->GoToNextScene()) game().LoadNextScene();
}

void ChallengesSliderScene::RemoveSceneObjects() {
    pageLeft_ = currentPageIndex();
    AdScene::RemoveSceneObjects();
    if (challengeSelectionGrid_) challengeSelectionGrid_->removeFromParent();
    gameInfo().gameStage().removeChildren();
}

void ChallengesSliderScene::Unload(bool peformSafeUnloadOnly) {
    AdScene::Unload(peformSafeUnloadOnly);
    DisposeCards();
    if (dots_) dots_->Dispose();
    if (sheet_.loader) UnloadSheet();
}

/// Decoded, a sheet of cards takes some 10 MB: unlike other sheets it goes with its screen.
void ChallengesSliderScene::UnloadSheet() {
    sheet_.loader->Dispose();
    const unsigned picture = sheet_.loader->atlasSceneAssetId();
    Asset(picture)->Unload();
    ReplaceSceneAsset(picture, SceneAssetInfo(AssetInfo(picture)));  // to be loaded again
}

void ChallengesSliderScene::DisposeCards() {
    if (challengeSelectionGrid_) challengeSelectionGrid_->dispose();
    challengeSelectionGrid_ = nullptr;
    for (const Card& card : cards_) {
        if (card.picture) card.picture->Dispose();
        for (const auto& inner : card.innerPictures) inner->Dispose();
    }
    for (const ContainerPtr& sprite : sprites_) sprite->dispose();
    sprites_.clear();
}

}  // namespace game
