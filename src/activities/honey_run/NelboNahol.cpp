/*
 * Runs a round in which bees cross the stage and shed drops that a dragged bear must catch. Each
 * step of a bee's tween may release a drop, and each step of the drop's own tween tests it against
 * the bear's catch zone, until it is caught or reaches the bottom. The counts live in now_, which
 * Stopped resets. Bees and drops move in the scope playing_; GameCompleted ends it, and the final
 * sound or a short wait then leads to HonneyActivityIsDone.
 */
#include "activities/honey_run/NelboNahol.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/utils/Random.h"

namespace game::honey_run {

namespace {

constexpr double FPS = 10;
constexpr int FEWEST_DROPS = 5, MOST_DROPS = 9;  // to collect
constexpr int MAX_DROPS_TO_MISS = 8;
constexpr double RED_BEE_LENIENCE = 1.3;  // so many more may be missed
constexpr int RED_BEE_SHOW_COUNTER = 1, RED_BEE_SHOW_THRESHOLD = 2;
constexpr double BEE_ROW = 5.0 / 32;  // its middle, of the stage's height
constexpr double SECONDS_ACROSS = 10;
constexpr double SHORTEST_FALL = 1, LONGEST_FALL = 3;
constexpr double DROP_ZOOM = 2.5;  // a drop shows so much larger than its middle, which must hit the pot
constexpr double SILENT_END_SECONDS = 1;
constexpr Rect BIG_NUMBER{2, 330, 100, 100};           // design units
constexpr double POPUP_WIDTH = 34, POPUP_HEIGHT = 49;  // of its icon, and of its digit

double BeeSize() { return std::floor(StageWidth() / 4); }

bool FacesRight(const Clip& bee) { return bee.scaleX() < 0; }

const char* DropOf(bool isRed) { return isRed ? "falling_honey_2" : "falling_honey"; }

}  // namespace

NelboNahol::NelboNahol(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml.attribute("folder") + "/" + xml.given("atlas").value_or("nahol"))),
      scenery_(needs(), xml.child("scenery")),
      back_(needs(), xml),
      buzz_(needs().Sound(xml.attribute("folder") + "/bees.mp3")),
      dropSound_(needs().Sound(xml.attribute("folder") + "/drop.mp3")),
      failSounds_(needs().SharedSounds(xml.attribute("fail_sounds_group_id"))) {}

void NelboNahol::Resume() {
    AnimationInterface::Resume();
    // Coming back while the final sound is awaited finishes the round at once. The silent ending
    // waits in run(), so it isn't cut short here.
    if (pending_.busy()) HonneyActivityIsDone();
}

void NelboNahol::Run() {
    ReportStartEvent();
    layer().addChild(OverStage(sheet_.MakeImage("feedback_bg")));
    scenery_.Show(juggler(), run(), layer());
    AddBee(false, (StageWidth() - BeeSize()) / 2, false);
    // The counter lies outside now_ and so survives Stopped. It goes 0, 1, 0, 1: no red bee on the
    // first visit, one on the second.
    if (currRedBeeCounter_ == RED_BEE_SHOW_COUNTER) AddRedBee();
    currRedBeeCounter_ = (currRedBeeCounter_ + 1) % RED_BEE_SHOW_THRESHOLD;
    const ClipPtr bear = sheet_.MakeClip("nahool_left_", FPS);
    // The bees added above read catcher_ at the steps of their flight, so it has to be filled
    // before Run returns.
    catcher_.emplace(bear, juggler(), layer(), [this] { hint_.Held(); });
    AddBigNumber();
    hint_.Show(juggler(), layer(), *bear);
    back_.Show(run(), layer(), [this] { ReportExitEvent(), onAnimComplete(); });
    juggler().loop(run(), buzz_);
}

void NelboNahol::Stopped() {
    ReportCompletionEvent();
    hint_.Remove();
    catcher_.reset();
    now_ = {};
}

