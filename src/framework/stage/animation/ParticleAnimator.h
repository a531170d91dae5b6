#pragma once

#include <memory>
#include <string>

#include "engine/effects/Particles.h"
#include "framework/stage/animation/ParticleLoader.h"

namespace game {

/// A particle effect that plays at an object, on the clock that it is given. It loads at its first use.
class ParticleAnimator {
public:
    explicit ParticleAnimator(const Xml& xml, std::string assetId = "global");  // with its `path`
    static std::unique_ptr<ParticleAnimator> GenerateParticle(const std::string& path);
    std::unique_ptr<ParticleAnimator> Clone() const;  // plays apart, on the same files, which are loaded
    ~ParticleAnimator();

    struct Place {
        bool animateOnStage = false;  // on top of the stage; else beside the object
        bool alignCenter = true;      // at its middle; else at its own place, and:
        bool alignX = false, alignY = false;
    };
    static constexpr double FOREVER = 1e300;
    void Animate(Clock& clock, const DisplayPtr& targetObject, double duration = FOREVER) {
        Animate(clock, targetObject, duration, {});
    }
    void Animate(Clock& clock, const DisplayPtr& targetObject, double duration, const Place& place);

    void Load(Scope& scope, std::function<void()> onLoadComplete) {
        loader_.Load(scope, std::move(onLoadComplete));
    }
    void LoadParticleSystem();
    std::shared_ptr<Particles> InitializeParticleSystem();
    void Unload(bool loaderUnload = true);  // the files, too, for all who share them
    const std::shared_ptr<Particles>& ParticleSystem() const { return system_; }  // or none
    std::vector<AssetPtr> files() const { return loader_.files(); }

private:
    Point PlaceFor(const DisplayObject& target, const Place& place) const;

    Xml xml_;
    std::string assetId_;
    ParticleLoader loader_;
    std::shared_ptr<Particles> system_;
    TexturePtr texture_;  // that it was made with
    Scope life_{nullptr}, loading_{&life_};
};

}  // namespace game
