#pragma once

namespace tools {

class Player;

/// Teaches the player this app's own commands:
///     scene               the name of the present screen
///     globals             what screens hand on
///     open ID             the game of that card
///     games               the screen of the cards
///     wait scene NAME 30  until that screen has come up
///     drive               through the race
void teachApp(Player& player);

}  // namespace tools
