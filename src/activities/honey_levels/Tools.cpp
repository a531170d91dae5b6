/*
 * Sells the two ways to kill flies. A tap goes through Use, which checks that the tools are on,
 * that flies are left and that the coins suffice, and then calls the tool's own method. That
 * method takes its flies from Insects, spends the price and starts an effect, at whose end the
 * flies are killed. Taking them at once keeps a second tap from paying for the same fly.
 */
#include "activities/honey_levels/Tools.h"

#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/honey_levels/Levels.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::honey_levels {

namespace {

// Design units.
constexpr double BUTTON = 100, MARGIN_RIGHT = 102, GAP = 7;
constexpr Point PRICE_SIZE{76, 32}, TOOL_SIZE{140, 240}, BANG_SIZE{260, 260}, CLOUD_SIZE{760, 330};

constexpr double PRICE_TOP = 0.74;     // of its button's height
constexpr double CLOUD_HEIGHT = 0.26;  // of the stage: it reaches the flies on a tall phone too
constexpr double TOOL_SECONDS = 1;

}  // namespace

Tools::Tools(const Supplies& supplies, Container& panel, Container& air, Insects& insects,
             CoinsCounter& counter, unsigned poisonPrice)
    : supplies_(supplies), air_(air), insects_(insects), counter_(counter), poisonPrice_(poisonPrice) {
    panel.addChild(shelf_);
    const double middle = StageHeight() / 2, s = DesignScale();
    poison_ = AddButton("x_poison", middle + GAP * s, poisonPrice_, &Tools::OnPoisonClick);
    smasher_ = AddButton("smasher_x", middle - BUTTON * s, SMASHER_PRICE, &Tools::OnSmasherClick);
    Enable();
}

// The pictures follow the balance at this moment. A button that looks off still takes taps, and
// Use answers them with the coins dialog.
void Tools::Enable() {
    isEnabled_ = true;
    const unsigned balance = counter_.Value();
    smasher_->setTexture(supplies_.sheet.texture(balance >= SMASHER_PRICE ? "smasher_x" : "x_smasher_off"));
    poison_->setTexture(supplies_.sheet.texture(balance >= poisonPrice_ ? "x_poison" : "x_poison_off"));
}

ImagePtr Tools::AddButton(const char* name, double y, unsigned price, void (Tools::*use)()) {
    // Made from the sheet directly, because Supplies::MakeImage would switch off its touches. The
    // label below is made that way on purpose, so a tap on the price reaches the button.
    const ImagePtr button = Fitted(supplies_.sheet.MakeImage(name), BUTTON, BUTTON);
    button->setPlace(StageWidth() - MARGIN_RIGHT * DesignScale(), y);
    shelf_->addChild(button);
    OnTap(life_, button, [this, price, use] { Use(price, use); });

    const ImagePtr label = supplies_.MakeImage("w_" + std::to_string(price), PRICE_SIZE);
    label->setPlace(button->bounds().centre().x - label->width() / 2, y + PRICE_TOP * button->height());
    shelf_->addChild(label);
    return button;
}

void Tools::Use(unsigned price, void (Tools::*use)()) {
    if (!isEnabled_ || !insects_.HasFlies()) return;
    if (counter_.Value() < price) return counter_.ShowMoreCoinsDialog();
    (this->*use)();
    // Flies that are taken but not yet dead no longer count here, so the shelf goes at the tap
    // that takes the last one.
    shelf_->setVisible(insects_.HasFlies());
}

void Tools::OnSmasherClick() {
    const ClipPtr fly = insects_.TakeFlyInSight();
    // Flies may be left but out of sight; then the tap costs nothing.
    if (!fly) return;
    counter_.Spend(SMASHER_PRICE);
    IgnoreSecondHalf();  // it would cost another fly and its price
    OneOf(supplies_.smashes).Play();

    const Rect target = fly->bounds();
    const ClipPtr bang = supplies_.MakeClip("exp_", BANG_SIZE);
    CentreOn(*bang, target.centre());
    air_.addChild(bang);
    PlayOnce(supplies_.show, life_, *bang, [this, fly] { insects_.Kill({fly}); });

    // anew() below drops the pending removal of the previous tool, so a quick second smash has to
    // remove it here.
    if (smasherTool_) smasherTool_->dispose();
    smasherTool_ = supplies_.MakeImage("smasher_tool", TOOL_SIZE);
    smasherTool_->setPlace(target.x, target.y);
    air_.addChild(smasherTool_);
    supplies_.show.call(smashing_.anew(), TOOL_SECONDS, [this] { smasherTool_->dispose(); });
}

void Tools::OnPoisonClick() {
    const std::vector<ClipPtr> flies = insects_.TakeAllFlies();
    counter_.Spend(poisonPrice_);
    supplies_.explosion.Play();

    const ClipPtr cloud = supplies_.MakeClip("poison_", CLOUD_SIZE);
    cloud->setHeight(CLOUD_HEIGHT * StageHeight());
    // On a stage 1200 high the cloud is 312 high and spans 88 to 400, which takes in the heights
    // where the flies cross.
    cloud->setPlace((StageWidth() - cloud->width()) / 2, StageHeight() / 3 - cloud->height());
    air_.addChild(cloud);
    PlayOnce(supplies_.show, life_, *cloud, [this, flies] { insects_.Kill(flies); });
}

}  // namespace game::honey_levels
