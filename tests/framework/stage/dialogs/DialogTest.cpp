/*
 * Takes dialogs through loading, showing, tapping and closing, and checks what reaches the stage
 * and which callbacks come. ShowDialog() starts a load that goes on in later rounds, so the tests
 * run the loop before they look at objects or tap them. Callbacks add words to `told`, which
 * records both their number and their order. Much of it is about awkward moments: a close during
 * the load, the second tap of a double one, a load that ends too late.
 */
#include "framework/stage/dialogs/Dialog.h"

#include <gtest/gtest.h>

#include "framework/features/coins/ItemsCostManager.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

// The tests tap by these numbers: (650, 430) is the middle of exit, (300, 700) is on the board but
// beside the other objects, and (100, 1000) is on the ground. The sheet has no picture for
// nowhere, which therefore gets no object.
const char* LAYOUT = R"(
<popup spritesheet_path="choice" entrance_effect="pump">
    <object name="board" x="84" y="400" width="600" height="400"/>
    <object name="score" x="200" y="500" width="80" height="60"/>
    <object name="exit" x="600" y="380" width="100" height="100"/>
    <object name="nowhere" x="0" y="0" width="10" height="10"/>
</popup>)";

struct Dialogs : testing::Test {
    support::TestApp app;
    std::string told;
    Dialog dialog{Xml::parse(LAYOUT)};

    Dialogs() {
        dialog.Init({{"exit", [this] { told += "exit "; }}}, {}, {{"score", 9}});
    }
    void tap(double x, double y) {
        app.loop.press(x, y), app.loop.round();
        app.loop.lift(), app.loop.round();
    }
    bool shown() { return app.loop.stage().childCount() > 0; }
    std::shared_ptr<NumberSprite> score() {
        return std::dynamic_pointer_cast<NumberSprite>(
            dialog.DialogPositioner().GetObjectAtPosition("score"));
    }
};

TEST_F(Dialogs, ShowsWhatItsSheetHasAndHearsTaps) {
    dialog.ShowDialog({.onClose = [this] { told += "closed "; }});
    EXPECT_TRUE(dialog.IsActive());
    app.run(1);
    ASSERT_TRUE(score());
    EXPECT_EQ(score()->text(), "9");
    EXPECT_EQ(dialog.DialogPositioner().GetObjectAtPosition("nowhere"), nullptr);
    EXPECT_NEAR(dialog.BackgroundObject()->scale(), 1, 1e-9);  // has come in

    tap(650, 430);
    EXPECT_EQ(told, "exit ");
    tap(300, 700);  // the board lets it through to the ground, which closes
    EXPECT_EQ(told, "exit closed ");
    EXPECT_FALSE(dialog.IsActive());
    EXPECT_FALSE(shown());
}

// At 0.3 s the dialog is active but still deaf, so the second tap of a double one neither presses
// a button nor closes it by the ground.
TEST_F(Dialogs, TheTapThatOpenedItMayBeADoubleOne) {
    for (const Point place : {Point{650, 430}, Point{300, 700}}) {  // on a button, on the ground
        dialog.ShowDialog();
        app.run(0.3);
        tap(place.x, place.y);
        EXPECT_EQ(told, "");
        EXPECT_TRUE(dialog.IsActive());
        dialog.CloseDialog();
    }
}

// Both trackers call ShowDialog() for their own finger, and the first dialog to open keeps the
// second from opening.
TEST_F(Dialogs, TwoFingersOpenOneAtOnce) {
    Dialog other{Xml::parse("<popup/>")};
    std::vector<std::unique_ptr<ButtonClickTracker>> taps;
    for (Dialog* opened : {&dialog, &other}) {
        const auto button = std::make_shared<Quad>(100, 100);
        button->setX(taps.size() * 300.0);
        app.loop.stage().addChild(button);
        taps.push_back(std::make_unique<ButtonClickTracker>([opened] { opened->ShowDialog(); }));
        taps.back()->StartTracking(button);
        app.loop.press(button->x() + 50, 50, int(taps.size()));
    }
    app.run(0.1);
    app.loop.lift(1), app.loop.lift(2);
    app.run(0.1);
    EXPECT_TRUE(dialog.IsActive());
    EXPECT_FALSE(other.IsActive());
}

