#include "activities/tree/TreeActivity.h"

#include "activities/common/NeedDialog.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/tree/Layouts.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game::tree {

namespace {

/// In the order in which they come out.
constexpr struct {
    const char* position;
    Point wayOut;  // design units, from behind the leaves
} KIDS[COPIES] = {{"boy_3", {250, -250}}, {"boy_2", {0, -300}}, {"boy_4", {-250, -250}}};

constexpr double FRAME_LEFT = 0.1, TREE_RIGHT = 0.9;  // of the stage's width
constexpr double LOW_IN_FRAME = 1.1;                  // divides the room that is left above the picture

constexpr double HIDING_DELAY = 1, KID_SECONDS = 1;
constexpr double FRAME_DELAY = 6, FRAME_SECONDS = 1;
constexpr double NAME_DELAY = 0.5, FEEDBACK_DELAY = 1, END_DELAY = 3;

}  // namespace

TreeActivity::TreeActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml, "spritesheet")),
      scenery_(needs(), xml.child("scenery")),
      border_(xml.child("border")),
      partialBackground_(xml.child("partial_background")),
      tree_(TreeLayout(xml), {.blocking = false}),
      page_(PageLayout(xml), {.blocking = false}) {
    for (const Xml& type : xml.child("tree_types").children("type")) themes_.emplace_back(type, sheet_);
    if (themes_.empty()) throw Error("<tree_types> needs a type");
    needs().Chosen([this]() -> Needs& {
        theme_ = &themes_[Utils::RandomIndex(themes_.size())];
        return theme_->needs;
    });
    NeedDialog(needs(), sheet_, tree_);
    NeedDialog(needs(), sheet_, page_);
    if (xml.has("back_btn")) backPicture_ = needs().Picture(xml.attribute("back_btn"));
}

void TreeActivity::Run() {
    now_ = {.riddle = DrawRiddle(theme_->items.size()), .frame = nullptr, .name = nullptr};
    layer().addChild(OverStage(sheet_.MakeImage("background")));
    scenery_.Show(juggler(), run(), layer());
    now_.frame = MakeFrame();
    layer().addChild(now_.frame);
    page_.ShowDialog({.parentSprite = layerPtr()});
    if (partialBackground_) ShowPartialBackground();
    ShowTree();
    ShowBackButton();
}

void TreeActivity::Stopped() {
    if (gameInfo().isAdsEnabled()) gameInfo().adWrapper()->HideAdaptiveBanner();
    now_ = {};
}

// The screen

ContainerPtr TreeActivity::MakeFrame() const {
    const auto frame = Scaled(std::make_shared<Container>());
    const ImagePtr border = sheet_.MakeImage("border"), picture = theme_->sheet.MakeImage(Framed().texture);
    if (border_) {
        border->setScale(border_.number("scale"));
        picture->setScale(border_.number("internal_scale"));
        picture->setPlace(border_.number("internal_x") * border->width(),
                          border_.number("internal_y") * border->height());
        frame->setPlace(border_.number("start_x") * gameInfo().scaleX(),
                        border_.number("start_y") * gameInfo().scaleY());
    } else {
        picture->setPlace((border->width() - picture->width()) / 2,
                          (border->height() - picture->height()) / LOW_IN_FRAME);
        frame->setPlace(FRAME_LEFT * StageWidth(), StageHeight());
    }
    frame->name = "frame";
    picture->name = "framed";
    frame->addChild(border);
    frame->addChild(picture);
    return frame;
}

void TreeActivity::ShowPartialBackground() {
    const AtlasItemInfo item(partialBackground_);
    const ImagePtr picture = sheet_.MakeImage(item.name);
    item.dim.InitDisplayObjectDims(*picture);
    picture->touchable = false;  // it lies above the back button
    layer().addChild(picture);
}

