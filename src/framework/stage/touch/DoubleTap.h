#pragma once

namespace game {

// Screens, dialogs and games call these as they come and go. A game calls them itself only where its own play
// puts something else under a finger.

constexpr double A_MOMENT = 0.5;

/// The screen has changed under the finger: for a moment, touches near the last one do nothing.
void IgnoreDoubleTap(double seconds = A_MOMENT);

/// Something has come up in the middle of play: for that moment no touch does anything.
void IgnoreLateTaps();

/// Something else stands under all fingers. Those that are down have no part in it, and end as cancelled; nor
/// has the second half of a double tap.
void LetFingersGo();

}  // namespace game
