/*
 * Decorates a cake in the "new_cake" activity by taps and drags, then plays the party that
 * follows, up to the gift and the way back to the cards. The tests act through the player and read
 * the outcome from the stage: the candies on the layer, the value of the progress bar and the tint
 * of the cake's levels. Most start from an EvenShop, whose buttons are already there. The party
 * needs eight candies first, so those tests call PutOn before they tap "finish", and PopBalloons
 * after it.
 */
#include <gtest/gtest.h>

#include "activities/common/PagedStrip.h"
#include "engine/host/Words.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/rewards/SurpriseEgg.h"
#include "framework/stage/widgets/ProgressBar.h"
#include "tests/activities/cake/Kitchen.h"
#include "tests/activities/common/GuideTask.h"
#include "tests/support/Folder.h"
#include "tests/support/HarmedContent.h"

namespace game::cake {
namespace {

using support::EvenRun;
using support::RealApp;

// The strips also have "_cnd" in their names, as in "up_cnd_strip", so they are dropped by their
// ending. Of what is left, the last one is the one that other helpers take hold of.
std::vector<DisplayPtr> Candies(RealApp& app) {
    auto candies = OnLayer(app, "new_cake", "_cnd");
    std::erase_if(candies, [](const DisplayPtr& object) { return object->name.ends_with("_strip"); });
    return candies;
}
/// The buttons come in the second round.
struct EvenShop : EvenRun {
    EvenShop() : EvenRun("new_cake") { play({"rounds 1"}); }
    // A replay begins the activity anew, so the extra round of the constructor is needed here too.
    void replay() {
        EvenRun::replay();
        play({"rounds 1"});
    }
};
unsigned Counted(RealApp& app) { return static_cast<ProgressBar&>(*app.shown("progress")).value(); }
// Measured on the stage, as presses and moves are, because a candy in a strip has a parent with
// coordinates of its own. The object must be shown, since the pointer is not checked.
Point Middle(RealApp& app, const char* name) { return app.shown(name)->boundsIn(app.loop.stage()).centre(); }
// A tint of 0xffffff leaves a picture's colours as they are, so any other tint counts as grey.
bool IsGrey(RealApp& app, const char* level) {
    return static_cast<Image&>(*app.shown(level)).tint() != 0xffffff;
}

// A tapped candy flies to the cake and is counted only when it lands. The half second at the end
// lets the last one arrive, so callers can read the count right away.
void PutOn(RealApp& app, int count, const std::string& candy = "candle") {
    for (int i = 0; i < count; ++i) app.play({"tap " + candy, "seconds 0.1"});
    app.play({"seconds 0.5"});
}

void ThrowOneAway(RealApp& app) {
    const Point candy = Candies(app).back()->bounds().centre();
    app.player.press(candy);
    app.play({"rounds 2"});
    // The trash can is on the stage only while a candy is held, so its place can be asked for only
    // after the press and the two rounds.
    app.player.move(Middle(app, "trash"));
    app.play({"rounds 2", "lift", "rounds 2"});
}

/// The dish that the hand is over; "" without one.
std::string HintedDish(RealApp& app) {
    app.play({"rounds 3"});
    const DisplayPtr hand = app.shown("hint_hand");
    for (const char* dish : {"up", "side"})
        if (hand && app.shown(dish)->boundsIn(app.loop.stage()).contains(hand->bounds().centre()))
            return dish;
    return "";
}

TEST(PastryShop, AChildDecoratesCelebratesAndTakesAToyBackToTheCards) {
    RealApp app("new_cake", {.device = TALL_PHONE});
    const unsigned before = CoinsCounter::OnStage()->Value();
    PutOn(app, 8);
    app.play({"tap finish"});
    PopBalloons(app, "new_cake", 9);
    // Nine pops do not complete the party. The two further ones below take it past ten, and then
    // the event is expected once.
    EXPECT_EQ(app.events("activity_completion"), 0);
    app.play({"seconds 1.5"});
    PopBalloons(app, "new_cake", 2);
    ASSERT_TRUE(app.waitFor([&app] { return app.shown("gifts_btn")->visible(); }));
    app.play({"seconds 2"});
    EXPECT_GE(CoinsCounter::OnStage()->Value(), before + 10);
    EXPECT_TRUE(app.comesBackToGames());

    EXPECT_EQ(app.events("activity_start"), 1);
    EXPECT_EQ(app.events("cake_complete_stage"), 1);
    EXPECT_EQ(app.events("activity_completion"), 1);
    // Each flag adds 0 or 1, so the sum shows that exactly one of the twelve toys was won.
    int toys = 0;
    for (int toy = 1; toy <= 12; ++toy)
        toys += app.loop.stores().named("ZurodaGifts").get("gift_" + std::to_string(toy) + "_win").toBool();
    EXPECT_EQ(toys, 1);
}

TEST(PastryShop, WithoutTheLidOfTheEggThePartyLeadsBackToTheCardsToo) {
    // Stands before the app, so it is destroyed after it and the changed folder lasts as long as
    // the app that reads from it.
    const support::HarmedContent content(engine::builtContent());
    content.rename("cake/shop/dec_gifts.xml", "name=\"zuroda_half_2", "name=\"-");
    RealApp app("new_cake", {.device = {.manufacturer = "ios", .application = content.folder()}});
    PutOn(app, 8);
    app.play({"tap finish"});
    PopBalloons(app, "new_cake", 10);
    EXPECT_TRUE(app.comesBackToGames());
    EXPECT_EQ(app.takeErrors().size(), 1u);
}

TEST(PastryShop, TheFinishButtonComesWithTheEighthCandyAndGoesWithIt) {
    EvenShop app;
    PutOn(app, 7);
    app.play({"tap candle", "seconds 0.3"});
    EXPECT_FALSE(app.shown("finish")->visible());  // still in the air
    PutOn(app, 2);
    // There are ten candies now. The button must still show with 10, 9 and 8 on the cake, and the
    // third throw leaves 7, one too few.
    for (const unsigned left : {9u, 8u, 7u}) {
        EXPECT_TRUE(app.shown("finish")->visible());
        ThrowOneAway(app);
        EXPECT_EQ(Counted(app), left);
        EXPECT_EQ(Candies(app).size(), left);
    }
    EXPECT_FALSE(app.shown("finish")->visible());
    EXPECT_FALSE(app.shown("hint_hand"));
    EXPECT_FALSE(app.shown("trash"));
}

TEST(PastryShop, ADraggedCandyStaysWhereItFitsAndComesBackWhenItIsPulledOff) {
    EvenShop app;
    app.play({"drag candle lower"});
    // A candle belongs on the top only, so when dropped on the lower level it is not kept and not
    // counted.
    EXPECT_EQ(Counted(app), 0u);
    app.play({"drag sparkler top", "rounds 2"});
    ASSERT_EQ(Candies(app).size(), 1u);
    const auto clip = std::dynamic_pointer_cast<Clip>(Candies(app)[0]);
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->frameCount(), 6);
    EXPECT_DOUBLE_EQ(clip->framesPerSecond(), 12);
    // The candy's foot, not its centre, comes to rest at the height where the finger let go.
    EXPECT_NEAR(clip->bounds().bottom(), Middle(app, "top").y, 1);

