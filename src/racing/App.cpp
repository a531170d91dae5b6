/*
 * Hands out a start function that builds a new VMain whenever called.
 */
#include "racing/App.h"

#include "framework/app/play/PlayerCommands.h"
#include "racing/VMain.h"

namespace game {

engine::App racingApp() {
    return {.start = [](Loop&) { return std::make_shared<VMain>(); }, .teach = TeachPlayer};
}

}  // namespace game
