/*
 * Exercises sprite sheets from loading to placing a picture on the stage. Most tests load the
 * "shapes" sheet through the fixture, which runs the app until the callback has reported, then ask
 * the sheet for textures by name. Releases are checked through the global texture count or a
 * texture's own released flag, so a test keeps its sheet alive while it looks at them.
 */
#include <gtest/gtest.h>

#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/pictures/AtlasesLoader.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

class AtlasTest : public testing::Test {
protected:
    // The optional tells "not yet reported" from "reported a failure". A callback that never comes
    // fails the expectation and also gives false.
    bool load(AtlasLoader& sheet) {
        std::optional<bool> loaded;
        sheet.Load(app_.scope, [&loaded](bool well) { loaded = well; });
        EXPECT_TRUE(app_.waitFor([&] { return loaded.has_value(); }));
        return loaded.value_or(false);
    }
    support::TestApp app_;
};

TEST_F(AtlasTest, ASheetGivesItsPicturesByName) {
    AtlasLoader sheet("shapes");
    EXPECT_FALSE(sheet.Atlas() || sheet.AtlasTextureFromName("square"));
    ASSERT_TRUE(load(sheet));
    EXPECT_EQ(sheet.AtlasTextureFromName("square")->width(), 100);
    EXPECT_EQ(sheet.AtlasTextures("spot_").size(), 3u);
    EXPECT_FALSE(sheet.AtlasTextureFromName("doll"));

    EXPECT_THROW(AtlasLoader("shapes"), Error) << "a second owner";
    // The fourth argument lets a second loader of the same sheet live beside the first. Its
    // texture is its own: unloading the first loader leaves it unreleased.
    AtlasLoader copy("shapes", false, true, "manicure");
    EXPECT_TRUE(load(copy));
    sheet.Unload();
    EXPECT_FALSE(sheet.AtlasTextureFromName("square"));
    EXPECT_FALSE(copy.AtlasTextureFromName("square")->released());
    EXPECT_TRUE(load(sheet)) << "again";
}

TEST_F(AtlasTest, ASheetWithoutItsPictureIsEmpty) {
    AtlasLoader sheet("nothing");
    EXPECT_FALSE(load(sheet));
    EXPECT_FALSE(sheet.Atlas() || sheet.AtlasTextureFromName("square"));
    EXPECT_TRUE(sheet.AtlasTextures("").empty());
}

TEST_F(AtlasTest, APersistentSheetKeepsItsPicture) {
    // With these flags a load brings the files but makes no texture. Atlas() makes it on demand,
    // and Unload releases it while the image asset stays loaded.
    AtlasLoader sheet("shapes", true, false);
    ASSERT_TRUE(load(sheet)) << "the files alone";
    EXPECT_EQ(Texture::count(), 0);
    ASSERT_TRUE(sheet.Atlas()) << "made when it is asked for";
    sheet.Unload();
    EXPECT_EQ(Texture::count(), 0);
    EXPECT_TRUE(app_.info->assets().Asset(sheet.ImageAssetId())->isLoaded());
}

TEST_F(AtlasTest, WhoeverWaitsForAnUnloadedSheetIsToldOnce) {
    AtlasLoader sheet("shapes");
    std::string told;
    sheet.Load(app_.scope, [&told](bool well) { told += well ? "well " : "not "; });
    sheet.Unload();
    app_.run(0.2);
    // The given-up load reports failure exactly once, and the sheet can be loaded again
    // afterwards.
    EXPECT_EQ(told, "not ");
    EXPECT_TRUE(load(sheet));
}

TEST_F(AtlasTest, SheetsLoadOneAfterAnother) {
    AtlasesLoader sheets(
        Xml::parse("<a><spritesheet id='n' path='nothing'/><spritesheet id='t' path='shapes'/></a>"));
    int updates = 0;
    bool loaded = false;
    sheets.Load(
        app_.scope, [&loaded] { loaded = true; }, [&updates] { ++updates; });
    ASSERT_TRUE(app_.waitFor([&] { return loaded; })) << "though one is missing";
    EXPECT_EQ(updates, 3);
    EXPECT_TRUE(sheets.Atlas("t"));
    EXPECT_FALSE(sheets.Atlas("n") || sheets.Atlas("x") || sheets.Loader("x"));
}

TEST_F(AtlasTest, AnItemPlacesItsPicture) {
    AtlasLoader sheet("shapes");
    ASSERT_TRUE(load(sheet));
    AtlasItemInfo square(Xml::parse("<i name='square' spritesheet_id='t' x='10' width='64' height='32'/>"),
                         "", 2);
    EXPECT_EQ(square.atlasId, "t");
    square.AssignTexture(sheet.AtlasTexture(square));
    // The item's numbers are multiplied by the scale 2: x 10 becomes 20, and 64 x 32 becomes 128 x
    // 64.
    EXPECT_EQ(square.image()->bounds(), (Rect{20, 0, 128, 64}));

    const ImagePtr old = square.image();
    app_.loop.stage().addChild(old);
    // A second assignment makes a new image and takes the old one off its parent. The texture must
    // survive that, since it belongs to the sheet.
    square.AssignTexture(sheet.AtlasTexture(square));
    EXPECT_FALSE(old->parent());
    EXPECT_FALSE(square.image()->texture()->released()) << "the sheet's picture can be used again";
}

}  // namespace
}  // namespace game
