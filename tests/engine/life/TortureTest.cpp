#include <gtest/gtest.h>

#include <random>
#include <string>
#include <vector>

#include "engine/display/Quad.h"
#include "engine/effects/Clip.h"
#include "engine/host/Loop.h"
#include "engine/host/Timer.h"

using namespace engine;

namespace {

/// A game in which everything calls, ends, purges, moves and destroys everything else from inside callbacks.
class Chaos {
public:
    explicit Chaos(unsigned seed) : dice_(seed) {
        loop_.crashed.listen(scope_, [](const std::string& message) { EXPECT_EQ(message, "on purpose"); });
        loop_.left.listen(scope_, [this] { act(); });
        loop_.returned.listen(scope_, [this] { act(); });
        for (auto& actor : actors_) actor = make();
    }

    ~Chaos() {
        actionsLeft_ = 0;
        loop_.stage().dispose();
        for (const auto& life : everybody_)  // some hold themselves or each other
            if (const auto actor = life.lock()) {
                actor->run.end();
                actor->setMask(nullptr);
                actor->removeChildren();
            }
        loop_.clock().purge();
    }

    void round() {
        actionsLeft_ = 300;
        loop_.comeBack();
        loop_.round(0.1 * roll(20));
        act();
        checkTree(loop_.stage());
        for (const auto& actor : actors_)
            if (actor) checkTree(*actor);
    }

    long callbacks = 0;

private:
    /// What a callback may rely on: its owner's scope has not ended.
    using Promise = std::shared_ptr<bool>;

    struct Actor : Container {
        explicit Actor(Chaos& chaos) : timer(250, 3) {
            added.listen(life(), [this, &chaos] {
                EXPECT_TRUE(!std::exchange(inside, true) || home.expired());  // a parent's death tells nobody
                home = parent()->weak_from_this();
                chaos.act();
            });
            removed.listen(life(), [this, &chaos] {
                EXPECT_TRUE(std::exchange(inside, false));
                chaos.act();
            });
            addedToStage.listen(life(),
                                [this, &chaos] { EXPECT_FALSE(std::exchange(onStage, true)), chaos.act(); });
            removedFromStage.listen(
                life(), [this, &chaos] { EXPECT_TRUE(std::exchange(onStage, false)), chaos.act(); });
        }
        ~Actor() override { *runs = *hints = false; }

        void endRun() {
            *std::exchange(runs, std::make_shared<bool>(true)) = false;
            *std::exchange(hints, std::make_shared<bool>(true)) = false;
            run.end();
        }
        void endHint() {
            *std::exchange(hints, std::make_shared<bool>(true)) = false;
            hint.end();
        }

        std::weak_ptr<DisplayObject> home;
        bool inside = false, onStage = false;
        Promise runs = std::make_shared<bool>(true), hints = std::make_shared<bool>(true);
        Scope hint{&run};
        Notice<int> called;
        Clock clock;
        Timer timer;
        Scope run{nullptr};
    };
    using ActorPtr = std::shared_ptr<Actor>;

    int roll(int sides) { return static_cast<int>(dice_() % sides); }

    ActorPtr make() {
        auto actor = std::make_shared<Actor>(*this);
        everybody_.push_back(actor);
        return actor;
    }

    ActorPtr any() {
        ActorPtr& actor = actors_[roll(std::size(actors_))];
        return actor ? actor : actor = make();
    }

    /// Ends, drops and keeps others as it goes. Destructors tell nobody anything, but this they may do.
    struct LastWord {
        Chaos& chaos;
        ~LastWord() {
            if (chaos.actionsLeft_-- <= 0) return;
            const ActorPtr one = chaos.any();
            if (chaos.roll(2)) one->endRun();
            if (chaos.roll(2)) one->called.listen(one->hint, chaos.callback(one->hints));
            if (chaos.roll(2)) chaos.actors_[chaos.roll(std::size(chaos.actors_))].reset();
        }
    };

    /// For a scope of the actor's; now and then it holds somebody, the actor itself not excepted.
    std::function<void()> callback(const Promise& promise) {
        const auto last = roll(8) ? nullptr : std::shared_ptr<LastWord>(new LastWord{*this});
        return [this, promise, last, held = roll(4) ? nullptr : any()] {
            ASSERT_TRUE(*promise);
            ++callbacks;
            for (int i = roll(3); i >= 0; --i) act();
            if (held) held->setX(held->y());
            if (!roll(20)) throw std::runtime_error("on purpose");
        };
    }

    void act() {
        if (actionsLeft_ <= 0 || depth_ > 12) return;
        --actionsLeft_;
        ++depth_;
        const ActorPtr one = any(), other = any();
        lives(*one, *other);
        host(*other);
        moves(*one, *other);
        tree(one, other);
        --depth_;
    }

    void lives(Actor& one, Actor& other) {
        const bool inner = roll(2);
        Scope& scope = inner ? other.hint : other.run;
        const Promise promise = inner ? other.hints : other.runs;
        switch (roll(16)) {
            case 0:
                return one.endRun();
            case 1:
                return one.endHint();
            case 2:
                return actors_[roll(std::size(actors_))].reset();
            case 3:
                return one.called.dropAll();
            case 4:
            case 5:
                return one.called.tell(roll(9));
            case 6:
            case 7:
                return one.called.listen(scope, callback(promise));
            case 8:
                return one.frame.listen(scope, callback(promise));
            case 9:
                return one.touched.listen(scope, callback(promise));
            case 10:
                return one.listenTo("news", scope, callback(promise));
            default:
                return;
        }
    }

