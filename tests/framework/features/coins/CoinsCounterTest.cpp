/*
 * Follows coins from the moment they are earned until they are stored, shown and spent. A balance
 * lives in a store named after its counter, so the tests compare three things that can differ for
 * a while: the stored value, the digits on screen and the coins still in the air. Flights are
 * checked against the clock, with landings a tenth of a second apart, and are cut short in various
 * ways to show that no coin is lost or paid twice. The later tests cover the look of the counter,
 * the video offer behind a tap and the icon that hosts a counter in a scene.
 */
#include <gtest/gtest.h>

#include "framework/base/utils/Names.h"
#include "framework/features/coins/Coins.h"
#include "framework/screens/scenes/icons/CoinsCounterIcon.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/framework/features/coins/CoinsApp.h"

namespace game {
namespace {

using support::CoinsApp;

constexpr Point FROM{100, 900};

TEST(CoinsCounter, CountersOfOneNameShareABalanceThatOutlivesTheRun) {
    const support::TemporaryFolder storage;
    {
        CoinsApp app({.storage = storage.path});
        EXPECT_EQ(app.counter->text(), "00040");
        // Shares its name with the app's counter and so its balance, and becomes the current
        // instance. The Gems counter leaves that instance alone because of its option.
        const auto same = CoinsCounter::create({.name = "Activities"});
        const auto other = CoinsCounter::create({.name = "Gems", .updateCoinsInstance = false});
        EXPECT_EQ(CoinsCounter::instance(), same);
        same->SetValue(7);
        other->Increase(123416);
        // A new name starts at 40 as well, and 40 + 123416 = 123456. The five digits are a
        // minimum, so a sixth is not cut off.
        EXPECT_EQ(other->text(), "123456");
        EXPECT_EQ(app.loop.stores().named("Gems_CoinsCounter").get("value").toWhole(), 123456);
        // The value is shared at once, but the digits of the other counter change when it is told
        // to refresh.
        EXPECT_EQ(app.counter->Value(), 7u);
        EXPECT_EQ(app.counter->text(), "00040");
        app.counter->RefreshValue();
        EXPECT_EQ(app.counter->text(), "00007");
        same->dispose();
        // Disposing of the current instance leaves none, although the app's older counter still
        // exists.
        EXPECT_EQ(CoinsCounter::instance(), nullptr);
    }
    EXPECT_EQ(CoinsApp({.storage = storage.path}).counter->text(), "00007");
}

TEST(CoinsCounter, AnyAmountFliesInElevenCoinsAtMost) {
    const struct {
        // Up to eleven, each coin is worth 1. Above that, eleven coins share the amount rounded
        // down, and the last one brings the rest: 25 / 11 gives 2, so ten coins bring 20 and the
        // last brings 5.
        unsigned amount, coins, worth;
    } flights[] = {{1, 1, 1}, {10, 10, 1}, {11, 11, 1}, {25, 11, 2}, {100, 11, 9}};
    CoinsApp app;
    for (const auto& [amount, coins, worth] : flights) {
        app.counter->SetValue(0);
        unsigned atTheEnd = 0;
        // Adding the stored balance inside the callback proves two things at once: the whole
        // amount is in by then, and the callback comes once, since a second call would double the
        // sum.
        app.counter->flyTooMuchCoins(app.scope, amount, FROM, [&] { atTheEnd += app.stored(); });
        // The first coin lands about one second after the start and the others follow every 0.1
        // seconds, so these checks fall midway between landings.
        app.run(0.95);
        for (unsigned landed = 0; landed < coins; ++landed) {
            EXPECT_EQ(app.stored(), landed * worth) << amount;
            EXPECT_EQ(atTheEnd, 0u);
            app.run(0.1);
        }
        EXPECT_EQ(atTheEnd, amount);
        EXPECT_EQ(app.counter->text(), Utils::AddLeadingZero(amount, 5));
        EXPECT_FALSE(app.shows("flying_coin"));
    }
}

// After 1.25 seconds three of the eleven coins have landed with 2 each, so 40 has become 46.
// Whatever cuts the flight, the other 19 must be stored and shown at once, and nothing may be
// added later. removeCoins differs in one way: it pays but does not call back.
TEST(CoinsCounter, AFlightThatIsCutPaysTheRestAtOnceAndOnce) {
    const struct {
        const char* why;
        std::function<void(CoinsApp&)> cut;
        int calls;
    } ways[] = {
        {"another screen", [](CoinsApp& app) { app.visit(support::TestGame::garden); }, 1},
        {"its layer is disposed", [](CoinsApp& app) { app.layer->dispose(); }, 1},
        {"it is taken apart", [](CoinsApp& app) { Utils::Destroy(app.counter); }, 1},
        {"the app leaves the front", [](CoinsApp& app) { app.loop.leave(), app.loop.comeBack(); }, 1},
        {"the coins are removed", [](CoinsApp&) { Utils::removeCoins(); }, 0},
    };
    for (const auto& [why, cut, calls] : ways) {
        CoinsApp app;
        app.counter->flyTooMuchCoins(app.scope, 25, FROM, app.count());
        app.run(1.25);
        EXPECT_EQ(app.stored(), 46u) << why;
        cut(app);
        EXPECT_EQ(app.stored(), 65u) << why;
        EXPECT_EQ(app.counter->text(), "00065") << why;
        EXPECT_FALSE(app.shows("flying_coin")) << why;
        // The face that was lifted above the screen for the flight must go together with the
        // coins.
        EXPECT_FALSE(GameUtils::FindObjectOfType("LiftedCounterFace")) << why;
        app.run(3);
        EXPECT_EQ(app.stored(), 65u) << why;
        EXPECT_EQ(app.calls, calls) << why;
    }
}

TEST(CoinsCounter, CoinsOfAKilledAppLandAtTheNextStartAndOnce) {
    const support::TemporaryFolder storage, killed;
    {
        CoinsApp app({.manufacturer = "android", .storage = storage.path});
        app.counter->flyTooMuchCoins(app.scope, 25, FROM);
        // These coins count as paid already, so they must not be added when the next start settles
        // what was in the air.
        app.counter->flyCoins(app.scope, 12, FROM, nullptr, {.increaseCounter = false});
        app.run(1.25);
        EXPECT_EQ(app.stored(), 46u);
        // Copying the folder in mid-flight captures the storage as a killed process would leave
        // it: 46 stored and 19 still owed.
        std::filesystem::copy(storage.path, killed.path, std::filesystem::copy_options::recursive);
    }
    // The first start pays the 19 and the second finds nothing owed.
    for (int start = 0; start < 2; ++start) EXPECT_EQ(CoinsApp({.storage = killed.path}).stored(), 65u);
}

TEST(CoinsCounter, CoinsArePaidWhateverBecameOfCallerClockAndCounter) {
    CoinsApp app;
    app.counter->flyCoins(app.scope, 3, FROM, app.count());
    // Ending the caller's scope takes away its callback but not the coins: 40 + 3 are stored and
    // calls stays 0.
    app.scope.end();
    app.loop.clock().purge();
    app.run(1.3);
    EXPECT_EQ(app.stored(), 43u);
    EXPECT_EQ(app.calls, 0);

    // A flight of no coins calls back immediately.
    app.counter->flyCoins(app.scope, 0, FROM, app.count());
    EXPECT_EQ(app.calls, 1);
    // Neither a counter that nobody keeps nor one that is disposed of may lose coins: 43 + 2 + 5 =
    // 50.
    CoinsCounter::create()->flyCoins(2, FROM);  // nobody holds it
    app.counter->dispose();
    app.counter->flyCoins(5, FROM);
    app.run(1.3);
    EXPECT_EQ(app.stored(), 50u);
}

TEST(CoinsCounter, CoinsThatArePaidAlreadyMoveNoDigits) {
    CoinsApp app;
    // The amount is stored here without touching the digits, so the flight is mere show and its
    // callback has to refresh the text.
    app.counter->Increase(12, false);
    app.counter->flyCoins(app.scope, 12, FROM, [&] { app.counter->RefreshValue(); },
                          {.increaseCounter = false});
    // Twelve coins still fly as eleven. At 2 seconds the last one is not in yet, and 0.2 seconds
    // later it has landed and called back.
    app.run(2);
    EXPECT_EQ(app.counter->text(), "00040");
    app.run(0.2);
    EXPECT_EQ(app.counter->text(), "00052");
    EXPECT_EQ(app.stored(), 52u);
}

TEST(CoinsCounter, TheDiceSayHowManyFly) {
    const struct {
        // random is the count from flyRandomCoins: 1 below 0.6, 2 below 0.9 and 3 from there on.
        // byWeights follows the list {0.5, 0.25}: below 0.5 one coin flies, below 0.75 two, and
        // above that none. A draw of 0.59 therefore gives 1 and 2.
        double draw;
        unsigned random, byWeights;
    } throws[] = {{0.49, 1, 1}, {0.59, 1, 2}, {0.6, 2, 2}, {0.89, 2, 0}, {0.9, 3, 0}};
    CoinsApp app;
    for (const auto& [draw, random, byWeights] : throws) {
        app.counter->SetValue(0);
        app.calls = 0;
        app.loop.dice = [draw = draw] { return draw; };
        EXPECT_EQ(app.counter->flyRandomCoins(FROM), random);
        EXPECT_EQ(app.counter->flyCoinsPercent(app.scope, {0.5, 0.25}, FROM, app.count()), byWeights);
        app.run(1.3);
        EXPECT_EQ(app.stored(), random + byWeights) << draw;
        // When the weights choose no coins the callback stays away, unlike in flyCoins with an
        // amount of 0.
        EXPECT_EQ(app.calls, byWeights > 0);
    }
}

TEST(CoinsCounter, ItIsSeenOnTopWhileCoinsComeAndKeepsItsPlaceAndSize) {
    // Renames a particle entry of the hub, so that there are particles under the name used by the
    // counter.
    CoinsApp app({},
                 [](const Xml& hub) { hub.child("particles").child("particle").set("id", "coins_counter"); });
    app.layer->setPlace(-100, 200);
    app.layer->setScale(0.5);
    // Measured before any flight; the moved and scaled layer makes sure that positions are
    // converted and not just copied.
    const Rect resting = app.counter->boundsIn(app.loop.stage());
    app.counter->flyCoins(app.scope, 1, {200, 1000}, nullptr, {.parent = app.layer.get()});
    const DisplayPtr coin = app.player.find("flying_coin");
    // The start point is given in the parent's coordinates: 200 + 1000 * 0.5 = 700 on the stage.
    EXPECT_EQ(coin->y(), 700);
    app.run(0.7);
    EXPECT_TRUE(app.hub().globalParticles("coins_counter")->ParticleSystem()->emitting());
    // The last child of the stage is drawn on top. Just the face is lifted there, at the same
    // height as before, while the counter itself stays in its layer.
    EXPECT_EQ(app.loop.stage().children().back()->className(), "LiftedCounterFace");
    EXPECT_NEAR(app.loop.stage().children().back()->bounds().y, resting.y, 0.01);

    app.run(0.35);
    EXPECT_NEAR(coin->x(), resting.centre().x, 0.01);
    // The coin has arrived and the face is swelling. Starting another flight now must not make the
    // swollen size the new normal, which is why the scale is compared with 1 afterwards.
    EXPECT_GT(app.counter->childAt(0)->scale(), 1.05);
    app.counter->flyCoins(4, FROM);  // in the middle of the bump
    app.run(2);
    EXPECT_EQ(app.counter->childAt(0)->scale(), 1);
    EXPECT_EQ(app.counter->boundsIn(app.loop.stage()).width, resting.width);
    EXPECT_EQ(app.counter->parent(), app.layer.get());
    EXPECT_FALSE(GameUtils::FindObjectOfType("LiftedCounterFace"));
    EXPECT_FALSE(app.hub().globalParticles("coins_counter")->ParticleSystem()->emitting());
}

TEST(CoinsCounter, APriceSpringsOutInRedForASecond) {
    CoinsApp app;
    const DisplayPtr digits = GameUtils::FindObjectOfType("NumberSprite");
    app.counter->SetValue(100);
    EXPECT_FALSE(app.shows("coins_decrease"));
    EXPECT_TRUE(app.counter->Spend(40));
    EXPECT_EQ(app.playing(), "fail_2");
    // Shortly before the second is over the red amount has reached its full size and stands in for
    // the digits; 0.2 seconds later they are back with 100 - 40 = 60.
    app.run(0.9);
    const auto minus = std::dynamic_pointer_cast<TextField>(app.player.find("coins_decrease"));
    ASSERT_TRUE(minus);
    EXPECT_EQ(minus->text(), "-40");
    EXPECT_NEAR(minus->scaleX(), 1.5, 0.05);
    EXPECT_FALSE(digits->visible());
    app.run(0.2);
    EXPECT_FALSE(app.shows("coins_decrease"));
    EXPECT_TRUE(digits->visible());
    EXPECT_EQ(app.counter->text(), "00060");

    app.counter->AnimateCoinsDecrease = false;
    // The free function spends from the same balance. It leaves 0, and the next single coin is
    // refused without changing anything.
    EXPECT_TRUE(SpendCoins(60));
    EXPECT_FALSE(app.shows("coins_decrease"));
    EXPECT_FALSE(SpendCoins(1));
    EXPECT_EQ(app.stored(), 0u);
}

TEST(CoinsCounter, ATapAsksForAVideoAndThenOffersIt) {
    CoinsApp app;
    std::string told;
    app.counter->OnMoreCoinsShowed.listen(app.scope, [&] { told += "showed "; });
    app.counter->OnMoreCoinsClosed.listen(app.scope, [&] { told += "closed "; });
    // With no video to be had, a tap gives a notice in place of the offer. Its opening and closing
    // are still announced, but no popup event is written.
    app.player.command("ads none");
    app.player.tap("coins_counter");
    EXPECT_TRUE(app.shows("no_video"));
    app.player.command("ads loaded");
    app.player.tap("exit");
    EXPECT_EQ(told, "showed closed ");
    EXPECT_EQ(app.events(), "coins_counter_click id=empty; ");

    app.run(1);
    app.player.tap("coins_counter");
    EXPECT_EQ(app.player.waitFor("box")->bounds().centre().x, 384);
    EXPECT_EQ(app.player.find("exit")->bounds().centre().x, 384 + 303);
    const auto prize = std::dynamic_pointer_cast<NumberSprite>(app.player.find("coins_price"));
    const unsigned offered = unsignedFrom(prize->text());
    // The prize is drawn from three amounts, so the test reads which one was offered and expects
    // exactly that to be paid.
    EXPECT_TRUE(offered == 20 || offered == 30 || offered == 50);
    app.player.tap("video");
    app.endVideo(true);
    // Leaves time for the prize to fly in. The offer stays open afterwards, with its video button
    // ready for another round.
    app.run(6);
    EXPECT_EQ(app.stored(), 40 + offered);
    EXPECT_TRUE(app.shows("video"));
    EXPECT_EQ(app.events(),
              "coins_counter_click id=empty; more_coins_popup_shown id=empty; rewarded_video_start "
              "id=coins_counter_more_coins; rewarded_video_completion id=coins_counter_more_coins; ");

    app.layer->dispose();
    EXPECT_FALSE(app.shows("dialog_ground")) << "the offer goes with its counter";
}

TEST(CoinsCounter, WithoutItsSheetItCountsUnseenAndOpensNothing) {
    // Without a sheet there are no pictures for the coins or the counter, yet the balance has to
    // work: 40 + 2 = 42 can be spent, and one more coin is refused without a dialog.
    CoinsApp app({}, [](const Xml& hub) { hub.child("coins").removeAttribute("spritesheet"); });
    app.counter->flyCoins(2, FROM);
    app.run(1.2);
    EXPECT_TRUE(app.counter->Spend(42));
    EXPECT_FALSE(app.counter->Spend(1));
    EXPECT_FALSE(app.shows("dialog_ground"));
}

TEST(CoinsCounterIcon, ItShowsWhatOtherScreensHaveEarned) {
    // Adds the icon to the start scene's configuration before the app starts. This test uses
    // HubApp, because CoinsApp would add a second counter of its own.
    support::HubApp app([](const Xml& hub) {
        hub.parent().child("scenes").child("start_scene").add(Xml::parse(R"(
            <icons_control>
                <coins_counter x="250" y="28" width="100" height="36" max_digits="3" numbers_width="83" numbers_height="35"/>
            </icons_control>)"));
    });
    ASSERT_TRUE(app.waitFor([&] { return app.game->IsGameReady(); }));
    const auto& icon = dynamic_cast<CoinsCounterIcon&>(*app.game->scene(0).GetControl("coins_counter"));
    // Until its scene is started the icon has no counter, though its size is already known from
    // the configuration.
    EXPECT_EQ(icon.Coins(), nullptr);
    EXPECT_EQ(icon.width(), 100u);
    app.start();
    // max_digits is 3, so the balance of 40 is padded to three places and not to five.
    EXPECT_EQ(icon.Coins()->text(), "040");
    EXPECT_NEAR(icon.Coins()->width(), 100, 0.01);

    app.visit(support::TestGame::garden);
    // Earned on another screen through a counter that nobody keeps; the icon has to pick up the
    // stored balance when its scene comes back.
    CoinsCounter::create()->Increase(5);
    app.visit(support::TestGame::start);
    EXPECT_EQ(icon.Coins()->text(), "045");
    // On return the icon's counter is the current instance again and is also the one found among
    // the globals.
    EXPECT_EQ(CoinsCounter::instance(), icon.Coins());
    EXPECT_EQ(app.info->Globals()["CoinsCounter"].as<CoinsCounter>(), icon.Coins());
}

}  // namespace
}  // namespace game
