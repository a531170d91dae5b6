/*
 * Plays a particle system at an object, and loads its files first when their texture is not there.
 * Animate then calls itself again once the load is done. The system is made when it is first
 * needed and used again after that, unless the loader's texture has changed.
 */
#include "framework/stage/animation/ParticleAnimator.h"

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

ParticleAnimator::ParticleAnimator(const Xml& xml, std::string assetId)
    : xml_(xml), assetId_(std::move(assetId)), loader_(xml.attribute("path"), assetId_) {}

ParticleAnimator::~ParticleAnimator() = default;

std::unique_ptr<ParticleAnimator> ParticleAnimator::GenerateParticle(const std::string& path) {
    const Xml element = Xml::make("particle");
    element.set("path", path);
    return std::make_unique<ParticleAnimator>(element);
}

std::unique_ptr<ParticleAnimator> ParticleAnimator::Clone() const {
    // The same path and asset id lead to the same registered files. The system is made at once, so
    // these must be loaded already.
    auto clone = std::make_unique<ParticleAnimator>(xml_, assetId_);
    clone->InitializeParticleSystem();
    return clone;
}

void ParticleAnimator::Animate(Clock& clock, const DisplayPtr& targetObject, double duration,
                               const Place& place) {
    const TexturePtr texture = loader_.texture();
    if (!texture) {
        loader_.Load(loading_.anew(), [this, &clock, targetObject, duration, place] {
            // Without this return a missing file would make Animate load it again and again.
            if (!loader_.texture()) return;  // its file is missing
            if (system_) system_->setScale(GlobalGameInfo::Instance().scale());
            Animate(clock, targetObject, duration, place);
        });
        return;
    }
    // Another animator of the same files may have released the texture that it was made with.
    if (system_ && texture_ != texture) {
        const double scale = system_->scale();
        // Drops only the system; the files stay, since the new system is made from them. The scale
        // is carried over by hand because the new one knows nothing of the old.
        Unload(false);
        InitializeParticleSystem()->setScale(scale);
    }
    if (!system_) InitializeParticleSystem();
    Container* parent = place.animateOnStage ? &GlobalGameInfo::Instance().stage() : targetObject->parent();
    // An object that stands in no container has nowhere to play the effect, unless it goes on the
    // stage.
    if (!parent) return;
    const Point at = PlaceFor(*targetObject, place);
    system_->setPlace(at.x, at.y);
    parent->addChild(system_);
    clock.add(life_, *system_);
    system_->start(duration);
}

Point ParticleAnimator::PlaceFor(const DisplayObject& target, const Place& place) const {
    const Rect bounds =
        place.animateOnStage ? target.boundsIn(GlobalGameInfo::Instance().stage()) : target.bounds();
    // The alignX and alignY flags count only when alignCenter is off: alignX alone gives the
    // middle across and the object's own y.
    return {place.alignCenter || place.alignX ? bounds.centre().x : target.x(),
            place.alignCenter || place.alignY ? bounds.centre().y : target.y()};
}

void ParticleAnimator::LoadParticleSystem() {
    if (!loader_.texture()) loader_.Load(loading_);
}

std::shared_ptr<Particles> ParticleAnimator::InitializeParticleSystem() {
    texture_ = loader_.texture();
    system_ = std::make_shared<Particles>(loader_.xml(), texture_);
    return system_;
}

void ParticleAnimator::Unload(bool loaderUnload) {
    // Ends what runs under this scope, such as the system's place on the clock, before the system
    // is disposed.
    life_.end();
    if (system_) system_->dispose();
    system_ = nullptr;
    texture_ = nullptr;
    if (loaderUnload) loader_.Unload();
}

}  // namespace game
