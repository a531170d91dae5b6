// Plays the whole app without a window, by commands on the standard input:
//   echo 'wait play_control
//   picture start.png' | build/release/bin/play
#include "engine/play/Programs.h"
#include "racing/App.h"

int main(int count, char** words) { return engine::playApp(count, words, game::racingApp()); }
