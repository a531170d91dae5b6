#include "framework/features/rewards/ZurodaGift.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/features/rewards/SurpriseEgg.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/touch/DoubleTap.h"
#include "framework/stage/touch/Veil.h"

namespace game {

namespace {

constexpr int SHELF_ROWS = 4;
constexpr double SHELF_ROOF = 0.15;  // of its height: no toy stands there

std::string KeyOf(int toy) { return "gift_" + std::to_string(toy) + "_win"; }

/// Its first child darkens the stage, and takes the touches of all that lies under it.
ContainerPtr DarkLayer() {
    const auto layer = std::make_shared<Container>();
    layer->addChild(Veil(0, 0.5));
    return layer;
}

std::unique_ptr<AssetsPositionerInfo> PlacesOn(const DisplayObject& board) {
    const Xml area = Xml::make("positioner");
    area.set("mode", "relative");
    area.set("y", textFrom(SHELF_ROOF * board.height()));
    area.set("width", textFrom(board.width()));
    area.set("height", textFrom((1 - SHELF_ROOF) * board.height()));
    return AssetsPositionerInfo(area, 1, 1)
        .GenerateGridPositioner(
            {.rows = SHELF_ROWS, .numObjects = SurpriseEgg::TOYS, .scaleX = 1, .scaleY = 1});
}

}  // namespace

ZurodaGift::ZurodaGift(AtlasPtr atlas, DisplayPtr giftIcon)
    : atlas_(std::move(atlas)),
      giftIcon_(std::move(giftIcon)),
      store_(Loop::current().stores().named("ZurodaGifts")),
      besideShelf_([this] { HidePanel(); }) {
    CreateZurodaPanel();
}

ZurodaGift::~ZurodaGift() {
    panel_->dispose();
    for (const ContainerPtr& overlay : overlays_) overlay->dispose();
}

void ZurodaGift::ShowPanel() {
    Loop::current().stage().addChild(panel_);
    GlobalGameInfo::Instance().backKey().Take(panelShown_.anew(), [this] { HidePanel(); });
    panel_->removedFromStage.listen(panelShown_, [this] { panelShown_.end(); });
}

void ZurodaGift::HidePanel() {
    panel_->removeFromParent();
    IgnoreDoubleTap();
}

void ZurodaGift::CreateZurodaPanel() {
    panel_ = DarkLayer();
    besideShelf_.StartTracking(panel_->childAt(0));
    panel_->addChild(MakeShelf());
}

ContainerPtr ZurodaGift::MakeShelf() {
    const Stage& stage = Loop::current().stage();
    const ImagePtr board = SurpriseEgg::Picture(atlas_, "gifts_board");
    const auto shelf = std::make_shared<Container>();
    shelf->addChild(board);
    shelf->setPlace((stage.stageWidth() - board->width()) / 2, (stage.stageHeight() - board->height()) / 2);

    const auto places = PlacesOn(*board);
    for (int toy = 1; toy <= SurpriseEgg::TOYS; ++toy) {
        if (!store_.has(KeyOf(toy))) store_.set(KeyOf(toy), false);
        const ImagePtr picture = toys_.emplace_back(SurpriseEgg::Toy(atlas_, toy));
        if (!store_.get(KeyOf(toy)).toBool()) picture->setTint(0);
        places->GetAssetPosition("obj_" + std::to_string(toy - 1))->Fit(*picture, {.fill = false});
        shelf->addChild(picture);
    }
    return shelf;
}

void ZurodaGift::GiveGift(Clock& clock, Scope& scope, std::function<void()> onComplete) {
    const auto egg = std::make_shared<SurpriseEgg>(clock, atlas_, giftIcon_);
    egg->opened.listen(life_, [this](int toy) { Win(toy); });
    if (onComplete) egg->emptied.listen(scope, std::move(onComplete));

    const ContainerPtr overlay = overlays_.emplace_back(DarkLayer());
    giftIcon_->setVisible(true);
    overlay->addChild(giftIcon_);
    overlay->addChild(egg);
    Loop::current().stage().addChild(overlay);
}

void ZurodaGift::Win(int toy) {
    store_.set(KeyOf(toy), true);
    store_.flush();
    toys_[toy - 1]->setTint(0xffffff);
}

}  // namespace game
