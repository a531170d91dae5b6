#include <gtest/gtest.h>

#include "framework/stage/touch/DragDropImageTracker.h"
#include "framework/stage/touch/DragDropTracker.h"
#include "framework/stage/touch/LongTouchAndClickTracker.h"
#include "framework/stage/touch/LongTouchTracker.h"
#include "framework/stage/touch/Veil.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

/// A stage whose shorter side is 1080, so that a tap may stray by 56; a big button from (200, 200) to (800,
/// 800).
struct Trackers : testing::Test {
    support::TestApp app{{.stageWidth = 1080, .stageHeight = 1920}};
    std::shared_ptr<Quad> button = std::make_shared<Quad>(600, 600);
    int taps = 0;
    ButtonClickTracker tap{[this] { ++taps; }};

    Trackers() {
        button->setPlace(200, 200);
        app.loop.stage().addChild(button);
        tap.StartTracking(button);
    }
    void press(double x, double y, int finger = 0) { app.loop.press(x, y, finger), app.loop.round(); }
    void move(double x, double y, int finger = 0) { app.loop.move(x, y, finger), app.loop.round(); }
    void lift(int finger = 0) { app.loop.lift(finger), app.loop.round(); }
};

TEST_F(Trackers, ATapMayStrayALittle) {
    EXPECT_EQ(ButtonClickTracker::MAX_DRAG_DIST(), 56u);
    struct {
        std::vector<Point> way;  // from (500, 500)
        int expected;
    } const cases[] = {
        {{}, 1},
        {{{556, 556}}, 1},
        {{{557, 500}}, 0},
        {{{500, 443}}, 0},
        {{{900, 500}, {510, 500}}, 1},  // out of the button and back
        {{{840, 500}, {556, 500}}, 1},
    };
    for (const auto& [way, expected] : cases) {
        taps = 0;
        press(500, 500);
        for (const Point& step : way) move(step.x, step.y);
        lift();
        EXPECT_EQ(taps, expected) << (way.empty() ? 0 : way.back().x);
    }
    taps = 0;
    press(500, 500);
    app.loop.cancelTouches();
    app.loop.round();
    EXPECT_EQ(taps, 0);
}

TEST_F(Trackers, AChildWhoDrumsIsHeardEachTime) {
    app.run(2);
    for (int beat = 0; beat < 3; ++beat)
        app.loop.press(500, 500), app.loop.lift();  // quicker than the rounds
    app.run(0.2);
    EXPECT_EQ(taps, 3);

    const auto picture = [this] {  // on a slow phone
        for (int following = 3; following >= 0; --following) app.loop.round(1.0 / 60, following);
    };
    for (int beat = 0; beat < 6; ++beat) {  // with two fingers in turn, which tremble
        const int finger = beat % 2;
        app.loop.move(501, 500, 1 - finger), app.loop.lift(1 - finger);
        app.loop.press(500, 500, finger);
        picture();
    }
    app.loop.lift(1);
    app.run(0.2);
    EXPECT_EQ(taps, 9);

    app.loop.press(400, 500, 0), picture();  // both at once are one tap
    app.loop.press(600, 500, 1), app.loop.lift(0), picture();
    app.loop.lift(1), picture();
    EXPECT_EQ(taps, 10);
}

TEST_F(Trackers, ARestingPalmKeepsNoFingerFromTapping) {
    press(700, 700, 1);
    press(500, 500);  // the second of two fingers at once doesn't count
    lift();
    EXPECT_EQ(taps, 0);
    app.run(0.5);
    press(500, 500);
    lift();
    EXPECT_EQ(taps, 1);
    lift(1);
    EXPECT_EQ(taps, 1);
}

TEST_F(Trackers, AThumbThatRestedThereWhileAnotherFingerPlayedMakesNoTap) {
    for (const double held : {0.1, 1.5}) {
        press(700, 700, 1);
        app.run(1.1);
        press(900, 1500);
        app.run(held);
        lift();
        lift(1);
        EXPECT_EQ(taps, 0);
        press(700, 700, 1);
        app.run(1.1);
        press(900, 1500);
        app.loop.move(901, 1500), app.loop.lift(0), app.loop.lift(1);  // all of the hand at once
        app.run(0.1);
        EXPECT_EQ(taps, 0);
    }
    press(700, 700, 1);
    lift(1);
    EXPECT_EQ(taps, 1);
}

