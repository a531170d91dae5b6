#pragma once

#include "activities/frog/Supplies.h"
#include "activities/frog/Wheel.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/features/coins/CoinsCounter.h"

namespace game::frog {

/// What coins buy in a level: two hands that slow the wheel down, or a tornado that blows its hazards off.
class Helps {
public:
    Helps(Supplies& supplies, Clock& play, AnimationJuggler& show, Container& layer, Wheel& wheel,
          CoinsCounter& coinsCounter, double ground);  // on which the tornado walks

    void AddHelpButtons();     // offers one of the two
    void RefreshHelpButton();  // the level's help once more, if it has one that can help
    void FollowWheel();        // what can't help any more is not for sale

    bool timerMode() const { return holding_.busy(); }  // the hands are on the wheel
    void RemoveHands();

private:
    struct Help {
        const char* name;
        unsigned price;
        void (Helps::*start)();
    };
    std::string Look() const;  // whether the balance covers the price
    void RefreshLook();
    bool CanHelp() const;
    void removeHelpButton();
    void HelpOnClickButton();

    void StartHands();
    void HandViberation(double seconds, double press);
    void MakeDust();
    void RemoveDust();
    void LetGo();

    void StartTornado();

    Supplies& supplies_;
    Clock& play_;
    AnimationJuggler& show_;
    Container& layer_;
    Wheel& wheel_;
    CoinsCounter& coinsCounter_;
    const double ground_;

    const Help* help_ = nullptr;  // of this level
    ImagePtr helpButton_, costHelpImage_;
    ImagePtr leftHandImage_, rightHandImage_;
    std::vector<ClipPtr> dust_;
    double handsDate_ = 0;  // by the play's clock
    Scope life_{nullptr}, offered_{&life_}, hands_{&life_}, holding_{&hands_};
};

}  // namespace game::frog
