#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/features/coins/CoinFlight.h"
#include "framework/features/coins/CoinsCounterState.h"

namespace game {

class ButtonClickTracker;
class CoinsCounter;
class CounterFace;
class MoreCoinsOffer;

using CoinsCounterPtr = std::shared_ptr<CoinsCounter>;

/// A balance on the screen: coins fly to it, prices spring out of it, and a tap on it offers more.
///
///     counter_ = CoinsCounter::create();      // in Run(): it needs the hub's coins sheet
///     layer().addChild(counter_);             // and goes with the layer
///     counter_->flyCoins(3, place);           // paid however the flight ends
///     if (counter_->Spend(40)) GiveBooster(); // else the child is offered more coins
class CoinsCounter : public Container {
public:
    using Done = std::function<void()>;

    struct Settings {
        std::string name = CoinsCounterState::ACTIVITIES;  // of the balance
        unsigned maxDigits = 5;                            // padded with zeros to that many
        Rect numbers = {91, 18, 83, 35};                   // their box, in design units
        bool animateCoinsDecrease = true;
        std::string bgTexture = "coins_counter";
        bool updateCoinsInstance = true;
    };
    static CoinsCounterPtr create() { return create(Settings{}); }
    static CoinsCounterPtr create(const Settings& settings);  // at the design scale
    ~CoinsCounter() override;

    static CoinsCounterPtr instance();  // the current one; none when that was disposed
    void MakeCurrent();
    static CoinsCounterPtr OnStage();  // the first one there, or none

    // The balance.
    unsigned Value() const { return state_->Value(); }
    void SetValue(unsigned value);  // a lower one springs out in red
    /// Takes the price when the balance covers it; else it opens the offer of more coins and answers false.
    bool Spend(unsigned price);
    unsigned Increase(unsigned count, bool refreshUI = true);  // the new balance
    void RefreshValue(bool contextRestore = false);            // shows what was changed elsewhere
    bool AnimateCoinsDecrease;

    // Earning. Places are on the stage, or in `parent`. The forms with a scope call back with the last
    // landing, or in the round after a cut; with no coins, at once.
    struct Flying {
        bool increaseCounter = true;  // false: they are paid already
        const Container* parent = nullptr;
        unsigned increaseBy = 1;
    };
    void flyCoins(unsigned numCoins, Point flyFrom) { flyCoins(life(), numCoins, flyFrom, nullptr); }
    void flyCoins(Scope& scope, unsigned numCoins, Point flyFrom, Done onComplete) {
        flyCoins(scope, numCoins, flyFrom, std::move(onComplete), Flying{});
    }
    void flyCoins(Scope& scope, unsigned numCoins, Point flyFrom, Done onComplete, const Flying& how);
    /// Any amount, in eleven coins at most.
    void flyTooMuchCoins(Scope& scope, unsigned numCoins, Point flyFrom, Done onComplete = nullptr,
                         const Container* parent = nullptr);
    /// One coin mostly, else two or three; it answers how many.
    unsigned flyRandomCoins(Point flyFrom) { return flyRandomCoins(life(), flyFrom, nullptr); }
    unsigned flyRandomCoins(Scope& scope, Point flyFrom, Done onComplete);
    /// By the chances for one coin, two, and so on. When none of them falls, it answers 0 and calls nobody.
    unsigned flyCoinsPercent(const std::vector<double>& percentArray, Point flyFrom) {
        return flyCoinsPercent(life(), percentArray, flyFrom, nullptr);
    }
    unsigned flyCoinsPercent(Scope& scope, const std::vector<double>& percentArray, Point flyFrom,
                             Done onComplete);
    /// By a plan of one's own, into the balance of that counter, or without one into the shared balance.
    static std::shared_ptr<CoinFlight> Fly(Scope& scope, const CoinsCounterPtr& counter,
                                           CoinFlight::Plan plan);
    void PlayCoinsSound();
    std::string coinTextureName = "coin";  // in the coins sheet

    // More coins: the shop, a video, or the note that there is none. A game stands still meanwhile.
    void ShowMoreCoinsDialog();
    Notice<> OnMoreCoinsShowed, OnMoreCoinsClosed;

    std::string text() const;  // that its digits show
    std::string_view className() const override { return "CoinsCounter"; }
    Rect boundsBy(const Matrix& matrix) const override;  // at rest, also while it bumps
    void dispose() override;

    explicit CoinsCounter(const Settings& settings);  // for create

private:
    void Init();
    void Launch(Scope& scope, unsigned coins, unsigned rest, Point from, Done onComplete, const Flying& how);
    void Approach();
    void Sparkle();
    void ShowLandings(CoinFlight& flight);
    void FlightEnded();
    void CutFlights();

    const std::shared_ptr<CoinsCounterState> state_;
    const std::shared_ptr<CounterFace> face_;
    std::unique_ptr<MoreCoinsOffer> offer_;
    std::unique_ptr<ButtonClickTracker> tap_;
    std::vector<std::shared_ptr<CoinFlight>> flights_;
    bool isDisposed_ = false;
    Scope approaching_{&life()};
};

// For whoever has no counter of its own: by the one on the stage, else straight with the balance.
bool SpendCoins(unsigned price);
void EarnCoins(unsigned amount);

}  // namespace game
