// The house's apps, their weights, and the draw among them.
#include <gtest/gtest.h>

#include "engine/services/StandIns.h"
#include "framework/base/services/AppOperatingSystems.h"
#include "framework/features/promotion/AdsUtils.h"
#include "framework/features/promotion/AppsTable.h"
#include "framework/features/promotion/AppsWeights.h"
#include "framework/features/promotion/VelnorAppsRandomizer.h"
#include "tests/support/Folder.h"

namespace game {
namespace {

using catalogue::Number;
constexpr unsigned FOX = Number("FOX_MEMORY"), DINO = Number("DINO_JIGSAW"), OWN = Number("DASHWAY");

// Spreads the given weights over a list indexed by app number, with 0 for apps not named. It has
// full catalogue length because the randomizer throws on a list of another size.
std::vector<unsigned> Weights(const std::map<unsigned, unsigned>& given) {
    std::vector<unsigned> weights(VelnorApps::NUM_APPS);
    for (const auto& [app, weight] : given) weights[app] = weight;
    return weights;
}

// Row texts after the title are the free and paid Android ids, then the free and paid iOS ids. The
// usual link prefers the paid edition and falls back to the other one, so a row with "f" and no
// paid id links to "f" both times. PREFER_FREE turns the usual choice round. With no id for the
// platform both links are empty and the app is unavailable.
TEST(VelnorAppInfo, LinksToTheEditionThatThePlatformHas) {
    const std::string android = ANDRIOD_APP_BASE_ADDR, ios = IOS_APP_BASE_ADDR;
    const struct {
        const char* device;
        AppRow row;
        std::string usual, free;
    } cases[] = {
        {"android", {"A", "f", "p", "1", "2"}, android + "p", android + "f"},
        {"linux", {"A", "f", "", "1", "2"}, android + "f", android + "f"},
        {"android", {"A", "", "p", "1", "2"}, android + "p", android + "p"},
        {"android", {"A", "f", "p", "", "", 0, 0, "", catalogue::PREFER_FREE}, android + "f", android + "f"},
        {"ios", {"A", "f", "p", "1", "2"}, ios + "2", ios + "1"},
        {"ios", {"A", "f", "p", "", ""}, "", ""},
    };
    for (const auto& [device, row, usual, free] : cases) {
        // The Loop supplies the platform that the app info asks for, so it has to exist before the
        // info is made and outlive the checks.
        Loop loop({.device = {.manufacturer = device}});
        const VelnorAppInfo app(row);
        EXPECT_EQ(app.AppAdLink(false), usual);
        EXPECT_EQ(app.AppAdLink(true), free);
        EXPECT_EQ(app.isAvailable(), !usual.empty());
    }
}

TEST(VelnorAppInfo, IsInstalledByAnyIdOfItsPlatform) {
    for (const std::string device : {"android", "ios"}) {
        Loop loop({.device = {.manufacturer = device}});
        std::string found;
        for (const char* id : {"f", "p", "x", "1", "2", "other"}) {
            // One id is installed at a time and the matching ones are strung together, so the
            // final text shows exactly which ids count: the extra id "x" does on Android but not
            // on iOS.
            loop.outsideStandIn()->installedApps = {id};
            if (VelnorAppInfo({"A", "f", "p", "1", "2", 0, 0, "x"}).isInstalled()) found += id;
        }
        EXPECT_EQ(found, device == "ios" ? "12" : "fpx");
    }
}

TEST(AppsWeights, FavourTheListsOverAllElse) {
    for (const std::string device : {"android", "ios"}) {
        Loop loop({.device = {.manufacturer = device}});
        EXPECT_EQ(AppPriority::HighPriorityApps(OWN).size(), 16u);
        // 16 listed apps plus 3 relatives, less the 1 that is in both, make 18. An app must not
        // appear twice.
        EXPECT_EQ(AppPriority::HighPriorityApps(DINO).size(), 18u) << "three relatives, one listed already";
        const std::vector<unsigned> usual = AppsWeights::VelnorAppsWeights(OWN);
        EXPECT_EQ(std::ranges::count(usual, 2000), device == "ios" ? 10 : 18);
        // The mask leaves the favoured weights 2000 and 500 alone and moves some of the others to
        // 20, which can also raise them: COW_JIGSAW falls from 100, SNOWMAN_SLIDE rises from 5.
        const std::vector<unsigned> masked = AppsWeights::VelnorAppsWeights(OWN, catalogue::MEMORY);
        const std::tuple<Number, unsigned, unsigned> cases[] = {
            {Number("FOX_MEMORY"), 2000, 2000},  {Number("TURTLE_SLIDE"), 500, 500},
            {Number("COW_JIGSAW"), 100, 20},     {Number("SNOWMAN_SLIDE"), 5, 20},
            {Number("WINTER_DRESSING"), 20, 20}, {Number("KITE_PRESCHOOL"), 100, 100}};
        for (const auto& [app, weight, lowered] : cases) {
            EXPECT_EQ(usual[app], weight) << app.value;
            EXPECT_EQ(masked[app], lowered) << app.value;
        }
    }
}

TEST(AdsMode, KeepsPaidAppsOutButOnIOS) {
    // The device's language list goes before the system language: "pt-BR" switches the mode on
    // although the system says "en". With an empty list the system language decides, in either
    // case of letters. Having "es" second after "en" does not switch it on.
    const std::tuple<std::vector<std::string>, const char*, bool> cases[] = {
        {{"pt-BR"}, "en", true}, {{"en", "es"}, "en", false}, {{}, "KO", true}, {{}, "en", false}};
    for (const auto& [languages, system, isOn] : cases) {
        for (const std::string device : {"android", "ios"}) {
            Loop loop({.device = {.manufacturer = device, .languages = languages, .systemLanguage = system}});
            EXPECT_EQ(AdsUtils::IsAdsModeEnabled(), isOn);
            const VelnorApps apps;
            const VelnorAppsRandomizer draw(apps, OWN, "weights", {});
            bool hasPaidOnly = false;
            for (unsigned id = 0; id < VelnorApps::NUM_APPS; ++id)
                hasPaidOnly |= draw.CurrAppWeight(id) > 0 && !apps.App(id).hasFreeApp();
            EXPECT_EQ(hasPaidOnly, !isOn || device == "ios");
        }
    }
}

TEST(VelnorAppsRandomizer, DrawsByWeightAmongThoseThatMayShow) {
    constexpr unsigned INSTALLED = Number("ABACUS_MATH"), FOR_IOS = Number("BOWLING_GAME");
    // OWN, INSTALLED and FOR_IOS carry the largest weights on purpose: if one of them were let in,
    // the draws would soon differ from the expected ones.
    const auto weights = Weights({{FOX, 100}, {DINO, 300}, {OWN, 500}, {INSTALLED, 500}, {FOR_IOS, 500}});
    std::vector<unsigned> expected;
    {
        Loop dice({});
        // A second loop with the same settings yields the same random numbers, so the draws can be
        // predicted one by one. The remaining weights are 100 + 300 = 400; a value of 0.2 gives 80
        // and picks FOX, 0.3 gives 120 and picks DINO. The draw must therefore use one random
        // number per app, in order of app number.
        for (int i = 0; i < 2000; ++i) expected.push_back(dice.random() * 400 < 100 ? FOX : DINO);
    }
    Loop loop({});
    loop.outsideStandIn()->installedApps = {"com.example.abacusmath"};
    VelnorAppsRandomizer draw(VelnorApps(), OWN, "weights", weights);
    for (const unsigned app : expected) ASSERT_EQ(draw.RandomApp(), app);

    draw.DisableApps([](unsigned id) { return id == DINO; });
    // FOX is the last candidate and its weight drops to 0, yet the draw must bring it back rather
    // than return NONE. Disabling is stronger: once everything is disabled, NONE is the answer.
    draw.ReduceCurrWeight(FOX);
    EXPECT_EQ(draw.RandomApp(), FOX) << "all were tapped";
    EXPECT_EQ(draw.numActiveApps(), 1u);
    draw.DisableApps([](unsigned) { return true; });
    EXPECT_EQ(draw.RandomApp(), NONE);
    EXPECT_THROW(VelnorAppsRandomizer(VelnorApps(), OWN, "weights", {1, 2}), Error);
}

TEST(VelnorAppsRandomizer, RemembersTapsUnlessItsStoreIsOfAnotherCatalogue) {
    // Each change is applied to the saved store before it is read again. An untouched store keeps
    // the tap, so FOX stays at 0; another version, a list one entry short or a value that is no
    // list makes the weights start afresh at 100.
    const std::pair<std::function<void(Store&)>, unsigned> cases[] = {
        {[](Store&) {}, 0},
        {[](Store& store) { store.set("version", 61); }, 100},
        {[](Store& store) { store.get("weights").asList().pop_back(); }, 100},
        {[](Store& store) { store.set("weights", "none"); }, 100},
    };
    const auto weights = Weights({{FOX, 100}, {DINO, 300}});
    for (const auto& [change, weight] : cases) {
        const support::TemporaryFolder storage;
        {
            // The first loop ends with this block, so the second one has to find the tap in the
            // storage folder and not in memory.
            Loop yesterday({.device = {.storage = storage.path}});
            VelnorAppsRandomizer(VelnorApps(), OWN, "weights", weights).ReduceCurrWeight(FOX);
        }
        Loop today({.device = {.storage = storage.path}});
        today.outsideStandIn()->installedApps = {"com.example.dinojigsaw"};
        Store& store = today.stores().named("weights");
        change(store);
        EXPECT_EQ(VelnorAppsRandomizer(VelnorApps(), OWN, "weights", weights).CurrAppWeight(FOX), weight);
        // Whatever was found in the store, it must be in the current form after construction,
        // ready for the next start.
        EXPECT_EQ(store.get("version").toWhole(), 62);
        EXPECT_EQ(store.get("weights").size(), 98);
        // What is installed is looked up anew at each start, so DINO is at 0 even where the stored
        // weights are kept.
        EXPECT_EQ(store.get("weights")[DINO].toWhole(), 0) << "installed meanwhile";
    }
}

}  // namespace
}  // namespace game
