/*
 * Shows a hand over the scene, either tapping on a target or moving from a tool to the pet.
 * Positions are measured in the stage's space when a method is called, so a target that moves
 * afterwards needs a new call.
 */
#include "activities/pet_care/PetHint.h"

#include "framework/features/hub/GameUtils.h"

namespace game::pet_care {

namespace {

constexpr double SIDE_SCALE = 0.6;
constexpr double DRAG_SECONDS = 1, REST_SECONDS = 3;

TexturePtr Picture(PetHint::Hand hand) {
    return GameUtils::instance()->HandPointer(hand == PetHint::Hand::fromSide ? "hand_pointer_side"
                                                                              : "hand_pointer");
}

}  // namespace

PetHint::PetHint(Hand hand, const ContainerPtr& scene)
    : hint_(Picture(hand), hand == Hand::fromSide ? SIDE_SCALE : 1, NONE, {}, scene) {}

void PetHint::Tap(const DisplayObject& target, double toTheRight) {
    const Point middle = target.boundsIn(Loop::current().stage()).centre();
    HintManager::ShowClickHint(hint_, {middle.x + toTheRight * hint_.HintWidth(), middle.y});
}

void PetHint::Drag(const DisplayObject& tool, const DisplayObject& pet) {
    const Stage& stage = Loop::current().stage();
    const Point from = tool.boundsIn(stage).centre();
    const Rect to = pet.boundsIn(stage);
    const double width = hint_.HintWidth(), height = hint_.HintHeight();
    hint_.Stop();
    // The hand aims at the upper part of the pet: with the pet's top at 200, its height 400 and a
    // hand 100 high, the move ends at 200 + 100 + 50 = 350.
    HintManager::ShowMoveHint(hint_, Point{from.x + width / 2, from.y},
                              {to.centre().x + width / 4, to.y + to.height / 4 + height / 2}, DRAG_SECONDS,
                              REST_SECONDS);
}

}  // namespace game::pet_care
