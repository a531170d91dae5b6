#include "activities/dress_up_studio/StyleDressingActivity.h"

#include "activities/common/Placing.h"
#include "activities/common/RequiredObject.h"
#include "activities/common/Taps.h"
#include "activities/common/photos/Photographer.h"
#include "activities/common/photos/ShareFooter.h"
#include "engine/display/RenderTexture.h"
#include "framework/base/utils/Required.h"
#include "framework/features/hub/ExitDialog.h"

namespace game::dress_up_studio {

namespace {

constexpr const char* USUAL_BODIES = R"(
    <bodies>
        <object name="prn_1" x="40" y="210" width="304" height="435"/>
        <object name="prn_2" x="424" y="210" width="304" height="435"/>
        <object name="prn_3" x="260" y="645" width="304" height="435"/>
    </bodies>)";

constexpr std::size_t PLACES = 10;
constexpr unsigned BUBBLES = 10;
constexpr double GALLERY_BUTTON_X = 150, GALLERY_BUTTON_SIZE = 100;  // design units

std::string BackgroundsFolder(const Xml& xml) {
    return xml.attribute("folder") + "/" + RequiredText(Required(xml, "bg_images"), "folder") + "/";
}

/// In whole pixels, so that no edge is half clear.
BitmapPtr PhotoOf(Container& content) {
    const Rect all = content.ownBounds();
    RenderTexture photo(static_cast<int>(all.width), static_cast<int>(all.height));
    photo.draw(content, {.tx = -all.x, .ty = -all.y});
    return photo.picture();
}

}  // namespace

StyleDressingActivity::StyleDressingActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_HAS_AD_BANNER),
      kit_(needs(), xml),
      frames_(needs().Sheet("spritesheets/share_scene")),
      hall_(needs().Picture(BackgroundsFolder(xml) + "choose_princess_bg.png")),
      room_(needs().Picture(BackgroundsFolder(xml) + xml.child("bg_images").attribute("prefix") + "1.png")),
      places_(needs(), kit_.folder + "/gallery/bg_", PLACES),
      flashSound_(needs().Sound(kit_.folder + "/" + RequiredText(Required(xml, "flash_sound"), "path"))),
      hallScenery_(kit_.firstPage, xml.child("choice_scenery")),
      roomScenery_(kit_.firstPage, xml.child("dressing_scenery")),
      popupLayout_(Required(xml, "popup_feedback")),
      princessCosts_("princess_selection", xml.child("costs")),
      portraits_(xml.child("bodies") ? xml.child("bodies") : Xml::parse(USUAL_BODIES), {.blocking = false}),
      gallery_(std::make_shared<GalleryGrid>(GALLERY_NAME, Required(xml, "gallery"))) {
    EnableLoadingPage = true;
    needs().Other(*gallery_);
    portraits_.SetItemsCostManager(&princessCosts_);
    gallery_->BackButtonHandler = [this] { BackFromGallery(); };
    gallery_->GalleryImageFooterUpdate = [this](Container& footer, const DisplayPtr& picture) {
        UpdateImageFooter(footer, picture);
    };
}

void StyleDressingActivity::Run() {
    ReportStartEvent();
    gallery_->InitGrid(kit_.buttons, frames_, kit_.buttons.texture("back"), hall_.texture());
    InitialDisplayObjects();
}

void StyleDressingActivity::Stopped() {
    popup_.Close();
    bubbles_.reset();
    portraits_.CloseDialog();
    kit_.selector.CloseDialog();
    kit_.itemSounds.Stop();
    gallery_->dispose();
    if (now_.root) now_.root->dispose();
    dressing_.reset();
    now_ = {};
}

// The pages

void StyleDressingActivity::InitialDisplayObjects() {
    now_.root = std::make_shared<Container>();
    layer().addChild(now_.root);
    now_.top = TopBar::Show(run(), *now_.root, kit_.buttons.texture("back"), [this] { BackButtonHandler(); });
    AddGalleryButton();
    for (ItemsCostManager* costs : {&princessCosts_, &kit_.costs}) {
        costs->Parse();
        costs->coinsCounter = now_.top.counter;
    }

    OpenPage(hall_, hallScenery_);
    portraits_.SetAtlas(kit_.firstPage.atlas());
    portraits_.Init({}, {}, {},
                    OrGiveUp([this](const DisplayPtr& portrait) { PreparePlayScene(portrait->name); }));
    portraits_.ShowDialog({.parentSprite = now_.page});
    const AssetsPositionerInfo& layout = portraits_.DialogPositioner();
    for (const std::string& princess : layout.OrderedPositionNames())
        runGuarded([&] { RequiredObject(layout, princess); });  // the others can be dressed
}