void NelboNahol::AddBee(bool isRed, double x, bool facesRight) {
    sheet_.Require({DropOf(isRed), "honey_small"});
    const ClipPtr clip = sheet_.MakeClip(isRed ? "bee2_left_" : "bee_left_", FPS);
    Resize(*clip, BeeSize(), BeeSize());
    // The picture faces left with x at its left edge. Mirroring turns it about x, which becomes
    // the right edge and so the head again.
    if (facesRight) clip->setScaleX(-clip->scaleX());
    clip->setPlace(x, BEE_ROW * StageHeight() - BeeSize() / 2);
    clip->touchable = false;
    juggler().add(run(), *clip);
    Fly({clip, isRed});
}

void NelboNahol::AddRedBee() {
    // Without the red bee's pictures the visit goes on with one bee, and hasRedBee stays false, so
    // the lower limit of misses holds.
    if (sheet_.atlas()->textures("bee2_left_").empty()) {
        if (Loop::current().device().debugger)
            throw Error("Please update nahool spritesheet - Red bee is missing");
        return;
    }
    // On a stage 1280 wide a bee measures 320, so this one starts between 800 + 192 = 992 and
    // about 1205, to the right of the first bee at 480.
    const double x = (StageWidth() + BeeSize()) / 2 + Between(0.9, 1.9) * StageWidth() / 6;
    AddBee(true, x, Utils::RandomIndex(2) == 1);
    now_.hasRedBee = true;
}

void NelboNahol::AddBigNumber() {
    now_.dropsToCollect = static_cast<int>(Utils::RandomRange(FEWEST_DROPS, MOST_DROPS));
    now_.bigNumber = sheet_.MakeImage("num" + std::to_string(now_.dropsToCollect));
    now_.bigNumber->name = "drops_left";
    now_.bigNumber->touchable = false;
    AssetDimensions::CreateScaledDim(BIG_NUMBER.x, BIG_NUMBER.y, BIG_NUMBER.width, BIG_NUMBER.height,
                                     gameInfo().scaleX(), gameInfo().scaleY())
        .InitDisplayObjectDims(*now_.bigNumber);
    layer().addChild(now_.bigNumber);
}

void NelboNahol::Fly(const Bee& bee) {
    layer().addChild(bee.clip);
    // The target lies one bee beyond the edge, so the turn happens out of sight. Time follows
    // distance to keep the speed even: on a stage 1280 wide the first flight, from 480 to -320,
    // takes 800 / 1280 * 10 = 6.25 seconds, and a full crossing of 1920 takes 15.
    const double target = FacesRight(*bee.clip) ? StageWidth() + BeeSize() : -BeeSize();
    juggler()
        .tween(playing_, *bee.clip, std::abs(target - bee.clip->x()) / StageWidth() * SECONDS_ACROSS)
        .x(target)
        .each([this, bee] { ShootHonney(bee); })
        .then([this, bee] {
            bee.clip->setScaleX(-bee.clip->scaleX());
            Fly(bee);
        });
}

// Drops

void NelboNahol::ShootHonney(const Bee& bee) {
    const double margin = catcher_->width() / 2;
    // No drop starts while the bee's head is beyond an edge or within half a bear's width of it.
    if (bee.clip->x() < margin || bee.clip->x() > StageWidth() - margin) return;
    if (!now_.dropRule.Attempt(now_.fallingDrops)) return;

    const ImagePtr drop = sheet_.MakeImage(DropOf(bee.isRed));
    const double size = std::floor(BeeSize() / 8);
    // With a bee of 320 the part that counts is 40 wide, the picture 100, and the overhang 30 on
    // each side. Subtracting it below places the inner 40, not the picture, relative to the bee.
    const double overhang = size * (DROP_ZOOM - 1) / 2;
    Resize(*drop, size * DROP_ZOOM, size * DROP_ZOOM);
    drop->setPlace(bee.clip->bounds().centre().x - overhang, bee.clip->y() + BeeSize() / 1.5 - overhang);
    drop->touchable = false;
    layer().addChild(drop);
    ++now_.fallingDrops;
    juggler()
        .tween(playing_, *drop, Between(SHORTEST_FALL, LONGEST_FALL))
        .y(StageHeight() - overhang)
        .each([this, drop, isRed = bee.isRed] { HoneyDropingDown(*drop, isRed); })
        .then([this, drop, isRed = bee.isRed] { HoneyDropMissed(*drop, isRed); });
}

