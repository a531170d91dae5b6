#pragma once

#include "activities/jumper/Events.h"
#include "activities/jumper/JumperStorage.h"
#include "activities/jumper/PenguineJump.h"
#include "activities/jumper/play/JumpyGamePlay.h"
#include "activities/jumper/play/SleepyGamePlay.h"
#include "tests/support/RealApp.h"

namespace game::jumper {

/// The real app on the jumper's mode screen, and a child who knows how to steer.
class Climber : public support::RealApp {
public:
    using Motion = Jumper::Motion;

    explicit Climber(const Setup& setup = {}) : RealApp("penguine_jump", setup) {}

    void SkipTutorials() {
        JumperStorage::SetIsFirstPlaySleepyMode();
        JumperStorage::SetIsFirstPlayJumpyMode();
    }
    void Choose(const std::string& mode) {
        player.seconds(0.6);
        player.tap("play_" + mode);
        ASSERT_TRUE(waitFor([this] { return gamePlay() && !loop.away(); }));
        if (mode == "sleepy") player.seconds(0.6);
    }

    GamePlay* gamePlay() const { return game<PenguineJump>().gamePlay(); }
    SleepyGamePlay& levels() const { return dynamic_cast<SleepyGamePlay&>(*gamePlay()); }
    JumpyGamePlay& endless() const { return dynamic_cast<JumpyGamePlay&>(*gamePlay()); }
    Jumper& penguin() const { return gamePlay()->jumper(); }
    const std::vector<TilePtr>& stands() const { return gamePlay()->tilesManager().tiles(); }
    TilePtr NextStand() const { return gamePlay()->tilesManager().GetNextTile(penguin().CurrentTile()); }
    TilePtr First(TileType type) const {
        const auto found = std::ranges::find(stands(), type, &TileBase::Type);
        return found == stands().end() ? nullptr : *found;
    }
    bool Is(Motion motion) const { return penguin().motion() == motion; }
    bool Becomes(Motion motion) {
        return waitFor([this, motion] { return Is(motion); }, 20);
    }

    /// One finger on that half of the screen, or none.
    void Hold(std::optional<Side> side) {
        if (side == held_) return;
        if (held_) player.lift();
        held_ = side;
        const Stage& stage = loop.stage();
        if (side)
            player.press({stage.stageWidth() * (side == Side::left ? 0.3 : 0.7), stage.stageHeight() * 0.7});
    }
    double WayTo(const TileBase& stand) const {
        return stand.x() + stand.width() / 2 - penguin().x() - penguin().width() / 4;
    }
    static Side SideOf(double offset) { return offset < 0 ? Side::left : Side::right; }

    /// A round of steering to above the middle of a stand.
    void SteerTo(const TileBase& stand) {
        const double offset = WayTo(stand);
        Hold(std::abs(offset) > stand.width() / 5 ? std::optional(SideOf(offset)) : std::nullopt);
        player.rounds(1);
    }

    /// In levels: a jump to the next stand, with the finger lifted before the fall.
    void Hop() {
        const TilePtr next = NextStand();
        Hold(SideOf(WayTo(*next)));
        player.rounds(1);
        for (int i = 0; i < 200 && held_ && !Is(Motion::standing) && SideOf(WayTo(*next)) == held_; ++i)
            player.rounds(1);
        Hold({});
        ASSERT_TRUE(Becomes(Motion::standing));
    }

    /// Lets it fall from there, whatever it was doing on its own.
    void DropFrom(double x, double y) {
        penguin().setPlace(x, y);
        penguin().ChangeAnimation(Pose::fall);
        penguin().Start(0);
    }
    void FallOff() {
        const int before = events("activity_completion");
        DropFrom(-500, loop.stage().stageHeight() - 100);
        ASSERT_TRUE(waitFor([this, before] { return events("activity_completion") > before; }, 2));
    }

    void AskAndStay() { play({"tap back_btn", "seconds 0.7", "tap cancel"}); }

private:
    std::optional<Side> held_;
};

}  // namespace game::jumper
