/*
 * Checks how a layout described in XML turns into places on a stage of 1080 by 1920, and how
 * objects are put there, ordered, animated and taken away. Places are read from the layout itself
 * or from the bounds of a square put into them. Pictures and sounds are loaded first, with time
 * for the loading to run, before they can show or be heard. RemoveStageObjects then ends
 * animations and sounds and takes the objects away.
 */
#include <gtest/gtest.h>

#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

/// Scales 1.40625 and 1.5.
struct Layouts : testing::Test {
    // Layouts find the stage size without being handed the app, so it has to exist before the
    // static helpers build one. The scales are 1080 / 768 and 1920 / 1280.
    support::TestApp app{{.stageWidth = 1080, .stageHeight = 1920}};

    static std::unique_ptr<AssetsPositionerInfo> layout(const std::string& attributes,
                                                        const std::string& objects) {
        return std::make_unique<AssetsPositionerInfo>(
            Xml::parse("<layout " + attributes + ">" + objects + "</layout>"));
    }
    static Rect place(const AssetsPositionerInfo& layout, const std::string& name) {
        const AssetDimensions& dim = layout.GetAssetPosition(name)->dim;
        return {dim.x, dim.y, dim.width, dim.height};
    }
    static DisplayPtr square(double side = 100) { return std::make_shared<Quad>(side, side); }
};

const std::string OBJECT = "<object name='a' x='10' y='20' width='100' height='50'/>";

TEST_F(Layouts, PlacesAreScaledByTheirKindOfLayout) {
    // x and both sides use 1.40625, y uses 1.5. The object of height 50 has 75 pixels of room and
    // takes 70.3125, and half the difference centres it: 30 + 2.34375 = 32.34375.
    EXPECT_EQ(place(*layout("", OBJECT), "a"), (Rect{14.0625, 32.34375, 140.625, 70.3125}));
    // A relative layout is scaled as one box. Its top is 150 plus half of 600 - 562.5, which is
    // 168.75, and inside it y uses 1.40625 too, which adds 28.125.
    const auto relative = layout("mode='relative' x='0' y='100' width='768' height='400'", OBJECT);
    EXPECT_EQ(place(*relative, "a"), (Rect{14.0625, 196.875, 140.625, 70.3125}));
    relative->UpdateAssetsPosition(0, 0);
    EXPECT_EQ(place(*relative, "a"), (Rect{14.0625, 28.125, 140.625, 70.3125}));
    // The scale multiplies the places inside the box but not its new corner: 1 + 2 * 14.0625 =
    // 29.125.
    relative->UpdateAssetsPositionAndScale(1, 2, 2);
    EXPECT_EQ(place(*relative, "a"), (Rect{29.125, 58.25, 281.25, 140.625}));
    EXPECT_THROW(layout("", OBJECT)->UpdateAssetsPosition(0, 0), Error);
    EXPECT_THROW(layout("mode='other'", OBJECT), Error);

    // Without a size the box is as large as its places, also those without a size of their own.
    const auto open = layout("mode='relative'", OBJECT + "<object name='b'/>");
    EXPECT_EQ(open->positionerDim()->width, 1.40625 * 110);
}

TEST_F(Layouts, ObjectsAreDrawnByLevelAndGroup) {
    const auto drawn = layout("",
                              "<object name='A'/><object name='B' level='2'/><object name='C' level='1'/>"
                              "<object name='D' level='2'/>");
    for (const char* name : {"A", "B", "C", "D"}) {
        const DisplayPtr object = square();
        object->name = name;
        drawn->GetAssetPosition(name)->SetImage(object);
    }
    const auto order = [](const Container& container) {
        std::string names;
        for (const DisplayPtr& child : container.children()) names += child->name;
        return names;
    };
    Container container;
    drawn->AddAssetsToSprite(container);
    // The first child lies at the back. Level 1 comes before level 2, within a level the later
    // element comes first, and what has no level lies on top.
    EXPECT_EQ(order(container), "CDBA");

    const auto grouped = layout("",
                                "<object name='2' order_group='g' order='2'/><object name='x'/>"
                                "<object name='0' order_group='g' order='0'/>"
                                "<object name='1' order_group='g' order='1'/>");
    Container other;
    // The document lists 2, x, 0, 1. The members of the group end up side by side by their order
    // numbers, after x among the children.
    for (const std::string& name : grouped->OrderedPositionNames()) {
        const DisplayPtr object = square();
        object->name = name;
        grouped->AssignObjectToSprite(name, object, other);
    }
    EXPECT_EQ(order(other), "x012");
}

