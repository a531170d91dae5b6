#pragma once

namespace game {

// Screens, dialogs and games call these as they come and go. A game calls them itself only where its own play
// puts something else under a finger.

/// Play goes on, but something else lies where the child has just tapped: if that was a double tap, its
/// second half does nothing there. Whoever taps anew is heard.
void IgnoreSecondHalf();

/// The screen has changed under the finger: for a moment, touches near the last one do nothing.
void IgnoreDoubleTap();

/// Something has come up in the middle of play: for that moment no touch does anything.
void IgnoreLateTaps();

/// Something else stands under all fingers. Those that are down have no part in it, and end as cancelled; nor
/// has the second half of a double tap.
void LetFingersGo();

}  // namespace game
