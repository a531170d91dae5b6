#include "engine/effects/Particles.h"

#include <algorithm>
#include <cmath>

#include "engine/host/Loop.h"
#include "engine/picture/Painter.h"

namespace engine {

namespace {

constexpr double oneRound = 1.0 / 60;

Particles::Spread spread(const Xml& pex, const char* value, const char* variance) {
    return {pex.child(value).number("value"), pex.child(variance).number("value")};
}

Particles::Colour colour(const Xml& pex, const char* value, const char* variance) {
    const Xml middle = pex.child(value), away = pex.child(variance);
    const auto channel = [&](const char* name) {
        return Particles::Spread{middle.number(name), away.number(name)};
    };
    return {channel("red"), channel("green"), channel("blue"), channel("alpha")};
}

double some(const Particles::Spread& spread) {
    return spread.value + spread.variance * (2 * Loop::current().random() - 1);
}

unsigned byte(double part) { return static_cast<unsigned>(std::lround(std::clamp(part, 0.0, 1.0) * 255)); }

}  // namespace

Particles::Particles(const Xml& pex, TexturePtr texture)
    : radial(pex.child("emitterType").whole("value") == 1),
      maxParticles(pex.child("maxParticles").whole("value")),
      emitterXVariance(pex.child("sourcePositionVariance").number("x")),
      emitterYVariance(pex.child("sourcePositionVariance").number("y")),
      lifespan(spread(pex, "particleLifeSpan", "particleLifespanVariance")),
      startSize(spread(pex, "startParticleSize", "startParticleSizeVariance")),
      endSize(spread(pex, "finishParticleSize", "FinishParticleSizeVariance")),
      startRotation(spread(pex, "rotationStart", "rotationStartVariance")),
      endRotation(spread(pex, "rotationEnd", "rotationEndVariance")),
      angle(spread(pex, "angle", "angleVariance")),
      startColour(colour(pex, "startColor", "startColorVariance")),
      endColour(colour(pex, "finishColor", "finishColorVariance")),
      speed(spread(pex, "speed", "speedVariance")),
      radialAcceleration(spread(pex, "radialAcceleration", "radialAccelVariance")),
      tangentialAcceleration(spread(pex, "tangentialAcceleration", "tangentialAccelVariance")),
      gravityX(pex.child("gravity").number("x")),
      gravityY(pex.child("gravity").number("y")),
      maxRadius(spread(pex, "maxRadius", "maxRadiusVariance")),
      minRadius(spread(pex, "minRadius", "minRadiusVariance")),
      rotatePerSecond(spread(pex, "rotatePerSecond", "rotatePerSecondVariance")),
      texture_(std::move(texture)) {
    if (pex.child("blendFuncDestination").whole("value") == 1) setBlend(Blend::add);
    touchable = false;  // sparks fly over what a finger means
}

void Particles::start(double seconds) {
    if (emitSeconds_ <= 0) waited_ = 0;
    emitSeconds_ = std::max(seconds, oneRound);
}

void Particles::stop() { emitSeconds_ = 0; }

void Particles::clear() {
    particles_.clear();
    changed();
}

void Particles::dispose() {
    stop();
    clear();
    leaveClock();
    DisplayObject::dispose();
}

void Particles::advance(double seconds) {
    if (particles_.empty() && emitSeconds_ <= 0) return;
    for (Particle& particle : particles_) throwOn(particle, seconds);
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
    emit(seconds);
    changed();
    if (particles_.empty() && emitSeconds_ <= 0) finished.tell(*this);
}

// As many a second as are alive together in one life.
void Particles::emit(double seconds) {
    if (emitSeconds_ <= 0 || maxParticles <= 0) return;
    const double pause = std::max(lifespan.value, 0.001) / maxParticles;
    waited_ += std::min(seconds, emitSeconds_);
    emitSeconds_ -= seconds;
    for (; waited_ >= pause; waited_ -= pause) {
        if (count() >= maxParticles) continue;
        particles_.push_back(born());
        throwOn(particles_.back(), waited_ - pause);
    }
}

Particles::Particle Particles::born() const {
    Particle particle{};
    particle.life = std::max(some(lifespan), 0.001);
    const double perSecond = 1 / particle.life;

    particle.origin = {emitterX, emitterY};
    particle.place = {some({emitterX, emitterXVariance}), some({emitterY, emitterYVariance})};
    particle.angle = some(angle) * radiansPerDegree;
    const double pace = some(speed);
    particle.velocity = {pace * std::cos(particle.angle), pace * std::sin(particle.angle)};
    particle.radialAcceleration = some(radialAcceleration);
    particle.tangentialAcceleration = some(tangentialAcceleration);
    particle.turn = some(rotatePerSecond) * radiansPerDegree;
    particle.radius = some(maxRadius);
    particle.shrink = (some(minRadius) - particle.radius) * perSecond;

    particle.size = std::max(some(startSize), 0.1);
    particle.growth = (std::max(some(endSize), 0.1) - particle.size) * perSecond;
    particle.rotation = some(startRotation) * radiansPerDegree;
    particle.spin = (some(endRotation) * radiansPerDegree - particle.rotation) * perSecond;

    const auto channel = [&](double Tint::*to, Spread Colour::*from) {
        particle.colour.*to = some(startColour.*from);
        particle.change.*to = (some(endColour.*from) - particle.colour.*to) * perSecond;
    };
    channel(&Tint::red, &Colour::red);
    channel(&Tint::green, &Colour::green);
    channel(&Tint::blue, &Colour::blue);
    channel(&Tint::alpha, &Colour::alpha);
    return particle;
}

void Particles::throwOn(Particle& particle, double seconds) const {
    particle.age += seconds;
    if (radial) {
        particle.angle += particle.turn * seconds;
        particle.radius += particle.shrink * seconds;
        particle.place = {emitterX - std::cos(particle.angle) * particle.radius,
                          emitterY - std::sin(particle.angle) * particle.radius};
    } else {
        const double x = particle.place.x - particle.origin.x, y = particle.place.y - particle.origin.y;
        const double distance = std::max(std::hypot(x, y), 0.01);
        const double out = particle.radialAcceleration / distance;
        const double around = particle.tangentialAcceleration / distance;
        particle.velocity.x += (gravityX + x * out - y * around) * seconds;
        particle.velocity.y += (gravityY + y * out + x * around) * seconds;
        particle.place.x += particle.velocity.x * seconds;
        particle.place.y += particle.velocity.y * seconds;
    }
    particle.size += particle.growth * seconds;
    particle.rotation += particle.spin * seconds;
    for (const auto channel : {&Tint::red, &Tint::green, &Tint::blue, &Tint::alpha})
        particle.colour.*channel += particle.change.*channel * seconds;
}

Matrix Particles::placeOf(const Particle& particle) const {
    const double scale = particle.size / std::max(texture_->width(), 1.0);
    const double cos = std::cos(particle.rotation) * scale, sin = std::sin(particle.rotation) * scale;
    return {cos, sin, -sin, cos, particle.place.x, particle.place.y};
}

void Particles::draw(Painter& painter) {
    if (!texture_) return;
    const Rect centred{-texture_->width() / 2, -texture_->height() / 2, texture_->width(),
                       texture_->height()};
    for (const Particle& particle : particles_) {
        const Tint& colour = particle.colour;
        painter.picture(*texture_, centred, placeOf(particle),
                        {.tint = byte(colour.red) << 16 | byte(colour.green) << 8 | byte(colour.blue),
                         .alpha = std::clamp(colour.alpha, 0.0, 1.0)});
    }
}

Rect Particles::ownBounds() const {
    if (particles_.empty() || !texture_) return {emitterX, emitterY, 0, 0};
    const Rect centred{-texture_->width() / 2, -texture_->height() / 2, texture_->width(),
                       texture_->height()};
    Rect all = placeOf(particles_.front()).bounds(centred);
    for (const Particle& particle : particles_) all = all.united(placeOf(particle).bounds(centred));
    return all;
}

}  // namespace engine