void NelboNahol::HoneyDropingDown(DisplayObject& drop, bool isRed) {
    // Shrinks the picture back to its inner part: 100 * (1 - 0.4) / 2 = 30 off each side leaves
    // 40.
    const Rect box = drop.bounds().grown(-drop.width() * (1 - 1 / DROP_ZOOM) / 2);
    if (!box.overlaps(catcher_->CatchZone())) return;
    // This also ends the fall, so a caught drop can't be counted as missed later.
    RemoveDrop(drop);
    dropSound_.Play();
    if (isRed) return GameCompleted(false);
    if (++now_.collectedDrops < now_.dropsToCollect) return ShowCatch(box.centre());
    now_.bigNumber->dispose();
    GameCompleted(true);
}

void NelboNahol::ShowCatch(Point drop) {
    // The big number counts down while the popup counts up: with 7 to collect, the third catch
    // shows 4 left and a rising 3.
    const int left = now_.dropsToCollect - now_.collectedDrops;
    now_.bigNumber->setTexture(sheet_.texture("num" + std::to_string(left)));

    const ImagePtr icon = Sized(sheet_.MakeImage("honey_small"), POPUP_WIDTH, POPUP_HEIGHT);
    const ImagePtr digit = sheet_.MakeImage("s" + std::to_string(now_.collectedDrops));
    Sized(digit, POPUP_WIDTH, POPUP_HEIGHT)->setX(icon->width());
    const auto popup = std::make_shared<Container>();
    popup->addChild(icon);
    popup->addChild(digit);
    popup->setPlace(drop.x - icon->width() / 2, drop.y - icon->height() / 2);
    now_.popup.Show(juggler(), playing_, layer(), popup);
}

void NelboNahol::HoneyDropMissed(DisplayObject& drop, bool isRed) {
    RemoveDrop(drop);
    if (isRed) return;
    // Eight misses end the round, or eleven with a red bee, as 8 * 1.3 = 10.4 is first reached
    // there. Missed red drops don't count.
    const double limit = MAX_DROPS_TO_MISS * (now_.hasRedBee ? RED_BEE_LENIENCE : 1);
    if (++now_.missedDrops >= limit) GameCompleted(true);  // who can't catch yet is cheered all the same
}

void NelboNahol::RemoveDrop(DisplayObject& drop) {
    juggler().removeTweens(drop);
    drop.dispose();
    // Pairs with the increment in ShootHonney. Both the catch and the miss come through here, once
    // for a drop, which keeps the number handed to dropRule right.
    --now_.fallingDrops;
}

// The end

void NelboNahol::GameCompleted(bool isSuccess) {
    // Comes first, so that no other drop can land or be caught and complete the round a second
    // time.
    playing_.end();
    catcher_->Stop();
    hint_.Remove();
    const ChannelPtr sound =
        isSuccess ? gameInfo().soundMngr().PlayFeedbackSound() : failSounds_.PlayRandomSound();
    now_.finalSound = sound;
    ReportCompletionStatus(isSuccess);
    if (sound)  // by the game's clock: it may end while the host asks whether to leave
        sound->ended.listen(pending_,
                            [this] { juggler().call(pending_, 0, [this] { HonneyActivityIsDone(); }); });
    else
        juggler().call(run(), SILENT_END_SECONDS, [this] { HonneyActivityIsDone(); });
}

void NelboNahol::HonneyActivityIsDone() {
    // Drops the listener and the waiting call, so a finish from Resume isn't followed by another
    // when the sound ends.
    pending_.end();
    now_.finalSound = {};
    onAnimComplete();
}

}  // namespace game::honey_run
