#pragma once

#include <functional>
#include <memory>

#include "framework/features/coins/Purse.h"

namespace game {

/// Coins that fly to their counter one after another and count as they land. Other prizes fly for the look
/// of it: they are stored before.
///
/// Nothing in the air is lost: a flight that is cut (it leaves the stage, the app leaves the front) pays what
/// is outstanding at once, and once. It lives on the stage, so nobody has to hold it.
class CoinFlight : public Container {
public:
    /// Starts the tweens of one coin, and answers the one whose end is the landing.
    using Path = std::function<Tween(Clock& clock, Scope& scope, Image& coin, Point to, double seconds)>;
    static Tween Swing(Clock& clock, Scope& scope, Image& coin, Point to, double seconds);  // and shrink

    struct Plan {
        TexturePtr texture = nullptr;  // none: they fly unseen
        unsigned coins = 1;
        Point from = {}, to = {};
        std::weak_ptr<DisplayObject> target = {};  // instead of `to`: its middle, as each coin starts

        unsigned worth = 1;                            // of each coin
        unsigned rest = 0;                             // comes after the last one
        std::shared_ptr<const Purse> purse = nullptr;  // they land in it; none: they are for the look of it

        double gap = 0.1, seconds = 1;  // from start to start; in the air
        double scale = 1;
        Path path = Swing;
        Container* parent = nullptr;  // none: the stage. Places are in its units.
    };

    /// `onComplete` comes with the last landing, or in the round after a cut; with no coins, at once.
    /// The coins land and pay also when its scope has ended.
    static std::shared_ptr<CoinFlight> Launch(Scope& scope, Plan plan,
                                              std::function<void()> onComplete = nullptr);

    Notice<> started;  // a coin, but for the first, which is under way when Launch returns
    Notice<> landed;   // a coin, and it is paid
    Notice<> ended;    // all is paid, by the last landing or by a cut

    bool flying() const { return flying_; }
    void Cut();
    void Abandon();  // a cut after which `onComplete` doesn't come

    std::string_view className() const override { return "CoinFlight"; }
    explicit CoinFlight(Plan plan);  // for Launch

private:
    void StartCoin();
    Point Destination() const;
    void Land(DisplayObject& coin);
    void Pay(unsigned amount);
    void End();

    const Plan plan_;
    unsigned owed_;
    unsigned landings_ = 0;
    bool flying_ = false;
    Tween completion_;  // the call of `onComplete`, which stands until the flight is over
};

}  // namespace game