TEST_F(Layouts, TheStageShowsPicturesOfFilesAndSheets) {
    struct Sheet : AtlasSource {
        AtlasPtr Atlas(const std::string& atlasId) override { return atlasId == "s" ? atlas : nullptr; }
        AtlasPtr atlas = std::make_shared<engine::Atlas>(
            Texture::from(std::make_shared<Bitmap>(50, 50)),
            Xml::parse("<TextureAtlas><SubTexture name='cut' width='50' height='50'/></TextureAtlas>"));
    } sheet;
    // Two of the four get a picture: the sheet has no texture called none, and phone is meant for
    // iOS, which this app is not.
    const auto mixed = layout("",
                              "<object name='file' image='alone.png'/>"
                              "<object name='cut' spritesheet_id='s' width='200' height='100'/>"
                              "<object name='none' spritesheet_id='s'/>"
                              "<object name='phone' image='alone.png' is_ios='true'/>");
    EXPECT_THROW(mixed->AddAssetsToStage(&sheet), Error);  // before it is loaded
    mixed->LoadObjects(app.scope);
    app.run(0.1);
    mixed->AddAssetsToStage(&sheet);
    EXPECT_EQ(app.loop.stage().childCount(), 2);
    const DisplayPtr file = mixed->GetObjectAtPosition("file");
    EXPECT_NEAR(file->width(), file->ownBounds().width * 1.40625, 1e-6);
    // The place is 200 by 100 but the picture is square, so the height decides: 100 * 1.40625.
    EXPECT_NEAR(mixed->GetObjectAtPosition("cut")->width(), 140.625, 1e-6);  // unstretched
    EXPECT_THROW(mixed->AssignObjectToSprite("file", square(), app.loop.stage()), Error);
    mixed->RemoveStageObjects(true);
    EXPECT_EQ(app.loop.stage().childCount(), 0);
}

TEST_F(Layouts, ObjectsFitTheirPlaces) {
    const std::string sized = "<object name='a' width='200' height='100' ";
    // The height of 100 has 150 pixels of room and uses 140.625, hence the 4.6875 above it.
    // Unfilled, the square is centred across: (281.25 - 140.625) / 2 = 70.3125. Unscaled it keeps
    // its 100 pixels, with 90.625 beside and 25 above it.
    struct {
        std::string object;
        Rect bounds;  // in stage pixels
    } const cases[] = {
        {sized + "/>", {0, 4.6875, 281.25, 140.625}},
        {sized + "fill='false'/>", {70.3125, 4.6875, 140.625, 140.625}},
        {sized + "fill='false' image_center='false'/>", {0, 4.6875, 140.625, 140.625}},
        {sized + "fill='false' image_scale='false'/>", {90.625, 25, 100, 100}},
        {sized + "flip='true' flip_x='true'/>", {0, 4.6875, 281.25, 140.625}},
        {"<object name='a'/>", {0, 0, 140.625, 140.625}},  // without a size: the object's own
    };
    for (const auto& [object, expected] : cases) {
        const auto one = layout("", object);
        Container container;
        const DisplayPtr placed = square();
        one->AssignObjectToSprite("a", placed, container);
        const Rect bounds = placed->bounds();
        EXPECT_NEAR(bounds.x, expected.x, 1e-6) << object;
        EXPECT_NEAR(bounds.y, expected.y, 1e-6) << object;
        EXPECT_NEAR(bounds.width, expected.width, 1e-6) << object;
        EXPECT_NEAR(bounds.height, expected.height, 1e-6) << object;
        EXPECT_EQ(one->GetObjectPostionName(*placed), "a");
    }
}

