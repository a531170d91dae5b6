#include "activities/dress_up_studio/DressingPage.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/RequiredObject.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/TopBar.h"
#include "activities/common/photos/Miniature.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::dress_up_studio {

namespace {

constexpr const char* HAIR = "hair";  // she always has some
constexpr unsigned POINTS_FOR_PHOTO = 5;

// Design units.
constexpr double BAR_WIDTH = 350, BAR_HEIGHT = 50, CAMERA_SIZE = 100, TILE_GAP = 20, ROOM_FOR_STRIP = 154;

constexpr double TILES_IN_VIEW = 5.5;
constexpr double WARDROBE_HEIGHT = 1.1, ITEM_SIZE = 0.9;  // of a tile
constexpr double DRAG_OUT_LINE = 0.25;                    // of the strip's height, from its top
constexpr double PRINCESS_HEIGHT = 0.9;                   // of the room between bar and strip
constexpr double BUTTON_SLIDE = 0.3;                      // of its width
constexpr double GUIDE_Y = 0.25;                          // of the stage
constexpr double PAGE_SECONDS = 0.5, SPARKLE_SECONDS = 2;

GlobalGameInfo& Info() { return GameInfo::gloablGameInfo(); }

double TileWidth() { return (StageWidth() - 6 * TILE_GAP * DesignScale()) / TILES_IN_VIEW; }

ContainerPtr MakeTile(const std::string& name, const ImagePtr& ground) {
    const ContainerPtr tile = NamedContainer(name);
    FitWidth(*ground, TileWidth());
    tile->addChild(ground);
    return tile;
}

}  // namespace

DressingPage::DressingPage(Kit& kit, Clock& clock, Setup setup)
    : kit_(kit),
      clock_(clock),
      setup_(std::move(setup)),
      screen_(*setup_.screen),
      wardrobe_(kit.body.xml()),
      hint_(GameUtils::instance()->HandPointer(), 1, NONE, {}, setup_.screen) {
    AddProgressBar();
    AddPrincess();
    AddCamera();
    AddSelector();
    createScrollers();

    const std::vector<std::string> hair =
        kit_.categories.contains(HAIR) ? kit_.categories.at(HAIR).Items() : std::vector<std::string>{};
    if (hair.empty()) throw Error("cat_items has no hair");
    CategoryClicked(HAIR);
    PutOn(HAIR, hair.front(), false);
}

TexturePtr DressingPage::TakePicture(double height) {
    rails_.at(category_).strip->DropCopies();
    return Miniature(*princess_, height);
}

// The page

void DressingPage::AddProgressBar() {
    const NeededSheet& sheet = kit_.buttons;
    bar_ =
        std::make_shared<ProgressBar>(BAR_WIDTH * DesignScale(), BAR_HEIGHT * DesignScale(), POINTS_FOR_PHOTO,
                                      sheet.texture("prog_bar_line"), sheet.texture("prog_bar_inner_line"),
                                      sheet.texture("prog_bar_out_line"));
    bar_->name = "progress";
    bar_->setPlace((StageWidth() - bar_->width()) / 2, setup_.backButton.y + 1.1 * setup_.backButton.height);
    bar_->ProgressChangeCallback = [this](unsigned points) { ProgressChanged(points); };
    screen_.addChild(bar_);
    wardrobe_.pointsAdded.listen(life_, [this](unsigned points) { bar_->Increment(points); });
    wardrobe_.pointsTaken.listen(life_, [this](unsigned points) { bar_->Decrement(points); });
}

void DressingPage::AddPrincess() {
    const double banner = setup_.bannerHeight;
    const double room = StageHeight() - banner - ROOM_FOR_STRIP * Info().scaleY() - bar_->bounds().bottom();
    const Rect all = kit_.body.PositionerRect();
    const double scale = PRINCESS_HEIGHT * room / all.height;
    kit_.body.UpdateAssetsPositionAndScale(
        StageWidth() / 2 - all.centre().x * scale,
        StageHeight() / 2 - (all.centre().y + banner - bar_->height()) * scale, scale);
    princess_ = std::make_shared<Princess>(kit_.body, kit_.firstPage.texture(setup_.princess + "_full"),
                                           kit_.buttons);
    screen_.addChild(princess_);
}

void DressingPage::AddCamera() {
    camera_ = kit_.buttons.MakeImage("camera");
    FitWidth(*camera_, CAMERA_SIZE * DesignScale());
    camera_->setPlace(StageWidth() - camera_->width() - TopBar::MARGIN * DesignScale(),
                      (StageHeight() - camera_->height()) / 2);
    camera_->setVisible(false);
    screen_.addChild(camera_);
    OnTap(awaitingPhoto_, camera_, [this] { CameraClicked(); });
}

void DressingPage::AddSelector() {
    const double squeeze = 1 - setup_.bannerHeight * Info().scaleX() / Info().scaleY() / StageHeight();
    Dialog& selector = kit_.selector;
    selector.DialogPositioner().UpdateAssetsPositionAndScaleXY(0, 0, 1, squeeze);
    selector.SetAtlas(kit_.buttons.atlas());
    selector.Init({}, {}, {}, [this](const DisplayPtr& button) { Click(), CategoryClicked(button->name); });
    selector.ShowDialog({.parentSprite = setup_.screen});
    for (const auto& [key, category] : kit_.categories) RequiredObject(selector.DialogPositioner(), key);
}

