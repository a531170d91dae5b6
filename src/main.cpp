// Shows the app in a window; on a phone, on its screen.
#include "engine/play/Programs.h"
#include "racing/App.h"

int main(int count, char** words) { return engine::showApp(count, words, game::racingApp()); }
