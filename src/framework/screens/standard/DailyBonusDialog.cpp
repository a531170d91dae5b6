/*
 * Shows the week of presents and pays out the current one. ShowDialog keeps the caller's targets
 * and callbacks in now_, loads the sheet and builds one cell for each day; a tap stores the grant
 * first and then lets coins and spins fly. Coins fly under showing_, which ends with the dialog,
 * while spins fly under spinsFlying_ and may outlast it. Whichever of the two ends last leads to
 * UnloadWhenUnused, which lets the sheet go.
 */
#include "framework/screens/standard/DailyBonusDialog.h"

#include "framework/features/coins/CoinFlight.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/stage/animation/AnimationColllection.h"

namespace game {

namespace {

constexpr const char* DAY_PREFIX = "day_";
constexpr double OTHER_DAYS_ALPHA = 0.5;  // where the current one has no ground of its own
constexpr double PULSE_SCALE = 1.1, PULSE_SECONDS = 1;

DisplayPtr IconOf(const Scene& scene, const std::string& name) {
    const IconBaseControl* control = scene.GetControl(name);
    return control ? control->icon() : nullptr;
}

void Raise(const DisplayPtr& object) {
    if (object && object->parent()) object->parent()->addChild(object);
}

// Clamped before the cast, since a negative count would wrap round: -5 would become more than four
// billion coins.
unsigned Amount(const Xml& day, const char* attribute) {
    return static_cast<unsigned>(std::max<std::int64_t>(day.whole(attribute), 0));
}

void Chime() {
    const GameUtils* hub = GameUtils::instance();
    if (const unsigned chime = hub ? hub->globalSounds("chime") : 0)
        GameInfo::gloablGameInfo().soundMngr().PlaySound(chime);
}

}  // namespace

// sheet_ is made from needs_, so needs_ has to stay declared before it.
DailyBonusDialog::DailyBonusDialog(const Xml& xml, Scene& scene, Done postRewardHandler)
    : xml_(xml),
      scene_(scene),
      postRewardHandler_(std::move(postRewardHandler)),
      sheet_(needs_.Sheet(xml.attribute("spritesheet_path"))),
      dialog_(xml, {.bgQuadClosing = false,
                    .scaleX = GameInfo::gloablGameInfo().scale(),
                    .scaleY = GameInfo::gloablGameInfo().scale()}) {}

void DailyBonusDialog::Load(Done onLoadComplete) {
    const auto done = [onLoadComplete] {
        if (onLoadComplete) onLoadComplete();
    };
    if (bonus_.IsGrantedToday() || needs_.isLoaded()) return done();
    // The same handler serves both outcomes, so a caller that needs the pictures has to ask
    // needs_.isLoaded() itself, as ShowDialog does.
    needs_.Load(loading_.anew(), done, done);
}

// Showing

bool DailyBonusDialog::ShowDialog(CoinsCounterPtr coinsCounter, DisplayPtr spinnerControl, Done onComplete,
                                  Done onHandleComplete) {
    if (bonus_.IsGrantedToday()) {
        if (onHandleComplete) onHandleComplete();
        return false;
    }
    if (!coinsCounter)
        coinsCounter = std::dynamic_pointer_cast<CoinsCounter>(IconOf(scene_, "coins_counter"));
    if (!spinnerControl) spinnerControl = IconOf(scene_, "spinner");
    now_ = {coinsCounter, spinnerControl, std::move(onComplete), std::move(onHandleComplete)};
    Load([this] {
        // A calendar that can't be shown has said why, and keeps nobody from the screen.
        bool isShown = false;
        // isShown turns true only if Show() ran to its end. A failed load or an error thrown while
        // building leaves it false, and Close() then still calls the caller's handlers.
        if (needs_.isLoaded()) runGuarded([&] { Show(), isShown = true; });
        if (!isShown) Close();
    });
    return true;
}

void DailyBonusDialog::Show() {
    Dialog::DisplayObjects cells;
    Dialog::Handlers handlers;
    for (const Xml& day : xml_.children("object")) {
        const std::string name = day.attribute("name");
        if (!name.starts_with(DAY_PREFIX)) continue;
        cells[name] = MakeCell(day);
        handlers[name] = [this] { ButtonClicked(); };
    }
    // The elements come from the scene's XML and may leave a day out. Without the current one
    // there would be nothing to pulse or to pay, so ShowDialog's guard ends the showing instead.
    if (!cells.contains(CurrentDay())) throw Error(xml_.name() + " has no " + CurrentDay());
    const DisplayPtr current = cells[CurrentDay()];

    dialog_.SetAtlas(sheet_.atlas());
    dialog_.Centralize();
    dialog_.Init(handlers, cells);
    dialog_.ShowDialog({.onLoadComplete =
                            [this, current] {
                                AnimationColllection::PumpForever(Loop::current().clock(), showing_.anew(),
                                                                  *current, PULSE_SCALE, PULSE_SECONDS);
                                // The counter was on the stage before the board, and coins flying
                                // to it should arrive in plain view.
                                Raise(now_.counter);
                            },
                        .wayOut = CurrentDay()});
}

DisplayPtr DailyBonusDialog::MakeCell(const Xml& day) const {
    // With a selected_bg_texture the ground alone marks the current day. Without one all days
    // share bg_texture, and the grounds of the other six are dimmed to half instead.
    const bool isCurrent = day.attribute("name") == CurrentDay();
    const bool hasTwoLooks = day.has("selected_bg_texture");
    const ImagePtr ground =
        sheet_.MakeImage(day.attribute(isCurrent && hasTwoLooks ? "selected_bg_texture" : "bg_texture"));
    if (!isCurrent && !hasTwoLooks) ground->setAlpha(OTHER_DAYS_ALPHA);
    const auto cell = std::make_shared<Container>();
    cell->addChild(ground);
    for (const char* attribute : {"image_texture", "title_texture", "reward_texture"})
        if (day.has(attribute)) cell->addChild(sheet_.MakeImage(day.attribute(attribute)));
    return cell;
}

std::string DailyBonusDialog::CurrentDay() const { return DAY_PREFIX + std::to_string(bonus_.dayIndex()); }

// Giving

void DailyBonusDialog::ButtonClicked() {
    if (bonus_.IsGrantedToday()) return Close();  // the clock was set back meanwhile
    dialog_.StopEventsTracking();
    // Looked up before the grant, because UpdateBonusGrant moves the index on and CurrentDay()
    // then names tomorrow's cell.
    const auto day = dialog_.DialogPositioner().GetAssetPosition(CurrentDay());
    const Point from = day->image()->boundsIn(Loop::current().stage()).centre();
    const unsigned coins = Amount(day->xml, "reward_count"), spins = Amount(day->xml, "reward_spins");
    const bool coinsFly = coins > 0 && now_.counter;
    // The coins are paid inside the callback so that they are saved together with the grant. With
    // a counter they are paid by the flight, which also closes the dialog at its end; without one,
    // or with none to give, they go straight to the shared state.
    bonus_.UpdateBonusGrant(spins, [&] {
        if (coinsFly)
            now_.counter->flyTooMuchCoins(showing_, coins, from, [this] { Close(); });
        else
            CoinsCounterState::Instance()->Increase(coins);
    });
    // Exactly one path closes the dialog. With 100 coins, 3 spins and a counter the coins do it,
    // with 3 spins alone the spins do it, and with neither in flight it closes here.
    if (spins > 0) return FlySpins(spins, from, !coinsFly);
    if (!coinsFly) Close();
}

// For the look of it: they are stored already.
void DailyBonusDialog::FlySpins(unsigned spins, Point from, bool thenClose) {
    const auto arrived = [this, thenClose] {
        // Ended first, as UnloadWhenUnused() keeps the sheet for as long as this scope is busy.
        spinsFlying_.end();
        if (postRewardHandler_) postRewardHandler_();
        thenClose ? Close() : UnloadWhenUnused();
    };
    // Without a target there is no flight, but the chime and the handler still come.
    if (!now_.spinner) return Chime(), arrived();
    Raise(now_.spinner);  // else they would land behind the board
    const CoinFlight::Plan plan = {.texture = sheet_.atlas()->texture("spin"),
                                   .coins = spins,
                                   .from = from,
                                   .target = now_.spinner,
                                   .scale = GameInfo::gloablGameInfo().scale()};
    CoinFlight::Launch(spinsFlying_, plan, arrived)->landed.listen(spinsFlying_, [] { Chime(); });
}

// Closing

void DailyBonusDialog::Close() {
    // Taken out of now_ first, so a second Close() finds no handlers to call. They run last, when
    // the dialog has been closed and reset.
    const Showing closed = std::exchange(now_, {});
    showing_.end();
    dialog_.CloseDialog();
    dialog_.Init(Dialog::Handlers());
    UnloadWhenUnused();
    if (closed.onHandleComplete) closed.onHandleComplete();
    if (closed.onComplete) closed.onComplete();
}

// Emptying now_ before Close() is what keeps the callers' handlers silent. The spins are ended as
// well, so they don't hold back the unloading.
void DailyBonusDialog::Dismiss() {
    loading_.end();
    spinsFlying_.end();
    now_ = {};
    Close();
}

void DailyBonusDialog::UnloadWhenUnused() {
    // Checked from both ends: by Close() while spins may still fly, and by arriving spins while
    // the dialog may still be open.
    if (dialog_.IsActive() || spinsFlying_.busy()) return;
    dialog_.SetAtlas(nullptr);
    needs_.Unload();
}

}  // namespace game