void DressingPage::createScrollers() {
    const double gap = TILE_GAP * DesignScale();
    const PagedStrip::Layout layout{WARDROBE_HEIGHT * TileWidth(), gap, gap,
                                    StageWidth() - TileWidth() / 2 - gap};
    for (const auto& [key, category] : kit_.categories) {
        const auto strip = std::make_shared<PagedStrip>(layout);
        strip->name = key + "_strip";
        strip->setY(StageHeight() - setup_.bannerHeight - layout.height);
        strip->setBackground(kit_.firstPage.MakeImage("frame"));
        strip->setVisible(false);
        screen_.addChild(strip);
        rails_[key].strip = strip;
        if (key != HAIR) AddRemoveTile(*strip, category.prefix);
        category.sheet.Require({"pic_frame"});
        // What can't be worn is left out.
        for (const std::string& item : category.Items())
            runGuarded([&, &name = key] { AddItemTile(*strip, name, item); });
    }
}

void DressingPage::AddRemoveTile(PagedStrip& strip, const std::string& prefix) {
    strip.Add(MakeTile("remove_" + prefix, kit_.buttons.MakeImage("remove_object")), [this, prefix] {
        wardrobe_.RemoveCategorySelection(prefix);
        princess_->Dress(wardrobe_);
    });
}

void DressingPage::AddItemTile(PagedStrip& strip, const std::string& category, const std::string& item) {
    princess_->At(Wardrobe::FindPositionName(item));  // told now, and not whenever it is dragged
    const NeededSheet& sheet = kit_.categories.at(category).sheet;
    const ContainerPtr tile = MakeTile(item, sheet.MakeImage("pic_frame"));
    const Rect frame = tile->ownBounds();
    const ImagePtr picture = sheet.MakeImage(item);
    picture->setSmoothing(Smoothing::trilinear);
    picture->width() > picture->height() ? FitWidth(*picture, ITEM_SIZE * frame.width)
                                         : FitHeight(*picture, ITEM_SIZE * frame.height);
    CentreOn(*picture, frame.centre());
    tile->addChild(picture);

    const auto target = std::make_shared<Rect>();
    const PagedStrip::Drag drag{.picture = picture,
                                .parent = setup_.screen,
                                .place =
                                    [this, item, target](Image& copy, Point start) {
                                        princess_->FitForDrop(item, copy);
                                        *target = copy.bounds();
                                        copy.setPlace(start.x - copy.width() / 2, start.y - copy.height());
                                    },
                                .isOut = [line = strip.y() + DRAG_OUT_LINE * strip.height()](
                                             const Image&, Point, Point finger) { return finger.y < line; },
                                .onDrop =
                                    [this, category, item, target](const ImagePtr& copy) {
                                        const bool isOn = Wardrobe::IsDroppedOn(copy->bounds(), *target);
                                        copy->dispose();
                                        if (isOn) PutOn(category, item);
                                    }};
    const auto trackers = strip.Add(
        tile, [this, category, item] { Click(), PutOn(category, item); }, drag);
    kit_.costs.AddCost(item, tile, trackers, sheet.atlas());
}

// Dressing

void DressingPage::CategoryClicked(const std::string& category) {
    if (category == category_ || !rails_.contains(category)) return;
    if (!category_.empty()) {
        SlideButton(category_, 0);
        rails_.at(category_).strip->DropCopies();
        rails_.at(category_).strip->setVisible(false);
    }
    category_ = category;
    SlideButton(category_, BUTTON_SLIDE);
    rails_.at(category_).strip->setVisible(true);
}

// From its place in the layout, so that quick taps don't walk it away.
void DressingPage::SlideButton(const std::string& category, double share) {
    const DisplayPtr button = kit_.selector.DialogPositioner().GetObjectAtPosition(category);
    if (!button) return;
    std::optional<double>& rest = rails_.at(category).buttonX;
    if (!rest) rest = button->x();
    clock_.removeTweens(*button);
    clock_.tween(life_, *button, PAGE_SECONDS).x(*rest + share * button->width());
}

void DressingPage::PutOn(const std::string& category, const std::string& item, bool isUserAction) {
    const bool pays = wardrobe_.SelectImage(item) && !std::exchange(rails_.at(category).hasPaid, true);
    const ImagePtr worn = princess_->Dress(wardrobe_, item, kit_.categories.at(category).sheet.texture(item));
    if (!worn || !isUserAction) return;

    kit_.itemSounds.Play();
    kit_.sparkleSound.Play();
    kit_.sparkles.Animate(clock_, worn, SPARKLE_SECONDS, {.animateOnStage = true});
    if (const auto& sparkles = kit_.sparkles.ParticleSystem()) {
        sparkles->setScale(DesignScale());
        screen_.addChild(sparkles);  // with the page, and not over the gallery or the popup
    }
    if (pays) collectedCoins_ += setup_.counter->flyRandomCoins(worn->bounds().centre());
}

// The camera

void DressingPage::ProgressChanged(unsigned points) {
    camera_->setVisible(points >= POINTS_FOR_PHOTO);
    if (!camera_->visible()) return StopCameraHint();
    if (awaitingPhoto_.busy()) ShowCameraHint();
    Character::instance().SetY(GUIDE_Y * StageHeight());
    Character::instance().PlaySound("lets_go_party");
}

void DressingPage::ShowCameraHint() {
    if (std::exchange(isHintShown_, true)) return;
    const Rect button = camera_->bounds();
    HintManager::ShowClickHint(hint_, {button.centre().x, button.bottom() - hint_.HintHeight() / 2});
}

void DressingPage::StopCameraHint() {
    isHintShown_ = false;
    hint_.Stop();
}

void DressingPage::CameraClicked() {
    awaitingPhoto_.end();
    Click();
    StopCameraHint();
    setup_.onCamera();
}

}  // namespace game::dress_up_studio
