#include "framework/features/info/Screens.h"

namespace game {

Screens& Screens::Current() {
    if (!current_) throw Error("The game is not built yet");
    return *current_;
}

}  // namespace game
