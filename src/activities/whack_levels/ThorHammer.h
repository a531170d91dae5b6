#pragma once

#include "activities/whack_levels/Effects.h"
#include "framework/features/coins/CoinsCounter.h"

namespace game::whack_levels {

/// The button that calls down the thunder: once in a play for nothing, then for coins. It is grey while it is
/// not to be had.
class ThorHammer {
public:
    static constexpr unsigned THOR_HAMMER_PRICE = 15;  // drawn as "hammer_price"
    static constexpr int DEFAULT_THOR_HAMMER_NUM = 1;

    ThorHammer(const Supplies& supplies, Effects& effects, Clock& juggler, CoinsCounterPtr coinsCounter,
               std::function<void()> onTap);

    void AddThorHammer(Container& layer) const { layer.addChild(button_); }
    void HideThorHammer();  // a thunder ends with it
    void Allow(bool allowed) { isAllowed_ = allowed; }

    bool Strike();  // pays and thunders; false: it is not to be had now
    double thunderSeconds() const { return thunder_->totalTime(); }
    bool IsThundering() const { return thundering_.busy(); }

private:
    bool IsToBeHad() const;
    void ShowWhetherToBeHad();
    void EndThunder();

    const NeededSound sound_;
    Effects& effects_;
    Clock& juggler_;
    const CoinsCounterPtr coinsCounter_;
    const ContainerPtr button_ = std::make_shared<Container>();
    const ImagePtr price_;  // on it, once it isn't free any more
    const ClipPtr thunder_;
    int available_ = DEFAULT_THOR_HAMMER_NUM;
    bool isAllowed_ = true, isGrey_ = false;
    Scope life_{nullptr}, thundering_{&life_};
};

}  // namespace game::whack_levels
