#pragma once

#include <optional>
#include <vector>

#include "activities/common/Scenery.h"
#include "activities/shapes/Board.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/animation/TransitionPlayer.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::shapes {

/// A blackboard of three shapes by three colours. Two cells show how it goes; a turtle brings the other seven
/// on its paper, and the child drags each to its cell.
class ShapesAndColorsMatch : public AnimationInterface {
public:
    explicit ShapesAndColorsMatch(const Xml& xml);

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void Run() override;
    void Stopped() override;

private:
    std::shared_ptr<Board> MakeBoard() const;
    ImagePtr ShapeAt(unsigned cell) const;
    unsigned CurrentCell() const { return now_.puzzle.showOrder[now_.filled]; }

    void ScoterCompleted(const ClipPtr& scooter);
    void SolveQuestion();
    void SetCurrentShape();
    void OnStartDrag(const DisplayPtr& shape);
    void OnStopDrag(const DisplayPtr& shape);

    const NeededSheet sheet_;
    const Scenery scenery_;
    std::vector<NeededSound> familyNames_;

    struct State {
        Puzzle puzzle;
        unsigned filled = 0;
        std::shared_ptr<Board> board;
        Point paper, dragStart;
        HeldSound shapeName;  // a quick child hears the latest, and not two at once
    } now_;
    std::optional<TransitionPlayer> turtleFlips_, cellFlips_;  // each does one at a time; new for each run
    DragDropTracker drag_;
};

}  // namespace game::shapes
