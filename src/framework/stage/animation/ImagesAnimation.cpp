#include "framework/stage/animation/ImagesAnimation.h"

#include <cmath>

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

namespace {

constexpr std::size_t PARTIAL_WINDOW = 8;

}  // namespace

ImagesAnimation::ImagesAnimation(const Xml& xml, GlobalGameInfo& gameInfo, double scale, unsigned attributes)
    : gameInfo_(gameInfo),
      attributes_(attributes),
      animationCounter_(xml.has("animation_counter") ? xml.natural("animation_counter") : 1),
      unloadImagesOnly_(xml.isTrue("unload_images_only")),
      delay_(xml.has("animation_delay") ? xml.number("animation_delay") : 1 / Loop::current().frameRate()),
      dim_(0, 0, std::trunc(xml.number("width") * scale), std::trunc(xml.number("height") * scale)) {
    if (isCyclic() && !(attributes & CYCLIC_LOAD_ATTRIBUTE))
        throw Error("Invalid configuration!! is_cyclic_animation needs is_cyclic_load, too");

    // Copies of its own: it unloads them whoever else shows the same files.
    const std::string owner = "film " + std::to_string(gameInfo.soundMngr().NewVirtalSceneId());
    Assets& assets = gameInfo.assets();
    for (int i = 0; i < xml.whole("num_images"); ++i) {
        const std::string file =
            xml.attribute("folder") + "/" + std::to_string(i) + xml.attribute("file_extention");
        images_.push_back(assets.Asset(assets.AddAsset(file, false, nullptr, true, false, owner)));
    }
    window_ = xml.isTrue("is_partial_load") ? std::min(PARTIAL_WINDOW, images_.size()) : images_.size();

    if (const Xml sound = xml.child("sound")) {
        sound_ = {gameInfo.soundMngr().AddXmlSound(sound, SoundMngr::GLOBAL_SCENE_ID),
                  sound.natural("sound_image_index"), sound.isTrue("is_periodic"),
                  sound.isTrue("stop_music")};
    }
}

// Loading

void ImagesAnimation::Load(Scope& scope, std::function<void()> onLoadComplete) {
    StopLoading();
    std::vector<AssetLoadInfo> first;
    for (std::size_t i = 0; i < window_ && !clock_; ++i)
        first.push_back({images_[i], gameInfo_.assets().globalAssetsPath()});
    loader_ = AssetsLoader(scope, first, [first, onLoadComplete] {
        const auto failed = [](const AssetLoadInfo& image) { return image.asset->isLoadFailed(); };
        if (!first.empty() && std::ranges::all_of(first, failed)) RequireFiles({first.front().asset});
        if (onLoadComplete) onLoadComplete();
    });
}

void ImagesAnimation::Unload() {
    StopLoading();
    for (const AssetPtr& image : images_) UnloadImage(*image);
}

void ImagesAnimation::UnloadImage(IAsset& image) const {
    unloadImagesOnly_ ? image.UnloadImage() : image.Unload();
}

/// Lets go of what lies behind, and asks for one image ahead: so the loads are spread over the film.
void ImagesAnimation::MoveWindow() {
    const auto isHeld = [](const IAsset& image) { return image.isLoaded() || image.isLoadingInProgress(); };
    for (std::size_t i = 0; i < images_.size(); ++i)
        if (i != shown_ && !IsInWindow(i) && isHeld(*images_[i])) UnloadImage(*images_[i]);
    for (std::size_t ahead = 0; ahead < window_; ++ahead) {
        const std::size_t i = (index_ + ahead) % images_.size();
        if (IsInWindow(i) && !isHeld(*images_[i]))
            return images_[i]->Load(loading_, gameInfo_.assets().globalAssetsPath());
    }
}

bool ImagesAnimation::IsInWindow(std::size_t image) const {
    if (window_ == images_.size()) return true;
    if (image >= index_) return image - index_ < window_;
    return (attributes_ & CYCLIC_LOAD_ATTRIBUTE) && image + images_.size() - index_ < window_;
}

// Playing

void ImagesAnimation::StartAnimation(Clock& clock, Scope& scope, std::function<void()> onAnimationComplete,
                                     double x, double y, bool addToStage, bool resetAnimationIndex) {
    StopLoading();
    soundChannel_ = nullptr;
    completed_.dropAll();
    if (onAnimationComplete) completed_.listen(scope, std::move(onAnimationComplete));
    clock_ = &clock;
    if (resetAnimationIndex || index_ >= images_.size()) index_ = 0;

    sprite_->removeChildren();
    screen_ = std::make_shared<Image>(nullptr);
    shown_ = NONE;
    ShowPresentImage();
    sprite_->setPlace(x, y);
    if (addToStage) gameInfo_.stage().addChild(sprite_);
    ScheduleTick();
}

void ImagesAnimation::ScheduleTick() {
    clock_->call(ticking_.anew(), delay_, [this] { ShowNextImage(); });
}

void ImagesAnimation::ShowNextImage() {
    if (shown_ == index_) {
        if (index_ == sound_.image) PlayFrameSound();
        ++index_;
    }
    const bool isThrough = index_ >= images_.size();
    if (isThrough && !isCyclic()) return End();
    if (isThrough) index_ = 0;
    ShowPresentImage();
    MoveWindow();
    ScheduleTick();
    if (isThrough) completed_.tell();
}

void ImagesAnimation::ShowPresentImage() {
    if (index_ >= images_.size() || !images_[index_]->isLoaded()) return;
    const TexturePtr texture = images_[index_]->texture();
    if (!texture) return void(++index_);
    screen_->setTexture(texture);
    screen_->name = std::to_string(index_);
    dim_.InitDisplayObjectDims(*screen_);
    sprite_->addChild(screen_);
    shown_ = index_;
}

void ImagesAnimation::End() {
    if (!(attributes_ & KEEP_LAST_IMAGE_ATTRIBUTE)) {
        sprite_->removeChildren();
        LeaveStage();
    }
    completed_.tell();
}

void ImagesAnimation::PlayFrameSound() {
    if (sound_.index == NONE || (sound_.isPeriodic && soundChannel_)) return;
    SoundMngr& sounds = gameInfo_.soundMngr();
    const ChannelPtr channel =
        sound_.isPeriodic ? sounds.PlayLoop(sounding_, sound_.index) : sounds.PlaySound(sound_.index);
    if (!channel) return;
    soundChannel_ = channel;
    if (sound_.stopsMusic && gameInfo_.setting().isMusicOn()) gameInfo_.musicMngr().Stop();
}

void ImagesAnimation::StopAnimation(bool removelastImage) {
    clock_ = nullptr;
    ticking_.end();
    sounding_.end();
    if (removelastImage) sprite_->removeChildren();
    LeaveStage();
    if (!soundChannel_) return;
    std::exchange(soundChannel_, nullptr)->stop();
    if (sound_.stopsMusic && gameInfo_.setting().isMusicOn()) gameInfo_.musicMngr().Play();
}

void ImagesAnimation::LeaveStage() {
    if (sprite_->parent() == &gameInfo_.stage()) sprite_->removeFromParent();
}

}  // namespace game