TEST_F(Trackers, ALongPressIsATapAlsoWhenTheHeelOfTheHandLeavesFirst) {
    press(500, 500);
    app.run(0.3);
    press(900, 1500, 1);
    app.run(1);
    lift(1);
    lift();
    EXPECT_EQ(taps, 1);
}

TEST_F(Trackers, AFingerLetsGoOfWhatAVeilCovers) {
    std::string told;
    DragDropTracker drag([&told] { told += "start "; }, [&told] { told += "stop "; });
    drag.StartTracking(button);
    press(500, 500);
    move(520, 500);
    const DisplayPtr veil = Veil(0, 0);
    app.loop.stage().addChild(veil);
    move(530, 500);
    EXPECT_EQ(told, "start stop ");
    veil->removeFromParent();
    move(540, 500);
    lift();
    EXPECT_EQ(button->x(), 220);
    for (const int expected : {0, 1}) {  // the first may be the second half of a double tap
        press(500, 500);
        lift();
        EXPECT_EQ(taps, expected);
        app.run(0.5);
    }
}

TEST_F(Trackers, AButtonThatStoppedUnderAFingerHearsTheNextTap) {
    press(500, 500);
    tap.StopTracking(true);
    lift();
    tap.StartTracking();
    EXPECT_EQ(taps, 0);
    press(500, 500);
    lift();
    EXPECT_EQ(taps, 1);
}

TEST_F(Trackers, AHandlerMayStopRestartOrDropItsTracker) {
    std::unique_ptr<ButtonClickTracker> own;
    own = std::make_unique<ButtonClickTracker>([&own](const DisplayPtr& object, ButtonClickTracker& tracker) {
        tracker.StopTracking(true);
        tracker.StartTracking(object);
        own = nullptr;
    });
    own->StartTracking(button);
    press(500, 500);
    lift();
    EXPECT_EQ(own, nullptr);
    EXPECT_EQ(taps, 1);
    tap.StopTracking();
    EXPECT_THROW(tap.StartTracking(), Error);
}

TEST_F(Trackers, AHoldOfASecondIsNoTap) {
    std::string told;
    LongTouchAndClickTracker hold([&told] { told += "tap "; }, [&told] { told += "hold "; });
    hold.StartTracking(button);
    press(500, 500);
    app.run(0.9);
    lift();
    EXPECT_EQ(told, "tap ");
    press(500, 500);
    app.run(1.1);
    EXPECT_EQ(told, "tap hold ");
    lift();
    EXPECT_EQ(told, "tap hold ");
    press(500, 500);
    button->removeFromParent();
    app.run(1.1);
    EXPECT_EQ(told, "tap hold ") << "it has left";
    lift();
    app.loop.stage().addChild(button);

    LongTouchAndClickTracker deaf([&told] { told += "tap "; }, nullptr);
    hold.StopTracking();
    deaf.StartTracking(button);
    press(500, 500);
    app.run(1.1);
    lift();
    EXPECT_EQ(told, "tap hold ");

    LongTouchTracker touch([&told] { told += "down "; }, [&told] { told += "up "; });
    touch.StartTracking(button);
    press(500, 500);
    move(150, 500);  // it may stray as far as a tap
    EXPECT_EQ(told, "tap hold down ");
    move(140, 500);
    EXPECT_EQ(told, "tap hold down up ");
    move(150, 500);  // and doesn't come back
    lift();
    EXPECT_EQ(told, "tap hold down up ");
}

TEST_F(Trackers, AnObjectFollowsTheFinger) {
    std::string told;
    DragDropTracker drag([&told] { told += "start "; }, [&told] { told += "stop "; },
                         [&told] { told += "move "; });
    drag.StartTracking(button);
    press(500, 500);
    press(300, 300, 1);  // another finger doesn't steal it
    move(530, 480);
    move(900, 900, 1);
    EXPECT_EQ(told, "start move ");
    EXPECT_EQ((Point{button->x(), button->y()}), (Point{230, 180}));
    drag.DisableLocationUpdate = true;
    move(600, 600);
    lift(1);
    lift();
    EXPECT_EQ(told, "start move move stop ");
    EXPECT_EQ(button->x(), 230);
}

