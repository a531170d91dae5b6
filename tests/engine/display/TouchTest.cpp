/*
 * Feeds fingers and a mouse to a stage and compares what its objects hear, round by round. The
 * first tests only ask which object lies under a point. The later ones queue presses, moves and
 * lifts in the stage's Touches, tell them with round, and read the log that watched objects write.
 * What listeners hear waits for a round, except after cancel, which tells at once. Touch ids count
 * on through a whole test, so expected numbers depend on the touches told before.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "engine/display/Image.h"
#include "engine/display/Pile.h"
#include "engine/display/Quad.h"
#include "engine/display/Stage.h"
#include "engine/display/Touches.h"

namespace engine {
namespace {

/// Writes down what objects hear: "name:" and for each present touch its id, phase and target.
class TouchTest : public testing::Test {
protected:
    // Without a parent it goes on the stage. Each quad is 100 by 100 and lies above what was added
    // there before it.
    std::shared_ptr<Quad> quad(std::string name, double x, double y, Container* parent = nullptr) {
        const auto object = std::make_shared<Quad>(100, 100);
        object->setPlace(x, y);
        object->name = name;
        (parent ? parent : stage_.get())->addChild(object);
        return object;
    }
    ContainerPtr group(std::string name) {
        const auto object = std::make_shared<Container>();
        object->name = name;
        stage_->addChild(object);
        return object;
    }

    void watch(DisplayObject& object) {
        object.touched.listen(scope_, [this](TouchEvent& event) {
            heard_ += event.listener.name + ":";
            // The phase is an index into "hbmse", so the letters must stand in the order of the
            // phases' numbers; "!" marks a cancelled touch. "g:1e!o " thus says that g heard touch
            // 1, whose target is o, end as cancelled.
            for (const Touch& touch : event.touches)
                heard_ += std::to_string(touch.id) + "hbmse"[touch.phase] + (touch.cancelled ? "!" : "") +
                          touch.target->name;
            heard_ += " ";
        });
    }
    // Empties the log as well, so each expectation covers one round only and "" means that nobody
    // was told anything.
    std::string round() {
        touches_.tell();
        return std::exchange(heard_, "");
    }
    // Where no other object takes the touch the stage itself is the answer.
    std::string touchedAt(Point place) { return stage_->under(place)->name; }

    std::string heard_;
    std::shared_ptr<Stage> stage_ = [] {
        auto stage = std::make_shared<Stage>(768, 1280);
        stage->name = "stage";
        return stage;
    }();
    // Must be declared after stage_, since members are initialised in this order.
    Touches& touches_ = stage_->touches();
    Scope scope_{nullptr};
};

TEST_F(TouchTest, ATouchBelongsToTheTopmostTouchableRectangle) {
    // They overlap from 50 to 100, where the one added later wins.
    const auto below = quad("below", 0, 0), top = quad("top", 50, 0);
    EXPECT_EQ(touchedAt({50, 0}), "top");
    EXPECT_EQ(touchedAt({149.9, 99.9}), "top");
    EXPECT_EQ(touchedAt({150, 0}), "stage") << "right and bottom edges are outside";
    EXPECT_EQ(touchedAt({49.9, 0}), "below");

    struct Case {
        const char* what;
        std::function<void(DisplayObject&)> change;
        const char* touched;
    };
    // All are touched at 60, 10, which lies in both rectangles. The mirrored one turns over at its
    // own origin, so it covers -50 to 50 and is missed.
    const Case cases[] = {
        {"see-through", [](DisplayObject& object) { object.setAlpha(0); }, "top"},
        {"hidden", [](DisplayObject& object) { object.setVisible(false); }, "below"},
        {"untouchable", [](DisplayObject& object) { object.touchable = false; }, "below"},
        {"of no width", [](DisplayObject& object) { object.setScaleX(0); }, "below"},
        {"mirrored", [](DisplayObject& object) { object.setScaleX(-1); }, "below"},
    };
    for (const Case& test : cases) {
        const auto changed = quad("top", 50, 0);
        // Takes the first top away, or it would answer in place of the changed one; from the
        // second case on it is gone already.
        top->removeFromParent();
        test.change(*changed);
        EXPECT_EQ(touchedAt({60, 10}), test.touched) << test.what;
        changed->removeFromParent();
    }

    const auto group = this->group("group");
    quad("child", 0, 0, group.get());
    EXPECT_EQ(touchedAt({10, 10}), "child");
    // What a group refuses, its children can't take either, so the touch falls through to what
    // lies below.
    group->touchable = false;
    EXPECT_EQ(touchedAt({10, 10}), "below");
    // What is put on over() lies above all other children of the stage, whenever they were added.
    quad("logo", 0, 0, &stage_->over());
    EXPECT_EQ(touchedAt({10, 10}), "logo");
}

TEST_F(TouchTest, WhatIsMaskedAwayIsNotTouched) {
    const auto object = quad("object", 100, 100);
    const auto mask = std::make_shared<Quad>(50, 50);
    object->setMask(mask);  // off the tree: in the object's own space
    // The object covers 100 to 200, and the mask in its space leaves 100 to 150 of that.
    EXPECT_EQ(touchedAt({110, 110}), "object");
    EXPECT_EQ(touchedAt({160, 110}), "stage");
    // With true the mask is turned round: it cuts out what it covers and leaves the rest.
    object->setMask(mask, true);
    EXPECT_EQ(touchedAt({110, 110}), "stage");
    EXPECT_EQ(touchedAt({160, 110}), "object");

    mask->name = "mask";
    mask->setPlace(150, 150);
    stage_->addChild(mask);  // on the tree: where it stands
    object->setMask(mask);
    // The mask now counts from its own place on the stage and leaves 150 to 200, so 110, 110 is
    // cut away.
    EXPECT_EQ(touchedAt({110, 110}), "stage");
    EXPECT_EQ(touchedAt({160, 160}), "object") << "the mask itself takes no touch";
    object->removeFromParent();
    EXPECT_EQ(touchedAt({160, 160}), "mask") << "it masks nothing on the stage any more";
}

/// Painted in its left half, as a part of a sheet that was trimmed there, and at rest.
ImagePtr halfPainted(std::string name) {
    Bitmap drawn(128, 128);
    for (int y = 20; y < 120; ++y)
        for (int x = 12; x < 62; ++x) drawn.setPixel(x, y, 0xff'00'00'00);
    const BitmapPtr sheet = Bitmap::decode(drawn.png());
    sheet->rest();
    // The paint begins at 12, 20 on the sheet, which is 8, 8 in the part cut out at 4, 12; the
    // frame moves it by another 8, 12 to 16, 20. It is 50 wide and 100 high and so ends at 66,
    // 120.
    const TexturePtr part =
        Texture::part(Texture::from(sheet), {4, 12, 100, 116}, {-8, -12, 140, 140});  // painted from 16, 20
    const auto image = std::make_shared<Image>(part);
    image->name = std::move(name);
    return image;
}

TEST_F(TouchTest, FromAPileAFingerTakesWhatItSees) {
    // Only 100 high, so all fingers below stay above y = 100 to have ground under them.
    quad("ground", 0, 0)->setWidth(768);
    const ImagePtr below = halfPainted("below"), top = halfPainted("top");
    const auto pile = std::make_shared<Pile>();
    stage_->addChild(pile);
    for (const ImagePtr& picture : {below, top}) pile->addChild(picture);
    struct Case {
        const char* what;
        std::function<void()> place;  // both are painted from 16, 20 to 66, 120 of their own
        Point finger;
        const char* touched;
    };
    // The cases build on each other: an empty place leaves both pictures where the case before has
    // put them, so their order matters. With below at 50 its paint runs from 66 to 116. A finger
    // at 70 is only 4 beside the paint of top, yet real paint below wins over near paint above.
    // With nothing else there, 10 beside the paint still counts for top, and 30 does not.
    const Case cases[] = {
        {"on its paint", [&] { below->setPlace(0, 0), top->setPlace(0, 0); }, {40, 40}, "top"},
        {"in its clear part", [&] { below->setPlace(50, 0); }, {100, 40}, "below"},
        {"just beside its paint, on another's", [] {}, {70, 40}, "below"},
        {"just beside its paint", [&] { below->setPlace(600, 0); }, {76, 40}, "top"},
        {"just beside its rectangle", [&] { top->setPlace(-16, 0); }, {60, 40}, "top"},
        {"too far beside its paint", [] {}, {80, 40}, "ground"},
        {"beside a large one's", [&] { top->setPlace(0, 0), top->setScale(4); }, {280, 96}, "top"},
        {"too far beside a large one's", [] {}, {296, 96}, "ground"},
        {"turned",
         [&] { top->setScale(1), top->setPlace(200, 0), top->setRotation(std::numbers::pi / 2); },
         {120, 40},
         "top"},
        {"in a turned one's clear part", [] {}, {120, 99}, "ground"},
    };
    // At four times its size the paint of top ends at 66 * 4 = 264. A finger 16 beside it still
    // counts and one 32 beside it doesn't, though that is only 8 of the picture's own units, so
    // the reach is not measured in those. Turned by a quarter at 200, 0, the stage's 120, 40 is
    // 40, 80 of its own and painted, while 120, 99 is 99, 80 and clear.
    for (const Case& test : cases) {
        test.place();
        EXPECT_EQ(touchedAt(test.finger), test.touched) << test.what;
    }
}

TEST_F(TouchTest, TheWholeWayOfAFingerIsTold) {
    const auto object = quad("o", 0, 0);
    Point start, way;
    // Follows the finger as a drag would, by adding up the steps from previous to global.
    object->touched.listen(scope_, [&start, &way](TouchEvent& event) {
        const Touch& touch = event.touches[0];
        if (touch.phase == Touch::began) start = touch.global;
        way.x += touch.global.x - touch.previous.x;
        way.y += touch.global.y - touch.previous.y;
    });
    watch(*object);
    touches_.press(0, {10, 10});
    // Comes before the first round, but the press is still told where it came down; this step is
    // part of the next round's way.
    touches_.move(0, {20, 10});
    EXPECT_EQ(round(), "o:1bo ");
    EXPECT_EQ(start, (Point{10, 10}));
    touches_.move(0, {30, 15});
    // Both moves are told as one step to the last place.
    touches_.move(0, {500, 20});
    EXPECT_EQ(round(), "o:1mo ");
    EXPECT_EQ(round(), "") << "at rest";
    touches_.move(0, {600, 20});
    touches_.lift(0);
    EXPECT_EQ(round(), "o:1mo ") << "who follows it must not miss its last way";
    // From 10, 10 to 600, 20: merging moves and holding back the lift has lost nothing of the way.
    EXPECT_EQ(way, (Point{590, 10}));
    EXPECT_EQ(round(), "o:1eo ");
    EXPECT_EQ(round(), "");
}

TEST_F(TouchTest, RoundsThatFollowAtOnceShareAFingersWayWithItsTurns) {
    std::vector<double> places;
    stage_->touched.listen(scope_, [&places](TouchEvent& event) {
        // A lift is written as -1, anything else as the place across.
        places.push_back(event.touches[0].phase == Touch::ended ? -1 : event.touches[0].global.x);
    });
    const auto rounds = [&](int count) {
        while (count > 0) touches_.tell(--count);
        return std::exchange(places, {});
    };
    touches_.press(0, {0, 0});
    for (const double x : {60, 100, 100, 20, 0}) touches_.move(0, {x, 0});
    // After the press four rounds share a way of 200, there and back. Each gets 50 of its length,
    // however the moves were spaced, so the turn at 100 isn't cut off.
    EXPECT_EQ(rounds(5), (std::vector<double>{0, 50, 100, 50, 0}));
    touches_.move(0, {90, 0});
    touches_.lift(0);
    // One of the four rounds is kept for the lift, and the other three get 30 each.
    EXPECT_EQ(rounds(4), (std::vector<double>{30, 60, 90, -1})) << "all of it, and then the lift";

    touches_.press(0, {0, 0});
    rounds(1);
    touches_.move(0, {90, 0});
    touches_.lift(0);
    touches_.press(1, {10, 0});
    // With another press waiting the way isn't spread but told in one step, and the fourth round
    // has nothing to tell.
    EXPECT_EQ(rounds(4), (std::vector<double>{90, -1, 10})) << "the next finger waits for no other picture";
    touches_.lift(1);
    rounds(1);

    for (int tap = 0; tap < 2; ++tap) touches_.press(0, {10, 0}), touches_.lift(0);
    // Two taps need four rounds, and the other five stay silent.
    EXPECT_EQ(rounds(9), (std::vector<double>{10, -1, 10, -1})) << "a tap waits for no other round";
}

TEST_F(TouchTest, AHandThatRestsIsToldFromAFingerThatTravels) {
    std::string state;
    stage_->touched.listen(scope_, [&state](TouchEvent& event) {
        const Touch& touch = event.touches[0];
        state = touch.travels ? "travels" : touch.rests ? "rests" : "new";
        if (touch.mayBeTap) state += ", may be a tap";
    });
    // Moves the finger to and fro by 1 in each round, as a hand does that is never quite still,
    // and answers with the state told last.
    const auto after = [&](int rounds, double x) {
        for (int i = 0; i < rounds; ++i) touches_.move(0, {x + i % 2, 100}), touches_.tell();
        return state;
    };
    touches_.press(0, {100, 100});
    touches_.tell();
    EXPECT_EQ(after(20, 103), "new, may be a tap");
    // Rest shows only with time: 20 rounds near 103 are not yet enough, and another 20 near 106
    // are.
    EXPECT_EQ(after(20, 106), "rests, may be a tap");
    // 30 away from where it came down it travels but may still be a tap; 41 away it may not.
    EXPECT_EQ(after(1, 130), "travels, may be a tap");
    EXPECT_EQ(after(10, 141), "travels");
    // A finger that has travelled can come to rest again when it stays about one place for long
    // enough.
    EXPECT_EQ(after(30, 141), "rests");
}

TEST_F(TouchTest, TapsWithinOneRoundAreAllToldInTheirOrder) {
    watch(*quad("o", 0, 0));
    // A finger has one phase in an event, so press and lift never share a round, and two taps of
    // one finger take four rounds.
    for (int tap = 0; tap < 2; ++tap) {
        touches_.press(0, {10, 10});
        touches_.lift(0);
    }
    EXPECT_EQ(round(), "o:1bo ");
    EXPECT_EQ(round(), "o:1eo ");
    EXPECT_EQ(round(), "o:2bo ");
    EXPECT_EQ(round(), "o:2eo ");

    // Different fingers don't wait for each other: all three begin in one round and end in the
    // next.
    for (const int finger : {0, 1, 2}) touches_.press(finger, {10, 10}), touches_.lift(finger);
    EXPECT_EQ(round(), "o:3bo4bo5bo ") << "the taps of a whole hand don't queue up";
    EXPECT_EQ(round(), "o:3eo4eo5eo ");
}

TEST_F(TouchTest, EveryoneUpToTheStageHearsOneEventARound) {
    const auto group = this->group("g");
    const auto a = quad("a", 0, 0, group.get()), b = quad("b", 200, 0, group.get());
    for (DisplayObject* object : std::vector<DisplayObject*>{a.get(), b.get(), group.get(), stage_.get()})
        watch(*object);
    touches_.press(0, {10, 10});
    touches_.press(1, {210, 10});
    // The event for a climbs to g and the stage and carries both touches. The one for b, told
    // afterwards, reaches b alone, as those above have heard this round already.
    EXPECT_EQ(round(), "a:1ba2bb g:1ba2bb stage:1ba2bb b:1ba2bb ");
    touches_.move(1, {220, 10});
    // Only the touch on b has changed, so a hears nothing, but its resting finger is still listed
    // for those who do hear.
    EXPECT_EQ(round(), "b:1sa2mb g:1sa2mb stage:1sa2mb ");

    // Added after the log's own listener, so g still writes down the event that it then keeps from
    // the stage.
    group->touched.listen(scope_, [](TouchEvent& event) { event.stopped = true; });
    touches_.lift(0);
    touches_.lift(1);
    EXPECT_EQ(round(), "a:1ea2eb g:1ea2eb b:1ea2eb ");
}

TEST_F(TouchTest, ATouchStaysWithItsObject) {
    const auto group = this->group("g");
    const auto object = quad("o", 0, 0, group.get());
    watch(*object);
    watch(*stage_);
    touches_.press(0, {10, 10});
    round();
    // The object changes its parent while it is touched. The finger stays with it, though it is
    // far outside and a cover now lies above; the event climbs by way of the new parent, past g.
    stage_->addChild(object);
    quad("cover", 0, 0);
    touches_.move(0, {700, 700});
    EXPECT_EQ(round(), "o:1mo stage:1mo ");
    touches_.lift(0);
    EXPECT_EQ(round(), "o:1eo stage:1eo ");
}

TEST_F(TouchTest, WhatHasLeftTheStageHasLostItsFingersAndTheStageGoesOnWithThem) {
    const auto group = this->group("g");
    const auto object = quad("o", 0, 0, group.get()), other = quad("other", 200, 0);
    for (DisplayObject* each : std::vector<DisplayObject*>{object.get(), group.get(), stage_.get()})
        watch(*each);
    touches_.press(0, {10, 10});
    round();
    // The object and its group hear the touch end as cancelled, while for the stage the same touch
    // goes on.
    group->removeFromParent();
    EXPECT_EQ(round(), "o:1e!o g:1e!o stage:1so ") << "a finger at rest, too";
    // Coming back doesn't return the finger: from now on the stage itself is its target.
    stage_->addChild(group);
    touches_.move(0, {20, 10});
    EXPECT_EQ(round(), "stage:1mstage ");
    touches_.lift(0);
    EXPECT_EQ(round(), "stage:1estage ");

    // Removes the group in the middle of a round, when its own lifted finger has yet to be told.
    // The stage hears a plain end of both, and o and its group afterwards a cancelled one.
    other->touched.listen(scope_, [&group](TouchEvent& event) {
        if (event.touches[0].phase == Touch::ended) group->removeFromParent();
    });
    touches_.press(0, {210, 10});
    touches_.press(1, {10, 10});
    round();
    touches_.lift(0);
    touches_.lift(1);
    EXPECT_EQ(round(), "stage:2eother3eo o:2e!other3e!o g:2e!other3e!o ") << "both were lifted at once";
}

TEST_F(TouchTest, TakenAwayTouchesEndAtOnceAsCancelled) {
    const auto object = quad("o", 0, 0);
    watch(*object);
    touches_.press(0, {10, 10});
    round();
    touches_.press(1, {20, 10});  // not told yet, and never will be
    touches_.cancel();
    // Read without a round, because cancel itself tells the end. The second finger never began for
    // anybody, so it has no end either.
    EXPECT_EQ(std::exchange(heard_, ""), "o:1e!o ");
    touches_.move(0, {50, 50});
    // The finger may still be on the glass, but nothing more is heard of it until it is pressed
    // anew.
    touches_.lift(0);
    EXPECT_EQ(round(), "");

    // From inside a touch: nobody hears afterwards that the finger is still down.
    object->touched.listen(scope_, [this](TouchEvent& event) {
        if (event.touches[0].phase == Touch::began) touches_.cancel();
    });
    watch(*stage_);
    touches_.press(0, {10, 10});
    // The id is 2, so the press that was never told has used up none. Cancelling inside the event
    // tells the end there and then, and the stage, which had not yet heard the beginning, hears
    // only this end.
    EXPECT_EQ(round(), "o:2bo o:2e!o stage:2e!o ");
}

TEST_F(TouchTest, FingersThatAreLetGoEndInTheNextRoundAsCancelled) {
    watch(*quad("o", 0, 0));
    touches_.press(0, {10, 10});
    round();
    touches_.move(0, {50, 50});
    touches_.press(1, {20, 10});  // comes down on what is new
    // Unlike cancel this tells nothing yet, and it spares presses that were not told before: the
    // first finger ends and the second begins in the same event.
    touches_.letGo();
    EXPECT_EQ(round(), "o:1e!o2bo ");
    touches_.move(0, {60, 60});
    touches_.lift(0);
    EXPECT_EQ(round(), "");
}

TEST_F(TouchTest, OfTwoButtonsThatAreLetGoAtOnceTheSecondDoesNothingUnderWhatTheFirstHasOpened) {
    const auto first = quad("first", 0, 0), second = quad("second", 200, 0);
    first->touched.listen(scope_, [this](TouchEvent& event) {
        // Stands for a button that opens something when it is released, while the second button's
        // release is still waiting in the same round.
        if (event.touches[0].phase == Touch::ended) touches_.letGo();
    });
    watch(*second);
    touches_.press(0, {10, 10});
    touches_.press(1, {210, 10});
    round();
    touches_.lift(0);
    touches_.lift(1);
    // The release reaches the second button marked as cancelled, which is how it knows not to act.
    EXPECT_EQ(round(), "second:1e!first2e!second ");
    EXPECT_EQ(round(), "");

    // A finger that still moves there ends once, too.
    touches_.press(0, {10, 10});
    touches_.press(1, {210, 10});
    round();
    touches_.lift(0);
    touches_.move(1, {220, 10});
    // The move was already part of this round and is told as such; the cancelled end follows in
    // the next one.
    EXPECT_EQ(round(), "second:3e!first4msecond ");
    EXPECT_EQ(round(), "second:4e!second ");
    EXPECT_EQ(round(), "");
}

TEST_F(TouchTest, AMouseHoversAndLeaves) {
    const auto a = quad("a", 0, 0), b = quad("b", 200, 0);
    a->buttonCursor = true;
    watch(*a);
    watch(*b);
    touches_.hover({10, 10});
    EXPECT_EQ(round(), "a:1ha ");
    EXPECT_TRUE(touches_.overButton());
    // A mouse that stays where it is tells nothing, unlike one that goes to another object.
    EXPECT_EQ(round(), "");
    touches_.hover({210, 10});
    EXPECT_EQ(round(), "b:1hb a:1hb ") << "what it left hears an event without a touch of its own";
    EXPECT_FALSE(touches_.overButton());
    touches_.leave();
    // The mouse leaves and a finger comes down in the same round, and b hears only the press.
    touches_.press(0, {210, 10});
    EXPECT_EQ(round(), "b:2bb ");
    touches_.lift(0);
    round();
    touches_.hover({10, 10});
    round();
    touches_.leave();
    // An event without any touch: where a mouse may hover, a listener can't count on there being a
    // first one.
    EXPECT_EQ(round(), "a: ");
}

TEST_F(TouchTest, ListenersMayDoAnythingToTheTree) {
    const auto group = this->group("g");
    auto object = quad("o", 0, 0, group.get());
    watch(*group);
    // Takes a plain pointer, as a shared one in the object's own listener would keep the object
    // alive through itself.
    object->touched.listen(scope_, [this, object = object.get()](TouchEvent& event) {
        if (event.touches[0].phase != Touch::began) return;
        stage_->removeChildren();
        object->dispose();
        touches_.press(1, {0, 0});
    });
    // Only the tree holds the object now, so its listener removes the last owner of the very
    // object it is called for.
    object.reset();
    touches_.press(0, {10, 10});
    // The object left before the event could climb, so the group never hears a beginning, only the
    // cancelled end.
    EXPECT_EQ(round(), "g:1e!o ");
    touches_.lift(0);
    EXPECT_EQ(round(), "");
}

}  // namespace
}  // namespace engine
