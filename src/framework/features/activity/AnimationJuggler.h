#pragma once

#include <set>

#include "framework/stage/needs/Needed.h"

namespace game {

/// The clock of a game. It knows who holds the game (the exit question, an offer of more coins), and stands
/// until all have let go. What is due on it waits as long: so a dialog of the game never meets another.
///
///     juggler().call(run(), 1, [this] { ShowResult(); });
class AnimationJuggler : public Clock {
public:
    enum class Pause { plain, exitDialog, coinOffer };

    void pause(Pause reason = Pause::plain);
    void run(Pause reason = Pause::plain);
    void runAnew() { pauses_.clear(); }  // whoever held it
    bool paused() const { return !pauses_.empty(); }
    Notice<bool> held;                           // true: it stands now; for what moves by itself
    void loop(Scope& scope, NeededSound sound);  // silent while it stands
    /// Once, until its end or the scope's. While the clock stands it waits, and then goes on where it was.
    void play(Scope& scope, NeededSound sound, std::function<void()> onEnd = nullptr);

    void advance(double seconds) override;

private:
    std::set<Pause> pauses_;
};

}  // namespace game
