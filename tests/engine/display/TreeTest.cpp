/*
 * Builds small trees of quads and containers and checks how they measure themselves, how they
 * order and own their children, and what they tell when these come and go. The geometry tests
 * mostly do without a stage and compare with worked-out rectangles. The others put trees on the
 * fixture's stage and read the log that watch fills and heard hands over and empties. In many of
 * them a listener changes the tree while it is being told something, and the result must still be
 * whole.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "engine/display/Container.h"
#include "engine/display/Quad.h"
#include "engine/display/Stage.h"

namespace engine {
namespace {

using std::numbers::pi;

std::shared_ptr<Quad> quad(double width = 10, double height = 10) {
    return std::make_shared<Quad>(width, height);
}
ContainerPtr container() { return std::make_shared<Container>(); }

// Turning by parts of pi leaves tiny remainders, so exact comparison would fail.
void expectRect(const Rect& got, const Rect& wanted) {
    EXPECT_NEAR(got.x, wanted.x, 1e-9);
    EXPECT_NEAR(got.y, wanted.y, 1e-9);
    EXPECT_NEAR(got.width, wanted.width, 1e-9);
    EXPECT_NEAR(got.height, wanted.height, 1e-9);
}

/// Writes down what an object is told of its comings and goings.
class TreeTest : public testing::Test {
protected:
    // "+" and "-" stand for coming to and leaving a parent, "S+" and "S-" for the stage, so one
    // log shows their order across several objects.
    void watch(DisplayObject& object, std::string name) {
        object.added.listen(scope_, [this, name] { heard_ += name + "+ "; });
        object.removed.listen(scope_, [this, name] { heard_ += name + "- "; });
        object.addedToStage.listen(scope_, [this, name] { heard_ += name + "S+ "; });
        object.removedFromStage.listen(scope_, [this, name] { heard_ += name + "S- "; });
    }
    std::string heard() { return std::exchange(heard_, ""); }

    std::string heard_;
    std::shared_ptr<Stage> stage_ = std::make_shared<Stage>(768, 1280);
    Scope scope_{nullptr};
};

TEST_F(TreeTest, AWrittenSizeWorksFromAnyScale) {
    const auto object = quad(50, 20);
    // The size has to be worked out from the unscaled 50 by 20: from a scale of 0 the present
    // width is 0 and can't be divided by.
    for (const double before : {1.0, 0.0, 3.0, -2.0}) {
        object->setScale(before);
        object->setWidth(100);
        object->setHeight(10);
        EXPECT_DOUBLE_EQ(object->width(), 100);
        EXPECT_DOUBLE_EQ(object->height(), 10);
        EXPECT_EQ(object->scaleX() < 0, before < 0) << "a mirrored one stays mirrored";
    }
    object->setWidth(0);
    object->setWidth(25);
    // The loop has left the object mirrored, and that outlasts even a width of 0: 25 / 50, with
    // the minus sign kept.
    EXPECT_DOUBLE_EQ(object->scaleX(), -0.5);

    const auto nothing = container();
    nothing->setWidth(100);
    EXPECT_EQ(nothing->scaleX(), 1) << "there is nothing to stretch";
}

TEST_F(TreeTest, RotationStaysWithinOneTurn) {
    const auto object = quad();
    // Pairs of the angle given and the angle read. Results lie above -pi and up to pi itself, so
    // -pi is read as pi and 3 * pi / 2 as -pi / 2.
    const double turns[][2] = {{1, 1},           {pi, pi},    {-pi, pi}, {3 * pi / 2, -pi / 2},
                               {-5, 2 * pi - 5}, {7 * pi, pi}};
    for (const auto& [given, read] : turns) {
        object->setRotation(given);
        EXPECT_NEAR(object->rotation(), read, 1e-12) << given;
    }
    object->setRotation(0.1 + 0.2);
    // Compared exactly: an angle already within the range is kept as it is, since adding and
    // taking off a turn could change its last digits.
    EXPECT_EQ(object->rotation(), 0.1 + 0.2);
}

TEST_F(TreeTest, BoundsCountPivotScaleRotationAndHiddenChildren) {
    const auto object = quad(40, 20);
    object->setPlace(100, 100);
    object->setPivot(20, 10);
    object->setScale(2, -1);
    // The pivot is the middle and stands at 100, 100. Half the width is 20 * 2 = 40 and half the
    // height 10, so it reaches from 60 to 140 and from 90 to 110.
    expectRect(object->bounds(), {60, 90, 80, 20});
    object->setRotation(pi / 2);
    expectRect(object->bounds(), {90, 60, 20, 80});

    const auto group = container();
    group->addChild(object);
    const auto hidden = quad(10, 10);
    hidden->setPlace(200, 0);
    hidden->setVisible(false);
    group->addChild(hidden);
    group->addChild(container());  // without any size: adds nothing
    group->setPlace(1000, 0);
    // The object covers 90 to 110 by 60 to 140 and the hidden quad 200 to 210 by 0 to 10, together
    // 120 by 140. Counting the empty container as a point at 0, 0 would have moved the left edge
    // to 1000.
    expectRect(group->bounds(), {1090, 0, 120, 140});

    // What is turned back is measured as it stands, not by the box of a box.
    const auto turned = quad(10, 10);
    turned->setRotation(-pi / 4);
    const auto turner = container();
    turner->addChild(turned);
    turner->setRotation(pi / 4);
    // A box around a box would be 20 by 20, as each turn by pi / 4 makes the side of a square's
    // box longer by the root of 2.
    expectRect(turner->bounds(), {0, 0, 10, 10});
}

TEST_F(TreeTest, ADeepTreeIsMeasuredAtOnce) {
    DisplayPtr inside = quad(7, 7);
    // Measuring each level's child twice would double the work at every depth, 2^500 in all, and
    // the test would never end. Each level moves by 1, hence the 500 below.
    for (int depth = 0; depth < 500; ++depth) {
        const auto around = container();
        around->addChild(inside);
        around->setX(1);
        inside = around;
    }
    expectRect(inside->bounds(), {500, 0, 7, 7});
}

TEST_F(TreeTest, PointsFindTheirWayThroughTheTree) {
    const auto outer = container(), inner = container(), other = container();
    outer->addChild(inner);
    outer->addChild(other);
    outer->setPlace(100, 0);
    inner->setScale(2);
    inner->setPlace(10, 10);
    other->setRotation(pi / 2);
    const auto object = quad();
    object->setPlace(5, 5);
    inner->addChild(object);

    // Outwards from the object: 5 * 2 + 10 = 20 in outer, and 100 more across for outer's own
    // place, which counts although there is no stage.
    EXPECT_EQ(object->toGlobal({0, 0}), (Point{120, 20}));
    EXPECT_EQ(object->toOwn({120, 20}), (Point{0, 0}));
    expectRect(object->boundsIn(*outer), {20, 20, 20, 20});
    // Other is turned by a quarter, so a point x, y of outer is y, -x there: 20 to 40 across
    // becomes -40 to -20 down.
    expectRect(object->boundsIn(*other), {20, -40, 20, 20});
    inner->setScale(0);
    // A scale of 0 can't be undone, so inner's answer is taken as 0, 0, and only the object's own
    // place of 5, 5 comes off.
    EXPECT_EQ(object->toOwn({120, 20}), (Point{-5, -5})) << "no way back, and no wild numbers";
}

TEST_F(TreeTest, EveryComingAndGoingIsToldOnce) {
    const auto group = container();
    const auto child = quad();
    watch(*group, "group");
    watch(*child, "child");
    group->addChild(child);
    EXPECT_EQ(heard(), "child+ ");
    stage_->addChild(group);
    EXPECT_EQ(heard(), "group+ groupS+ childS+ ");
    stage_->addChild(group);
    stage_->addChildAt(group, 0);
    EXPECT_EQ(heard(), "") << "it was here already";
    stage_->addChild(child);
    // Moving to another parent is a full going and coming, stage included, though the child was on
    // the stage before and after.
    EXPECT_EQ(heard(), "child- childS- child+ childS+ ");
    EXPECT_EQ(group->childCount(), 0);
    stage_->removeChildren();
    EXPECT_EQ(heard(), "group- groupS- child- childS- ");
    // Both calls find the group without a parent and must pass in silence.
    group->removeFromParent();
    stage_->removeChild(group);
    EXPECT_EQ(heard(), "");
}

TEST_F(TreeTest, ChildrenStandWhereTheyWerePut) {
    const auto group = container();
    const auto order = [&] {
        std::string names;
        for (const auto& child : group->children()) names += child->name;
        return names;
    };
    for (const char* name : {"a", "b", "c", "d"}) {
        const auto child = quad();
        child->name = name;
        group->addChild(child);
    }
    group->addChild(group->children()[0]);  // a reference into the very list that changes
    EXPECT_EQ(order(), "bcda");
    group->addChildAt(group->childNamed("a"), 0);
    EXPECT_EQ(order(), "abcd");
    // The place counts after the child has been taken out: without b the list is "acd", and place
    // 2 there is before d.
    group->addChildAt(group->childNamed("b"), 2);
    EXPECT_EQ(order(), "acbd");
    // A place beyond the end means the end.
    group->addChildAt(group->childNamed("c"), 99);
    EXPECT_EQ(order(), "abdc");
    group->removeChild(group->children()[1]);
    EXPECT_EQ(order(), "adc");
    EXPECT_EQ(group->childAt(7), nullptr);
}

TEST_F(TreeTest, NothingComesUnderItself) {
    const auto outer = container(), inner = container();
    outer->addChild(inner);
    EXPECT_THROW(inner->addChild(outer), Error);
    EXPECT_THROW(outer->addChild(outer), Error);
    // The refusal comes before any change, so the old tree still stands.
    EXPECT_EQ(inner->parent(), outer.get());
}

TEST_F(TreeTest, AListenersPlaceHolds) {
    const auto from = container(), to = container(), wanted = container();
    const auto child = quad();
    from->addChild(child);
    // The child has no parent at this moment, and the listener uses the gap to place it itself. So
    // addChild has to look again after telling removed, and here gives way to the listener.
    child->removed.listen(scope_, [&child = *child, wanted](DisplayObject&) {
        if (!child.parent()) wanted->addChild(child.shared_from_this());
    });
    to->addChild(child);
    EXPECT_EQ(child->parent(), wanted.get());
    EXPECT_EQ(to->childCount(), 0);
}

TEST_F(TreeTest, AListenerThatPutsTheNewParentBelowTheChildMakesNoRing) {
    const auto from = container(), child = container(), to = container();
    from->addChild(child);
    // When to->addChild begins, to is not below the child yet; it gets there only during the
    // notice. A check for rings made only at the start would miss this, and the two would then
    // hold each other.
    child->removed.listen(scope_, [child = child.get(), to] { child->addChild(to); });
    to->addChild(child);
    EXPECT_EQ(to->parent(), child.get());
    EXPECT_EQ(child->parent(), nullptr);
}

TEST_F(TreeTest, NoticesStayInPairsWhenListenersRemoveWhatJustCame) {
    const auto group = container();
    const auto child = quad();
    watch(*child, "child");
    group->addChild(child);
    heard();
    // The group leaves before its child has heard of the stage. Telling the child of the leaving
    // would give it an S- without an S+.
    group->addedToStage.listen(scope_, [group = group.get()] { group->removeFromParent(); });
    stage_->addChild(group);
    EXPECT_EQ(heard(), "") << "the child was never told that it came";
    EXPECT_EQ(child->stage(), nullptr);
}

TEST_F(TreeTest, EveryListenerHearsComingsAndGoingsInTurn) {
    const auto object = quad();
    // Listens before the log does. The log must still hear the coming first and the going after
    // it, although the object is gone again before its turn.
    object->added.listen(scope_, [object = object.get()] { object->removeFromParent(); });
    watch(*object, "o");
    stage_->addChild(object);
    EXPECT_EQ(heard(), "o+ o- ");

    const auto tidy = quad();
    tidy->removed.listen(scope_, [tidy = tidy.get()] { tidy->dispose(); });
    watch(*tidy, "t");
    stage_->addChild(tidy);
    tidy->removeFromParent();
    // dispose ends the listeners behind it, so the log misses t-, but the leaving of the stage is
    // still told before they end.
    EXPECT_EQ(heard(), "t+ tS+ tS- ") << "its last chance to hear it";
}

TEST_F(TreeTest, WhatRemovesItselfLivesUntilItsCallHasReturned) {
    auto object = quad();
    const std::weak_ptr<DisplayObject> alive = object;
    int calls = 0;
    object->frame.listen(scope_, [object = object.get(), &calls] {
        // Lets go of the last shared pointer but one: whoever tells the frame must hold the object
        // until this call has returned.
        object->removeFromParent();
        object->setX(5);  // it is still there
        ++calls;
    });
    stage_->addChild(object);
    object.reset();
    stage_->tellFrame(0.1);
    EXPECT_TRUE(alive.expired());
    stage_->tellFrame(0.1);
    EXPECT_EQ(calls, 1);
}

TEST_F(TreeTest, FramesComeToWhoeverListensOnTheStage) {
    const auto before = quad(), later = quad(), off = quad();
    std::string frames;
    before->frame.listen(scope_, [&frames] { frames += "b"; });
    off->frame.listen(scope_, [&frames] { frames += "o"; });
    stage_->frame.listen(scope_, [&frames](double seconds) { frames += seconds == 0.5 ? "S" : "?"; });
    stage_->addChild(before);
    stage_->addChild(later);
    stage_->over().addChild(off);
    later->frame.listen(scope_, [&frames] { frames += "l"; });
    stage_->tellFrame(0.5);
    // The stage comes first, and the others in the order in which they were both listening and on
    // the stage; later began to listen last.
    EXPECT_EQ(frames, "Sbol");
    off->removeFromParent();
    before->removeFromParent();
    stage_->addChild(before);  // away and back between two rounds
    frames.clear();
    stage_->tellFrame(0.5);
    // Having been away between two rounds costs no place: before is still told ahead of later, and
    // only once.
    EXPECT_EQ(frames, "Sbl");
}

TEST_F(TreeTest, FreeNoticesClimbToTheStage) {
    const auto group = container();
    const auto child = quad();
    group->addChild(child);
    std::string heard;
    const auto listen = [&](DisplayObject& object, std::string name) {
        object.listenTo("coins", scope_,
                        [&heard, name](Event& event) { heard += name + event.data.toText() + " "; });
    };
    listen(*child, "child");
    listen(*group, "group");
    listen(*stage_, "stage");
    child->send("coins", 5);
    // The group is not on the stage yet, so the climb ends there.
    EXPECT_EQ(heard, "child5 group5 ");
    stage_->addChild(group);
    heard.clear();
    group->send("coins", 7);
    group->send("nobody");
    EXPECT_EQ(heard, "group7 stage7 ");
}

TEST_F(TreeTest, DisposedObjectsAreEmptyAndCanBeFilledAgain) {
    const auto group = container();
    const auto child = quad(), mask = quad(), shared = quad();
    group->name = "panel";
    group->addChild(child);
    group->setMask(mask);
    child->setMask(shared);
    // A second user of the shared mask, which outlasts the disposal of the group and its child.
    stage_->setMask(shared);
    stage_->addChild(group);
    watch(*group, "group");
    watch(*child, "child");
    watch(*mask, "mask");
    watch(*shared, "shared");
    group->dispose();
    // The group leaves the stage with its child still in it, and only then lets go of the child,
    // hence the child's S- before its -.
    EXPECT_EQ(heard(), "group- groupS- childS- child- ");
    EXPECT_EQ(group->childCount(), 0);
    EXPECT_EQ(group->mask(), nullptr);
    EXPECT_FALSE(mask->added.heard()) << "nobody else needs the mask";
    EXPECT_TRUE(shared->added.heard());
    EXPECT_EQ(group->name, "panel");
    // Disposing twice must do no harm, and the group can then be filled and shown like a new one,
    // only without its old listeners.
    group->dispose();
    group->addChild(child);
    stage_->addChild(group);
    EXPECT_EQ(child->stage(), stage_.get());
    EXPECT_EQ(heard(), "") << "its listeners ended";
}

TEST_F(TreeTest, AChildMayDropItsWholeDialogAndGoOn) {
    auto dialog = container();
    auto button = quad();
    dialog->addChild(button);
    Quad* const own = std::exchange(button, nullptr).get();  // the dialog alone holds it
    Notice<> closed;
    closed.listen(scope_, [&] {
        // Drops the last outside pointer to the dialog, and with it the only owner of the button.
        // The button must still be usable until this call returns, and its parent must read as
        // null instead of pointing to the dead dialog.
        dialog = nullptr;
        own->setX(5);
        heard_ = own->parent() ? "held" : "alone";
    });
    closed.tell();
    EXPECT_EQ(heard(), "alone");
}

}  // namespace
}  // namespace engine
