#include "tools/play/AppCommands.h"

#include <ostream>

#include "framework/screens/scenes/GameBase.h"
#include "racing/race/PlayScene.h"
#include "tools/play/Child.h"
#include "tools/play/Driver.h"
#include "tools/play/WayFinder.h"
#include "tools/player/Player.h"

namespace tools {

using namespace game;

namespace {

/// "": still at the start, or on the way to another one.
std::string PresentScene() {
    if (!GameBase::Exists() || GameBase::CurrentGame().IsMovePending()) return "";
    const Scene* scene = GameBase::CurrentGame().CurrentScene();
    return scene ? scene->name() : "";
}

Dictionary Globals() { return GameInfo::Exists() ? GameInfo::Instance().Globals() : Dictionary(); }

std::string Printed(const Value& value) { return value.isObject() ? "an object" : value.toJson(); }

/// With the car on the road.
const DashwayPlayScene& Race(Player& player) {
    auto* screen =
        GameBase::Exists() ? dynamic_cast<PlayScene*>(GameBase::CurrentGame().CurrentScene()) : nullptr;
    if (!screen) throw Error("the race is not on the screen");
    const DashwayPlayScene& race = screen->race();
    for (int round = 0; round < 120 && !race.isDriving(); ++round) player.rounds(1);  // it may drive in
    if (!race.isDriving()) throw Error("the car stands: play_bt starts it");
    return race;
}

}  // namespace

void teachApp(Player& player) {
    player.teach("scene", "prints the active scene", [&player](const Given&) {
        const std::string name = PresentScene();
        player.out() << (name.empty() ? "none" : name) << '\n';
    });
    player.teach("globals", "prints the game's global values", [&player](const Given&) {
        for (const auto& [key, value] : Globals()) player.out() << key << ": " << Printed(value) << '\n';
    });
    player.teach("globals KEY", "prints one of them", [&player](const Given& given) {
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
    player.teach("drive [S]", "steers through the race by taps, to its end or for that long",
                 [&player](const Given& given) {
                     Driver(Race(player)).drive(player, given.has("S") ? given.amount("S") : 300);
                 });
    player.teach("child S",
                 "steers like a small child, who looks up every S seconds: 0.35 is quick, 0.6 slow",
                 [&player](const Given& given) { DriveAsChild(player, Race(player), given.amount("S")); });
}

}  // namespace tools
