/*
 * Shakes a display tree with random changes while its notices are still being told. In each of 400
 * rounds run hands out a budget of actions that act spends; the listeners that listen attaches
 * call act again, so that changes nest inside notices, frames and touches. After each round check
 * walks down from the stage to see that children, parents and stage agree. The test runs a hundred
 * seeds and finally compares the number of living objects with that from before.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/display/Quad.h"
#include "engine/display/Stage.h"
#include "engine/display/Touches.h"

namespace engine {
namespace {

/// Objects that do anything to each other from inside every notice there is.
class Riot {
public:
    explicit Riot(unsigned seed) : dice_(seed) {}

    void run() {
        for (int i = 0; i < 400; ++i) {
            // The budget ends the nesting: an action tells notices, their listeners act again, and
            // without a limit shared by all of them this might never return.
            actions_ = 12;
            act();
            if (dice_() % 4 == 0) stage_->tellFrame(0.02);
            if (dice_() % 4 == 0) touch();
            check(*stage_);
        }
        EXPECT_GT(told_, 100);
        // With nothing left to spend, act returns at once. Otherwise listeners that hear the
        // disposal could reach make or any, which add to and erase from all_ while the loop below
        // walks through it.
        actions_ = 0;
        for (const auto& object : all_)  // there are rings of masks by now
            if (const DisplayPtr living = object.lock()) living->dispose();
    }

private:
    // What one object has been told so far. Comings and goings have to alternate, so each notice
    // must flip its flag.
    struct Belief {
        bool added = false, onStage = false;
    };

    // Forgets dead objects first, so that the one drawn can be locked. Answers null when none is
    // left, and most actions then make a new one.
    DisplayPtr any() {
        std::erase_if(all_, [](const auto& object) { return object.expired(); });
        return all_.empty() ? nullptr : all_[dice_() % all_.size()].lock();
    }

    void act() {
        if (--actions_ < 0) return;
        const DisplayPtr object = any(), other = any();
        const auto group = std::dynamic_pointer_cast<Container>(other);
        // Two of the nine numbers, 7 and 8, reach the default. The question there keeps out a
        // group that stands within the object, as nothing may come under its own descendant.
        switch (dice_() % 9) {
            case 0:
                return make();
            case 1:
                return object ? object->removeFromParent() : make();
            case 2:
                return object ? object->dispose() : make();
            case 3:
                return group ? group->removeChildren() : make();
            case 4:
                return stage_->addChild(object ? object : std::make_shared<Quad>(9, 9));
            case 5:
                return object ? object->setMask(other == object ? nullptr : other) : make();
            case 6:
                return stage_->touches().cancel();
            default:
                if (group && object && !group->within(*object)) group->addChildAt(object, dice_() % 3);
        }
    }

    void make() {
        const DisplayPtr object =
            dice_() % 2 ? DisplayPtr(std::make_shared<Container>()) : std::make_shared<Quad>(200, 200);
        // Only a weak pointer is kept here, so that the tree decides how long the object lives.
        // Listening starts before addChild, or the first added would be missed and the belief be
        // wrong from then on.
        all_.push_back(object);
        listen(*object);
        stage_->addChild(object);
    }

    void listen(DisplayObject& object) {
        const auto belief = std::make_shared<Belief>();
        // The new state is written before act is called, since act may cause the opposite notice
        // for the same object before this one has returned.
        const auto expect = [this](bool& state, bool now) {
            EXPECT_NE(state, now) << "told twice";
            state = now;
            ++told_;
            act();
        };
        object.added.listen(scope_, [belief, expect] { expect(belief->added, true); });
        object.removed.listen(scope_, [belief, expect] { expect(belief->added, false); });
        object.addedToStage.listen(scope_, [belief, expect] { expect(belief->onStage, true); });
        object.removedFromStage.listen(scope_, [belief, expect] { expect(belief->onStage, false); });
        object.frame.listen(scope_, [this] { act(); });
        object.touched.listen(scope_, [this] { act(); });
    }

    // Moves and lifts also go to fingers that may not be down, and places beyond 200 miss a quad
    // that stands at the origin.
    void touch() {
        Touches& touches = stage_->touches();
        const Point place{double(dice_() % 300), double(dice_() % 300)};
        const int finger = dice_() % 3;
        if (dice_() % 3) touches.press(finger, place);
        touches.move(finger, place);
        if (dice_() % 2) touches.lift(finger);
        touches.tell();
    }

    // A failed ASSERT leaves only the call for this group; the groups around it are still checked.
    void check(const Container& group) {
        for (const DisplayPtr& child : group.children()) {
            ASSERT_EQ(child->parent(), &group);
            ASSERT_EQ(child->stage(), stage_.get());
            if (const auto* inner = dynamic_cast<const Container*>(child.get())) check(*inner);
        }
    }

    // The same seed gives the same numbers with every standard library, and remainders are taken
    // of them directly because the library's distributions may differ.
    std::mt19937 dice_;
    std::vector<std::weak_ptr<DisplayObject>> all_;
    std::shared_ptr<Stage> stage_ = std::make_shared<Stage>(768, 1280);
    Scope scope_{nullptr};
    int actions_ = 0, told_ = 0;
};

TEST(RiotTest, TheTreeSurvivesWhateverListenersDo) {
    const long before = DisplayObject::living();
    // Each Riot is a temporary, so its stage is gone before the next seed starts; objects that
    // still hold each other would show in the count.
    for (unsigned seed = 0; seed < 100; ++seed) Riot(seed).run();
    EXPECT_EQ(DisplayObject::living(), before);
}

}  // namespace
}  // namespace engine
