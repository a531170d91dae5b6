#pragma once

namespace game {

// Screens and dialogs call these as they come and go. Switches and games call them themselves, where another
// tap in the same place would do something else, or cost something.

/// What was tapped has done its work. If that was a double tap, its second half does nothing there; whoever
/// taps anew is heard.
void IgnoreSecondHalf();

/// The screen has changed under the finger: for a moment, touches near the last one do nothing.
void IgnoreDoubleTap();

/// Something has come up in the middle of play: for that moment no touch does anything.
void IgnoreLateTaps();

/// Something else stands under all fingers. Those that are down have no part in it, and end as cancelled; nor
/// has the second half of a double tap.
void LetFingersGo();

}  // namespace game
