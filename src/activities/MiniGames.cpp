// Each game has its header and its type here, a line for each, in the order of the alphabet.
#include "activities/MiniGames.h"

#include "framework/activity/AnimationInterface.h"

namespace game {

ActivityTypes MiniGames() {
    ActivityTypes types;
    return types;
}

}  // namespace game
