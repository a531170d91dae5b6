#pragma once

#include <list>

#include "activities/common/corners/LayoutBackButton.h"
#include "activities/pizza/Pizza.h"
#include "activities/pizza/Plate.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/dialogs/Dialog.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::pizza {

/// A pizza from its dough to its last bite: choose, spread the sauce, add toppings, watch it bake, eat it.
class PizzaActivity : public AnimationInterface {
public:
    explicit PizzaActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    // On the kitchen table.
    void OpenDoughSelection();
    void DoughTypeClicked(const std::string& name);
    void StartTomatoSaucePhase(unsigned dough);
    void OnTamatoToolMove(DisplayObject& bottle);
    void StartTopsPhase();
    void FillPlates();
    void TopsPhaseDone();

    // In the oven.
    void OpenOvenView();
    void AnimateFireParticle();
    void StartTimer();
    void PizzaIsReady();

    // In the garden.
    void StartEatingPhase();
    void Serve();
    void EnablePizzaClick();
    void OnPizzaClick();

    void Show(Dialog& layout, const ContainerPtr& parent, std::function<void()> onShown);
    void MoveObject(DisplayObject& object, double targetX, std::function<void()> onComplete);
    void FetchPizza(double targetX, std::function<void()> onComplete);  // the peel comes, and takes it there
    void WithdrawPeel(std::function<void()> onComplete);
    DisplayPtr Tool(const std::string& name) const;
    Dialog::Settings AboveBanner() const;
    void ResumeAds() const;
    void BackClick();

    const NeededSheet sheet_, masks_;
    const NeededSound hit_, ketchup_, slide_, sizzle_, bell_, yummy_, bite_;
    ParticleAnimator& fire_;
    const LayoutBackButton back_;
    Dialog background_, doughs_, tools_, plates_, oven_, garden_;
    DragDropTracker bottleTracker_;

    struct State {
        DisplayPtr back;
        std::shared_ptr<Pizza> pizza;
        ClipPtr dough, timer;
        bool isSquirting = false;
        ContainerPtr air;  // toppings on their way
        std::list<Plate> plates;
        ImagePtr finger;
    } now_;
    Scope baking_{&run()}, eating_{&run()};
};

}  // namespace game::pizza
