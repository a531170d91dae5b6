/*
 * Gives a player its commands for the app: some print state to its output, two hand the way to a
 * WayFinder, and one waits. The helpers read the game's state afresh at each call and give an
 * empty answer while there is no game, so the printing commands may come early. PresentScene()
 * serves both "scene" and "wait scene", so the two agree on what counts as active.
 */
#include "framework/app/play/PlayerCommands.h"

#include <ostream>

#include "engine/play/Player.h"
#include "framework/app/play/WayFinder.h"
#include "framework/screens/scenes/GameBase.h"

namespace game {

namespace {

/// "": still at the start, or on the way to another one.
std::string PresentScene() {
    // While a move is pending the old scene no longer counts, so "wait scene" can't be met by a
    // scene that is about to go.
    if (!GameBase::Exists() || GameBase::CurrentGame().IsMovePending()) return "";
    const Scene* scene = GameBase::CurrentGame().CurrentScene();
    return scene ? scene->name() : "";
}

Dictionary Globals() { return GameInfo::Exists() ? GameInfo::Instance().Globals() : Dictionary(); }

std::string Printed(const Value& value) { return value.isObject() ? "an object" : value.toJson(); }

}  // namespace

void TeachPlayer(Player& player) {
    player.teach("scene", "prints the active scene", [&player](const Given&) {
        const std::string name = PresentScene();
        player.out() << (name.empty() ? "none" : name) << '\n';
    });
    player.teach("globals", "prints the game's global values", [&player](const Given&) {
        for (const auto& [key, value] : Globals()) player.out() << key << ": " << Printed(value) << '\n';
    });
    player.teach("globals KEY", "prints one of them", [&player](const Given& given) {
        // Kept by name because found points into it; an unknown key prints an empty Value instead
        // of failing.
        const Dictionary all = Globals();
        const auto found = all.find(given.text("KEY"));
        player.out() << Printed(found == all.end() ? Value() : found->second) << '\n';
    });
    player.teach("open ID", "goes to that card's game from any screen, by taps and swipes",
                 [&player](const Given& given) { WayFinder(player).Open(given.text("ID")); });
    player.teach("games", "goes to the games screen from any screen, by taps",
                 [&player](const Given&) { WayFinder(player).GoToGames(); });
    player.teach("wait scene NAME [S]", "plays until that scene is active, 30 s at most",
                 [&player](const Given& given) {
                     const std::string& name = given.text("NAME");
                     player.waitUntil("in " + name, given.has("S") ? given.amount("S") : 30,
                                      [&name] { return PresentScene() == name; });
                 });
}

}  // namespace game