TEST_F(Trackers, ARestingPalmKeepsNoFingerFromDragging) {
    std::string told;
    DragDropTracker drag([&told] { told += "start "; }, [&told] { told += "stop "; });
    drag.StartTracking(button);
    press(700, 700, 1);
    move(710, 700, 1);
    app.run(0.5);
    press(500, 500);  // a tap takes nothing away
    lift();
    EXPECT_EQ(told, "start ");
    app.run(0.5);
    press(500, 500);
    move(700, 400);
    move(720, 710, 1);
    EXPECT_EQ((Point{button->x(), button->y()}), (Point{410, 100}));
    lift();
    EXPECT_EQ(told, "start stop ");
    lift(1);
    EXPECT_EQ(told, "start stop ");

    button->setPlace(200, 200);
    press(700, 700, 1);  // the heel of the hand lands first
    press(500, 500);
    for (int x = 510; x <= 700; x += 10) move(x, 500), move(700 + x / 10 % 2, 700, 1);
    EXPECT_NEAR(button->x(), 400, 20);
    lift();
    EXPECT_EQ(told, "start stop start stop ");

    press(500, 500);
    for (const double x : {700, 520}) move(x, 500);
    lift();
    EXPECT_EQ(told, "start stop start stop start stop ") << "back where it began, but no tap";
}

TEST_F(Trackers, ASuspendedDragEndsUnheardAndTheNextOneIsHeardOnce) {
    std::string told;
    DragDropTracker drag([&told] { told += "start "; }, [&told] { told += "stop "; });
    drag.StartTracking(button);
    press(500, 500);
    drag.SuspendTracking();
    move(530, 480);
    lift();
    EXPECT_EQ(button->x(), 200);
    drag.ResumeTracking();
    drag.ResumeTracking();
    press(500, 500);
    move(530, 480);
    lift();
    EXPECT_EQ(told, "start start stop ");
    EXPECT_EQ(button->x(), 230);
}

TEST(Drags, StayAboveABanner) {
    struct Banner : NoAds {
        unsigned CurrentBannerHeight() const override { return 100; }
    };
    AppInput ads;
    ads.adWrapperClass = [](const auto&, auto&, auto&) { return std::make_unique<Banner>(); };
    support::TestApp app{{.manufacturer = "android"}, {}, ads};
    const auto object = std::make_shared<Quad>(100, 100);
    app.loop.stage().addChild(object);
    DragDropTracker drag(nullptr);
    drag.StartTracking(object);
    for (const bool mayOverlap : {false, true}) {
        drag.BannerOverlappingEnabled = mayOverlap;
        object->setPlace(300, 300);
        app.loop.press(350, 350), app.loop.round();
        app.loop.move(350, 1250), app.loop.round();
        EXPECT_EQ(object->y(), mayOverlap ? 1200 : 1280 - 100 - 100 - 1);
        app.loop.lift(), app.loop.round();
    }

    // A bundle whose things lie far from its origin, enlarged as it is taken, in a room of another scale.
    const auto room = std::make_shared<Container>(), bundle = std::make_shared<Container>();
    object->setPlace(300, 900);
    bundle->addChild(object);
    bundle->setScale(1.05);
    room->addChild(bundle);
    room->setScale(1.1);
    app.loop.stage().addChild(room);
    const auto bottom = [&] { return bundle->boundsIn(app.loop.stage()).bottom(); };
    drag.BannerOverlappingEnabled = false;
    drag.StartTracking(bundle);
    app.loop.press(400, 1100), app.loop.round();
    app.loop.move(400, 1250), app.loop.round();
    EXPECT_DOUBLE_EQ(bottom(), 1280 - 100 - 1);
    app.loop.move(400, 1150), app.loop.round();  // and it follows the finger up
    EXPECT_DOUBLE_EQ(bottom(), 1280 - 100 - 1 - 100);
}

