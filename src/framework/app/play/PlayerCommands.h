#pragma once

namespace engine {
class Player;
}

namespace game {

/// Teaches the player what every app of the house has:
///     scene               the name of the present screen
///     globals             what screens hand on
///     open ID             the game of that card
///     games               the screen of the cards
///     wait scene NAME 30  until that screen has come up
void TeachPlayer(engine::Player& player);

}  // namespace game
