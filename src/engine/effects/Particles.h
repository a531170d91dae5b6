#pragma once

#include "engine/clock/Clock.h"
#include "engine/data/Xml.h"
#include "engine/display/DisplayObject.h"
#include "engine/picture/Texture.h"

namespace engine {

/// Particles as a particle-designer file describes them. Moves while a clock carries it.
class Particles : public DisplayObject, public Animated {
public:
    Particles(const Xml& pex, TexturePtr texture);

    void start(double seconds = 1e300);  // at least one round's worth
    void stop(bool clear = false);       // living ones finish
    void clear();
    bool emitting() const;
    int count() const;

    // From code as from the file.
    struct Colour {
        double red, green, blue, alpha;
    };
    double emitterX = 0, emitterY = 0;
    double maxRadius = 0, maxRadiusVariance = 0, minRadius = 0, minRadiusVariance = 0;
    double startSize = 0, startSizeVariance = 0, endSize = 0, endSizeVariance = 0;
    double lifespan = 0, lifespanVariance = 0, speed = 0, speedVariance = 0;
    double emitAngle = 0, emitAngleVariance = 0, gravityX = 0, gravityY = 0;
    double emitterXVariance = 0, emitterYVariance = 0;
    int maxParticles = 0;
    Colour startColour{}, startColourVariance{}, endColour{}, endColourVariance{};

    Notice<Particles&> finished;  // stopped, and the last one has gone

    Rect ownBounds() const override;
    std::string_view className() const override { return "Particles"; }
    void dispose() override;
    void draw(Painter& painter) override;

protected:
    void advance(double seconds) override;

private:
    struct Particle;
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace engine
