#pragma once

#include <functional>
#include <string>

#include "framework/features/coins/CoinsCounter.h"
#include "framework/screens/standard/DailyBonus.h"
#include "framework/stage/dialogs/Dialog.h"
#include "framework/stage/needs/Needs.h"

namespace game {

class Scene;

/// A present on each new day: the seven days of a `daily_reward` element, of which the current one pulses.
/// A tap on any of them gives its coins and spins, and the dialog closes by itself.
/// A private member of its scene, who holds the callbacks.
class DailyBonusDialog {
public:
    using Done = std::function<void()>;

    /// The handler hears that won spins have arrived.
    DailyBonusDialog(const Xml& xml, Scene& scene, Done postRewardHandler = nullptr);

    void Load(Done onLoadComplete = nullptr);  // nothing, when today's bonus was granted

    /// False: today's bonus was granted, and `onHandleComplete` has come. Else that comes as the dialog
    /// closes, and then `onComplete`. Without a counter or a control, the scene's icons take the prizes.
    bool ShowDialog(CoinsCounterPtr coinsCounter = nullptr, DisplayPtr spinnerControl = nullptr,
                    Done onComplete = nullptr, Done onHandleComplete = nullptr);
    void Dismiss();  // its scene goes: nobody is called

private:
    void Show();
    DisplayPtr MakeCell(const Xml& day) const;
    std::string CurrentDay() const;

    void ButtonClicked();
    void FlySpins(unsigned spins, Point from, bool thenClose);
    void Close();
    void UnloadWhenUnused();

    const Xml xml_;
    Scene& scene_;
    const Done postRewardHandler_;
    DailyBonus bonus_;
    Needs needs_;
    const NeededSheet sheet_;  // not the dialog's own, as spins may fly on after it has closed
    Dialog dialog_;

    struct Showing {
        CoinsCounterPtr counter;
        DisplayPtr spinner;
        Done onComplete, onHandleComplete;
    };
    Showing now_;
    Scope loading_{nullptr}, showing_{nullptr}, spinsFlying_{nullptr};
};

}  // namespace game
