#include "activities/common/photos/FramedView.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/utils/Names.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/strips/FocusSelectionScrollContainer.h"

namespace game {

namespace {

constexpr double FRAME_WIDTH = 768, PHOTO_WIDTH = 750;
constexpr double FRAMED_PHOTO = 0.85;  // of its width without a frame
constexpr double TOP = 100, FILLED = 0.9;

constexpr struct {
    const char* ending;
    Rect box;
} PIECES[] = {
    {"_lt", {0, 84, 75, 596}},
    {"_rt", {693, 84, 75, 596}},
    {"_up", {0, 0, 768, 84}},
    {"_dn", {0, 680, 768, 84}},
};

constexpr const char* NO_FRAME = "00";
constexpr unsigned FIRST_FRAME = 1;
constexpr const char* FRAMES_STRIP = R"(
    <scroller_config x="0" y="980" width="768" height="150" orientation="horizontal" scale_width="x"
                     align="left" bg_scale_factor="1.3" visible_items_count="5"/>)";

}  // namespace

FramedView::FramedView(const BitmapPtr& photo, const TexturePtr& footerTexture, NeededSheet frames)
    : frames_(std::move(frames)), photo_(std::make_shared<Image>(Texture::from(photo))) {
    AddFooter(footerTexture);
    PlacePicture(AddFramesStrip());
}

void FramedView::AddFooter(const TexturePtr& texture) {
    footer_->name = "footer";
    footer_->addChild(Utils::CreateImage(texture, 0, 0, StageWidth(), texture->height()));
    footer_->setY(StageHeight() - GameInfo::gloablGameInfo().bannerHeight() - footer_->height());
    addChild(footer_);
}

double FramedView::AddFramesStrip() {
    std::vector<DisplayPtr> icons;
    for (const TexturePtr& texture : frames_.textures("s_", FIRST_FRAME + 1)) {
        const auto icon = std::make_shared<Image>(texture);
        icon->name = Utils::AddLeadingZero(static_cast<double>(icons.size()), 2);
        icons.push_back(icon);
    }
    frames_.Require({"frm_"}, std::size(PIECES) * (icons.size() - FIRST_FRAME));
    const auto strip = std::make_shared<FocusSelectionScrollContainer>(Xml::parse(FRAMES_STRIP),
                                                                       [this](const DisplayPtr& icon) {
                                                                           if (stage()) Click();
                                                                           ShowFrame(icon->name);
                                                                       });
    strip->Items(std::move(icons));
    strip->setY(footer_->y() - strip->ownBounds().bottom());
    strip->Scroll(FIRST_FRAME, true);
    strip->AddEventsListners();
    addChild(strip);
    return strip->bounds().y;
}

void FramedView::PlacePicture(double bottom) {
    const double top = TOP * GameInfo::gloablGameInfo().scaleY(), band = bottom - top;
    const double side = FILLED * std::min(band, StageWidth());
    framed_->name = "framed_picture";
    framed_->setScale(side / FRAME_WIDTH);
    framed_->setPlace((StageWidth() - side) / 2, top + (band - side) / 2);
    addChild(framed_);
}

void FramedView::ShowFrame(const std::string& number) {
    const bool hasFrame = number != NO_FRAME;
    photo_->name = "image";
    photo_->setScale((hasFrame ? FRAMED_PHOTO : 1) * PHOTO_WIDTH / photo_->texture()->width());
    CentreOn(*photo_, {FRAME_WIDTH / 2, FRAME_WIDTH / 2});
    framed_->removeChildren();  // hidden pieces would leave an empty rim around what is shared
    framed_->addChild(photo_);
    if (!hasFrame) return;
    for (const auto& [ending, box] : PIECES) {
        const ImagePtr piece = frames_.MakeImage("frm_" + number + ending);
        piece->setPlace(box.x, box.y);
        Resize(*piece, box.width, box.height);
        framed_->addChild(piece);
    }
}

}  // namespace game
