#include "activities/dress_up_studio/BackgroundSelector.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "engine/display/RenderTexture.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/Veil.h"

namespace game::dress_up_studio {

namespace {

// Design units.
constexpr double STRIP_HEIGHT = 170, STRIP_LIFT = 30, PREVIEW_SIZE = 750, BUTTON_WIDTH = 100, MARGIN = 25;

constexpr double GAP = 0.05;              // of the stage's width
constexpr double THUMBNAIL_HEIGHT = 0.9;  // of the strip
constexpr double SELECTED_SCALE = 1.1;
constexpr double PREVIEW_PICTURE = 0.85;  // of the preview
constexpr double ABOVE_PREVIEW = 0.4;     // of what the picture leaves free
constexpr double NEXT_LIFT = 1.4;         // of its height, above the strip
constexpr double SQUEEZED = 0.95;         // of the room, for a preview that is too large
constexpr double SHOW_STRIP_SECONDS = 1;

}  // namespace

BackgroundSelector::BackgroundSelector(const Pictures& pictures, const DisplayPtr& picture)
    : backgrounds_(pictures.backgrounds), hint_(GameUtils::instance()->HandPointer(), 1, NONE) {
    GameInfo::gloablGameInfo().ShowAdBanner();
    addChild(Veil(0, 0));
    AddStrip(pictures);
    AddPreview(picture);

    const ImagePtr back = AddButton(pictures.back, "back", pictures.back->height());
    back->setPlace(MARGIN * DesignScale(), MARGIN * DesignScale());
    OnTap(life(), back, [this] {
        hint_.Stop();
        if (const auto tell = BackButtonHandler) tell();
    });

    const ImagePtr next = AddButton(pictures.next, "next", pictures.back->height());
    next->setPlace((StageWidth() - next->width()) / 2, strip_->y() - NEXT_LIFT * next->height());
    OnTap(awaitingNext_, next, [this] {
        Click();
        hint_.Stop();
        awaitingNext_.end();
        if (const auto tell = NextButtonHandler) tell();
    });
    HintManager::ShowClickHint(hint_, {next->bounds().centre().x, next->bounds().bottom()});

    if (!pictures.thumbnails.empty()) onBackgroundClick(0);
    FitPreview(back->bounds().bottom(), next->y());
    strip_->scrollTo(strip_->maxPosition(), SHOW_STRIP_SECONDS);
}

Bytes BackgroundSelector::SceneByteArray() const { return pictureOf(*preview_)->png(); }

void BackgroundSelector::dispose() {
    hint_.Dispose();
    Container::dispose();
}

void BackgroundSelector::AddStrip(const Pictures& pictures) {
    const double height = STRIP_HEIGHT * DesignScale(), gap = GAP * StageWidth();
    strip_ = std::make_shared<PagedStrip>(PagedStrip::Layout{height, gap, gap, StageWidth()});
    strip_->setY(StageHeight() - GameInfo::gloablGameInfo().bannerHeight() - height -
                 STRIP_LIFT * DesignScale());
    strip_->setBackground(std::make_shared<Image>(pictures.strip));
    addChild(strip_);
    for (std::size_t i = 0; i < pictures.thumbnails.size(); ++i) {
        const ContainerPtr cell = NamedContainer(std::to_string(i));
        cell->addChild(Utils::CreateImage(pictures.thumbnails[i], 0, 0, 0, THUMBNAIL_HEIGHT * height));
        strip_->Add(cell, [this, i] { onBackgroundClick(i); });
    }
}

void BackgroundSelector::AddPreview(const DisplayPtr& picture) {
    const double side = PREVIEW_SIZE * DesignScale();
    background_ = std::make_shared<Quad>(side, side, 0xffffff);
    FitHeight(*picture, PREVIEW_PICTURE * side);
    picture->setPlace((side - picture->width()) / 2, ABOVE_PREVIEW * (side - picture->height()));
    preview_->name = "preview";
    preview_->addChild(background_);
    preview_->addChild(picture);
    addChild(preview_);
}

ImagePtr BackgroundSelector::AddButton(const TexturePtr& texture, const std::string& buttonName,
                                       double height) {
    const ImagePtr button = Sized(std::make_shared<Image>(texture), BUTTON_WIDTH, height);
    button->name = buttonName;
    addChild(button);
    return button;
}

void BackgroundSelector::FitPreview(double top, double bottom) {
    const double room = bottom - top;
    const bool fits = preview_->height() <= room;
    if (!fits) FitHeight(*preview_, SQUEEZED * room);
    preview_->setPlace((StageWidth() - preview_->width()) / 2,
                       top + (fits ? (room - preview_->height()) / 2 : 0));
}

void BackgroundSelector::onBackgroundClick(std::size_t index) {
    if (selected_) selected_->setScale(1);
    selected_ = strip_->items().at(index);
    selected_->setScale(SELECTED_SCALE);
    strip_->arrange();

    const Rect square = background_->bounds();
    background_->dispose();
    background_ = Utils::CreateImage(backgrounds_.at(index), square.x, square.y, square.width, square.height);
    preview_->addChildAt(background_, 0);
}

}  // namespace game::dress_up_studio
