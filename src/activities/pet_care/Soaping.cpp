/*
 * Has the pet rubbed with soap until the lather is done. Picking a soap sets the bubbles' texture
 * and hands out the tool. Moves on the pet are then matched against the bubbles above the water,
 * and lather_ turns the touches into alphas and the bar's progress. bubbles_, touched and lather_
 * share one index, so their order must stay the same.
 */
#include "activities/pet_care/Soaping.h"

namespace game::pet_care {

namespace {

constexpr double SOAP_LIFT = 0.2;
constexpr double LEAST_TOUCH = 0.1;  // of a bubble's width
constexpr double FOAM_DEPTH = 0.25;  // of its height hangs over the tub's rim

std::vector<ImagePtr> BubblesAboveWater(const Bath& bath) {
    std::vector<ImagePtr> bubbles = bath.pet->Bubbles();
    std::erase_if(bubbles, [&bath](const ImagePtr& bubble) { return !bath.IsOnPet(*bubble); });
    return bubbles;
}

}  // namespace

Soaping::Soaping(Bath& bath)
    : RubbingStep(bath, {.prefix = "soap", .columns = 4, .margin = 0.25}, "soap_01"),
      bubbles_(BubblesAboveWater(bath)),
      lather_(bubbles_.size()) {
    bath.pet->Repeat("dirty_idle");
    bath.bar = bath.play.InitProgressbar("bath");
    AddFoam();
}

/// It stays to the end of the bath.
void Soaping::AddFoam() {
    const Rect tub = bath_.tub->bounds();
    const std::vector<ImagePtr> foams = bath_.play.images().getImages("b_1_");
    if (foams.empty()) throw Error("No sheet of the pet has a picture b_1_*");
    const ImagePtr& foam = foams.front();
    foam->touchable = false;
    foam->setWidth(0.9 * tub.width);
    // A quarter of the foam lies below the water line: with the line at 900 and a height of 100 it
    // reaches from 825 to 925.
    foam->setPlace(tub.x + 0.05 * tub.width, bath_.WaterLine() - (1 - FOAM_DEPTH) * foam->height());
    bath_.scene.addChildAt(foam, bath_.scene.indexOf(*bath_.tub) + 1);
}

void Soaping::Selected(const Image& item) {
    std::string number = item.name;
    // Leaves the digits: "soap_03" gives "03", which is read as 3, so the picture is "bubbles_3".
    std::erase_if(number, [](char letter) { return letter < '0' || letter > '9'; });
    bubbleTexture_ =
        bath_.play.images().getImage("bubbles_" + std::to_string(unsignedFrom(number)))->texture();
    HandOut(item, SOAP_LIFT);
    bath_.pet->PlayAnimationThenResume("dirty_wow", "dirty_idle");
}

void Soaping::Rubbed() {
    PlayToolSound(bath_.play.host.kit.sounds.soap);
    Giggle();

    std::vector<bool> touched;
    for (const ImagePtr& bubble : bubbles_) {
        const Rect place = bubble->boundsIn(bath_.scene);
        touched.push_back(place.overlaps(tool_->bounds()) &&
                          place.common(tool_->bounds()).width > LEAST_TOUCH * place.width);
        if (touched.back()) bubble->setTexture(bubbleTexture_);
    }
    lather_.Rub(touched);
    for (std::size_t i = 0; i < bubbles_.size(); ++i) bubbles_[i]->setAlpha(lather_.alpha(i));
    bath_.bar->setValue(lather_.progress());
    if (lather_.done()) Done();
}

void Soaping::Giggle() {
    // The first rub asks for "dirty_soap", and later ones ask for "dirty_bubble" about half the
    // time. React ignores either while a reaction still plays.
    if (!std::exchange(hasGiggled_, true)) return bath_.pet->React("dirty_soap", "dirty_idle");
    if (Loop::current().random() < 0.5) bath_.pet->React("dirty_bubble", "dirty_soap");
}

void Soaping::LetGo() {
    // Done may come in the middle of a drag, so the tool stays until the finger lets it go.
    if (lather_.done()) tool_->removeFromParent();
}

}  // namespace game::pet_care
