/*
 * Checks how a scene's list of files is loaded, unloaded, replaced and shuffled. A file is added
 * to the list and from then on addressed by the place it got there, while the Assets object behind
 * the list holds the loaded content, which other users may share. Each load runs the app until the
 * list reports that it is ready. The app reads from a content folder in which a test can make
 * files go missing and heal them again.
 */
#include "framework/stage/pictures/SceneAssets.h"

#include <gtest/gtest.h>

#include "tests/support/HarmedContent.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

struct SceneLists : testing::Test {
    // Members are built in this order: the app needs the folder of the content, the reference
    // needs the app, and the list needs both.
    support::HarmedContent content{support::TestApp::folder()};
    support::TestApp app{{.application = content.folder()}};
    Assets& assets = app.info->assets();
    SceneAssets list{assets, app.info->setting(), "9"};

    unsigned add(const char* file, bool isPersistent = false) {
        // The place returned here is the index that image(), Asset() and ReplaceSceneAsset() take.
        const unsigned place = list.AddOwnFile(file);
        list.AssetInfo(place).isBitmapPersistent = isPersistent;
        return place;
    }
    void load() {
        bool isReady = false;
        list.Load(app.scope, [&isReady] { isReady = true; });
        ASSERT_TRUE(app.waitFor([&isReady] { return isReady; }));
    }
};

TEST_F(SceneLists, ASafeUnloadSparesWhatOthersShareAndWhatHasNoImage) {
    const unsigned shared = add("alone.png"), data = add("shapes.xml");
    // A second registration, made past the list, stands for another user of alone.png. A safe
    // unload must then leave that file alone.
    assets.AddAsset("alone.png", false, nullptr, true, true, "9");
    load();
    list.Unload(true);
    EXPECT_TRUE(list.isLoaded());  // nothing to release

    const unsigned own = add("shapes.png"), persistent = add("flags/de.png", true);
    // Files have joined a list that already counts as loaded, so its mark is cleared before it
    // loads again.
    list.ResetLoadingIndication();
    load();
    EXPECT_TRUE(list.image(own));
    list.Unload(true);
    EXPECT_FALSE(list.isLoaded());
    EXPECT_TRUE(list.Asset(shared)->image());
    EXPECT_TRUE(list.Asset(data)->isLoaded());
    EXPECT_FALSE(list.Asset(own)->isLoaded());
    // A persistent bitmap loses its image but keeps its pixel data, after a safe unload as well as
    // after a full one.
    EXPECT_FALSE(list.Asset(persistent)->image());
    EXPECT_TRUE(list.Asset(persistent)->bitmapData());

    load();
    // Without the safe flag the shared file and the XML data go too.
    list.Unload(false);
    EXPECT_FALSE(list.Asset(shared)->isLoaded());
    EXPECT_FALSE(list.Asset(data)->isLoaded());
    EXPECT_TRUE(list.Asset(persistent)->bitmapData());
}

TEST_F(SceneLists, AnUnloadEndsTheLoadThatRuns) {
    const char* files[] = {"alone.png", "shapes.png",   "choice.png",
                           "toys.png",  "flags/de.png", "flags/en.png"};
    for (const char* file : files) add(file);
    // Either kind of unload must silence the callback of the running load and leave no image
    // behind, even when the app runs on for half a second. The list must still be able to load
    // after both rounds.
    for (const bool safely : {true, false}) {
        list.Load(app.scope, [] { ADD_FAILURE() << "it was told"; });
        list.Unload(safely);
        app.run(0.5);
        EXPECT_FALSE(list.isLoaded());
        for (unsigned i = 0; i < std::size(files); ++i) EXPECT_FALSE(list.Asset(i)->image()) << files[i];
    }
    load();
}

TEST_F(SceneLists, WhatFailedInALoadThatWasGivenUpComesWithTheNextOne) {
    for (const char* file : {"shapes.png", "alone.png"}) content.harm(file, support::HarmedContent::missing);
    const unsigned own = add("shapes.png"), shared = add("alone.png"), second = add("alone.png");
    // Missing files don't hold up the callback: the list reports ready although none of its images
    // could come.
    load();
    list.Unload(true);  // nobody has checked it
    for (const char* file : {"shapes.png", "alone.png"}) content.heal(file);
    load();
    for (const unsigned file : {own, shared, second}) EXPECT_TRUE(list.image(file)) << file;
}

TEST_F(SceneLists, AReplacedFileLoadsWithTheNextLoad) {
    int loaded = 0;
    list.Load(app.scope, [&loaded] { ++loaded; });
    EXPECT_EQ(loaded, 1);  // an empty list is loaded at once
    const unsigned flag = add("flags/de.png");
    list.ResetLoadingIndication();
    load();
    const ImagePtr german = list.image(flag);
    list.ReplaceSceneAsset(flag, SceneAssetInfo(assets.AddAsset("flags/en.png")));
    // Replacing a file clears the loaded mark by itself, so no ResetLoadingIndication is needed
    // before the next load.
    EXPECT_FALSE(list.isLoaded());
    load();
    EXPECT_NE(list.image(flag), german);
    EXPECT_TRUE(list.image(flag));
}

TEST_F(SceneLists, TheFirstOnesMayLoadAloneEachFromItsFolder) {
    std::vector<SceneAssetInfo> files;
    for (const char* file : {"hello.png", "alone.png", "shapes.png"})
        files.emplace_back(assets.AddAsset(file, false, nullptr, true, true, "9"));
    bool isReady = false;
    // That language has no word of its own for it.
    SceneAssetsLoader(
        app.scope, files, assets, "assets/en_gb", [&isReady] { isReady = true; }, 2);
    ASSERT_TRUE(app.waitFor([&isReady] { return isReady; }));
    EXPECT_TRUE(assets.Asset(files[0].index)->image());
    EXPECT_TRUE(assets.Asset(files[1].index)->image());
    EXPECT_FALSE(assets.Asset(files[2].index)->isLoaded());
}

TEST_F(SceneLists, SomeFilesAreChosenByChance) {
    std::vector<AssetPtr> all;
    for (const char* file : {"alone.png", "shapes.png", "flags/de.png", "flags/en.png"})
        all.push_back(list.Asset(add(file)));
    // With 0 the files come in list order. With 1 a file drawn by chance comes first, and the
    // result still holds the same files.
    EXPECT_EQ(list.RandomAsset(0), all);
    std::set<AssetPtr> first;
    // If four files are equally likely, the chance that one of them never comes first in 100 draws
    // is about 1 in 10^12.
    for (int i = 0; i < 100; ++i) {
        const auto chosen = list.RandomAsset(1);
        EXPECT_TRUE(std::is_permutation(chosen.begin(), chosen.end(), all.begin()));
        first.insert(chosen[0]);
    }
    EXPECT_EQ(first.size(), all.size());
}

}  // namespace
}  // namespace game