    const Rect lay = clip->bounds();
    // This point is off the cake, so the candy returns to the very place it was taken from, and
    // the count stays at one.
    app.player.drag(lay.centre(), Point{700, 1220});
    app.play({"rounds 2"});
    EXPECT_EQ(clip->bounds(), lay);
    EXPECT_EQ(Counted(app), 1u);
}

TEST(PastryShop, TheLevelsThatTakeACandyBlinkWhileItIsOut) {
    EvenShop app;
    // A cookie fits only the top, a blossom both levels, so the lower one may turn grey only in
    // the second case.
    for (const auto& [dish, candy] : {std::pair{"up", "cookie"}, {"side", "blossom"}}) {
        app.player.tap(dish);
        app.player.press(Middle(app, candy));
        app.play({"rounds 2", "move 20 700", "rounds 2", "move 20 200", "seconds 0.4"});
        EXPECT_TRUE(IsGrey(app, "top"));
        // One side is made a std::string so that the texts are compared and not two pointers.
        EXPECT_EQ(IsGrey(app, "lower"), dish == std::string("side"));
        EXPECT_FALSE(IsGrey(app, "dish"));
        app.play({"lift", "seconds 0.3"});
        EXPECT_FALSE(IsGrey(app, "top") || IsGrey(app, "lower"));
    }
}

TEST(PastryShop, TwoFingersBringACandyEachAndTheCakeBlinksForTheOneStillOut) {
    EvenShop app;
    Carry(app, 0, Middle(app, "candle"), Middle(app, "top"));
    app.player.press(Middle(app, "side"), 1);  // hides the strip that the first came from
    LetGo(app, 1);
    Carry(app, 1, Middle(app, "blossom"), Middle(app, "lower"));
    LetGo(app, 1);
    // The blossom is down, but finger 0 still holds the candle, which fits the top alone. So the
    // top goes on blinking and the lower level has stopped.
    EXPECT_TRUE(IsGrey(app, "top"));
    EXPECT_FALSE(IsGrey(app, "lower"));
    LetGo(app, 0);
    EXPECT_FALSE(IsGrey(app, "top"));
    EXPECT_EQ(Counted(app), 2u);
}

TEST(PastryShop, AStripStandsUntilItsLastCandyIsPutDown) {
    EvenShop app;
    app.play({"tap up"});
    Carry(app, 0, Middle(app, "doughnut"), {600, 200});
    Carry(app, 1, Middle(app, "cookie"), Middle(app, "top"));
    LetGo(app, 1);
    // The cookie is down but the doughnut is still held. Its finger now travels 300 to the left,
    // which must move the candy and not scroll the strip it came from.
    for (const double x : {500, 400, 300}) {
        app.player.move({x, 200});
        app.play({"rounds 2"});
    }
    EXPECT_EQ(static_cast<PagedStrip&>(*app.shown("up_cnd_strip")).position(), 0);
}

TEST(PastryShop, TwoHeldCandiesShareOneTrashCanWhichTakesOnlyTheOneOverIt) {
    EvenShop app;
    app.play({"drag candle 250,480", "drag sparkler 500,480", "rounds 2"});
    const auto candies = Candies(app);
    ASSERT_EQ(candies.size(), 2u);
    // Finger 1 only holds its candy where it lies, while finger 0 carries the other one to the
    // trash.
    app.player.press(candies[1]->bounds().centre(), 1);
    app.play({"rounds 2"});
    Carry(app, 0, candies[0]->bounds().centre(), Middle(app, "trash"));
    ASSERT_EQ(OnLayer(app, "new_cake", "trash").size(), 1u);
    LetGo(app, 1);
    // Letting go of the candy that is elsewhere must not change the can, since the other candy is
    // still over it.
    EXPECT_EQ(static_cast<Clip&>(*app.shown("trash")).currentFrame(), 1);
    LetGo(app, 0);
    EXPECT_EQ(Candies(app), std::vector{candies[1]});
    EXPECT_FALSE(app.shown("trash"));
}

TEST(PastryShop, TheGuideLeadsToItAndPraisesTheCakeWhoseToyIsOnTheShelfAfterARestart) {
    const support::TemporaryFolder storage;
    // Both apps get the same storage folder. The block below ends the first app before the second
    // is built, so the toy can only be known from what was stored.
    const RealApp::Setup setup = {.device = {.manufacturer = "android", .storage = storage.path},
                                  .change = support::OnlyGuideTask("new_cake")};
    {
        RealApp app("", setup);
        support::FollowGuide(app, "task_cake");
        app.play({"wait candle", "seconds 1"});
        PutOn(app, 8);
        app.play({"tap finish"});
        PopBalloons(app, "new_cake", 10);
        EXPECT_TRUE(support::IsPraised(app));
    }
    RealApp app("", setup);
    app.play({"seconds 1", "tap zuroda_gift", "wait gifts_board"});
    int inColour = 0;
    // Toys not yet won stand on the shelf in grey, so a single one in colour is the one from the
    // party.
    for (int toy = 1; toy <= SurpriseEgg::TOYS; ++toy)
        inColour += !IsGrey(app, ("gft_" + std::to_string(toy)).c_str());
    EXPECT_EQ(inColour, 1);
}

TEST(PastryShop, ASwipeScrollsAndAShakyTapCountsOnce) {
    EvenShop app;
    app.play({"tap side"});
    const Point rose = Middle(app, "rose_blue");
    const Point high = {rose.x, rose.y - 55};  // the unseen copy reaches over the plate
    // The finger slips by 8 each way, which is still a tap and puts on one candy.
    app.player.drag(high, Point{high.x + 8, high.y - 8});
    app.play({"seconds 0.6"});
    EXPECT_EQ(Counted(app), 1u);
    // The same start, but 400 to the left: now the strip scrolls by more than 300 and no second
    // candy is put on.
    app.player.drag(high, Point{high.x - 400, high.y});
    app.play({"seconds 0.6"});
    EXPECT_GT(static_cast<PagedStrip&>(*app.shown("down_cnd_strip")).position(), 300);
    EXPECT_EQ(Candies(app).size(), 1u);
}

TEST(PastryShop, TheHandLeadsToTheDishesNotYetTriedAndEachIsReportedOnce) {
    RealApp app("new_cake");
    PutOn(app, 2);
    // The hand waits for the third candy. With three on it points at "up", and once a cookie was
    // taken from there it is gone. The fifth candy brings it back over "side", and with eight it
    // is over neither.
    EXPECT_EQ(HintedDish(app), "");
    PutOn(app, 1);
    EXPECT_EQ(HintedDish(app), "up");
    app.play({"tap up"});
    PutOn(app, 1, "cookie");
    EXPECT_EQ(HintedDish(app), "");
    app.play({"tap animated"});
    PutOn(app, 1);
    EXPECT_EQ(HintedDish(app), "side");
    PutOn(app, 3);
    EXPECT_EQ(HintedDish(app), "");
    // Two dishes were tapped, "up" and "animated". The hand's pointing at "side" is not a
    // selection.
    EXPECT_EQ(app.events("cake_dish_selection"), 2);
}

TEST(PastryShop, APricedCandyGoesOnTheCakeOnlyOnceItIsBought) {
    EvenShop app;
    const unsigned before = CoinsCounter::OnStage()->Value();
    // The first drag goes along the strip, and the second tries to put a ribbon on the cake before
    // it is paid for.
    app.play({"tap side", "drag rose_blue rose_pink", "seconds 1", "drag ribbon lower", "seconds 1"});
    EXPECT_TRUE(app.shown("buy_coins"));  // from the coins sheet, as the candies' has no tags
    app.play({"tap ribbon", "seconds 2"});
    EXPECT_EQ(CoinsCounter::OnStage()->Value(), before - 20);
    // Neither the scrolling, the refused drag nor the purchase itself put anything on. Afterwards
    // a tap and a drag add one ribbon each, which makes two.
    EXPECT_EQ(Counted(app), 0u);
    app.play({"tap ribbon", "drag ribbon lower", "rounds 2"});
    EXPECT_EQ(Counted(app), 2u);
}

TEST(PastryShop, AfterTheFinishTapNothingOfTheDecoratingAnswers) {
    EvenShop app;
    PutOn(app, 8);
    app.play({"tap candle", "tap finish", "seconds 1"});  // that one lands during the party
    EXPECT_FALSE(app.shown("hint_hand"));
    EXPECT_FALSE(app.shown("back_btn"));
    // Eight candies had landed, and the candle tapped just before "finish" was the ninth.
    ASSERT_EQ(Candies(app).size(), 9u);
    const Rect lay = Candies(app).back()->bounds();
    app.player.drag(lay.centre(), "lower");
    app.play({"tap candle", "drag candle top", "tap up"});
    EXPECT_EQ(Candies(app).back()->bounds(), lay);
    EXPECT_EQ(Counted(app), 9u);
    // The tap on "up" was ignored too, so the strip of the first dish is still the one in view.
    EXPECT_TRUE(app.shown("animated_up_cnd_strip")->visible());
}

TEST(PastryShop, ThePartyKeepsItsTimesAndABalloonPopsOnce) {
    EvenShop app;
    PutOn(app, 8);
    app.play({"tap finish"});
    EXPECT_TRUE(HangsBehind(app, "new_cake", "cake_layers"));
    const double start = app.now();
    const struct {
        double second;
        int songs;
        std::size_t streamers, balloons;
    } MOMENTS[] = {{1.9, 0, 0, 0}, {2.1, 1, 1, 0}, {3.9, 1, 1, 0},
                   {4.1, 1, 2, 0}, {5.4, 1, 2, 0}, {5.6, 1, 2, 1}};
    for (const auto& [second, songs, streamers, balloons] : MOMENTS) {
        app.playUntil(start + second);
        EXPECT_EQ(app.sounding("happy_birthday"), songs) << second;
        EXPECT_EQ(OnLayer(app, "new_cake", "sw_").size(), streamers) << second;
        EXPECT_EQ(OnLayer(app, "new_cake", "balloon").size(), balloons) << second;
    }
    app.play({"seconds 1"});
    const Rect first = OnLayer(app, "new_cake", "balloon")[0]->bounds();
    // Both taps hit the same spot without a round between them, and only the first may pop the
    // balloon.
    for (int tap = 0; tap < 2; ++tap) app.player.tap(Point{first.centre().x, first.y + 20});
    EXPECT_EQ(app.sounding("balloon_pop"), 1);
}

TEST(PastryShop, TheMusicIsSilentForAsLongAsTheSong) {
    EvenShop app;
    const MusicMngr& music = GameInfo::gloablGameInfo().musicMngr();
    const double volume = music.CurrentVolume();
    // With a volume of 0 from the start, the silence below would prove nothing.
    ASSERT_GT(volume, 0);
    PutOn(app, 8);
    // The song begins two seconds after the tap, so at three it is playing.
    app.play({"tap finish", "seconds 3"});
    EXPECT_EQ(music.CurrentVolume(), 0);
    ASSERT_TRUE(app.waitFor([&app] { return app.sounding("happy_birthday") == 0; }));
    app.play({"rounds 2"});
    EXPECT_EQ(music.CurrentVolume(), volume);
}

TEST(PastryShop, WithTheSoundOffTheGiftComesAtTheTenthPop) {
    EvenShop app;
    GameInfo::gloablGameInfo().setting().SwitchSoundState();
    PutOn(app, 8);
    app.play({"tap finish"});
    PopBalloons(app, "new_cake", 10);
    // With no song to wait for, two rounds after the tenth pop are enough for the gift.
    app.play({"rounds 2"});
    EXPECT_TRUE(app.shown("gifts_btn")->visible());
    ASSERT_TRUE(app.waitFor([&app] { return !app.over.empty(); }));
}

TEST(PastryShop, ThePartyAndItsGiftWaitForTheExitQuestion) {
    EvenShop app;
    PutOn(app, 8);
    // The first balloon comes at 5.5 s, so at 6 s one is rising when the question stops it.
    app.play({"tap finish", "seconds 6", "back", "seconds 2"});
    const double height = app.shown("balloon")->y();
    app.play({"seconds 2"});
    EXPECT_EQ(app.shown("balloon")->y(), height);
    EXPECT_EQ(app.sounding("happy_birthday"), 0);
    app.play({"tap cancel", "rounds 2"});
    EXPECT_EQ(app.sounding("happy_birthday"), 1);
    PopBalloons(app, "new_cake", 10);
    // The question comes up between the last pop and the gift, which must not appear until it is
    // cancelled.
    app.play({"back", "seconds 5"});
    EXPECT_FALSE(app.shown("gifts_btn")->visible());
    app.play({"tap cancel", "seconds 1"});
    EXPECT_TRUE(app.shown("gifts_btn")->visible());
    app.play({"back", "seconds 5"});
    EXPECT_FALSE(app.shown("zuroda_half_1"));  // the egg is still shut
    app.play({"tap cancel", "wait zuroda_half_1"});
}

TEST(PastryShop, TheBackKeyAsksAlsoDuringThePartyAndLeavingEndsTheSong) {
    EvenShop app;
    app.play({"tap back_btn", "wait cancel", "seconds 1", "tap cancel", "seconds 1"});
    PutOn(app, 8);
    app.play({"tap finish", "seconds 3", "back", "wait ok", "seconds 1", "tap ok", "seconds 1"});
    EXPECT_EQ(app.over.size(), 1u);
    // The second run must begin without the song and the candies of the one that was left.
    app.replay();
    EXPECT_EQ(app.sounding("happy_birthday"), 0);
    EXPECT_EQ(Counted(app), 0u);
}

}  // namespace
}  // namespace game::cake
