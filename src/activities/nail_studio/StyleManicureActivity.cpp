#include "activities/nail_studio/StyleManicureActivity.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "activities/common/endings/FulfilTask.h"
#include "activities/common/photos/Photographer.h"
#include "activities/common/photos/ShareFooter.h"
#include "framework/base/utils/Random.h"
#include "framework/features/hub/ExitDialog.h"

namespace game::nail_studio {

namespace {

using Phase = Salon::Phase;

constexpr const char* GALLERY_GRID = R"(
    <gallery height="0.815" starting_y="0.085" num_rows="3" num_cols="2" margin_percent="0.1" slide_time="0.4"/>)";

constexpr std::size_t BACKGROUNDS = 3;

// After the tap on the camera.
constexpr double GALLERY_BUTTON_DELAY = 0.5, BUBBLES_DELAY = 2;
constexpr unsigned BUBBLES = 10;

}  // namespace

StyleManicureActivity::StyleManicureActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND),
      kit_(needs(), xml, OrGiveUp),
      salonSheet_(xml.has("spritesheet_path") ? needs().Sheet(xml, "spritesheet_path") : kit_.hand),
      frames_(needs().Sheet("spritesheets/share_scene")),
      backgrounds_(needs(), kit_.folder + "/bgs/bg_port_", BACKGROUNDS),
      flash_(needs().Picture(kit_.folder + "/bgs/camera_flash_portrait.png")),
      album_(needs().Picture(kit_.folder + "/bgs/album_bg_portrait.png")),
      cameraSound_(needs().Sound(kit_.folder + "/camera_sound.mp3")),
      scenery_(salonSheet_, xml.child("scenery")),
      popupLayout_(xml.child("popup_feedback")),
      gallery_(std::make_shared<GalleryGrid>(GALLERY_NAME, Xml::parse(GALLERY_GRID))) {
    EnableLoadingPage = true;
    needs().Other(*gallery_);
}

void StyleManicureActivity::LoadContent(std::function<void()> onLoadComplete) {
    backgroundIndex_ = Utils::RandomIndex(BACKGROUNDS);
    Texture::load(visit(), backgrounds_.pictures()[backgroundIndex_],
                  [this, onLoadComplete](const TexturePtr& texture) {
                      background_ = OverStage(std::make_shared<Image>(texture));
                      onLoadComplete();
                  });
}

void StyleManicureActivity::UnloadContent() { background_ = nullptr; }

void StyleManicureActivity::Run() {
    ReportStartEvent();
    kit_.costs.Parse();
    fingers_ = BrokenFingers();
    layer().addChild(background_);
    scenery_.Show(juggler(), run(), layer());

    salon_.emplace(kit_, juggler(), fingers_,
                   Salon::Handlers{.onBack = [this] { HWBackHandler(); },
                                   .onGallery = OrGiveUp([this] { OpenGallery(); }),
                                   .onBackground = [this] { NextBackground(); },
                                   .onCamera = OrGiveUp([this] { TakePhoto(); }),
                                   .onEdit = OrGiveUp([this](unsigned nail) { OpenEditor(nail); }),
                                   .hasPhotos = [this] { return gallery_->saved().PhotosNumber() > 0; }});
    layer().addChild(salon_->screen());

    editor_.emplace(kit_, juggler(), layerPtr(), fingers_);
    editor_->EditDoneHandler = [this] { NailEditingDone(); };
    editor_->BackHandler = [this] { NailEditorBackHandler(); };
    PrepareGallery();
}

void StyleManicureActivity::Stopped() {
    gameInfo().HideAdBanner();  // the editor's
    popup_.Close();
    bubbles_.reset();
    editor_.reset();
    salon_.reset();
    gallery_->dispose();
    for (Finger& finger : fingers_) finger.Clear();
}

void StyleManicureActivity::HWBackHandler() {
    ExitDialog::Show(run(), [this] { onAnimComplete(); });
}

