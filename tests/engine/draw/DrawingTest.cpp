#include <dlfcn.h>
#include <gtest/gtest.h>

#include "engine/display/Filter.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/RenderTexture.h"
#include "engine/host/Loop.h"
#include "engine/picture/Painter.h"
#include "tests/support/Colours.h"

static bool driverRefuses = false;
static int picturesLeft = -1;  // for which the driver has room; -1: for all

// Instead of the driver's own.
extern "C" void glLinkProgram(unsigned program) {
    static const auto link = reinterpret_cast<void (*)(unsigned)>(dlsym(RTLD_NEXT, "glLinkProgram"));
    if (!driverRefuses) link(program);
}
extern "C" unsigned glCheckFramebufferStatus(unsigned target) {
    static const auto check =
        reinterpret_cast<unsigned (*)(unsigned)>(dlsym(RTLD_NEXT, "glCheckFramebufferStatus"));
    return picturesLeft >= 0 && picturesLeft-- == 0 ? 0 : check(target);
}

namespace engine {
namespace {

/// A small white stage with a sheet of a red and a green square, 10 x 10 each.
class DrawingTest : public testing::Test {
protected:
    DrawingTest() {
        auto picture = std::make_shared<Bitmap>(20, 10, 0xff000000 | red);
        picture->copy(Bitmap(10, 10, 0xff000000 | green), {0, 0, 10, 10}, 10, 0);
        sheet_ = Texture::from(picture);
    }

    template <class Object, class... Args>
    std::shared_ptr<Object> add(double x, double y, Args&&... args) {
        auto object = std::make_shared<Object>(std::forward<Args>(args)...);
        object->setPlace(x, y);
        loop_.stage().addChild(object);
        return object;
    }

