// Plays the whole app without a window, by commands on the standard input:
//   echo 'wait play_control
//   picture start.png' | build/release/bin/play
#include "engine/host/Memory.h"
#include "engine/play/Player.h"
#include "engine/play/Programs.h"
#include "framework/screens/scenes/GameBase.h"
#include "racing/App.h"
#include "racing/race/PlayScene.h"
#include "tools/play/Driver.h"

namespace {

void drive(engine::Player& player, double seconds) {
    auto* screen = game::GameBase::Exists()
                       ? dynamic_cast<game::PlayScene*>(game::GameBase::CurrentGame().CurrentScene())
                       : nullptr;
    if (!screen) throw engine::Error("the race is not on the screen");
    const game::DashwayPlayScene& race = screen->race();
    for (int round = 0; round < 120 && !race.isDriving(); ++round) player.loop().round();  // it may drive in
    if (!race.isDriving()) throw engine::Error("the car stands");
    tools::Driver(race).drive(player.loop(), seconds);
}

}  // namespace

int main(int count, char** words) {
    engine::useLargePages(words);
    engine::App app = game::racingApp();
    app.teach = [teachOthers = app.teach](engine::Player& player) {
        teachOthers(player);
        player.teach("drive [S]", "steers through the race by taps, to its end or for that long",
                     [&player](const engine::Given& given) {
                         drive(player, given.has("S") ? given.amount("S") : 300);
                     });
    };
    return engine::playApp(count, words, app);
}