void TreeActivity::ShowTree() {
    Dialog::DisplayObjects pictures;
    for (std::size_t place = 0; place < PLACES; ++place)
        pictures[PlaceName(place)] =
            theme_->sheet.MakeImage(theme_->items[now_.riddle.hanging[place]].texture);
    tree_.Init({}, pictures, {}, [this](const DisplayPtr& tapped) { ItemClicked(*tapped); });

    AssetsPositionerInfo& places = tree_.DialogPositioner();
    const AssetDimensions& trunk = places.GetAssetPosition("tree_down")->dim;
    places.UpdateAssetsPosition(TREE_RIGHT * StageWidth() - trunk.width, StageHeight() - trunk.height);
    tree_.ShowDialog({.onLoadComplete = [this] { OnTreeElementLoadComplete(); },
                      .parentSprite = layerPtr(),
                      .playAnimation = true});
}

// The banner stands beside it, and is as high.
void TreeActivity::ShowBackButton() {
    const auto position = page_.DialogPositioner().GetAssetPosition("back");
    DisplayPtr button = position->image();
    if (backPicture_) {
        page_.RemoveFromParent("back");
        button = backPicture_->MakeImage();
        button->name = "back";
        position->Fit(*button, {.fill = false});
        layer().addChild(button);
    }
    if (!button) throw Error("<animation_activity id=\"" + name() + "\"> has no picture for \"back\"");
    OnTap(run(), button, [this] { BackClick(); });
    if (gameInfo().isAdsEnabled())
        gameInfo().adWrapper()->ShowAdaptiveBanner(static_cast<int>(StageWidth() / 2),
                                                   static_cast<int>(button->height()), false);
}

// The play

void TreeActivity::OnTreeElementLoadComplete() {
    tree_.StopEventsTracking();
    for (const auto& [kid, wayOut] : KIDS) MoveKid(kid, {-wayOut.x, -wayOut.y}).delay(HIDING_DELAY);
    juggler().call(run(), FRAME_DELAY, [this] { LoadPhase(Framed().needs, [this] { ShowBorder(); }); });
}

void TreeActivity::ShowBorder() {
    Container& frame = *now_.frame;
    juggler().tween(run(), frame, FRAME_SECONDS).y(frame.y() - frame.height()).then([this] {
        SayName();
        tree_.StartEventsTracking();
    });
}

/// Not over itself: a quick child finds the next copy while it sounds.
void TreeActivity::SayName() {
    if (!now_.name || !now_.name->playing()) now_.name = Framed().name.Play();
}

void TreeActivity::ItemClicked(DisplayObject& tapped) {
    SoundMngr& sounds = gameInfo().soundMngr();
    sounds.PlayClickSound();
    if (!IsCopy(tapped)) return;

    tapped.removeFromParent();
    const auto& [kid, wayOut] = KIDS[now_.found++];
    tree_.DialogPositioner().GetAssetPosition(kid)->PlaySound();
    MoveKid(kid, wayOut);
    juggler().call(run(), NAME_DELAY, [this] { SayName(); });
    if (now_.found < COPIES) return;

    tree_.StopEventsTracking();
    juggler().call(run(), FEEDBACK_DELAY, [this] { gameInfo().soundMngr().PlayFeedbackSound(); });
    juggler().call(run(), END_DELAY, [this] { BackClick(); });
}

bool TreeActivity::IsCopy(const DisplayObject& object) const {
    const auto* picture = dynamic_cast<const Image*>(&object);
    return picture && picture->texture() == theme_->sheet.texture(Framed().texture);
}

Tween TreeActivity::MoveKid(const char* kid, Point by) {
    const DisplayPtr picture = tree_.DialogPositioner().GetObjectAtPosition(kid);
    if (!picture) return {};  // the sheet has none
    return juggler()
        .tween(run(), *picture, KID_SECONDS)
        .x(picture->x() + by.x * DesignScale())
        .y(picture->y() + by.y * DesignScale());
}

}  // namespace game::tree
