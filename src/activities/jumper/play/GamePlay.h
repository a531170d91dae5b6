#pragma once

#include <array>
#include <optional>

#include "activities/jumper/play/Tutorial.h"
#include "activities/jumper/stands/InfiniteTiles.h"

namespace game::jumper {

/// One game, of either mode, from its choice until it is left: the two halves of the screen that steer, the
/// tutorial that teaches them, and pauses. All that it has started ends with it.
class GamePlay {
public:
    /// What the dialog shows of a game that is over, and what analytics hears.
    struct Result {
        int shown, top;
        std::string kind;  // "level" or "score"
        int value;
    };

    virtual ~GamePlay();

    virtual std::string GetMode() const = 0;
    virtual void StartGame() = 0;  // lays it out
    bool Pause();                  // whether a game over deserves the dialog
    void Resume();
    virtual Result TakeResult() = 0;  // at a game over; it is stored
    virtual void RenewGame() = 0;     // goes on after that
    virtual void StoreProgress() const = 0;
    void Exit();

    virtual Jumper& jumper() const = 0;
    virtual InfiniteTiles& tilesManager() = 0;

protected:
    GamePlay(JumperGameInfo& info, Container& parent);

    void LayoutMain(const DisplayPtr& background, const DisplayPtr& front = nullptr);
    virtual bool IsTraining() const { return false; }
    virtual void OnNewTileReached(const Value& data) = 0;

    // The halves. One that is switched off, or waits for its turn in the tutorial, is let go.
    virtual void OnArrowPressed(Side side) = 0;
    virtual void OnArrowLifted() {}
    virtual void ArrowListener(Side side) = 0;  // each frame while it is held
    bool IsHeld(Side side) const { return isHeld_[Index(side)]; }
    void StopSliding();
    void SwitchArrows(bool on);
    static Pose PoseOf(Side side) { return side == Side::left ? Pose::left : Pose::right; }

    // The tutorial: first right, then left.
    void PlayToturial() { Teach(Side::right); }  // from its beginning
    bool IsToturialPlaying() const { return tutorial_.has_value(); }
    bool IsTeaching(Side side) const { return tutorial_ && tutorial_->side() == side; }
    bool EndToturialStep();  // true: that was the last

    JumperGameInfo& info_;
    const ContainerPtr sprite_ = std::make_shared<Container>();

private:
    static std::size_t Index(Side side) { return static_cast<std::size_t>(side); }

    void HearHalf(Side side, const TouchEvent& event);
    void LetGo(Side side);
    void Steer();
    void Teach(Side side);

    std::array<bool, 2> isHeld_ = {};
    bool areArrowsOn_ = true;
    std::optional<Halves> halves_;
    std::optional<Tutorial> tutorial_;
    Scope life_{nullptr};
};

}  // namespace game::jumper
