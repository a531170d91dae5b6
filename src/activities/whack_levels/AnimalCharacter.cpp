#include "activities/whack_levels/AnimalCharacter.h"

#include "activities/common/Placing.h"

namespace game::whack_levels {

namespace {

constexpr double FRAMES_PER_SECOND = 12;
constexpr double CUT_LINE = 0.8;                            // of the hole's height
constexpr double MOLE_SHOWING = 0.28, OTHER_SHOWING = 0.1;  // of its height above the lip, to be hit

}  // namespace

AnimalCharacter::AnimalCharacter(const Supplies& supplies, const Kind& kind)
    : kind_(kind), animation_(supplies.characters.MakeClip(kind.prefix, FRAMES_PER_SECOND)) {
    animation_->setScale(PictureScale(supplies.xml));
    animation_->setLoop(kind.role == Kind::mole);  // the thunder outlasts a mole's frames; smoke is gone once
}

void AnimalCharacter::AttachToHole(const Hole& hole) {
    animation_->stop();
    sprite_ = hole.Lower(animation_, CUT_LINE);
}

bool AnimalCharacter::IsHighEnough(const Hole& hole) const {
    const double showing = kind_.role == Kind::mole ? MOLE_SHOWING : OTHER_SHOWING;
    return place().y + showing * place().height < hole.GetClosedY();
}

void AnimalCharacter::Kick(Clock& clock, Scope& scope) {
    if (kind_.role == Kind::bomb) animation_->setY(0);
    animation_->play();
    clock.add(scope, *animation_);
}

void AnimalCharacter::DettachFromHole() {
    animation_->setFilter(nullptr);
    animation_->removeFromParent();
    sprite_->dispose();
}

Rect AnimalCharacter::place() const {
    return {sprite_->x(), sprite_->y() + animation_->y(), animation_->width(), animation_->height()};
}

std::unique_ptr<AnimalCharacter> AnimalsPool::GetAnimal(const Kind& kind) {
    auto idle = idle_.extract(&kind);
    return idle ? std::move(idle.mapped()) : std::make_unique<AnimalCharacter>(supplies_, kind);
}

void AnimalsPool::PutAnimal(std::unique_ptr<AnimalCharacter> animal) {
    animal->DettachFromHole();
    const Kind* kind = &animal->kind();
    idle_.emplace(kind, std::move(animal));
}

}  // namespace game::whack_levels
