/*
 * Runs real files through the app's assets: adding, loading, failing, unloading and changing the
 * language. Each test gets a temporary copy of the tests' app, so it can put files in or take them
 * away between loads. The usual path is add, then load, then rounds of the loop until the callback
 * raises ended_. Pictures get the closest look, as their bitmap, texture and image can be dropped
 * and built again separately.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/assets/BitmapImageAsset.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

namespace fs = std::filesystem;

/// A copy of the tests' app, into which files can be put and from which they can be taken.
class AssetsTest : public testing::Test {
protected:
    void SetUp() override {
        fs::copy(support::TestApp::folder(), folder_.path, fs::copy_options::recursive);
        app_ = std::make_unique<support::TestApp>(Device{.application = folder_.path});
    }

    Assets& assets() { return app_->info->assets(); }
    fs::path file(const std::string& name) { return folder_.path / "assets" / name; }
    void write(const std::string& name, const std::string& text) {
        fs::create_directories(file(name).parent_path());
        std::ofstream(file(name)) << text;
    }

    // Everything added here has the same owner, so adding a picture twice gives a source and a
    // clone of it.
    AssetPtr add(const std::string& name, bool loadTexture = true, bool loadImage = true) {
        return assets().Asset(assets().AddAsset(name, false, nullptr, loadTexture, loadImage, "test"));
    }
    void load(const AssetPtr& asset, const std::string& basePath = "assets/global") {
        asset->Load(app_->scope, basePath, [this] { ++ended_; });
    }
    // To be called after load: it sets ended_ to 0 and counts the rounds until the next callback.
    // An end told inside Load itself is missed, and 20 can mean that none came.
    int roundsToEnd() {
        int rounds = 0;
        for (ended_ = 0; ended_ == 0 && rounds < 20; ++rounds) app_->loop.round();
        return rounds;
    }

    // Declared before app_, so the files are removed only after the app has gone.
    support::TemporaryFolder folder_;
    std::unique_ptr<support::TestApp> app_;
    int ended_ = 0;
};

TEST_F(AssetsTest, AFileIsSharedByItsOwnerAndCopiedForOthers) {
    const unsigned first = assets().AddAsset("shapes.png");
    const unsigned clone = assets().AddAsset("shapes.png");
    EXPECT_NE(clone, first);
    // A lookup by name finds the source, not the clone added after it.
    EXPECT_EQ(assets().FindAssetIndex("shapes.png"), first);
    EXPECT_TRUE(assets().Asset(first)->AreMultipleCopiesCreated());
    EXPECT_EQ(assets().AddAsset("shapes.xml"), assets().AddAsset("shapes.xml"))
        << "no picture: one is enough";

    const unsigned others = assets().AddAsset("shapes.png", false, nullptr, true, true, "3");
    EXPECT_FALSE(assets().Asset(others)->AreMultipleCopiesCreated());
    // An owner that added nothing finds nothing, even though others have the file.
    EXPECT_EQ(assets().FindAssetIndex("shapes.png", "4"), NONE);
    EXPECT_THROW(assets().Asset(NONE), Error);
}

TEST_F(AssetsTest, TheEndingSaysWhatAFileIs) {
    write("global/a_ske.json", R"({"bones": 3})");
    write("global/b.bbin", R"(["x"])");
    write("global/c.pex", "<effect many='5'/>");
    struct {
        const char* file;
        // Each check goes through the getter for its kind and must turn false after Unload, so the
        // getters are also called on an emptied asset.
        std::function<bool(IAsset&)> right;
    } const kinds[] = {
        {"a_ske.json", [](IAsset& asset) { return asset.json()["bones"] == 3; }},
        {"b.bbin", [](IAsset& asset) { return asset.byteArray()[0] == "x"; }},
        {"c.pex", [](IAsset& asset) { return asset.xml().whole("many") == 5; }},
        {"shapes.xml", [](IAsset& asset) { return bool(asset.xml()); }},
        {"shapes.png", [](IAsset& asset) { return asset.image() && asset.texture() && asset.bitmapData(); }},
        {"audio/click.mp3", [](IAsset& asset) { return asset.sound() != nullptr; }},
    };
    for (const auto& kind : kinds) {
        const AssetPtr asset = add(kind.file);
        load(asset);
        roundsToEnd();
        EXPECT_TRUE(asset->isLoaded() && !asset->isLoadFailed() && kind.right(*asset)) << kind.file;
        EXPECT_THROW(load(asset), Error) << kind.file << " is loaded";
        asset->Unload();
        EXPECT_FALSE(asset->isLoaded() || kind.right(*asset)) << kind.file;
    }
    const unsigned before = assets().numAssets();
    // The ending is matched with case, and a refused name leaves no entry behind.
    for (const char* strange : {"shapes.PNG", "shapes.jpeg", "x"})
        EXPECT_THROW(add(strange), Error) << strange;
    EXPECT_EQ(assets().numAssets(), before);
}

TEST_F(AssetsTest, WhatCantBeReadEndsItsLoadOnceAsFailed) {
    write("global/bad.xml", "<a><b></a>");
    write("global/bad.json", "{");
    // A missing picture, xml or json is tried three times, a missing sound once, and a file that
    // can be read but not parsed is not tried again. A failed picture counts as loaded and failed
    // at once, the others as failed only.
    struct {
        const char* file;
        int reads;
        bool isLoaded;
    } const files[] = {
        {"none.png", 3, true},  {"none.xml", 3, false}, {"none.json", 3, false},
        {"none.mp3", 1, false}, {"bad.xml", 1, false},  {"bad.json", 1, false},
    };
    for (const auto& [file, reads, isLoaded] : files) {
        const AssetPtr asset = add(file);
        load(asset);
        EXPECT_EQ(roundsToEnd(), reads) << file;  // a round waits for the reads asked for before it
        EXPECT_EQ(asset->isLoaded(), isLoaded) << file;
        EXPECT_TRUE(asset->isLoadFailed()) << file;
        EXPECT_FALSE(asset->isLoadingInProgress()) << file;
        // Further rounds show that no late retry tells the callback a second time.
        app_->run(0.2);
        EXPECT_EQ(ended_, 1) << file;
    }
}

TEST_F(AssetsTest, APassingReadErrorIsOvercome) {
    const AssetPtr picture = add("late.png");
    load(picture);
    // Lets the first read fail before the file appears, so that a later try has to find it.
    app_->loop.round();
    fs::copy(file("global/shapes.png"), file("global/late.png"));
    EXPECT_LE(roundsToEnd(), 3);
    EXPECT_TRUE(picture->image());
    EXPECT_FALSE(picture->isLoadFailed());

    const AssetPtr later = add("later.png");
    load(later);
    roundsToEnd();
    // A failed picture counts as loaded, and loading a loaded asset throws. UnloadImage clears
    // that state, so the load after it reads the file anew.
    EXPECT_THROW(load(later), Error) << "failed for good";
    fs::copy(file("global/shapes.png"), file("global/later.png"));
    later->UnloadImage();
    load(later);
    roundsToEnd();
    EXPECT_TRUE(later->image()) << "but not for the next visit";
}

TEST_F(AssetsTest, AHeldPictureNeedsNoFile) {
    // The fourth pair, an image without a texture, is refused by the constructor, as the end of
    // the test shows.
    struct {
        bool texture, image;
    } const modes[] = {{false, false}, {true, false}, {true, true}};
    for (const auto& [texture, image] : modes) {
        fs::copy(file("global/shapes.png"), file("global/held.png"), fs::copy_options::overwrite_existing);
        const AssetPtr picture = std::make_shared<BitmapImageAsset>("held.png", false, false, texture, image);
        load(picture);
        roundsToEnd();
        EXPECT_EQ(picture->texture() != nullptr, texture);
        EXPECT_EQ(picture->image() != nullptr, image);
        EXPECT_FALSE(picture->isLoadingInProgress());

        // With the file gone, the second load can succeed only from the bitmap that UnloadImage
        // left in memory.
        fs::remove(file("global/held.png"));
        picture->UnloadImage();
        EXPECT_FALSE(picture->isLoaded() || picture->texture() || picture->image());
        // Reset before the load, because without a texture the callback is told inside Load.
        ended_ = 0;
        load(picture);
        EXPECT_EQ(ended_, texture ? 0 : 1) << "at once, when there is nothing to upload";
        app_->run(0.1);
        EXPECT_TRUE(picture->bitmapData() && !picture->isLoadFailed());
        EXPECT_EQ(picture->image() != nullptr, image);
    }
    EXPECT_THROW(BitmapImageAsset("held.png", false, false, false, true), Error);
}

TEST_F(AssetsTest, ACloneHasAnImageOfItsOwn) {
    const AssetPtr source = add("shapes.png"), clone = add("shapes.png");
    // Before the load the clone has no image that could be placed.
    EXPECT_THROW(clone->Dimensions(nullptr), Error);
    load(clone);  // loads the source
    roundsToEnd();
    const ImagePtr image = clone->image();
    ASSERT_TRUE(image && source->image());
    EXPECT_NE(image, source->image());
    EXPECT_EQ(image->texture(), source->image()->texture());

    const AssetDimensions dim(10, 20, 30, 40);
    clone->Dimensions(&dim);
    EXPECT_EQ(image->bounds(), (Rect{10, 20, 30, 40}));
    EXPECT_EQ(source->image()->x(), 0);

    clone->Unload();
    EXPECT_TRUE(source->image());
    source->Unload();
    // Only the source is loaded again, yet the clone, itself unloaded above, has an image once
    // more, on the source's new texture.
    load(source);
    roundsToEnd();
    EXPECT_EQ(clone->image()->texture(), source->image()->texture());
}

TEST_F(AssetsTest, AnAbandonedLoadEndsOnce) {
    for (const char* file : {"shapes.png", "shapes.xml", "audio/click.mp3"}) {
        const AssetPtr asset = add(file);
        load(asset);
        // No round has run, so the load is still open. Its callback is owed all the same, or
        // whoever counts the ends of loads would wait forever.
        asset->Unload();
        EXPECT_FALSE(asset->isLoadingInProgress()) << file;
        EXPECT_EQ(ended_, 0) << file << ": not while its owner clears up";
        app_->run(0.2);
        EXPECT_EQ(std::exchange(ended_, 0), 1) << file;
        EXPECT_FALSE(asset->isLoaded()) << file;
    }
}

TEST_F(AssetsTest, AnotherLanguageBringsOtherPictures) {
    const AssetPtr hello = add("hello.png"), shapes = add("shapes.png");
    EXPECT_TRUE(hello->isLanguageSpecific());
    EXPECT_FALSE(shapes->isLanguageSpecific());
    // Reads the language path at each call, so the same asset loads from another folder after a
    // switch. The pointer it returns keeps the old pixels for the comparison after the asset has
    // let go of them.
    const auto loadHello = [&] {
        load(hello, hello->LanguageBasePath(app_->info->setting().language().path));
        roundsToEnd();
        return hello->bitmapData();
    };
    load(shapes);
    roundsToEnd();
    const BitmapPtr english = loadHello();

    app_->info->setting().SwitchLanguage("de");
    // Drops only what depends on the language; the shared picture stays loaded and needs no second
    // read.
    assets().LanguageChanged();
    EXPECT_FALSE(hello->isLoaded());
    EXPECT_TRUE(shapes->isLoaded());
    const BitmapPtr german = loadHello();
    EXPECT_FALSE(std::ranges::equal(german->pixels(), english->pixels()));

    app_->info->setting().SwitchLanguage("en_gb");  // has no folder of its own
    assets().LanguageChanged();
    EXPECT_TRUE(std::ranges::equal(loadHello()->pixels(), english->pixels()));
}

TEST_F(AssetsTest, ASoundMayBeThereInOneLanguageOnly) {
    fs::copy(file("global/audio/click.mp3"), file("de/hallo.mp3"));
    app_->info->setting().SwitchLanguage("de");
    // Each call brings an id of its own, so the second doesn't meet the entry of the first. The
    // sound counts as language specific only when the language's folder is passed along.
    const auto isOfLanguage = [&](const std::string* folder, const char* id) {
        return assets()
            .Asset(assets().AddAsset("hallo.mp3", false, folder, true, true, id))
            ->isLanguageSpecific();
    };
    EXPECT_TRUE(isOfLanguage(&app_->info->setting().language().path, "a"));
    EXPECT_FALSE(isOfLanguage(nullptr, "b"));
    // English has no such sound, so its path is exchanged for the default folder.
    EXPECT_EQ(assets().Asset(assets().FindAssetIndex("hallo.mp3", "a"))->LanguageBasePath("assets/en"),
              "assets/default");
}

TEST_F(AssetsTest, ADebuggerTellsOfAFileInTwoPlaces) {
    fs::copy(file("en/hello.png"), file("global/hello.png"));
    EXPECT_NO_THROW(add("hello.png"));
    // Ends the first app before the second is built. The assignment alone would build the new one
    // first and have both at once.
    app_ = nullptr;
    app_ = std::make_unique<support::TestApp>(Device{.debugger = true, .application = folder_.path});
    EXPECT_THROW(add("hello.png"), Error);
}

TEST_F(AssetsTest, LoadingEverythingAgainAndAgainLeavesNothingBehind) {
    std::vector<AssetPtr> all;
    // Names are taken relative to the global folder, from which load reads. Each file there needs
    // an ending that add knows, since it throws on others.
    for (const auto& entry : fs::recursive_directory_iterator(folder_.path / "assets/global")) {
        if (entry.is_regular_file()) all.push_back(add(fs::relative(entry, folder_.path / "assets/global")));
    }
    ASSERT_GT(all.size(), 5u);
    Loop::Statistics first;
    for (int i = 0; i < 10; ++i) {
        ended_ = 0;
        for (const AssetPtr& asset : all) load(asset);
        app_->run(0.2);
        ASSERT_EQ(ended_, int(all.size()));
        EXPECT_GT(app_->loop.statistics().textures, 0);
        for (const AssetPtr& asset : all) asset->Unload();
        app_->run(0.2);
        const Loop::Statistics now = app_->loop.statistics();
        // The first pass is the measure: what the app keeps after it is allowed, but any change in
        // a later pass fails the test. Textures have no such allowance and must be back at 0 each
        // time.
        if (i == 0) first = now;
        EXPECT_EQ(now.textures, 0);
        EXPECT_EQ(now.displayObjects, first.displayObjects);
        EXPECT_EQ(now.kept, first.kept);
    }
}

}  // namespace
}  // namespace game
