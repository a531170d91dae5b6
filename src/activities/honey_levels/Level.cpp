/*
 * Runs one level by wiring its pieces together: frames of the insects' crossings go to the drops,
 * and the drops report honey and poison back. Caught honey counts up to a goal drawn at the start,
 * and reaching it clears the air, sends the insects away and tells won. Poison is only passed on,
 * as the lives are kept outside the level.
 */
#include "activities/honey_levels/Level.h"

#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/corners/TopBar.h"
#include "activities/honey_levels/Levels.h"
#include "framework/base/utils/Random.h"

namespace game::honey_levels {

namespace {

// Design units.
constexpr Point TITLE_SIZE{120, 120}, DROPS_LEFT_SIZE{88, 104}, SMALL_NUMBER_SIZE{49, 36};
constexpr double DROPS_LEFT_MARGIN = 102;  // its left edge from the stage's right one, after a catch

constexpr int TITLE_BLINKS = 4;
constexpr double LEAVING_SECONDS = 0.5;

// The goal is drawn once for a level; level 2, for example, asks for 4 to 6 drops.
int ChooseDropsToCollect(const LevelSettings& settings) {
    return static_cast<int>(Utils::RandomRange(settings.fewestDrops, settings.mostDrops));
}

}  // namespace

Level::Level(const Supplies& supplies, const Setting& setting, int number)
    : supplies_(supplies),
      setting_(setting),
      title_(supplies.MakeImage("level_" + std::to_string(number), TITLE_SIZE)),
      dropsToCollect_(ChooseDropsToCollect(SettingsOf(number))),
      insects_(supplies, setting.air, number),
      drops_(supplies, setting.air, setting.catcher) {
    title_->setPlace((StageWidth() - title_->width()) / 2, setting.titleTop);
    setting.panel.addChild(title_);
    Blink(supplies.show, life_, *title_, TITLE_BLINKS);
    ShowDropsLeft(StageWidth() - (DROPS_LEFT_SIZE.x + TopBar::MARGIN) * DesignScale());
    supplies.levelStart.Play();

    // Without flies there is nothing to kill, so tools_ stays empty, and AllowTools then does
    // nothing.
    if (const LevelSettings& settings = SettingsOf(number); settings.flies > 0) {
        tools_.emplace(supplies, setting.panel, setting.air, insects_, setting.counter, settings.poisonPrice);
        supplies.flyOnAir.Play();
    }
    insects_.flew.listen(life_,
                         [this](const Clip& insect, bool isFly) { drops_.ShootHonney(insect, isFly); });
    drops_.caught.listen(life_, [this](Point drop) { Catch(drop); });
    drops_.hit.listen(life_, [this] { poisonHit.tell(); });
}

void Level::AllowTools(bool allowed) {
    if (!tools_) return;
    // Once the goal is reached, a countdown that ends later cannot switch the tools on again.
    const bool isWon = collectedDrops_ == dropsToCollect_;
    (allowed && !isWon) ? tools_->Enable() : tools_->Disable();
}

// Shows what is still missing: with a goal of 5 and 2 caught, the picture is num_3.
void Level::ShowDropsLeft(double x) {
    const Rect counter = setting_.counter.bounds();
    dropsLeft_ =
        supplies_.MakeImage("num_" + std::to_string(dropsToCollect_ - collectedDrops_), DROPS_LEFT_SIZE);
    dropsLeft_->setPlace(x, counter.y + counter.height + TopBar::MARGIN * DesignScale());
    setting_.panel.addChild(dropsLeft_);
}

void Level::Catch(Point drop) {
    supplies_.drop.Play();
    dropsLeft_->dispose();
    honeyCaught.tell();
    // honeyCaught has to be told before this, so that the last drop is in the total when won is
    // told. Returning here also means that num_0 is never asked for.
    if (++collectedDrops_ == dropsToCollect_) return GameCompleted();

    ShowDropsLeft(StageWidth() - DROPS_LEFT_MARGIN * DesignScale());
    const ImagePtr number = supplies_.MakeImage("fdbk_" + std::to_string(collectedDrops_), SMALL_NUMBER_SIZE);
    CentreOn(*number, drop);
    smallNumber_.Show(supplies_.show, life_, setting_.air, number);
}

void Level::GameCompleted() {
    AllowTools(false);
    drops_.RemoveDropsFromScreen();
    insects_.FlyOutOfScreen(LEAVING_SECONDS);
    won.tell({StageWidth() / 2, title_->y() + title_->height()});
}

}  // namespace game::honey_levels