    Loop loop_{{.device = {.stageWidth = 100, .stageHeight = 60}, .screen = Screen::invisible}};
    TexturePtr sheet_;
};

TEST_F(DrawingTest, PicturesLieWhereTheyBelong) {
    add<Image>(10, 0, sheet_)->setTint(0x80ffff);
    auto turned = add<Image>(50, 20, sheet_);
    turned->setRotation(std::numbers::pi / 2);
    turned->setScale(2, 1);
    add<Quad>(60, 0, 10, 10, blue)->setAlpha(0.5);
    const BitmapPtr picture = loop_.picture();
    EXPECT_TRUE(looksLike(picture, {9, 5}, white));
    EXPECT_TRUE(looksLike(picture, {11, 5}, 0x800000));
    EXPECT_TRUE(looksLike(picture, {28, 5}, green));
    EXPECT_TRUE(looksLike(picture, {45, 35}, red)) << "clockwise: its right end points down";
    EXPECT_TRUE(looksLike(picture, {45, 55}, green));
    EXPECT_TRUE(looksLike(picture, {65, 5}, 0x8080ff));
}

TEST_F(DrawingTest, TheWholeStageIsSeenWhenTheAppTurnsIt) {
    add<Quad>(50, 90, 10, 10, blue);
    loop_.stage().resize(60, 100);
    const BitmapPtr picture = loop_.picture();
    EXPECT_EQ(picture->width(), 60);
    EXPECT_EQ(picture->height(), 100);
    EXPECT_TRUE(looksLike(picture, {55, 95}, blue));
}

TEST_F(DrawingTest, APartOfASheetKeepsItsUntrimmedPlace) {
    // The green square, once in the middle of 20 x 20 empty pixels.
    auto image = add<Image>(0, 0, Texture::part(sheet_, {10, 0, 10, 10}, {-5, -5, 20, 20}));
    image->setScale(2);
    EXPECT_EQ(image->bounds(), (Rect{0, 0, 40, 40}));
    const BitmapPtr picture = loop_.picture();
    for (const Point outside : {Point{8, 20}, {20, 8}, {31, 20}, {20, 31}})
        EXPECT_TRUE(looksLike(picture, outside, white));
    for (const Point inside : {Point{11, 20}, {20, 11}, {28, 20}, {20, 28}})
        EXPECT_TRUE(looksLike(picture, inside, green));
}

TEST_F(DrawingTest, BlendModes) {
    add<Quad>(0, 0, 100, 60, 0x400080);
    auto added = add<Quad>(0, 0, 10, 10, 0x808080);
    added->setBlend(Blend::add);
    auto erased = add<Quad>(20, 0, 10, 10, white);
    erased->setBlend(Blend::erase);
    const BitmapPtr picture = loop_.picture();
    EXPECT_TRUE(looksLike(picture, {5, 5}, 0xc080ff));
    EXPECT_EQ(picture->pixel(25, 5), 0u) << "nothing is left there";
}

TEST_F(DrawingTest, NeighboursOfOneSheetAreOneDrawCall) {
    const TexturePtr left = Texture::part(sheet_, {0, 0, 10, 10}, {});
    const TexturePtr right = Texture::part(sheet_, {10, 0, 10, 10}, {});
    for (int i = 0; i < 20; ++i) add<Image>(i, i, i % 2 ? left : right)->setTint(i == 5 ? grey : white);
    loop_.drawNextRound();
    loop_.round();
    EXPECT_EQ(loop_.statistics().drawCalls, 1);
    add<Image>(50, 0, left)->setBlend(Blend::add);
    loop_.drawNextRound();
    loop_.round();
    EXPECT_EQ(loop_.statistics().drawCalls, 2);
}

TEST_F(DrawingTest, NothingIsDrawnWhenNothingChanged) {
    auto image = add<Image>(0, 0, sheet_);
    Painter::takeAsked();
    loop_.round();
    EXPECT_FALSE(Painter::takeAsked());
    image->setX(0);
    EXPECT_FALSE(Painter::takeAsked()) << "it stands there already";
    image->setX(1);
    EXPECT_TRUE(Painter::takeAsked());

    const auto hole = std::make_shared<Quad>(5, 5);
    const auto masks = std::make_shared<Container>();
    masks->addChild(hole);
    image->setMask(masks);
    Painter::takeAsked();
    hole->setX(3);
    EXPECT_TRUE(Painter::takeAsked()) << "a part of a mask off the tree";
}

TEST_F(DrawingTest, WhatChangesOutOfViewIsNotDrawn) {
    const auto bird = add<Quad>(110, 20, 10, 10, blue);
    const auto window = add<Container>(40, 0);
    window->setMask(std::make_shared<Quad>(20, 20));
    const auto passing = std::make_shared<Image>(sheet_);
    window->addChild(passing);
    RenderTexture paper(10, 10);
    add<Image>(80, 0, paper.texture());

    const auto draws = [this] { return Painter::current()->show(loop_.stage()); };
    EXPECT_TRUE(draws());
    EXPECT_FALSE(draws());
    bird->setY(30);
    EXPECT_FALSE(draws()) << "beside the screen";
    bird->setX(99);
    EXPECT_TRUE(draws()) << "its beak comes into view";
    bird->setX(101);
    EXPECT_TRUE(draws()) << "it has left the place where it was seen";
    passing->setX(20);
    EXPECT_TRUE(draws());
    passing->setX(30);
    EXPECT_FALSE(draws()) << "masked away";
    paper.clear(0xff0000ff);
    EXPECT_TRUE(draws()) << "the same picture in the same place, but with something on it";
    Painter::askForPicture();
    EXPECT_TRUE(draws()) << "the window may have lost what was on it";
}

TEST_F(DrawingTest, WhatCannotBeDrawnIsMissingAlone) {
    struct Broken : Quad {
        using Quad::Quad;
        void draw(Painter&) override { throw Error("no ink"); }
    };
    Scope scope(nullptr);
    std::string told;
    loop_.crashed.listen(scope, [this, &told](const std::string& message) {
        told += message;
        loop_.stage().removeChildren();
    });
    const auto group = add<Container>(0, 0);
    group->addChild(std::make_shared<Broken>(10, 10));
    add<Image>(20, 0, sheet_);
    EXPECT_TRUE(looksLike(loop_.picture(), {25, 5}, red));
    EXPECT_EQ(told, "no ink");
}

TEST_F(DrawingTest, OnlyTheSheetItselfIsReleased) {
    const TexturePtr part = Texture::part(sheet_, {0, 0, 10, 10}, {});
    add<Image>(0, 0, part);
    part->release();
    EXPECT_TRUE(looksLike(loop_.picture(), {5, 5}, red)) << "others may show the same part";
    const long before = Texture::count();
    sheet_->release();
    EXPECT_EQ(Texture::count(), before - 1);
    EXPECT_TRUE(looksLike(loop_.picture(), {5, 5}, white));
    EXPECT_EQ(part->width(), 10);
}

TEST_F(DrawingTest, ARenderTextureKeepsWhatIsDrawn) {
    RenderTexture paper(30, 10);
    Image brush(sheet_);
    paper.draw(brush);
    brush.setPlace(10, 0);
    brush.setAlpha(0.5);
    paper.draw(brush);
    Quad rubber(5, 10);
    rubber.setBlend(Blend::erase);
    paper.draw(rubber, {1, 0, 0, 1, 2, 0});
    const BitmapPtr now = paper.picture();
    EXPECT_EQ(now->pixel(1, 5), 0xffff0000u) << "first row on top, not mirrored";
    EXPECT_EQ(now->pixel(4, 5), 0u);
    EXPECT_TRUE(looksLike(now, {15, 5}, 0x807f00)) << "half red over green";
    EXPECT_NEAR(now->pixel(25, 5) >> 24, 128, 1);

    add<Image>(0, 0, paper.texture());
    EXPECT_TRUE(looksLike(loop_.picture(), {1, 5}, red));
    EXPECT_TRUE(looksLike(loop_.picture(), {25, 5}, 0x80ff80)) << "clean where half transparent";
}

TEST_F(DrawingTest, EverythingComesBackAfterTheContextWasLost) {
    Scope scope(nullptr);
    RenderTexture paper(10, 10);
    const auto paint = [&paper] { paper.clear(0xff0000ff); };
    paint();
    paper.lost.listen(scope, paint);
    add<Image>(0, 0, sheet_);
    add<Image>(30, 0, paper.texture());
    loop_.picture();
    loop_.loseGraphics();
    const BitmapPtr picture = loop_.picture();
    EXPECT_TRUE(looksLike(picture, {5, 5}, red));
    EXPECT_TRUE(looksLike(picture, {35, 5}, blue));
}

TEST_F(DrawingTest, WhatTheDriverRefusesIsMissingAloneAndToldOnce) {
    add<Quad>(0, 0, 10, 10, blue);
    loop_.picture();
    Scope scope(nullptr);
    std::vector<std::string> told;
    loop_.crashed.listen(scope, [&told](const std::string& message) { told.push_back(message); });
    add<Image>(20, 0, sheet_);
    add<Quad>(50, 0, 10, 10, green);
    driverRefuses = true;
    loop_.picture();
    driverRefuses = false;
    const BitmapPtr picture = loop_.picture();
    EXPECT_EQ(told.size(), 1u);
    EXPECT_TRUE(looksLike(picture, {5, 5}, blue));
    EXPECT_TRUE(looksLike(picture, {25, 5}, white));
    EXPECT_TRUE(looksLike(picture, {55, 5}, green));
}

TEST_F(DrawingTest, WithoutRoomForItsPicturesAFilterIsLeftOutAndThatIsToldOnce) {
    Scope scope(nullptr);
    int told = 0;
    loop_.crashed.listen(scope, [&told] { ++told; });
    for (const int pictures : {0, 1, 2}) {
        loop_.stage().removeChildren();
        loop_.picture();  // after which none is kept for later
        add<Image>(20, 20, sheet_)->setFilter(Filter::glow(blue, 1));
        picturesLeft = pictures;
        for (int round = 0; round < 3; ++round)
            EXPECT_TRUE(looksLike(loop_.picture(), {25, 25}, red)) << pictures;
        EXPECT_EQ(std::exchange(told, 0), 1) << pictures;
    }

    RenderTexture paper(10, 10);
    picturesLeft = 0;
    paper.clear(0xff0000ff);
    paper.clear(0xff0000ff);
    EXPECT_EQ(told, 1);
    add<Image>(0, 0, paper.texture());
    EXPECT_TRUE(looksLike(loop_.picture(), {5, 5}, white));
}

TEST_F(DrawingTest, AnObjectIsPicturedAtItsSizeOnTheScreen) {
    auto group = add<Container>(50, 20);
    group->setScale(2);
    auto image = std::make_shared<Image>(sheet_);
    image->setPlace(3, 3);
    group->addChild(image);
    const BitmapPtr picture = pictureOf(*image);
    EXPECT_EQ(picture->width(), 40);
    EXPECT_EQ(picture->height(), 20);
    EXPECT_TRUE(looksLike(picture, {1, 1}, red));
    EXPECT_TRUE(looksLike(picture, {38, 18}, green));
    EXPECT_TRUE(looksLike(pictureOf(loop_.stage()), {57, 27}, red));
}

}  // namespace
}  // namespace engine
