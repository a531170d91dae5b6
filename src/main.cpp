// Shows the app in a window; on a phone, on its screen.
#include "engine/host/ShowApp.h"
#include "racing/VMain.h"

int main(int count, char** words) {
    return engine::showApp("dashway", count, words, [] { return std::make_shared<game::VMain>(); });
}
