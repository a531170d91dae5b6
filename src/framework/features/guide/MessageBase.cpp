#include "framework/features/guide/MessageBase.h"

#include "framework/features/guide/Bubble.h"
#include "framework/features/guide/Character.h"

namespace game {

void MessageBase::Show(const AtlasPtr& atlas, bool animate, Character* character) {
    if (std::exchange(isShown_, true)) return;
    content_->dispose();  // a scene's sheet is another one at every visit
    InitMessageSprite(atlas ? atlas->texture(TextureName()) : nullptr, *content_);
    bubble_.SetContent(content_);
    bubble_.Show(animate);
    if (character) character->PlayAnimation(AnimationName());
}

void MessageBase::InitMessageSprite(const TexturePtr& texture, Container& content) {
    const auto picture = std::make_shared<Image>(texture);
    picture->name = TextureName();
    content.addChild(picture);
}

void MessageBase::Hide(bool animate) {
    isShown_ = false;
    bubble_.Hide(animate);
}

}  // namespace game
