#include "framework/features/supplies/Supplies.h"

#include "framework/base/utils/Required.h"
#include "framework/features/supplies/LoadingPage.h"
#include "framework/features/supplies/SharedSounds.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"
#include "framework/stage/widgets/ClipGroup.h"

namespace game {

namespace {

constexpr unsigned FIGURES_AT_ONCE = 2;

}  // namespace

Supplies::Supplies(const Xml& gameUtils, SoundMngr& soundMngr)
    : xml_(gameUtils),
      sounds_(std::make_unique<SharedSounds>(xml_, soundMngr)),
      loadingPage_(std::make_unique<LoadingPage>(xml_.child("loading_animation"))),
      coinsSheet_(AtlasLoader::IfGiven(xml_.child("coins"), "spritesheet")),
      soundMngr_(soundMngr) {
    for (const Xml& sheet : xml_.child("spritesheets").children("spritesheet"))
        sheets_[sheet.attribute("id")] = std::make_unique<AtlasLoader>(RequiredText(sheet, "path"));
    for (const Xml& particle : xml_.child("particles").children("particle"))
        particles_[particle.attribute("id")] = std::make_unique<ParticleAnimator>(particle);
    if (const Xml clips = xml_.child("movieclip_group")) clips_ = std::make_unique<ClipGroup>(clips);
    if (const Xml figures = xml_.child("dragon_animations"))
        figures_ = std::make_unique<SkeletonGroupLoader>(figures);
    instance_ = this;
}

Supplies::~Supplies() { instance_ = nullptr; }

// The loading page

void Supplies::AddLoadingAnimation() { loadingPage_->Show(); }
void Supplies::RemoveLoadingAnimation() { loadingPage_->Remove(); }
AtlasLoader* Supplies::LoadingAtlas() const { return loadingPage_->sheet.get(); }

std::string Supplies::loadingFunction() const {
    return xml_.child("loading_animation").attribute("loading_function");
}

// Sounds

void Supplies::LoadGlobalSounds(Scope& scope, Done onComplete) {
    sounds_->Load(scope, std::move(onComplete));
}

unsigned Supplies::globalSounds(const std::string& name) const { return sounds_->Named(name); }

std::vector<unsigned> Supplies::SoundAssetIds(const std::vector<std::string>& names) const {
    return sounds_->Known(names);
}

void Supplies::PlaySounds(Scope& scope, const std::vector<std::string>& names, std::vector<double> delays,
                          Done onComplete, const std::string& soundsId) {
    soundMngr_.PlaySounds(scope, SoundAssetIds(names), std::move(onComplete), std::move(delays), soundsId);
}

ChannelPtr Supplies::PlayRandomSound(Scope& scope, const std::vector<std::string>& names, Done onComplete) {
    return sounds_->PlayOneOf(scope, names, std::move(onComplete));
}

void Supplies::PlayBubbleSound() { soundMngr_.PlaySound(sounds_->bubble); }

void Supplies::PlayCorrectDropSound() {
    if (sounds_->correctDrop) sounds_->correctDrop->PlayRandomSound();
}

void Supplies::PlayInorrectDropSound() {
    if (sounds_->incorrectDrop) sounds_->incorrectDrop->PlayRandomSound();
}

void Supplies::PlayCoinsSound() { soundMngr_.PlaySound(sounds_->coins); }
void Supplies::PlayCoinsDecreaseSound() { soundMngr_.PlaySound(sounds_->coinsDecrease); }

// Sheets, particles and figures

AtlasLoader* Supplies::globalSpritesheets(const std::string& id) const {
    const auto found = sheets_.find(id);
    return found == sheets_.end() ? nullptr : found->second.get();
}

ParticleAnimator* Supplies::globalParticles(const std::string& id) const {
    const auto found = particles_.find(id);
    return found == particles_.end() ? nullptr : found->second.get();
}

void Supplies::LoadAnimations(Scope& scope, Done onLoadComplete) {
    if (!figures_ || std::exchange(areFiguresLoaded_, true)) {
        if (onLoadComplete) onLoadComplete();
        return;
    }
    AddLoadingAnimation();
    figures_->IterativeLoad(scope, FIGURES_AT_ONCE, std::move(onLoadComplete));
}

DisplayPtr Supplies::FindObjectOfType(std::string_view type, const Container* root) {
    if (!root) root = &Loop::current().stage();
    for (const DisplayPtr& child : root->children()) {
        if (child->className().find(type) != std::string_view::npos) return child;
        const auto* container = dynamic_cast<const Container*>(child.get());
        if (const DisplayPtr found = container ? FindObjectOfType(type, container) : nullptr) return found;
    }
    return nullptr;
}

}  // namespace game