void StyleDressingActivity::OpenPage(const NeededPicture& background, const Scenery& scenery) {
    if (now_.page) now_.page->dispose();
    now_.page = std::make_shared<Container>();
    now_.root->addChildAt(now_.page, 0);
    now_.page->addChild(OverStage(background.MakeImage()));
    scenery.Show(juggler(), page_.anew(), *now_.page);
}

void StyleDressingActivity::PreparePlayScene(const std::string& princess) {
    if (dressing_) return;  // a second finger was quicker
    gameInfo().soundMngr().PlayClickSound();
    portraits_.CloseDialog();
    OpenPage(room_, roomScenery_);
    dressing_.emplace(kit_, juggler(),
                      DressingPage::Setup{.screen = now_.page,
                                          .princess = princess,
                                          .backButton = now_.top.back->bounds(),
                                          .bannerHeight = static_cast<double>(bannerHeight()),
                                          .counter = now_.top.counter,
                                          .onCamera = OrGiveUp([this] { TakePhoto(); })});
    gameInfo().ShowInterstitialAd();
}

void StyleDressingActivity::BackButtonHandler() {
    ExitDialog::Show(run(), [this] { onAnimComplete(); });
}

// The gallery

void StyleDressingActivity::AddGalleryButton() {
    now_.galleryButton = kit_.buttons.MakeImage("gallery");
    now_.galleryButton->name = "gallery_btn";
    FitWidth(*now_.galleryButton, GALLERY_BUTTON_SIZE * DesignScale());
    now_.galleryButton->setPlace(GALLERY_BUTTON_X * DesignScale(), now_.top.back->y());
    now_.root->addChild(now_.galleryButton);
    UpdateGalleryButtonVisibility();
    OnTap(run(), now_.galleryButton, [this] {
        gameInfo().soundMngr().PlayClickSound();
        now_.root->removeFromParent();
        gallery_->Open(layer(), room_.texture());
        gameInfo().ShowInterstitialAd();
    });
}

void StyleDressingActivity::UpdateGalleryButtonVisibility() {
    if (now_.galleryButton) now_.galleryButton->setVisible(gallery_->saved().PhotosNumber() > 0);
}

void StyleDressingActivity::UpdateImageFooter(Container& footer, const DisplayPtr& picture) {
    AddShareButtons(run(), footer, picture, kit_.buttons,
                    {.messagePrefix = SHARE_MESSAGE_PREFIX,
                     .global = {"share_press_tool", "global_share_tool"},
                     .facebook = {"share_press_tool", "facebook"},
                     .instagram = {"share_press_tool", "instagram"},
                     .whatsapp = {"share_press_tool", "whatsapp"}});
}

void StyleDressingActivity::BackFromGallery() {
    UpdateGalleryButtonVisibility();
    layer().addChild(now_.root);
}

// The photo

void StyleDressingActivity::TakePhoto() {
    gameInfo().HideAdBanner();
    Photographer{kit_.buttons.texture("camera_man"), kit_.buttons.texture("camera_flash_portrait"),
                 flashSound_}
        .Appear(
            juggler(), run(), now_.root,
            [this] { gameInfo().ReportEventWithParam("dress_complete_stage", "dressing"); },
            OrGiveUp([this] { MoveNext(); }));
}

void StyleDressingActivity::MoveNext() {
    const auto picture =
        std::make_shared<Image>(dressing_->TakePicture(BackgroundPopupSelector::PictureHeight(kit_.buttons)));
    now_.photo = std::make_shared<BackgroundPopupSelector>(
        juggler(), places_.pictures(), picture, kit_.buttons,
        OrGiveUp([this](Container& content) { onDoneClicked(content); }));
    now_.photo->Show(*now_.root);
}

void StyleDressingActivity::onDoneClicked(Container& picture) {
    gallery_->saved().Save(PhotoOf(picture), [this] { UpdateGalleryButtonVisibility(); });
    now_.photo->MoveToGallery(*now_.galleryButton);
    bubbles_.emplace(juggler(), run(), kit_.buttons.atlas(), BUBBLES, now_.top.counter,
                     OrGiveUp([this] { FinishLevel(); }));
    bubbles_->Start({0, 9, 1, 0});
}

void StyleDressingActivity::FinishLevel() {
    ReportCompletionEvent();
    const unsigned coins = dressing_->collectedCoins() + bubbles_->CollectedCoins();
    popup_.Show(run(), {"dress", popupLayout_, kit_.buttons.atlas(), now_.top.counter, coins},
                [this] { onAnimComplete(); });
}

}  // namespace game::dress_up_studio
