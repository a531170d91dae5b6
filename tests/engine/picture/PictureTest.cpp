#include <SDL_image.h>
#include <gtest/gtest.h>

#include "engine/data/Xml.h"
#include "engine/display/Image.h"
#include "engine/display/RenderTexture.h"
#include "engine/host/Loop.h"
#include "engine/picture/Atlas.h"
#include "engine/picture/LateDecoding.h"
#include "tests/support/Colours.h"

namespace engine {
namespace {

using namespace std::string_view_literals;

BitmapPtr rainbow(int width, int height) {
    auto picture = std::make_shared<Bitmap>(width, height);
    std::uint32_t colour = 1;
    for (std::uint32_t& pixel : picture->pixels()) pixel = colour = colour * 1664525 + 1013904223;
    return picture;
}

bool same(const Bitmap& a, const Bitmap& b) {
    return a.width() == b.width() && std::ranges::equal(a.pixels(), b.pixels());
}

TEST(PictureTest, PngKeepsEveryPixel) {
    const BitmapPtr picture = rainbow(37, 23);
    const BitmapPtr read = Bitmap::decode(picture->png());
    ASSERT_TRUE(read);
    EXPECT_TRUE(same(*read, *picture));
    EXPECT_FALSE(Bitmap::decode(Bytes{'n', 'o', ' ', 'p', 'n', 'g'}));
    EXPECT_FALSE(Bitmap::decode({}));
}

TEST(PictureTest, APictureFromAFileRestsUntilItIsLookedAt) {
    const BitmapPtr drawn = rainbow(37, 23), read = Bitmap::decode(drawn->png());
    read->rest();
    EXPECT_EQ(read->pixel(36, 22), drawn->pixel(36, 22));
    read->rest();
    EXPECT_TRUE(same(*read, *drawn));
    read->rest();
    for (const BitmapPtr& changed : {drawn, read}) {
        changed->setPixel(1, 1, 7);
        changed->rest();
        EXPECT_EQ(changed->pixel(1, 1), 7u) << "what was painted stays";
    }
    EXPECT_TRUE(same(*read, *drawn));
}

Bytes jpegOf(Bitmap& picture) {
    Bytes file(100'000);
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels().data(), picture.width(), picture.height(), 32,
                                           picture.width() * 4, SDL_PIXELFORMAT_RGB888);
    SDL_RWops* out = SDL_RWFromMem(file.data(), int(file.size()));
    IMG_SaveJPG_RW(surface, out, 0, 90);
    file.resize(std::size_t(SDL_RWtell(out)));
    SDL_RWclose(out);
    SDL_FreeSurface(surface);
    return file;
}

/// 300 x 23, of the kind that a browser's page has.
Bytes redWebP() {
    constexpr auto file =
        "RIFF\x22\0\0\0WEBPVP8L\x15\0\0\0/+\x81\5\0\7\x10\xfd\x8f\xfe\7\x80\x84\xf0\xff\xbe\x12\xd1\xff\x14\r\0"sv;
    return {file.begin(), file.end()};
}

TEST(PictureTest, WithoutAScreenAPictureIsDecodedLateAndIsTheSame) {
    Bitmap plain(8, 8, 0xffff0000);
    for (const Bytes& file : {jpegOf(plain), redWebP()})
        EXPECT_TRUE(looksLike(Bitmap::decode(file), {4, 4}, red));
    const BitmapPtr drawn = rainbow(300, 23);
    for (const Bytes& file : {drawn->png(), jpegOf(*drawn), redWebP()}) {
        EXPECT_FALSE(sizeIfDecodedLate(file));
        const BitmapPtr atOnce = Bitmap::decode(file);
        const Loop loop({});
        EXPECT_TRUE(sizeIfDecodedLate(file));
        EXPECT_TRUE(same(*Bitmap::decode(file), *atOnce));
        EXPECT_FALSE(sizeIfDecodedLate(std::span(file).first(file.size() / 2)))
            << "a cut one is found out now";
    }
}

TEST(PictureTest, PngIsMadeInStepsOfThePictureAsItWas) {
    Loop loop({});
    Scope scope(nullptr);
    const BitmapPtr picture = rainbow(1000, 300), before = std::make_shared<Bitmap>(*picture);
    Bytes made;
    encodePng(scope, picture, [&made](Bytes bytes) { made = std::move(bytes); });
    picture->setPixel(0, 299, 0);
    int rounds = 0;
    for (; made.empty() && rounds < 100; ++rounds) loop.round();
    EXPECT_GT(rounds, 1);
    ASSERT_TRUE(Bitmap::decode(made));
    EXPECT_TRUE(same(*Bitmap::decode(made), *before));
}

TEST(PictureTest, CopiesKeepWithinBothPictures) {
    Bitmap to(4, 4);
    to.copy(Bitmap(3, 3, 7), {-1, -1, 9, 9}, -2, 1);
    std::string seen;
    for (const std::uint32_t pixel : to.pixels()) seen += pixel ? 'x' : '.';
    EXPECT_EQ(seen, "........xx..xx..");
    EXPECT_EQ(to.pixel(-1, 0), 0u);
    EXPECT_EQ(to.pixel(0, 4), 0u);
}

TEST(PictureTest, AnAtlasFindsItsPictures) {
    const Atlas atlas(Texture::from(rainbow(64, 64)), Xml::parse(R"(<TextureAtlas>
        <SubTexture name="b" x="0" y="0" width="8" height="9"/>
        <SubTexture name="a_2" x="8" y="0" width="8" height="8"/>
        <SubTexture name="A_10" x="16" y="0" width="8" height="8" frameX="-2" frameY="-3" frameWidth="20" frameHeight="30"/>
        <SubTexture name="a_1" x="24" y="0" width="8" height="8"/>
    </TextureAtlas>)"));
    EXPECT_EQ(atlas.names(), (std::vector<std::string>{"a_1", "A_10", "a_2", "b"}));
    EXPECT_EQ(atlas.names("a_"), (std::vector<std::string>{"a_1", "a_2"}));
    EXPECT_EQ(atlas.textures("a_")[1], atlas.texture("a_2"));
    EXPECT_EQ(atlas.texture("a"), nullptr);
    EXPECT_EQ(atlas.texture("b")->height(), 9);
    EXPECT_EQ(atlas.texture("A_10")->width(), 20);
    EXPECT_EQ(atlas.texture("A_10")->height(), 30);
}

TEST(PictureTest, TexturesLoadInTheOrderAskedFor) {
    Loop loop({});
    Scope scope(nullptr);
    std::vector<double> widths;
    for (const int width : {5, 3, 4})
        Texture::load(scope, rainbow(width, 1),
                      [&widths](const TexturePtr& texture) { widths.push_back(texture->width()); });
    EXPECT_TRUE(widths.empty()) << "never inside the call";
    loop.round();
    EXPECT_EQ(widths, (std::vector<double>{5, 3, 4}));
}

TEST(PictureTest, AnImageKeepsItsSizeWithAnotherTexture) {
    Image image(Texture::from(rainbow(10, 20)));
    image.setTexture(Texture::from(rainbow(50, 50)));
    EXPECT_EQ(image.bounds(), (Rect{0, 0, 10, 20}));
    image.readjustSize();
    EXPECT_EQ(image.bounds(), (Rect{0, 0, 50, 50}));
}

TEST(PictureTest, WithoutAScreenPicturesHaveTheirSizes) {
    Loop loop({});
    auto image = std::make_shared<Image>(Texture::from(rainbow(10, 20)));
    loop.stage().addChild(image);
    RenderTexture paper(8, 9);
    paper.draw(*image);
    EXPECT_EQ(paper.picture()->height(), 9);
    EXPECT_EQ(pictureOf(*image)->height(), 20);
    EXPECT_EQ(loop.picture()->width(), 768);
}

}  // namespace
}  // namespace engine
