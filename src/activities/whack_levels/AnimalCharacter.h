#pragma once

#include <map>

#include "activities/common/Hole.h"
#include "activities/whack_levels/Supplies.h"

namespace game::whack_levels {

/// A mole, a friend or the bomb. In a hole, its clip's y goes from its height, out of sight, to 0, fully up.
class AnimalCharacter {
public:
    AnimalCharacter(const Supplies& supplies, const Kind& kind);

    void AttachToHole(const Hole& hole);
    bool IsHighEnough(const Hole& hole) const;  // for a hit
    void Kick(Clock& clock, Scope& scope);      // its reaction plays
    void DettachFromHole();

    const Kind& kind() const { return kind_; }
    Clip& GetAnimation() const { return *animation_; }
    Rect place() const;  // in the hole's parent, with the part that is still hidden

private:
    const Kind& kind_;
    const ClipPtr animation_;
    ContainerPtr sprite_;
};

/// Characters are made once and come up again and again.
class AnimalsPool {
public:
    explicit AnimalsPool(const Supplies& supplies) : supplies_(supplies) {}

    std::unique_ptr<AnimalCharacter> GetAnimal(const Kind& kind);
    void PutAnimal(std::unique_ptr<AnimalCharacter> animal);  // out of its hole, too
    void Unload() { idle_.clear(); }

private:
    const Supplies& supplies_;
    std::multimap<const Kind*, std::unique_ptr<AnimalCharacter>> idle_;
};

}  // namespace game::whack_levels