TEST_F(Dialogs, GoneWhileItLoadsItLeavesTheScreenFree) {
    // The temporary is destroyed at the end of this statement, before the loop has run a round.
    std::make_unique<Dialog>(Xml::parse("<popup><object name='a' image='any.png'/></popup>"))->ShowDialog();
    EXPECT_EQ(app.loop.stage().childCount(), 0);
}

TEST_F(Dialogs, TheBackKeyTapsTheWayOutOfTheTopmost) {
    Dialog upper{Xml::parse("<popup/>")}, silent{Xml::parse("<popup/>")};
    BackKey& backKey = GlobalGameInfo::Instance().backKey();
    dialog.ShowDialog({.wayOut = "exit"});
    upper.ShowDialog({.wayOut = Dialog::GROUND});
    // It has no way out, so the key passes it by, though it was opened last, and reaches upper.
    silent.ShowDialog();
    app.run(1);
    EXPECT_TRUE(backKey.Press());
    EXPECT_FALSE(upper.IsActive());
    EXPECT_EQ(told, "");

    dialog.StopEventsTracking();
    EXPECT_TRUE(backKey.Press());
    EXPECT_EQ(told, "") << "its button takes no taps just now";
    dialog.StartEventsTracking();
    EXPECT_TRUE(backKey.Press());
    EXPECT_EQ(told, "exit ");
    dialog.CloseDialog();
    EXPECT_FALSE(backKey.Press());
}

TEST_F(Dialogs, ClosedWhileItLoadsItNeverAppears) {
    dialog.ShowDialog();
    dialog.CloseDialog();
    app.run(1);
    EXPECT_FALSE(shown());
    EXPECT_FALSE(dialog.IsActive());
    dialog.ShowDialog();
    app.run(1);
    EXPECT_TRUE(score());
}

// However far the first load is, the later calls join it: each callback given comes once, in the
// order asked, and the objects are built once. A null callback is allowed.
TEST_F(Dialogs, ASecondLoadJoinsTheRunningOne) {
    for (int rounds = 0; rounds < 4; ++rounds) {  // at every step of the load
        told.clear();
        dialog.Load(nullptr);
        dialog.Load([this] { told += "loaded "; });
        dialog.ShowDialog();
        for (int i = 0; i < rounds; ++i) app.loop.round();
        dialog.ShowDialog({.onLoadComplete = [this] { told += "shown "; }});
        app.run(1);
        EXPECT_EQ(told, "loaded shown ") << rounds;
        EXPECT_EQ(app.loop.stage().childCount(), 2) << "one ground, and one container of its objects";
        EXPECT_EQ(score()->parent(), dialog.ParentSprite().get());
        dialog.CloseDialog();
        EXPECT_FALSE(shown());
    }
}

TEST_F(Dialogs, ASubclassThatEndsItsLoadAfterTheCloseBuildsNothing) {
    // Stands for a subclass with a longer load: it keeps the function that ends the load, so that
    // the test can call it at the wrong time.
    struct Slow : Dialog {
        using Dialog::Dialog;
        void OnSpritesheetLoadComplete(std::function<void()> onComplete) override { end = onComplete; }
        std::function<void()> end;
    };
    auto slow = std::make_unique<Slow>(Xml::parse("<popup/>"));
    slow->ShowDialog();
    // Copied, because the next showing overwrites end.
    const auto first = slow->end;
    slow->CloseDialog();
    first();
    EXPECT_FALSE(shown());

    slow->ShowDialog({.onLoadComplete = [this] { told += "shown "; }});
    first();
    EXPECT_EQ(told, "") << "it waits for this showing's own end";
    slow->end();
    EXPECT_EQ(told, "shown ");
    // The function outlives its dialog and must notice by itself that there is nothing left to
    // finish.
    slow = nullptr;
    first();
}