    void host(Actor& other) {
        switch (roll(40)) {
            case 0:
                return loop_.leave();
            case 1:
                return loop_.comeBack();
            case 2:
                return loop_.round(0.1);
            case 3:
                return loop_.key({.code = Key::back});
            case 4:
                return loop_.listenToKeys(other.run, roll(3), callback(other.runs));
            case 5:
                loop_.files().text(other.run, Folder::application, "none", callback(other.runs));
                return;
            default:
                return;
        }
    }

    void moves(Actor& one, Actor& other) {
        Clock& clock = roll(2) ? loop_.clock() : one.clock;
        Scope& scope = other.run;
        const Promise promise = other.runs;
        Tween& handle = handles_[roll(std::size(handles_))];
        switch (roll(24)) {
            case 0:
                return clock.purge();
            case 1:
                return clock.removeTweens(other);
            case 2:
                return clock.add(scope, one.clock);
            case 3:
                return one.clock.leaveClock();
            case 4:
                return clock.advance(0.1 * roll(30));
            case 5:
                return handle.finish();
            case 6:
                return handle.remove();
            case 7:
                return handle.pause();
            case 8:
                return handle.resume();
            case 9:
                return one.timer.start(scope);
            case 10:
                return one.timer.ticked.listen(scope, callback(promise));
            case 11:
                return roll(2) ? one.timer.stop() : one.timer.reset();
            case 12:
                handle = clock.call(scope, 0.1 * roll(5), callback(promise));
                return;
            case 13:
            case 14:
            case 15: {
                const Tween tween =
                    clock.tween(scope, one, 0.1 * roll(10), Transition::easeOutBack).x(roll(700));
                tween.delay(0.1 * roll(3)).repeat(roll(4), 0.1 * roll(2)).then(callback(promise));
                if (roll(2)) tween.reverse().repeated(callback(promise)).started(callback(promise));
                if (roll(2)) tween.each(callback(promise)).width(roll(50));
                if (roll(2)) tween.number(0, 1, [call = callback(promise)](double) { call(); });
                handle = tween;
                return;
            }
            case 16: {
                const auto frames = std::vector<TexturePtr>(3, Texture::from(std::make_shared<Bitmap>(1, 1)));
                const auto clip = std::make_shared<Clip>(frames, 1 + roll(20));
                clip->onFrame(roll(3), scope, callback(promise));
                clip->lastFrameShown.listen(scope, callback(promise));
                clip->passed.listen(scope, [call = callback(promise), this](Clip& passed) {
                    if (roll(2)) passed.dispose();
                    call();
                });
                clock.add(scope, *clip);
                return one.addChild(clip);
            }
            default:
                return;
        }
    }

    void tree(const ActorPtr& one, const ActorPtr& other) {
        const int finger = roll(3);
        const Point place{1.0 * roll(768), 1.0 * roll(1280)};
        switch (roll(24)) {
            case 0:
            case 1:
                return loop_.stage().addChildAt(one, roll(5));
            case 2:
            case 3:
                if (!one->within(*other)) one->addChildAt(other, roll(5));
                return;
            case 4:
                return one->removeFromParent();
            case 5:
                return one->removeChildren();
            case 6:
                return one->dispose();
            case 7:
                return one->send("news");
            case 8:
                return one->setMask(roll(2) ? other : nullptr, roll(2));
            case 9:
                return one->addChild(std::make_shared<Quad>(roll(700), roll(900)));
            case 10:
                return loop_.press(place.x, place.y, finger);
            case 11:
                return loop_.move(place.x, place.y, finger);
            case 12:
                return loop_.lift(finger);
            case 13:
                if (!roll(5)) loop_.cancelTouches();
                return;
            default:
                return;
        }
    }

    static void checkTree(const Container& container) {
        for (const DisplayPtr& child : container.children()) {
            ASSERT_EQ(child->parent(), &container);
            ASSERT_EQ(child->stage(), container.stage());
            if (const auto* inner = dynamic_cast<const Container*>(child.get())) checkTree(*inner);
        }
    }

    std::mt19937 dice_;
    int actionsLeft_ = 0, depth_ = 0;
    Loop loop_{{}};
    Scope scope_{nullptr};
    Tween handles_[10];
    std::vector<std::weak_ptr<Actor>> everybody_;
    ActorPtr actors_[12];
};

TEST(TortureTest, EverythingSurvivesEverythingElse) {
    const long objects = DisplayObject::living(), kept = Keeper::keptByAll();
    long callbacks = 0;
    for (unsigned seed = 1; seed <= 100 && !HasFailure(); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Chaos chaos(seed);
        for (int i = 0; i < 80; ++i) chaos.round();
        callbacks += chaos.callbacks;
    }
    EXPECT_EQ(DisplayObject::living(), objects);
    EXPECT_EQ(Keeper::keptByAll(), kept);
    EXPECT_GT(callbacks, 50'000);
}

}  // namespace
