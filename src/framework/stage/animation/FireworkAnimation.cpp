#include "framework/stage/animation/FireworkAnimation.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/state/GlobalVariables.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/animation/FireworkBursts.h"

namespace game {

namespace {

constexpr double FRAMES_PER_SECOND = 12;
constexpr double FADING_SECONDS = 1;

GlobalGameInfo& Info() { return GlobalGameInfo::Instance(); }

}  // namespace

std::shared_ptr<FireworkAnimation> FireworkAnimation::Create(const Xml& xmlInfo) {
    const std::shared_ptr<FireworkAnimation> made(new FireworkAnimation(xmlInfo));
    Info().globals()[GlobalVariables::FIREWORK_ANIMATION] = made;
    return made;
}

std::shared_ptr<FireworkAnimation> FireworkAnimation::Shared() {
    return Info().globals()[GlobalVariables::FIREWORK_ANIMATION].as<FireworkAnimation>();
}

FireworkAnimation::FireworkAnimation(const Xml& xmlInfo)
    : sheet_(RequiredText(xmlInfo, "spriteshet_path"), xmlInfo.isTrue("persistent_bitmap"), false),
      soundSceneId_(Info().soundMngr().NewVirtalSceneId()),
      sound_(Info().soundMngr().AddXmlSound(Required(xmlInfo, "fireworks_sound"), soundSceneId_)) {
    const Xml prefixes = Required(xmlInfo, "firwork_prefixes");
    for (const char* name : {"prefix_1", "prefix_2", "prefix_3"}) {
        prefixes_.push_back(prefixes.attribute(name));
    }
}

void FireworkAnimation::Load(Scope& scope, std::function<void()> onLoadComplete) {
    if (++loadCounter_ >= MAX_LOAD_COUNER) throw Error("unexpected load counter");
    if (isLoaded_) {
        if (onLoadComplete) onLoadComplete();
        return;
    }
    if (!loaded_) loaded_ = std::make_shared<Notice<>>();
    if (onLoadComplete) loaded_->listen(scope, std::move(onLoadComplete));
    if (loadCounter_ > 1) return;
    sheet_.Load(load_, [this] { Info().soundMngr().LoadSounds(load_, soundSceneId_, [this] { Loaded(); }); });
}

void FireworkAnimation::Loaded() {
    isLoaded_ = true;
    std::exchange(loaded_, nullptr)->tell();
}

void FireworkAnimation::Unload() {
    if (loadCounter_ == 0) throw Error("unexpected load counter");
    if (--loadCounter_ > 0) return;
    StopAnimation();  // its pictures go
    load_.end();
    loaded_ = nullptr;
    isLoaded_ = false;
    sheet_.Unload();
    Info().soundMngr().UnloadSounds(soundSceneId_);
}

void FireworkAnimation::StartFireworks(const ContainerPtr& sprite, unsigned successSoundIndex,
                                       double delayInSec) {
    if (fading_.busy()) StopAnimation();  // else the end of the last show would end this one
    Utils::RandomizeArray(prefixes_);
    const double due = Loop::current().clock().time() + delayInSec;
    sheet_.LoadAtlas(show_, [this, sprite, successSoundIndex, due](bool isBuilt) {
        if (isBuilt) AddFireworks(sprite, successSoundIndex, due - Loop::current().clock().time());
    });
}

void FireworkAnimation::AddFireworks(const ContainerPtr& sprite, unsigned successSoundIndex, double delay) {
    std::vector<ClipPtr> bursts;
    for (const std::string& prefix : prefixes_) {
        const std::vector<TexturePtr> frames = sheet_.AtlasTextures(prefix);
        if (frames.empty()) {
            return FirebaseWrapper::LogError("FireworkAnimationError", "firework textures failed: " + prefix);
        }
        bursts.push_back(std::make_shared<Clip>(frames, FRAMES_PER_SECOND));
    }
    fireworks_.insert(fireworks_.end(), bursts.begin(), bursts.end());

    PlaySound(sound_);
    Clock& clock = Loop::current().clock();
    delay = std::max(delay, 0.0);
    StartFireworkBursts(clock, show_, sprite, bursts, delay);
    if (successSoundIndex != NONE) {
        clock.call(show_, delay, [this, successSoundIndex] { PlaySound(successSoundIndex); });
    }
}

void FireworkAnimation::PlaySound(unsigned index) {
    if (const ChannelPtr channel = Info().soundMngr().PlaySound(index)) channels_.push_back(channel);
}

void FireworkAnimation::StopAnimationSoftly() {
    for (const ClipPtr& firework : fireworks_) firework->setLoop(false);
    for (const ChannelPtr& channel : channels_) channel->setVolume(channel->volume() / 2);
    Loop::current().clock().call(fading_, FADING_SECONDS, [this] { StopAnimation(); });
}

void FireworkAnimation::StopAnimation() {
    show_.end();
    for (const ClipPtr& firework : std::exchange(fireworks_, {})) firework->dispose();
    for (const ChannelPtr& channel : std::exchange(channels_, {})) channel->stop();
}

}  // namespace game
