/*
 * Teaches the player three commands: print the present scene, list the globals, and wait for a
 * scene by name. Both scene commands go through PresentScene, whose name is empty while a move is
 * pending, so a wait can't succeed on a scene that is just being left.
 */
#include "framework/game/PlayerCommands.h"

#include <ostream>

#include "engine/play/Player.h"
#include "framework/game/GameBase.h"

namespace game {

namespace {

/// "": still at the start, or on the way to another one.
std::string PresentScene() {
    if (!GameBase::Exists() || GameBase::CurrentGame().IsMovePending()) return "";
    const Scene* scene = GameBase::CurrentGame().CurrentScene();
    return scene ? scene->name() : "";
}

}  // namespace

void TeachPlayer(Player& player) {
    player.teach("scene", [&player](const Player::Words&) {
        const std::string name = PresentScene();
        player.out() << (name.empty() ? "none" : name) << '\n';
    });
    player.teach("globals", [&player](const Player::Words&) {
        if (!GameInfo::Exists()) return;
        for (const auto& [key, value] : GameInfo::Instance().Globals()) {
            player.out() << key << ": " << (value.isObject() ? "an object" : value.toJson()) << '\n';
        }
    });
    player.teach("wait scene", [&player](const Player::Words& words) {
        if (words.size() < 3) throw Error("wait scene: its name is missing");
        // The words include the command's own two: in "wait scene home 5" the name is at 2 and the
        // seconds are at 3. Without the fourth word the limit is 30.
        const double seconds = words.size() > 3 ? numberFrom(words[3]) : 30;
        player.waitUntil("in " + words[2], seconds, [&] { return PresentScene() == words[2]; });
    });
}

}  // namespace game
