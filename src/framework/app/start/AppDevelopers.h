#pragma once

namespace game {

/// Whose app it is: each has a splash of its own.
enum class AppDevelopers : unsigned { VELNOR, PLOMA, BRISEL, TAMBU, NUM_DEVELOPERS };

}  // namespace game
