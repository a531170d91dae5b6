#pragma once

#include <array>

namespace engine {

/// One way to colour pixels. Made when it is first needed.
struct Program {
    // What it does, put together.
    static constexpr unsigned picture = 1, tinted = 2, changed = 4, cut = 8;
    static constexpr unsigned blur = 16, overlay = 17, all = 18;

    unsigned name = 0;
    bool ready = false, refused = false;
    int view = -1;       // from pixels to the driver's own places
    int change = -1;     // of colours
    int threshold = -1;  // of a mask by alpha
    int shift = -1;      // a blur's step, a shadow's offset
    int weights = -1;    // of a blur
    int colour = -1;     // of a glow
};

class Programs {
public:
    void begin(unsigned what);  // before it is needed: some drivers make it beside the game
    /// None when the driver refuses it, which is an error the first time.
    const Program* use(unsigned what);

private:
    std::array<Program, Program::all> made_;
};

}  // namespace engine