TEST_F(Layouts, AStretchedObjectGrowsToItsOwnShape) {
    const auto one = layout("", "<object name='a' width='200' height='100' animation='resize_in'/>");
    const DisplayPtr object = square();
    // The second showing comes without a removal before it, the third after one. The left edge
    // must be at 0 each time, so nothing that the animation changes for its own use may add up.
    for (int showing = 1; showing <= 3; ++showing) {
        one->InsertObjectInPosition("a", object, true, {});
        EXPECT_EQ(object->width(), 0);
        app.run(0.3);
        EXPECT_NEAR(object->bounds().width, 281.25, 1e-6);
        EXPECT_NEAR(object->bounds().height, 140.625, 1e-6);
        EXPECT_NEAR(object->bounds().x, 0, 1e-6) << showing;
        if (showing == 2) one->RemoveStageObjects(true);
    }

    const auto pulse =
        layout("", "<object name='a' animation='{\"alpha\": 0.5}' animation_time_ms='100' loop='true'/>");
    const DisplayPtr looping = square();
    pulse->InsertObjectInPosition("a", looping, true);
    app.run(0.15);
    EXPECT_LT(looping->alpha(), 1);
    pulse->RemoveStageObjects(true);
    const double alpha = looping->alpha();
    app.run(0.2);
    EXPECT_EQ(looping->alpha(), alpha);  // what is taken away stands still
}

TEST_F(Layouts, AnEntryThatIsCutShortLeavesItsObjectAtRest) {
    // Three animations are cut off at once or after 0.1 seconds, with the clock purged before the
    // removal or not. Each of the twelve runs must end at full alpha, full size and in silence.
    // The quotes belong to the strings so that the loop attribute can follow the last one.
    for (const std::string animation : {"'fade_in'", "'resize_in'", "'{\"alpha\": 0.2}' loop='true'"})
        for (const double seconds : {0.0, 0.1})
            for (const bool isPurged : {false, true}) {
                const auto one =
                    layout("", "<object name='a' sound='audio/short.mp3' animation=" + animation + "/>");
                one->LoadObjects(app.scope);
                app.run(0.1);
                const DisplayPtr object = square();
                one->InsertObjectInPosition("a", object, true);
                app.run(seconds);
                if (isPurged) app.loop.clock().purge();
                one->RemoveStageObjects(true);
                EXPECT_EQ(object->alpha(), 1) << animation;
                EXPECT_NEAR(object->width(), 140.625, 1e-6) << animation;
                EXPECT_TRUE(app.loop.sounds().playing().empty());
            }

    const auto one = layout("", "<object name='a' animation='fade_in'/>");
    const DisplayPtr dimmed = square();
    one->InsertObjectInPosition("a", dimmed, true);
    app.run(0.3);
    dimmed->setAlpha(0.5);
    one->RemoveStageObjects(true);
    EXPECT_EQ(dimmed->alpha(), 0.5) << "one that is over changes nothing any more";
}

TEST_F(Layouts, APivotThatTheOwnerSetStays) {
    for (const std::string animation : {"", "animation='resize_in'"}) {
        const auto one = layout("", "<object name='a' " + animation + "/>");
        const DisplayPtr object = square();
        one->InsertObjectInPosition("a", object, true);
        // The owner moves the pivot while resize_in is still under way, and the removal may not
        // put the earlier one back.
        object->setPivot(20, 100);
        one->RemoveStageObjects(true);
        EXPECT_EQ((Point{object->pivotX(), object->pivotY()}), (Point{20, 100})) << animation;
    }
}

TEST_F(Layouts, AnUnloadEndsTheLoadThatRuns) {
    std::string objects;
    for (const std::string file : {"alone", "shapes", "choice", "toys", "race", "race_over"})
        objects += "<object name='" + file + "' image='" + file + ".png' image_asset_id='own'/>";
    const auto many = layout("", objects);
    const long textures = app.loop.statistics().textures;
    many->LoadObjects(app.scope, [] { ADD_FAILURE() << "it was told"; });
    // The unload comes before any time has passed, so the load is caught at its start. Its
    // callback must stay silent and no texture may remain, and the same layout can be loaded again
    // afterwards.
    many->UnloadObjects();
    app.run(0.5);
    EXPECT_EQ(app.loop.statistics().textures, textures);

    many->LoadObjects(app.scope, [&many] { many->AddAssetsToStage(); });
    app.run(0.5);
    EXPECT_EQ(app.loop.stage().childCount(), 6);
}

