// Plays the whole app without a window, by commands on the standard input:
//   echo 'wait play_control
//   picture start.png' | build/release/bin/play
#include "engine/host/Memory.h"
#include "racing/VMain.h"
#include "tools/play/AppCommands.h"
#include "tools/player/PlayApp.h"

int main(int count, char** words) {
    engine::useLargePages(words);
    return tools::playApp(
        count, words, [] { return std::make_shared<game::VMain>(); }, tools::teachApp);
}