TEST_F(Trackers, EachHandKeepsTheCopyThatItHasLedAway) {
    const auto image = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(100, 100)));
    const auto parent = std::make_shared<Container>();
    app.loop.stage().addChild(parent);
    std::vector<DisplayPtr> copies;
    DragDropImageTracker drag([&](const DisplayPtr& copy) { copies.push_back(copy); });
    drag.StartTracking(button, image, parent);
    const auto lead = [this](double x, double y, int finger) {
        for (int i = 1; i <= 10; ++i) move(500 + i * x / 10, 500 + i * y / 10, finger);
    };
    press(500, 500);
    lead(200, 400, 0);
    app.run(1);
    press(500, 500, 1);
    lead(100, 100, 1);
    ASSERT_EQ(copies.size(), 1u);
    EXPECT_EQ(copies[0]->bounds().y, 600);

    lift();
    lead(300, 0, 1);
    ASSERT_EQ(copies.size(), 2u) << "it waited there for its turn";
    EXPECT_EQ(copies[0]->bounds().y, 600);
    EXPECT_EQ(copies[1]->bounds().x, 500);
    app.loop.lift(1), press(500, 500, 2);
    lead(100, 0, 2);
    EXPECT_EQ(copies.size(), 3u) << "it came as the other one left";
}

TEST_F(Trackers, AnotherHandTakesOverOnlyWhatItTouches) {
    const auto image = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(100, 100)));
    app.loop.stage().addChild(image);
    for (const bool isItself : {true, false}) {
        DragDropImageTracker drag(nullptr, nullptr, nullptr, false);
        image->setPlace(200, 200);
        image->touchable = isItself;
        drag.StartTracking(isItself ? DisplayPtr(image) : button, image);
        press(250, 250);
        for (int x = 260; x <= 450; x += 10) move(x, 250);
        app.run(1);
        press(450, 250, 1);  // on the image, or on the basket behind it
        for (int y = 260; y <= 650; y += 10) move(450, y, 1);
        EXPECT_NEAR(image->y(), isItself ? 600 : 200, 50);
        lift(), lift(1);
    }
}

TEST_F(Trackers, ACopyIsDraggedFromTheFirstMove) {
    const auto image = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(100, 100)));
    const auto parent = std::make_shared<Container>();
    app.loop.stage().addChild(parent);
    std::string told;
    DisplayPtr dropped;
    DragDropImageTracker drag([&told] { told += "start "; },
                              [&](const DisplayPtr& copy) { told += "stop ", dropped = copy; },
                              [&told] { told += "move "; });
    drag.StartTracking(button, image, parent);
    press(500, 500);
    lift();
    EXPECT_EQ(told, "");  // a tap reports nothing
    press(500, 500);
    move(510, 520);
    EXPECT_EQ(told, "start move ");
    lift();
    EXPECT_EQ(told, "start move stop ");
    EXPECT_NE(dropped, image);
    EXPECT_EQ((Point{dropped->x(), dropped->y()}), (Point{210, 220}));

    for (const bool atStart : {true, false}) {  // a callback may drop its tracker
        std::unique_ptr<DragDropImageTracker> own;
        const auto drop = [&own] { own = nullptr; };
        own = std::make_unique<DragDropImageTracker>(atStart ? drop : DragDropImageTracker::Handler(),
                                                     nullptr, drop);
        own->StartTracking(button, image, parent);
        press(500, 500);
        move(510, 520);
        EXPECT_FALSE(own);
        lift();
    }

    {
        const auto source = std::make_shared<Image>(image->texture());
        const auto handle = std::make_shared<Quad>(40, 40);
        parent->addChild(handle);
        const int before = parent->childCount();
        std::unique_ptr<DragDropImageTracker> own;
        own = std::make_unique<DragDropImageTracker>(nullptr, [&own] { own->Clear(), own = nullptr; });
        own->StartTracking(handle, source, parent);
        const Point middle = handle->boundsIn(*parent->stage()).centre();
        press(middle.x, middle.y);
        move(middle.x + 30, middle.y);
        EXPECT_EQ(parent->childCount(), before + 1);
        lift();
        EXPECT_EQ(parent->childCount(), before - 1) << "cleared at the drop, the copy goes too";
    }

    told = "";
    drag.DisableStartDragY = true;
    press(500, 500);
    move(500, 503);
    EXPECT_EQ(told, "");
    move(540, 501);
    EXPECT_EQ(told, "start move ");
}

}  // namespace
}  // namespace game
