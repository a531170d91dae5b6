#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <vector>

#include "engine/life/Notice.h"

using namespace engine;

namespace {

/// Counts how many of it live: to see when captured things go.
struct Captive {
    static inline int living = 0;
    Captive() { ++living; }
    Captive(const Captive&) { ++living; }
    ~Captive() { --living; }
};

struct LifeTest : testing::Test {
    void SetUp() override { keptBefore = Keeper::keptByAll(); }
    void TearDown() override {
        EXPECT_EQ(Captive::living, 0);
        EXPECT_EQ(Keeper::keptByAll(), keptBefore);
        setUncaughtErrorHandler({});
    }
    long keptBefore = 0;
    std::string told;
};

TEST_F(LifeTest, ListenersHearInOrderAndTakeWhatTheyNeed) {
    Notice<int, const std::string&> notice;
    Scope scope{nullptr};
    notice.listen(scope,
                  [this](int number, const std::string& text) { told += std::to_string(number) + text; });
    notice.listen(scope, [this](int number) { told += std::to_string(number); });
    notice.listen(scope, [this] { told += "."; });
    notice.tell(7, "a");
    EXPECT_EQ(told, "7a7.");
}

TEST_F(LifeTest, AnEndedScopeFreesWhatWasCapturedAtOnceAndServesAgain) {
    Notice<> notice;
    Scope scope{nullptr};
    notice.listen(scope, [this, captive = Captive()] { told += "1"; });
    EXPECT_TRUE(scope.busy());
    scope.end();
    EXPECT_EQ(Captive::living, 0);
    EXPECT_FALSE(scope.busy() || notice.heard());
    notice.listen(scope, [this] { told += "2"; });
    notice.listen(scope.anew(), [this] { told += "3"; });
    notice.tell();
    EXPECT_EQ(told, "3");
}

TEST_F(LifeTest, AnInnerScopeEndsWithItsOuterOneWhicheverIsMadeFirst) {
    Notice<> notice;
    struct Owner {
        Scope hint{&run};  // before the outer one: it goes last
        Scope run{nullptr};
        Scope shield{&run};
    };
    std::optional<Owner> owner(std::in_place);
    notice.listen(owner->hint, [this] { told += "h"; });
    notice.listen(owner->shield, [this] { told += "s"; });
    notice.listen(owner->run, [this] { told += "r"; });
    owner->shield.end();
    notice.tell();
    EXPECT_EQ(told, "hr");
    owner->run.end();
    EXPECT_FALSE(notice.heard());
    notice.listen(owner->hint, [this] { told += "h"; });
    notice.listen(owner->shield, [captive = Captive()] {});
    owner.reset();
    EXPECT_FALSE(notice.heard());
}

TEST_F(LifeTest, AVisitSurvivesWhateverItsListenersDo) {
    auto notice = std::make_shared<Notice<>>();
    Scope first{nullptr}, second{nullptr}, late{nullptr};
    notice->listen(first, [&, captive = std::make_shared<Captive>()] {
        told += "1";
        first.end();  // itself
        second.end();
        notice->listen(late, [this] { told += "n"; });
        EXPECT_EQ(Captive::living, 1);  // its own captures live on until it returns
        told += captive ? "!" : "?";
    });
    notice->listen(second, [this] { told += "2"; });
    notice->listen(late, [this] { told += "3"; });
    notice->tell();
    EXPECT_EQ(told, "1!3");
    EXPECT_EQ(Captive::living, 0);
    notice->tell();
    EXPECT_EQ(told, "1!33n");

    notice->listen(first, [&] { notice.reset(); });  // the teller itself goes
    notice->listen(first, [this] { told += "never"; });
    notice->tell();
    EXPECT_EQ(told, "1!33n3n");
}

TEST_F(LifeTest, ANoticeToldFromItsOwnListenerReachesAllEachTime) {
    Notice<int> notice;
    Scope scope{nullptr};
    notice.listen(scope, [&](int depth) {
        told += std::to_string(depth);
        if (depth < 3) notice.tell(depth + 1);
    });
    notice.listen(scope, [this](int depth) { told += char('a' + depth); });
    notice.tell(1);
    EXPECT_EQ(told, "123dcb");
}

TEST_F(LifeTest, ACapturedOwnerGoesWithItsScopeEvenWhenItHoldsThatScope) {
    struct Owner {
        Scope run{nullptr};
        Notice<> notice;
        Captive captive;
    };
    auto owner = std::make_shared<Owner>();
    Owner& plain = *owner;
    plain.notice.listen(plain.run, [owner] {});
    plain.notice.listen(plain.run, [owner, &plain] { plain.run.end(); });
    owner = nullptr;
    EXPECT_EQ(Captive::living, 1);
    plain.notice.tell();
    EXPECT_EQ(Captive::living, 0);
}

TEST_F(LifeTest, WhatDestructorsKeepForADyingScopeGoesToo) {
    Notice<> notice;
    struct Stubborn {
        Notice<>& notice;
        Scope& scope;
        ~Stubborn() {
            notice.listen(scope, [captive = Captive()] {});
        }
    };
    {
        Scope scope{nullptr};
        notice.listen(scope, [stubborn = std::shared_ptr<Stubborn>(new Stubborn{notice, scope})] {});
    }
    EXPECT_FALSE(notice.heard());
}

TEST_F(LifeTest, AnErrorEndsOneCallbackAndTheHandlersOwnErrorsAreDropped) {
    Notice<> notice, crashed;
    Scope scope{nullptr};
    setUncaughtErrorHandler([&](const std::string& message) {
        told += message;
        crashed.tell();
        throw Error("the handler's own");
    });
    crashed.listen(scope, [] { throw Error("while reporting"); });
    notice.listen(scope, [] { throw Error("first "); });
    notice.listen(scope, [] { throw 5; });
    notice.listen(scope, [this] { told += " next"; });
    notice.tell();
    EXPECT_EQ(told, "first an error of an unknown kind next");
}

TEST_F(LifeTest, ALongChainOfOwnersGoesWithoutDeepRecursion) {
    struct Chain {
        std::shared_ptr<Chain> next;
        ~Chain() { Lingering::keep(std::move(next)); }
    };
    auto chain = std::make_shared<Chain>();
    for (int i = 0; i < 200'000; ++i) chain = std::shared_ptr<Chain>(new Chain{chain});
    const Lingering lingering;
    chain = nullptr;
}

TEST_F(LifeTest, AThingKeptElsewhereMoves) {
    struct Thing : Keepable {};
    Kept<Thing> here, there;
    Scope scope{nullptr}, other{nullptr};
    auto thing = here.add(scope, std::make_shared<Thing>());
    there.add(other, thing);
    EXPECT_TRUE(here.empty() && !scope.busy() && there.count() == 1);
    thing->letGo();
    thing->letGo();
    EXPECT_TRUE(there.empty() && !thing->kept());
}

}  // namespace
