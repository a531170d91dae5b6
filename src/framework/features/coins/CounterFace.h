#pragma once

#include <string>

#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game {

/// What is seen of a coin counter, and all its movements. The counter itself never moves, grows or changes
/// its parent: its owner may place and size it at any time. Without the coins sheet the face is empty.
class CounterFace : public Container {
public:
    CounterFace(const AtlasPtr& sheet, const CoinsCounter::Settings& settings, unsigned value);

    void Roll(unsigned value, bool contextRestore = false);
    void ShowMinus(unsigned difference);  // instead of the digits, for a second
    void Bump();

    /// Seen above everything on the stage, dim grounds too, until it is lowered.
    void Lift();
    void Lower();

    const std::string& text() const { return text_; }
    Rect restingBounds() const { return restingBounds_; }
    void draw(Painter& painter) override;
    void dispose() override;

private:
    class Lifted;

    void FitDigits();

    const unsigned maxDigits_;
    const Rect box_;  // of the digits
    Rect restingBounds_;
    std::string text_;
    std::shared_ptr<NumberSprite> digits_;
    TextFieldPtr minus_;
    std::shared_ptr<Lifted> lifted_;
    Scope bumping_{&life()}, springing_{&life()};
};

}  // namespace game
