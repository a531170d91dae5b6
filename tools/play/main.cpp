// Plays the whole app without a window, by commands on the standard input:
//   echo 'wait play_control
//   picture start.png' | build/release/bin/play
#include "engine/play/Player.h"
#include "engine/play/Programs.h"
#include "framework/game/GameBase.h"
#include "racing/App.h"
#include "racing/race/PlayScene.h"
#include "tools/play/Driver.h"

namespace {

/// drive 20    steers through the race by taps, for that long or until it ends
void drive(engine::Player& player, double seconds) {
    auto* screen = dynamic_cast<game::PlayScene*>(game::GameBase::CurrentGame().CurrentScene());
    if (!screen) throw engine::Error("drive: the race is not on the screen");
    tools::Driver(screen->race()).drive(player.loop(), seconds);
}

}  // namespace

int main(int count, char** words) {
    engine::App app = game::racingApp();
    app.teach = [teachOthers = app.teach](engine::Player& player) {
        teachOthers(player);
        player.teach("drive", [&player](const engine::Player::Words& given) {
            drive(player, given.size() < 2 ? 300 : engine::numberFrom(given[1]));
        });
    };
    return engine::playApp(count, words, app);
}