// Written {}, an argument counts as not given: the earlier handlers stay, or a common handler
// serves the layout's four names. An empty vector or map is a given one and leaves no names.
TEST_F(Dialogs, AnEmptyListIsNotNone) {
    const auto any = [this](const DisplayPtr& tapped) { told += tapped->name; };
    const auto names = [this] { return dialog.HandlersDictionary().size(); };
    dialog.Init({});
    EXPECT_EQ(names(), 1u) << "the earlier ones stay";
    dialog.Init({}, {}, {}, any);
    EXPECT_EQ(names(), 4u);
    dialog.Init({}, {}, {}, any, {"exit", "board"});
    EXPECT_EQ(names(), 2u);
    dialog.Init({}, {}, {}, any, std::vector<std::string>());
    EXPECT_EQ(names(), 0u);
    dialog.Init(Dialog::Handlers(), {}, Dialog::Numbers(), any);
    EXPECT_EQ(names(), 0u);
    dialog.UpdateNumericField("score", 3);
    dialog.ShowDialog();
    app.run(1);
    EXPECT_TRUE(score());
}

TEST_F(Dialogs, TheTapThatClosedItMayBeADoubleOne) {
    // Notes touches that reach the stage while the dialog is not active. It counts their beginning
    // alone, so the lift of the closing tap adds nothing.
    app.loop.stage().touched.listen(app.scope, [this](TouchEvent& event) {
        if (!dialog.IsActive() && event.touches[0].phase == Touch::began) told += "below ";
    });
    dialog.ShowDialog();
    app.run(1);
    tap(100, 1000);
    ASSERT_FALSE(dialog.IsActive());
    // Just 40 off in both directions, so it still passes for the second tap of a double one, even
    // though this round takes 0.6 s. The tap at (600, 200) further down follows a close as
    // directly but is too far away.
    app.loop.press(140, 960);
    app.loop.round(0.6);  // it came while the close was still being drawn
    app.loop.lift(), app.loop.round();
    EXPECT_EQ(told, "");
    tap(100, 1000);
    EXPECT_EQ(told, "below ");

    dialog.ShowDialog();
    app.run(1);
    tap(100, 1000);
    tap(600, 200);
    EXPECT_EQ(told, "below below ") << "a tap somewhere else is a new one";
}

TEST_F(Dialogs, ShownTwiceItIsThereOnce) {
    dialog.ShowDialog();
    app.run(1);
    const int objects = app.loop.stage().childCount();
    dialog.ShowDialog();
    app.run(1);
    EXPECT_EQ(app.loop.stage().childCount(), objects);
    dialog.CloseDialog();
    EXPECT_FALSE(shown());
}

TEST_F(Dialogs, WithoutItsPictureItLeavesTheScreenFree) {
    Dialog broken(Xml::parse("<popup><object name='a' image='nobody.png'/></popup>"));
    broken.ShowDialog({.onClose = [this] { told += "closed "; }});
    // The load fails, and that closes the dialog and calls onClose, as a tap on the ground would.
    app.run(0.5);
    EXPECT_FALSE(shown());
    EXPECT_FALSE(broken.IsActive());
    EXPECT_EQ(told, "closed ");
}

/// On the stage, objects are stretched and their entry animations start once; in a container they follow
/// their own settings, and move only on demand.
TEST_F(Dialogs, ObjectsComeInByWhereTheyStand) {
    const auto parent = std::make_shared<Container>();
    app.loop.stage().addChild(parent);
    // A width of 0 at first means that resize_in has begun. On the stage it does so even without
    // playAnimation; in a container playAnimation decides.
    const struct {
        ContainerPtr parent;
        bool playAnimation;
        double widthAtFirst, width;
    } cases[] = {
        {nullptr, false, 0, 200}, {nullptr, true, 0, 200}, {parent, false, 200, 200}, {parent, true, 0, 200}};
    for (const auto& [within, playAnimation, widthAtFirst, width] : cases) {
        Dialog layer(Xml::parse("<layer><object name='own' width='200' height='100' fill='false'/>"
                                "<object name='a' image='alone.png' width='200' height='100' "
                                "animation='resize_in' min_delay_ms='100' max_delay_ms='100'/></layer>"),
                     {.blocking = false});
        const DisplayPtr own = std::make_shared<Quad>(50, 50);
        layer.Init({}, {{"own", own}});
        double first = -1;
        layer.ShowDialog(
            {.onLoadComplete = [&] { first = layer.DialogPositioner().GetObjectAtPosition("a")->width(); },
             .parentSprite = within,
             .playAnimation = playAnimation});
        app.run(0.6);
        EXPECT_NEAR(first, widthAtFirst, 1e-6);
        EXPECT_NEAR(layer.DialogPositioner().GetObjectAtPosition("a")->width(), width, 1e-6);
        // With fill='false' a container keeps the proportions: 50 by 50 in 200 by 100 grows by the
        // smaller factor, 2, to a width of 100. On the stage it is stretched to 200.
        EXPECT_NEAR(own->width(), within ? 100 : 200, 1e-6);
        layer.CloseDialog();
        EXPECT_EQ(own->parent(), nullptr);
    }
}

