#include "framework/stage/needs/Needed.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/animation/FireworkAnimation.h"

namespace game {

// Sheets

bool NeededSheet::has(std::string_view name) const { return atlas()->texture(name) != nullptr; }

TexturePtr NeededSheet::texture(std::string_view name) const {
    return RequiredPicture(*atlas(), name, "The sheet " + path_);
}

std::vector<TexturePtr> NeededSheet::textures(std::string_view prefix, std::size_t atLeast) const {
    return RequiredPictures(*atlas(), prefix, "The sheet " + path_, atLeast);
}

void NeededSheet::Require(std::initializer_list<std::string_view> names, std::size_t atLeast) const {
    for (const std::string_view name : names) {
        if (atLeast > 1 || name.ends_with('_'))
            textures(name, atLeast);
        else
            texture(name);
    }
}

AtlasPtr NeededSheet::atlas() const {
    const AtlasPtr loaded = loader_ ? loader_->Atlas() : nullptr;
    if (!loaded) throw Error("The sheet " + path_ + " is not loaded");
    return loaded;
}

ImagePtr NeededSheet::MakeImage(std::string_view name) const {
    const auto image = std::make_shared<Image>(texture(name));
    image->name = name;
    return image;
}

ClipPtr NeededSheet::MakeClip(std::string_view prefix, double framesPerSecond) const {
    const auto clip = std::make_shared<Clip>(textures(prefix), framesPerSecond);
    clip->name = prefix;
    return clip;
}

// Pictures

TexturePtr NeededPicture::texture() const {
    const TexturePtr loaded = asset_ ? asset_->texture() : nullptr;
    if (!loaded) throw Error("The picture " + file_ + " is not loaded");
    return loaded;
}

BitmapPtr NeededPicture::bitmap() const {
    texture();  // the same error
    return asset_->bitmapData();
}

ImagePtr NeededPicture::MakeImage() const { return std::make_shared<Image>(texture()); }

// Sounds

ChannelPtr NeededSound::Play() const {
    return index_ ? GlobalGameInfo::Instance().soundMngr().PlaySound(index_) : nullptr;
}

ChannelPtr NeededSound::Play(Scope& scope, std::function<void()> onComplete, double startMilliseconds) const {
    if (index_)
        return GlobalGameInfo::Instance().soundMngr().PlaySound(scope, index_, std::move(onComplete), false,
                                                                startMilliseconds);
    if (onComplete) onComplete();
    return nullptr;
}

ChannelPtr NeededSound::PlayLoop(Scope& scope) const {
    return index_ ? GlobalGameInfo::Instance().soundMngr().PlayLoop(scope, index_) : nullptr;
}

// Fireworks

void NeededFireworks::Start(const ContainerPtr& parent, NeededSound success, double delayInSec) const {
    if (fireworks_) fireworks_->StartFireworks(parent, success.index() ? success.index() : NONE, delayInSec);
}

void NeededFireworks::StopSoftly() const {
    if (fireworks_) fireworks_->StopAnimationSoftly();
}

void NeededFireworks::Stop() const {
    if (fireworks_) fireworks_->StopAnimation();
}

}  // namespace game
