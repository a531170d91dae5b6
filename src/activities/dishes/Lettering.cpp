#include "activities/dishes/Lettering.h"

namespace game::dishes {

namespace {

constexpr std::string_view CHARS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz?";
constexpr double LETTERS_PER_SECOND = 5, FADE_SECONDS = 0.5;

}  // namespace

std::vector<TexturePtr> CharsTextures(const NeededSheet& sheet) {
    std::vector<TexturePtr> chars = sheet.textures("capital_", 26);
    for (const TexturePtr& small : sheet.textures("small_", 26)) chars.push_back(small);
    chars.push_back(sheet.texture("q_mark"));
    return chars;
}

ContainerPtr TextSpriteGenerator(const std::vector<TexturePtr>& charsTexture, std::string_view text,
                                 double spaceWidth, double spaceHeight) {
    const auto sprite = std::make_shared<Container>();
    Point pen;
    double lineHeight = 0;
    for (const char character : text) {
        if (character == ' ') {
            pen.x += spaceWidth;
        } else if (character == '\n') {
            pen = {0, pen.y + lineHeight + spaceHeight};
        } else {
            const auto letter = std::make_shared<Image>(charsTexture.at(CHARS.find(character)));
            letter->setPlace(pen.x, pen.y);
            sprite->addChild(letter);
            pen.x += letter->width();
            if (lineHeight == 0) lineHeight = letter->height();
        }
    }
    return sprite;
}

void TweenTextAlpha(Clock& clock, Scope& scope, const Container& sprite, std::function<void()> onComplete) {
    Tween last;
    int index = 0;
    for (const DisplayPtr& letter : sprite.children()) {
        letter->setAlpha(0);
        last = clock.tween(scope, *letter, FADE_SECONDS).alpha(1).delay(index++ / LETTERS_PER_SECOND);
    }
    last.then(std::move(onComplete));
}

}  // namespace game::dishes
