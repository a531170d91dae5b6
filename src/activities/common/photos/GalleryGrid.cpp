#include "activities/common/photos/GalleryGrid.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/photos/FramedView.h"
#include "activities/common/photos/Miniature.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"
#include "framework/stage/touch/Veil.h"

namespace game {

namespace {

constexpr double MARGIN = 25;
constexpr double VEIL_ALPHA = 0.2;
constexpr double TRASH_SCALE = 0.8, TRASH_INSET = 0.05;  // of the card

}  // namespace

GalleryGrid::GalleryGrid(const std::string& galleryName, const Xml& gridXml, unsigned maxFiles)
    : saved_(GameInfo::gloablGameInfo().assets().globalAssetsPath() + "/" + galleryName, maxFiles),
      gridInfo_(gridXml) {
    name = "gallery";
}

void GalleryGrid::Load(Scope& scope, std::function<void()> onLoadComplete) {
    saved_.Load(scope, std::move(onLoadComplete));
}

void GalleryGrid::InitGrid(NeededSheet atlas, NeededSheet shareAtlas, TexturePtr backButtonTexture,
                           TexturePtr bgTexture) {
    dispose();
    atlas_ = std::move(atlas);
    shareAtlas_ = std::move(shareAtlas);
    backButtonTexture_ = std::move(backButtonTexture);
    bgTexture_ = std::move(bgTexture);

    std::vector<DisplayPtr> cards;
    for (const SavedPictures::Picture& picture : saved_.pictures())
        if (picture.bitmap) cards.push_back(MakeCard(picture));
    grid_ = gridInfo_.InstantiateGrid(std::move(cards));
    addChild(Veil(0xffffff, VEIL_ALPHA));
    addChild(grid_);
    AddBackButton(*this, "gallery_back", [this] {
        removeFromParent();
        if (BackButtonHandler) BackButtonHandler();
    });
}

void GalleryGrid::Open(Container& parent, const TexturePtr& background) {
    if (background_) background_->dispose();
    background_ = OverStage(std::make_shared<Image>(background));
    addChildAt(background_, 0);
    parent.addChild(shared_from_this());
}

void GalleryGrid::Unload() {
    dispose();
    saved_.Unload();
}

void GalleryGrid::dispose() {
    trackers_.clear();
    Container::dispose();
    grid_ = nullptr;
    background_ = cover_ = nullptr;
    backButtonTexture_ = bgTexture_ = nullptr;
}

DisplayPtr GalleryGrid::MakeCard(const SavedPictures::Picture& picture) {
    const ImagePtr mount = atlas_.MakeImage("puzzle_btn");
    const auto whole = std::make_shared<Image>(Texture::from(picture.bitmap));
    const auto photo = std::make_shared<Image>(Miniature(*whole, mount->height()));
    CentreOn(*photo, mount->bounds().centre());

    const ContainerPtr card = NamedContainer(picture.name);
    card->addChild(photo);
    card->addChild(mount);
    trackers_.push_back(
        std::make_unique<LongTouchAndClickTracker>([this, bitmap = picture.bitmap] { ImageClicked(bitmap); },
                                                   [this](const DisplayPtr& held) { OfferTrash(held); }));
    trackers_.back()->StartTracking(card);
    return card;
}

void GalleryGrid::AddBackButton(Container& screen, const std::string& buttonName,
                                std::function<void()> onTap) {
    const double margin = MARGIN * DesignScale();
    const ImagePtr button = Utils::CreateImage(backButtonTexture_, margin, margin);
    button->name = buttonName;
    screen.addChild(button);
    OnTap(life(), button, [onTap = std::move(onTap)] {
        Click();
        IgnoreDoubleTap();  // the next screen has its back button in the same place
        onTap();
    });
}

void GalleryGrid::ImageClicked(const BitmapPtr& photo) {
    if (cover_ || !stage()) return;  // a second finger was down
    Click();
    const auto view = std::make_shared<FramedView>(photo, atlas_.texture("choose_frame_banner"), shareAtlas_);
    const auto close = [this] { std::exchange(cover_, nullptr)->dispose(); };
    if (bgTexture_) {
        view->addChildAt(OverStage(std::make_shared<Image>(bgTexture_)), 0);
    } else {
        view->addChildAt(Veil(0, 1), 0);
        OnTap(life(), view->childAt(0), close);
    }
    AddBackButton(*view, "picture_back", close);
    addChild(cover_ = view);
    LetFingersGo();
    if (GalleryImageFooterUpdate) GalleryImageFooterUpdate(view->footer(), view->framedPicture());
}

void GalleryGrid::OfferTrash(const DisplayPtr& card) {
    if (cover_ || !stage()) return;
    Click();
    const Rect place = card->boundsIn(*this);
    const ImagePtr trash = atlas_.MakeImage("delete");
    trash->setScale(TRASH_SCALE * DesignScale());
    trash->setPlace(place.x + TRASH_INSET * place.width, place.y + TRASH_INSET * place.height);

    const DisplayPtr beside = Veil(0, 0);
    cover_ = std::make_shared<Container>();
    cover_->addChild(beside);
    cover_->addChild(trash);
    addChild(cover_);
    OnTap(life(), beside, [this] { std::exchange(cover_, nullptr)->dispose(); });
    OnTap(life(), trash, [this, card] { Delete(card); });
}

void GalleryGrid::Delete(const DisplayPtr& card) {
    Click();
    saved_.Delete(card->name);
    const auto& cards = grid_->items();
    grid_->RemoveItem(static_cast<int>(std::ranges::find(cards, card) - cards.begin()));
    card->dispose();
    std::exchange(cover_, nullptr)->dispose();
    IgnoreDoubleTap();  // the next card slides under the finger
}

}  // namespace game
