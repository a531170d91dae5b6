#pragma once

#include <vector>

#include "engine/clock/Clock.h"
#include "engine/data/Xml.h"
#include "engine/display/DisplayObject.h"
#include "engine/picture/Texture.h"

namespace engine {

/// Particles as a particle-designer file describes them. Moves while a clock carries it.
class Particles : public DisplayObject, public Animated {
public:
    Particles(const Xml& pex, TexturePtr texture);

    void start(double seconds = 1e300);  // at least one round's worth; may be called while it runs
    void stop();                         // living ones finish
    void clear();                        // all gone at once
    bool emitting() const { return emitSeconds_ > 0; }
    int count() const { return static_cast<int>(particles_.size()); }

    Notice<Particles&> finished;  // stopped, and the last one has gone

    /// A value and how far it may lie beside that.
    struct Spread {
        double value = 0, variance = 0;
    };
    struct Colour {
        Spread red, green, blue, alpha;  // 0 to 1
    };

    // As read from the file; code may change them at any time. Degrees, seconds, own units.
    bool radial = false;  // around the emitter, instead of thrown from it
    int maxParticles = 0;
    double emitterX = 0, emitterY = 0, emitterXVariance = 0, emitterYVariance = 0;
    Spread lifespan, startSize, endSize, startRotation, endRotation, angle;
    Colour startColour, endColour;
    Spread speed, radialAcceleration, tangentialAcceleration;  // thrown ones
    double gravityX = 0, gravityY = 0;
    Spread maxRadius, minRadius, rotatePerSecond;  // radial ones: from the greater radius to the smaller

    Rect ownBounds() const override;  // of the living ones
    std::string_view className() const override { return "Particles"; }
    void dispose() override;
    void draw(Painter& painter) override;

protected:
    void advance(double seconds) override;

private:
    struct Tint {
        double red = 0, green = 0, blue = 0, alpha = 0;
    };
    struct Particle {
        double age, life;
        Point place, origin, velocity;
        double radialAcceleration, tangentialAcceleration;
        double angle, turn, radius, shrink;
        double size, growth, rotation, spin;
        Tint colour, change;
    };

    Particle born() const;
    void throwOn(Particle& particle, double seconds) const;
    void emit(double seconds);
    Matrix placeOf(const Particle& particle) const;

    TexturePtr texture_;
    std::vector<Particle> particles_;
    double emitSeconds_ = 0;
    double waited_ = 0;  // since the last one was born
};

}  // namespace engine
