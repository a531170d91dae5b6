#pragma once

namespace game::jumper {

/// The sizes and speeds that follow from the stage. Speeds are pixels a frame; the vertical ones are whole.
struct Constants {
    double W, H, scale;  // of the stage, and from design units to its pixels

    double CHARACTER_HEIGHT = H / 9;
    double TILE_WIDTH = W / 4;
    double DEFAULT_JUMP_HEIGHT = H / 5;
    double INITIAL_X = W / 7;  // the stands' margin at both sides
    int INITIAL_UP_SPEED = static_cast<int>(H / 100);
    int INITIAL_DOWN_SPEED = INITIAL_UP_SPEED / 3;
    int MAX_DOWN_SPEED = INITIAL_UP_SPEED;
    double HORIZONTAL_SPEED = W / 80;
    static constexpr double ARMOR_TIME = 3;  // seconds
};

}  // namespace game::jumper
