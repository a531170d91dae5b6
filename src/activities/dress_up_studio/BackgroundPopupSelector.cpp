#include "activities/dress_up_studio/BackgroundPopupSelector.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/Veil.h"

namespace game::dress_up_studio {

namespace {

constexpr double DIM_ALPHA = 0.5, LEAVING_ALPHA = 0.5;
constexpr double PICTURE_HEIGHT = 0.8;  // of the frame
constexpr double ROOM_ABOVE = 0.4;      // of what the picture leaves free
constexpr double OPEN_SECONDS = 0.5, SLIDE_SECONDS = 1, FLY_SECONDS = 1;

ImagePtr MakeBackground(const BitmapPtr& picture, const Rect& place) {
    const ImagePtr image =
        Utils::CreateImage(Texture::from(picture), place.x, place.y, place.width, place.height);
    image->name = "place";
    return image;
}

}  // namespace

BackgroundPopupSelector::BackgroundPopupSelector(Clock& clock, std::vector<BitmapPtr> backgrounds,
                                                 const DisplayPtr& picture, const NeededSheet& sheet,
                                                 std::function<void(Container&)> onDone)
    : clock_(clock), backgrounds_(std::move(backgrounds)), onDone_(std::move(onDone)) {
    name = "photo_popup";
    const DisplayPtr dim = Veil(0, DIM_ALPHA);
    addChild(dim);

    const ImagePtr body = Scaled(sheet.MakeImage("pop_up_bg")), border = Scaled(sheet.MakeImage("frm"));
    const double margin = (body->width() - border->width()) / 2;
    border->setPlace(margin, margin);
    popup_->setPlace((StageWidth() - body->width()) / 2, (StageHeight() - body->height()) / 2);
    popup_->addChild(body);
    AddContent(border->bounds(), picture, body->texture());
    popup_->addChild(border);
    addChild(popup_);

    const auto addButton = [&](const char* buttonName, double side) {
        const ImagePtr button = Scaled(sheet.MakeImage(buttonName));
        button->setPlace((body->width() - button->width()) / 2 + side * button->width(),
                         body->height() - margin - button->height());
        popup_->addChild(button);
        return button;
    };
    OnTap(choosing_, addButton("change_bg", -1), [this] { bgChangeHandler(); });
    OnTap(choosing_, addButton("done", 1), [this] { doneClickHandler(); });
}

void BackgroundPopupSelector::AddContent(const Rect& border, const DisplayPtr& picture,
                                         const TexturePtr& mask) {
    constexpr double INSIDE = 1 - 2 * FRAME_INTERNAL_WIDTH;
    window_ = {FRAME_INTERNAL_WIDTH * border.width, FRAME_INTERNAL_WIDTH * border.height,
               INSIDE * border.width, INSIDE * border.height};
    background_ = MakeBackground(backgrounds_.at(0), window_);
    FitHeight(*picture, PICTURE_HEIGHT * border.height);
    picture->setPlace(window_.centre().x - picture->width() / 2,
                      window_.y + ROOM_ABOVE * (window_.height - picture->height()));

    const ImagePtr shape = Utils::CreateImage(mask, 0, 0, border.width, border.height);
    shape->setMaskThreshold(0.5);
    content_->setMask(shape);
    content_->setPlace(border.x, border.y);
    content_->addChild(background_);
    content_->addChild(picture);
    popup_->addChild(content_);
}

double BackgroundPopupSelector::PictureHeight(const NeededSheet& sheet) {
    return PICTURE_HEIGHT * sheet.texture("frm")->height() * DesignScale();
}

void BackgroundPopupSelector::Show(Container& parent) {
    setPivot(StageWidth() / 2, StageHeight() / 2);
    setPlace(StageWidth() / 2, StageHeight() / 2);
    setScale(0);
    parent.addChild(shared_from_this());
    opening_ = clock_.tween(life(), *this, OPEN_SECONDS, easeInOutElastic).scale(1);
}

void BackgroundPopupSelector::MoveToGallery(const DisplayObject& galleryButton) {
    clock_.tween(life(), *popup_, FLY_SECONDS)
        .x(galleryButton.x())
        .y(galleryButton.y())
        .scale(galleryButton.width() / popup_->width())
        .then([this] { dispose(); });
}

void BackgroundPopupSelector::bgChangeHandler() {
    if (coming_ || backgrounds_.size() < 2) return;
    index_ = (index_ + 1) % backgrounds_.size();
    coming_ = MakeBackground(backgrounds_[index_], window_);
    coming_->setX(window_.right());
    content_->addChildAt(coming_, 1);
    background_->setAlpha(LEAVING_ALPHA);
    clock_.tween(sliding_, *coming_, SLIDE_SECONDS).x(window_.x);
    clock_.tween(sliding_, *background_, SLIDE_SECONDS).x(window_.x - window_.width).then([this] {
        MoveToNextBg();
    });
}

void BackgroundPopupSelector::MoveToNextBg() {
    sliding_.end();
    background_->dispose();
    background_ = std::exchange(coming_, nullptr);
    background_->setX(window_.x);
}

void BackgroundPopupSelector::doneClickHandler() {
    choosing_.end();
    Click();
    opening_.finish();
    if (coming_) MoveToNextBg();
    content_->setMask(nullptr);
    onDone_(*content_);
}

}  // namespace game::dress_up_studio
