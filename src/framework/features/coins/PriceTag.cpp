#include "framework/features/coins/PriceTag.h"

#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr unsigned DIGITS_TINT = 0xffefd1;
// Parts of the tag's size. Left of the band stands the coin.
constexpr double DIGITS_HEIGHT = 0.62, DIGITS_WIDTH = 0.5, BAND_START = 0.37, BAND_WIDTH = 0.6;

ImagePtr MakeGround(const Atlas& atlas, const char* name, const DisplayObject& item, const TagPlace& place) {
    const TexturePtr texture = RequiredPicture(atlas, name, "The sheet of a price tag");
    double width = item.ownBounds().width * place.widthScale;
    if (place.minWidth != -1 && width < place.minWidth)
        width = place.minWidth * GameInfo::gloablGameInfo().scaleX();
    double scale = width / texture->width();
    if (place.maxHeight != -1) scale = std::min(scale, place.maxHeight / texture->height());
    const auto ground = std::make_shared<Image>(texture);
    ground->setScale(scale);
    return ground;
}

void Hang(DisplayObject& tag, const DisplayObject& item, const TagPlace& place) {
    const Rect all = item.ownBounds();
    const double y =
        place.startingY > 0 ? all.height * place.startingY - tag.height() / 2 : all.height - tag.height();
    tag.setPlace(all.x + (all.width - tag.width()) / 2, all.y + y);
}

}  // namespace

DisplayPtr MakePriceTag(const Atlas& atlas, unsigned price, const DisplayObject& item,
                        const TagPlace& place) {
    const ImagePtr ground = MakeGround(atlas, "buy_coins", item, place);
    const double width = ground->width(), height = ground->height();
    const ContainerPtr digits = Utils::Number2Image(std::to_string(price), atlas.textures("s_"), DIGITS_TINT);
    digits->setScale(
        std::min(DIGITS_HEIGHT * height / digits->height(), DIGITS_WIDTH * width / digits->width()));
    digits->setPlace(BAND_START * width + (BAND_WIDTH * width - digits->width()) / 2,
                     (height - digits->height()) / 2);

    const auto tag = std::make_shared<Container>();
    tag->name = "buy_coins";
    tag->addChild(ground);
    tag->addChild(digits);
    Hang(*tag, item, place);
    return tag;
}

DisplayPtr MakeVideoTag(const Atlas& atlas, const DisplayObject& item, const TagPlace& place) {
    const ImagePtr tag = MakeGround(atlas, "watch_video", item, place);
    tag->name = "video";
    Hang(*tag, item, place);
    return tag;
}

}  // namespace game
