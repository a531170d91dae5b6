#include <gtest/gtest.h>

#include "activities/manicure/ManicureActivity.h"
#include "tests/activities/common/BuildingError.h"
#include "tests/activities/common/EvenRun.h"

namespace game::manicure {
namespace {

using support::EvenRun;
using support::RealApp;

// On a desktop's stage: the nails in the fingers' order, and the strip's first two pictures.
const std::string NAILS[] = {"352,700", "191,660", "520,650", "45,525", "700,315"};
const std::string FIRST = "120,1170", SECOND = "250,1170";

/// The picture's number in its category for each finger; "-" for a plain nail.
std::string Decorated(RealApp& app) {
    std::string numbers;
    for (unsigned finger = 0; finger < NUM_FINGERS; ++finger) {
        const DisplayPtr& picture = app.game<ManicureActivity>().PictureOn(finger);
        numbers += picture ? picture->name : "-";
    }
    return numbers;
}

void Drag(RealApp& app, const std::string& from, const std::string& to) {
    app.play({"drag " + from + " " + to + " 0.1", "seconds 0.7"});
}

TEST(Manicure, AFingerTakesWhatCoversMoreThanHalfItsNail) {
    Loop loop({});
    const struct {
        Rect dropped;  // in the hand's design units
        unsigned finger;
    } cases[] = {{{298, 630, 80, 70}, NONE}, {{298, 630, 80, 70.0125}, 0}, {{0, 429, 72, 63}, NONE},
                 {{0, 429, 72, 63.1}, 3},    {{597, 240, 88, 77}, NONE},   {{597, 240, 88, 77.1}, 4},
                 {{137, 580, 409, 190}, 0},  {{466, 580, 80, 140}, 2}};
    const ManicureFingers fingers(2, 30, 0);
    for (const auto& [dropped, finger] : cases) {
        const auto picture = std::make_shared<Quad>(2 * dropped.width, 2 * dropped.height, 0);
        picture->setPlace(30 + 2 * dropped.x, 2 * dropped.y);
        EXPECT_EQ(fingers.OverlappedFinger(*picture), finger) << dropped.x << " " << dropped.height;
    }
}

TEST(Manicure, APictureIsFittedUprightAndThenTilted) {
    Loop loop({});
    const auto square = std::make_shared<Quad>(44, 44, 0);
    square->setRotation(1);
    const Point places[] = {{298, 660}, {137, 620}, {466, 610}, {8, 487}, {610, 303}};
    for (unsigned finger = 0; finger < NUM_FINGERS; ++finger) {
        ManicureFingers(1, 0, 0).AdjustImagePosition(*square, finger);
        EXPECT_NEAR(square->x(), places[finger].x, 1e-9);
        EXPECT_NEAR(square->y(), places[finger].y, 1e-9);
    }
    EXPECT_NEAR(square->scale(), 2, 1e-9);
    EXPECT_NEAR(square->rotation(), -0.5233333, 1e-6);
}

TEST(Manicure, TheBackButtonIsDeafUntilTheHandHasCome) {
    EvenRun app("manicure");
    app.playUntil(0.5);
    EXPECT_NEAR(app.shown("hand")->y(), -369, 13);
    app.playUntil(0.9);
    app.play({"tap 70 10"});
    EXPECT_FALSE(app.shown("select_category"));
    app.playUntil(1.1);
    EXPECT_TRUE(app.over.empty());
    EXPECT_EQ(app.shown("select_category")->bounds(), app.shown("cat_b")->bounds().grown(10));
    app.play({"tap back"});
    EXPECT_EQ(app.over.size(), 1u);
}

TEST(Manicure, PicturesArePlacedReplacedMovedAndThrownAway) {
    EvenRun app("manicure");
    app.playUntil(1.1);
    Drag(app, FIRST, "384,300");
    EXPECT_EQ(Decorated(app), "-----");
    for (const std::string& nail : NAILS) Drag(app, FIRST, nail);
    EXPECT_EQ(Decorated(app), "11111");
    EXPECT_GE(app.sounding("bell_"), 1);

    const DisplayPtr replaced = app.game<ManicureActivity>().PictureOn(0);
    app.play({"tap cat_e"});
    EXPECT_EQ(app.shown("select_category")->bounds(), app.shown("cat_e")->bounds().grown(10));
    Drag(app, SECOND, NAILS[0]);
    EXPECT_EQ(Decorated(app), "21111");
    EXPECT_FALSE(replaced->parent());

    Drag(app, NAILS[0], NAILS[4]);
    EXPECT_EQ(Decorated(app), "-1112");
    Drag(app, NAILS[1], "384,300");
    app.play({"tap 45 525", "tap 700 315"});  // the tilted ones stay
    EXPECT_EQ(Decorated(app), "--112");

    app.replay();
    EXPECT_EQ(Decorated(app), "-----");
}

TEST(Manicure, ANailIsFreeAsSoonAsAFingerCarriesItsPictureAway) {
    EvenRun app("manicure");
    app.playUntil(1.1);
    Drag(app, FIRST, NAILS[0]);
    app.play({"press 352 700 1", "slide 384 300 0.1 1"});
    Drag(app, SECOND, NAILS[0]);
    EXPECT_EQ(Decorated(app), "2----");
    app.play({"slide 191 660 0.1 1", "lift 1"});
    EXPECT_EQ(Decorated(app), "21---");
}

TEST(Manicure, AnElementThatLacksAPartSaysWhich) {
    RealApp app("");
    for (const std::string child : {"back_button", "manicure_category_select_sound"}) {
        const auto harm = [&](const Xml& entry) { entry.child(child).remove(); };
        EXPECT_NE(support::BuildingError<ManicureActivity>("manicure", harm).find(child), std::string::npos);
    }
}

}  // namespace
}  // namespace game::manicure