void StyleManicureActivity::NextBackground() {
    backgroundIndex_ = (backgroundIndex_ + 1) % BACKGROUNDS;
    backgrounds_.MakeTexture(choosing_.anew(), backgroundIndex_,
                             [this](const TexturePtr& texture) { background_->setTexture(texture); });
}

// The editor

void StyleManicureActivity::OpenEditor(unsigned nail) {
    salon_->screen()->removeFromParent();
    editor_->Init(nail, salon_->handColorIndex(),
                  salon_->phase() == Phase::filing ? NailEditor::Type::filing : NailEditor::Type::decorating);
    gameInfo().ShowInterstitialAd();
}

void StyleManicureActivity::NailEditingDone() {
    const bool isFiled = editor_->EditorType() == NailEditor::Type::filing;
    if (salon_->phase() != Phase::photoReady)
        gameInfo().ReportEventWithParam("manicure_complete_stage", isFiled ? "sharpening" : "manicure");
    salon_->Enter(isFiled ? Phase::colouring : Phase::photoReady);
    NailEditorBackHandler();
}

void StyleManicureActivity::NailEditorBackHandler() {
    gameInfo().HideAdBanner();
    layer().addChild(salon_->screen());
    salon_->NailsChanged();
}

// The gallery

void StyleManicureActivity::PrepareGallery() {
    gallery_->InitGrid(kit_.assets, frames_, kit_.assets.texture("home_btn"), album_.texture());
    gallery_->GalleryImageFooterUpdate = [this](Container& footer, const DisplayPtr& picture) {
        AddShareButtons(run(), footer, picture, kit_.assets,
                        {.messagePrefix = SHARE_MESSAGE_PREFIX,
                         .global = {"dressing_globalShare"},
                         .facebook = {"dressing_shared_facebook"},
                         .instagram = {"dressing_shared_instagram"},
                         .whatsapp = {"dressing_shared_whatsapp"}});
    };
    gallery_->BackButtonHandler = [this] {
        layer().addChild(salon_->screen());
        salon_->UpdateGalleryButton();
    };
}

void StyleManicureActivity::OpenGallery() {
    salon_->screen()->removeFromParent();
    gallery_->Open(layer(), album_.texture());
    gameInfo().ShowInterstitialAd();
}

// The photo

void StyleManicureActivity::TakePhoto() {
    FulfilTask();
    salon_->Enter(Phase::photo);
    SavePhoto();
    Photographer{salonSheet_.texture("camera_man"), flash_.texture(), cameraSound_}.Appear(juggler(), run(),
                                                                                           salon_->screen());
    salon_->screen()->touchable = false;
    juggler().call(run(), GALLERY_BUTTON_DELAY, [this] { salon_->UpdateGalleryButton(); });
    juggler().call(run(), BUBBLES_DELAY, OrGiveUp([this] { BlowCoins(); }));
}

void StyleManicureActivity::SavePhoto() {
    const Rect square = salon_->photoSquare();
    const int side = static_cast<int>(std::lround(square.width));
    RenderTexture photo(side, side);
    photo.clear(0xffffffff);
    salon_->buttons().setVisible(false);  // on a wide stage they reach into it
    photo.draw(layer(), {.tx = -std::round(square.x), .ty = -std::round(square.y)});
    salon_->buttons().setVisible(true);
    gallery_->saved().Save(photo.picture());
}

void StyleManicureActivity::BlowCoins() {
    bubbles_.emplace(juggler(), run(), kit_.assets.atlas(), BUBBLES, salon_->counter(),
                     OrGiveUp([this] { ShowResult(); }));
    bubbles_->Start({0, 6, 3, 1});
}

void StyleManicureActivity::ShowResult() {
    salon_->screen()->touchable = true;
    ReportCompletionEvent();
    const unsigned coins = bubbles_->CollectedCoins() + editor_->CollectedCoins();
    popup_.Show(run(), {"manicure", popupLayout_, salonSheet_.atlas(), salon_->counter(), coins},
                [this] { onAnimComplete(); });
}

}  // namespace game::nail_studio