TEST_F(Dialogs, OneHandlerMayServeAllAndTheGroundMayStay) {
    Dialog choice(Xml::parse("<choice><object name='a' y='100' width='100' height='100'/>"
                             "<object name='b' y='300' width='100' height='100'/></choice>"),
                  {.bgQuadClosing = false});
    // The quads of 9 are stretched to their places of 100, or the taps at 50 would miss them.
    choice.Init({}, {{"a", std::make_shared<Quad>(9, 9)}, {"b", std::make_shared<Quad>(9, 9)}}, {},
                [this](const DisplayPtr& tapped) { told += tapped->name; });
    choice.ShowDialog({.hiddenPositions = {"a"}});
    app.run(0.1);
    tap(50, 350);
    tap(50, 150);  // hidden
    choice.Hidden("a", false);
    tap(50, 150);
    tap(600, 1000);
    EXPECT_EQ(told, "ba");
    EXPECT_TRUE(choice.IsActive());
    EXPECT_EQ(app.loop.stage().under({600, 1000})->name, Dialog::GROUND) << "nothing below it is touched";
}

TEST_F(Dialogs, ALayoutWithAnothersSheetStandsInTheMiddle) {
    dialog.ShowDialog();
    app.run(1);
    // Its x and y and the board's x of 7 must not matter: Centralize() puts the board's middle at
    // 768 / 2 and 1280 / 2. The sheet is borrowed, so the other dialog has to be loaded first.
    Dialog layer(
        Xml::parse("<layer mode='relative' x='30' y='40' entrance_effect='slide_down'>"
                   "<object name='board' x='7' width='400' height='200'/></layer>"));
    layer.SetAtlas(dialog.Atlas());
    layer.Centralize();
    layer.ShowDialog();
    app.run(1);
    const DisplayPtr board = layer.DialogPositioner().GetObjectAtPosition("board");
    ASSERT_TRUE(board);
    const Point middle = board->boundsIn(app.loop.stage()).centre();
    EXPECT_NEAR(middle.x, 384, 1e-6);
    EXPECT_NEAR(middle.y, 640, 1e-6);
    layer.Move({"board", "nobody"}, 10, -20);
    EXPECT_NEAR(board->boundsIn(app.loop.stage()).centre().y, 620, 1e-6);

    const ImagePtr made = layer.CreateImage("exit");
    app.loop.stage().addChild(made);
    layer.CloseDialog();
    // Closing also takes away a picture the dialog made, even though the test itself put it on the
    // stage.
    EXPECT_FALSE(made->stage());
    EXPECT_TRUE(dialog.Atlas());  // which stays its owner's
}

TEST_F(Dialogs, MayBeShownAgainFromItsOwnEnd) {
    bool again = true;
    // A std::function captured by reference, because it calls itself. exchange() lets that happen
    // once, so the second close is final.
    std::function<void()> show = [&] {
        dialog.ShowDialog({.onClose = [&] {
            told += "closed ";
            if (std::exchange(again, false)) show();
        }});
    };
    show();
    app.run(0.5);
    dialog.CloseDialog();
    EXPECT_TRUE(dialog.IsActive());
    app.run(0.5);
    EXPECT_TRUE(shown());
    dialog.CloseDialog();
    EXPECT_EQ(told, "closed closed ");
}