TEST_F(Layouts, EntryAnimationsEndWithTheirSound) {
    // Without an animation the sound is not played at all. A delay of at least 1200 ms outlasts
    // the second that is watched, so that object is still at alpha 0 and silent.
    const struct {
        std::string animation;
        double alphaBefore, alphaAfter;
        int sounds;  // within a second
    } cases[] = {
        {"", 1, 1, 0},
        {"animation='fade_in'", 0, 1, 1},
        {"animation='rotate'", 1, 1, 1},
        {"animation='{\"alpha\": 0.5}'", 1, 0.5, 1},
        {"animation='fade_in' min_delay_ms='1200' max_delay_ms='1300'", 0, 0, 0},
    };
    for (const auto& [animation, before, after, sounds] : cases) {
        const auto one = layout("", "<object name='a' sound='audio/short.mp3' " + animation + "/>");
        one->LoadObjects(app.scope);
        app.run(0.1);
        const DisplayPtr object = square();
        one->InsertObjectInPosition("a", object, true);
        EXPECT_EQ(object->alpha(), before) << animation;
        // Keeps the largest number of sounds met at ten moments, because a short one may be over
        // when the second ends.
        std::size_t heard = 0;
        for (int i = 0; i < 10; ++i) {
            app.run(0.1);
            heard = std::max(heard, app.loop.sounds().playing().size());
        }
        EXPECT_NEAR(object->alpha(), after, 1e-9) << animation;
        EXPECT_EQ(heard, sounds) << animation;
        one->RemoveStageObjects(true);
    }
    const auto wrong = layout("", "<object name='a' animation='fade_in' animation_transition='teleport'/>");
    // The unknown transition passes while the layout is built and throws when the object is
    // inserted.
    EXPECT_THROW(wrong->InsertObjectInPosition("a", square(), true), Error);
}

TEST_F(Layouts, AnEntrysSoundEndsAsItComesAgainOrIsTakenAway) {
    const auto one = layout("", "<object name='a' sound='audio/long.mp3' animation='rotate'/>");
    one->LoadObjects(app.scope);
    app.run(0.1);
    one->InsertObjectInPosition("a", square(), true);
    app.run(0.3);
    // Animate starts the entry anew, and the first sound has to end or two would be playing.
    one->Animate();
    app.run(0.3);
    EXPECT_EQ(app.loop.sounds().playing().size(), 1u);
    one->RemoveStageObjects();
    EXPECT_EQ(app.loop.sounds().playing().size(), 0u);
}

TEST_F(Layouts, AnEntryMayRepeatAfterAPauseAndKeepItsPivot) {
    const auto one = layout("", R"(<object name='a' animation_time_ms='400' animation_align_pivot='false'
        animation='{"alpha": 0, "repeatCount": 2, "repeatDelay": 1}'/>)");
    const DisplayPtr object = square();
    one->InsertObjectInPosition("a", object, true);
    EXPECT_EQ(object->get(Property::pivotX), 0);
    // The checks fall at 0.2, 0.9, 1.6 and 3 seconds. A run takes 0.4 seconds and the pause 1, so
    // the second run starts at 1.4. A third would start at 2.8 and be halfway at 3, so the final 0
    // shows that repeatCount counts the first run too.
    for (const auto& [seconds, alpha] : {std::pair{0.2, 0.5}, {0.7, 0}, {0.7, 0.5}, {1.4, 0}}) {
        app.run(seconds);
        EXPECT_NEAR(object->alpha(), alpha, 0.1);
    }
}

TEST_F(Layouts, AGridCentresItsLastRow) {
    const auto box = layout("mode='relative' width='600' height='300'", "");
    const auto grid =
        box->GenerateGridPositioner({.rows = 2, .numObjects = 5, .scaleX = 1, .scaleY = 1, .paddingY = 0});
    // Five objects in two rows need three columns of 600 / 3 = 200. The last row holds two, so
    // half a column is left on either side of them.
    const double expected[] = {0, 200, 400, 100, 300};
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(grid->GetAssetPosition("obj_" + std::to_string(i))->origDim.x, expected[i]);
    EXPECT_FALSE(grid->HasPosition("obj_5"));
    // Five objects in four rows make two columns, and all 2 * 4 = 8 places exist.
    EXPECT_EQ(box->GenerateGridPositioner({.rows = 4, .numObjects = 5, .scaleX = 1, .scaleY = 1})->Length(),
              8);

    const auto page = AssetsPositionerInfo::CreateEmptyPostioner(1, 1)->GenerateFullPageGridPositioner(
        {.rows = 2, .numObjects = 5, .scaleX = 1, .scaleY = 1});
    // A full page has all six places of its grid for the five objects, each 1080 / 3 by 1920 / 2,
    // and its last row is not moved to the centre.
    EXPECT_EQ(page->Length(), 6);
    EXPECT_EQ(place(*page, "obj_5"), (Rect{720, 960, 360, 960}));
}

}  // namespace
}  // namespace game
