// Shows the app in a window; on a phone, on its screen.
#include "engine/host/Memory.h"
#include "engine/play/Programs.h"
#include "racing/App.h"

int main(int count, char** words) {
    engine::useLargePages(words);
    return engine::showApp(count, words, game::racingApp());
}
