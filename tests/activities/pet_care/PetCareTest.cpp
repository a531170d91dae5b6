// The pet's room, its bath and its dressing.
#include "engine/host/Words.h"
#include "tests/activities/pet_care/PetApp.h"
#include "tests/support/Folder.h"
#include "tests/support/HarmedContent.h"

namespace game::pet_care {
namespace {

TEST(PetCare, WithoutACoinItIsBathedDressedAndFedAndRemembersThatForThreeHours) {
    // Outlives both apps below: the first writes its records here and is destroyed with its block,
    // and the second has to find them.
    support::TemporaryFolder storage;
    const Device phone{
        .manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340, .storage = storage.path};
    {
        PetApp app({.device = phone});
        CoinsCounterState::Instance()->Update(0);
        EXPECT_EQ(app.pet().movement(), "dirty_idle");
        app.bathe();
        app.play({"tap pick_glasses_2", "tap dress_buckle", "tap pick_buckle_1", "tap pick_none_buckle",
                  "tap dress_hat", "tap pick_hat_3", "tap camera"});
        const Point noHat = app.placeOf("pick_none_hat").centre();  // beside the photographer
        // The finger goes down on the button that removes the hat before the flash and comes up
        // after it, and a tap follows. Both are too late: the portrait below still wears hat_3.
        app.player.press(noHat, 1);
        app.play({"wait flash", "seconds 0.6", "lift 1"});
        app.player.tap(noHat);
        app.play({"seconds 1.4"});
        EXPECT_EQ(app.record().hat, "none") << "bubbles are still rising";
        EXPECT_NEAR(app.placeOf("strip_of_hat").bottom(), 2340, 1) << "the banner below it has gone";
        app.play({"wait next", "seconds .8"});
        EXPECT_EQ(dynamic_cast<Pet&>(*app.player.waitFor("portrait", 0)).Worn("hat"), "hat_3");
        app.enter("next", "pet_room");
        app.enter("eat_button", "pet_kitchen");
        EXPECT_EQ(app.pet().Worn("hat"), "none");
        app.play({"drag food_1 pet_mouth"});
        app.enter("back_btn", "pet_room");
        EXPECT_EQ(app.events("activity_start"), 2);
        EXPECT_EQ(app.events("activity_completion"), 2);
        EXPECT_EQ(app.events("animal_washer_bath_completion"), 1);
    }
    PetApp app({.device = phone});
    EXPECT_EQ(app.pet().movement(), "clean_idle");
    EXPECT_EQ(app.pet().Worn("hat"), "hat_3");
    EXPECT_EQ(app.pet().Worn("glasses"), "glasses_2");
    EXPECT_EQ(app.pet().Worn("buckle"), "none");
    EXPECT_GT(app.bar("bath_level"), 99);
    // One meal is worth 20; four meals give 80 in the next test.
    EXPECT_EQ(app.bar("eat_level"), 20);

    app.play({"tap back_btn"});
    ASSERT_TRUE(app.comesBackToGames(1));
    // 11000 s is just over the three hours, which are 10800 s.
    app.play({"clock 11000"});
    app.open("animal_wash");
    EXPECT_EQ(app.pet().movement(), "dirty_idle");
    EXPECT_EQ(app.bar("bath_level"), 0);
    EXPECT_EQ(app.bar("eat_level"), 0);
    EXPECT_EQ(app.record().eatCount, 0u);
}

TEST(PetCare, HoursInTheBackgroundShowWhenTheAppReturns) {
    PetApp app;
    auto records = AnimalStatusManager::getInstance();
    // Both times are set to now, so the pet counts as freshly washed and fed until the clock is
    // moved.
    for (const char* care : {"washLastTime", "eatLastTime"})
        records.Update("sheep", care, app.loop.wallClock());
    records.Update("sheep", "eatCount", 4);
    app.play({"leave", "return", "seconds .1"});
    EXPECT_EQ(app.pet().movement(), "clean_idle");
    EXPECT_EQ(app.bar("eat_level"), 80);

    // The hours pass while the app is away, so the return itself has to bring the pet and its bars
    // up to date.
    app.play({"leave", "clock 11000", "return", "seconds .1"});
    EXPECT_EQ(app.pet().movement(), "dirty_idle");
    EXPECT_EQ(app.bar("bath_level") + app.bar("eat_level"), 0);
    EXPECT_EQ(app.record().eatCount, 0u);
}

TEST(PetCare, ASoapThatIsHeldStaysInTheHandWhileAPalmPicksAnother) {
    PetApp app;
    app.enter("bath_button", "pet_bath");
    app.chooseTub();
    app.play({"tap go_btn", "tap pick_soap_02"});
    app.pickUp("tool");
    app.sweep(0.4, 3);
    const double x = app.placeOf("tool").x;
    // Touch 1 is the palm, while the first finger still holds the soap.
    app.player.press(app.placeOf("pick_soap_01").centre(), 1);
    app.player.lift(1);
    EXPECT_NEAR(app.placeOf("tool").x, x, 1);
}

TEST(PetCare, TheBathCountsItsMovesAndOneThatIsLeftSavesNothing) {
    PetApp app;
    app.enter("bath_button", "pet_bath");
    app.chooseTub();
    const double goWidth = app.placeOf("go_btn").width;
    // The button is tapped at its largest. When it comes back later, it must have the width
    // measured above rather than stay swollen.
    app.player.seconds(0.45);  // at the top of its pulse
    app.soap();
    EXPECT_EQ(app.bar(), 35);
    EXPECT_FALSE(app.shown("tool"));

    app.play({"tap go_btn", "tap pick_selection_red"});
    app.pickUp("shower_head");
    // These three moves must not count towards the 150 that the shower needs.
    for (const double y : {200, 210, 220}) app.player.move({20, y});
    EXPECT_EQ(app.bar(), 35) << "beside the pet";
    app.sweep(0.1, 149, 0.05);
    EXPECT_FALSE(app.shown("drops"));
    // This is the 150th move. Soap and shower are worth 35 each, and the dryer brings the last 30.
    app.sweep(0.2, 1, 0.05);
    EXPECT_EQ(app.bar(), 70);
    EXPECT_EQ(app.pet().movement(), "clean_idle");
    EXPECT_EQ(app.pet().Bubbles().front()->alpha(), 0);
    EXPECT_FALSE(app.shown("go_btn"));
    // Here the button waits for the finger to lift; after the dryer it appears while the finger is
    // still down.
    app.play({"lift", "wait go_btn 1.1"});
    EXPECT_NEAR(app.placeOf("go_btn").width, goWidth, 1);

    app.play({"tap go_btn", "tap pick_hairdryer_2"});
    app.pickUp("tool");
    app.sweep(0.4, 275);
    EXPECT_FALSE(app.shown("go_btn"));
    app.sweep(0.3, 1);
    EXPECT_TRUE(app.shown("go_btn"));
    EXPECT_EQ(app.bar(), 100);
    app.player.lift();

    // The bath is complete, but leaving by Back instead of the go button must save nothing.
    app.backAndOk();
    app.reach("pet_room");
    EXPECT_FALSE(app.record().washLastTime);
    EXPECT_FALSE(app.shown("progress_bar"));
    EXPECT_EQ(app.pet().movement(), "dirty_idle");
}

TEST(PetCare, TheHandOnTheTubsWaitsForTheFirstPageAndTheOneThatShowsHowToSoapForNone) {
    PetApp app;
    app.enter("bath_button", "pet_bath");
    EXPECT_TRUE(app.shown("hint_hand"));
    // Pulls the strip on by two tubs, off its first page; the pull from 04 to 06 below brings it
    // back.
    app.play({"drag pick_bathtub_03 pick_bathtub_01", "seconds 1"});
    EXPECT_FALSE(app.shown("hint_hand"));
    app.play({"drag pick_bathtub_04 pick_bathtub_06", "seconds 1"});
    EXPECT_TRUE(app.shown("hint_hand"));
    app.chooseTub();
    EXPECT_FALSE(app.shown("hint_hand"));
    // The soap strip is scrolled likewise, but this hand stays, as no soaping has been done yet.
    app.play({"tap go_btn", "seconds 1", "tap pick_soap_02", "drag pick_soap_04 pick_soap_01", "seconds 1"});
    EXPECT_TRUE(app.shown("hint_hand"));
}

TEST(PetCare, TheCameraIsHintedOnceEachKindWasTriedAndAHatIsBought) {
    PetApp app({.changeEntry = [](const Xml& entry) {  // a picture that is no tab
        entry.child("cat_selector").add(Xml::parse(R"(<object name="rug" width="9" height="9"/>)"));
    }});
    app.bathe();
    // The hand may also point at other things, so it counts only if it overlaps the camera. The
    // 0.2 s give it time to appear.
    const auto isCameraHinted = [&app] {
        app.player.seconds(0.2);
        const DisplayPtr hand = app.shown("hint_hand");
        return hand && hand->bounds().overlaps(app.placeOf("camera"));
    };
    app.play({"tap pick_glasses_1", "tap dress_buckle", "tap pick_none_buckle", "tap dress_hat",
              "drag pick_hat_4 pick_hat_1", "seconds 1.5"});
    const unsigned before = app.coins();
    // hat_6 costs 25 coins. Buying it does not bring the hint yet; that comes after another turn
    // through the buckles and the glasses.
    app.play({"tap pick_hat_6", "seconds 1.1"});
    EXPECT_EQ(app.pet().Worn("hat"), "hat_6");
    EXPECT_EQ(app.coins(), before - 25);
    EXPECT_FALSE(isCameraHinted());

    app.play(
        {"tap dress_buckle", "drag pick_buckle_3 pick_buckle_1", "tap dress_glasses", "tap pick_glasses_3"});
    EXPECT_TRUE(isCameraHinted());

    // Back right after the camera brings up the exit question, and no bubbles may rise until it is
    // answered.
    app.play({"tap camera", "tap back_btn", "seconds 3"});
    EXPECT_FALSE(app.shown("coin_bubbles")) << "the show waits for the child's answer";
    app.play({"tap cancel", "wait coin_bubbles 2", "back", "seconds .9"});
    EXPECT_TRUE(app.shown("pet_dressing"));
    EXPECT_TRUE(app.comesBackToGames(1));
    // Waits on after the interrupted show, which must neither lead away from the games nor save
    // the hat.
    app.player.seconds(2);
    EXPECT_TRUE(tools::WayFinder::IsAtGames());
    EXPECT_EQ(app.record().hat, "none");
}

TEST(PetCare, AGreetingDoesNotCutIntoWhatFollowsAndTheFirstButtonWins) {
    PetApp app;
    app.play({"tap sheep", "seconds 2"});
    EXPECT_EQ(app.pet().movement(), "dirty_waiting");
    // The greeting has only just begun. It must not replace the movement that the pet has in the
    // bath, and the second button must be ignored.
    app.play({"tap sheep", "seconds .2", "tap bath_button", "tap eat_button"});
    app.reach("pet_bath");
    EXPECT_EQ(app.pet().movement(), "dirty_idle");
}

TEST(PetCare, GoesToTheBathOnlyWhenNothingElseIsOpen) {
    PetApp app;
    // The counter is tapped before the scene has changed, and what it opens must hold the bath
    // back until Back closes it.
    app.play({"tap bath_button", "seconds .2", "tap coins_counter", "seconds 4"});
    EXPECT_FALSE(app.shown("pet_bath"));
    app.play({"back"});
    app.reach("pet_bath");
}

TEST(PetCare, ADressingRoomWithoutACameraLeadsBackToTheCards) {
    const support::HarmedContent content(engine::builtContent());
    // Without a closing quote the pattern also fits longer names that begin with camera.
    content.rename("activities/animal_wash/dress_scene.xml", "name=\"camera", "name=\"-");
    PetApp app({.device = {.manufacturer = "ios", .application = content.folder()}});
    app.enter("bath_button", "pet_bath");
    // bathe() will not do here, as it ends by waiting for a dressing room that does not open.
    app.chooseTub(), app.soap(), app.shower(), app.dry();
    app.play({"tap go_btn"});
    EXPECT_TRUE(app.comesBackToGames(12));
    EXPECT_EQ(app.takeErrors(), std::vector<std::string>{"No sheet of the pet has the picture camera"});
}

TEST(PetCare, WithoutItsFiguresItIsNamedOnceAndOtherGamesRun) {
    // Takes the figures out of the pet's entry in every scene that lists it.
    const auto withoutFigures = [](const Xml& data) {
        for (const Xml& scene : data.child("scenes").children())
            for (const Xml& entry : scene.child("animation_activities").children())
                if (entry.attribute("id") == "animal_wash") entry.child("dragon_animations").remove();
    };
    // Starts with another game on purpose: the lack of figures has to be named although the pet is
    // not opened.
    support::RealApp app("meteors", {.change = withoutFigures});
    const std::vector<std::string> errors = app.takeErrors();
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("dragon_animations"), std::string::npos);
}

}  // namespace
}  // namespace game::pet_care