// A digit is a strip of rows, the empty one first and digit d in row d + 1, so 9 stands at -600.
// For 10 the first strip rolls from row 10 to row 2 and passes row 6 half way, at 0.15 s; the new
// second strip rolls from the empty row to row 1.
TEST_F(Dialogs, DigitsRollToANewValue) {
    dialog.UpdateNumericField("score", 9);
    dialog.ShowDialog();
    app.run(1);
    const auto number = score();
    ASSERT_TRUE(number);
    const double row = 60;
    EXPECT_EQ(number->childAt(0)->y(), -row * 10);
    dialog.UpdateNumericField("score", 10, true);
    EXPECT_EQ(number->childAt(1)->y(), 0);  // from the empty row
    app.loop.clock().purge();
    app.run(0.15);
    EXPECT_NEAR(number->childAt(0)->y(), -row * 6, row / 2);
    app.run(0.2);
    EXPECT_EQ(number->childAt(0)->y(), -row * 2);
    EXPECT_EQ(number->childAt(1)->y(), -row);
    dialog.UpdateNumericField("score", 100);
    EXPECT_NEAR(number->width(), 80, 1e-9) << "as wide as its place";
    // A negative number is shown at row 1, where 0 stands.
    number->UpdateSprite("-5");
    EXPECT_EQ(number->childAt(0)->y(), -row);
    EXPECT_EQ(number->width() / number->scale(), 80);
    number->UpdateSprite("7");
    EXPECT_EQ(number->childCount(), 1);
    dialog.CloseDialog();
    EXPECT_EQ(number->childCount(), 0);  // nothing draws from the unloaded sheet
}

TEST_F(Dialogs, PricesTakeTheirTaps) {
    // A price of 0 can be paid without coins. The first tap buys the object, and once it is free a
    // later tap reaches the handler. Stopping and starting the tracking before that must not let
    // the first tap through to the handler.
    ItemsCostManager costs("dialog", Xml::parse("<costs><asset name='exit' price='0'/></costs>"));
    costs.Parse();
    dialog.SetItemsCostManager(&costs);
    dialog.ShowDialog();
    app.run(1);
    const DisplayPtr wrapped = dialog.DialogPositioner().GetObjectAtPosition("exit");
    EXPECT_EQ(wrapped->className(), "Container");
    EXPECT_NEAR(wrapped->boundsIn(app.loop.stage()).x, 600, 0.01);
    dialog.StopEventsTracking();
    dialog.StartEventsTracking();
    tap(650, 430);
    EXPECT_EQ(told, "");
    EXPECT_TRUE(costs.IsFree("exit"));
    app.run(1.1);
    tap(650, 430);
    EXPECT_NE(told, "");
}

// On a stage 1080 wide a layout unit is 1080 / 768 = 1.40625 pixels, so the drag of 45 pixels is
// 32 units and x goes from 40 to 72. Relative mode must print the same numbers.
TEST(DialogTuning, PrintsWhereTheObjectsWereDragged) {
    support::TestApp app{{.stageWidth = 1080, .stageHeight = 1920}};
    for (const char* mode : {"", "mode='relative' x='10' y='100' width='700' height='500'"}) {
        Dialog dialog(Xml::parse("<popup tuning_mode='true' " + std::string(mode) +
                                 "><object name='a' x='40' y='60' width='200' height='100'/></popup>"));
        const DisplayPtr object = std::make_shared<Quad>(10, 10);
        dialog.Init({}, {{"a", object}});
        dialog.ShowDialog();
        app.run(0.1);
        const Point middle = object->bounds().centre();
        app.loop.press(middle.x, middle.y), app.loop.round();
        app.loop.move(middle.x + 1.40625 * 32, middle.y), app.loop.round();
        app.loop.lift(), app.loop.round();
        // Captured around the key alone, because the whole text has to parse as a single element.
        testing::internal::CaptureStderr();
        app.loop.key({.text = "p"});
        app.loop.round();
        const Xml line = Xml::parse(testing::internal::GetCapturedStderr());
        EXPECT_NEAR(line.number("x"), 72, 1e-6) << mode;
        EXPECT_NEAR(line.number("y"), 60, 1e-6) << mode;
        EXPECT_NEAR(line.number("width"), 200, 1e-6) << mode;
    }
}

}  // namespace
}  // namespace game
