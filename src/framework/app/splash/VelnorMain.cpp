/*
 * Hears the loop's crash messages and passes them to FirebaseWrapper until the quota is spent.
 */
#include "framework/app/splash/VelnorMain.h"

#include "engine/host/Loop.h"
#include "framework/base/services/FirebaseWrapper.h"

namespace game {

namespace {

constexpr unsigned MAX_REPORTS = 5;
constexpr unsigned MAX_LOST_GRAPHICS = 2;

}  // namespace

VelnorMain::VelnorMain() {
    engine::Loop::current().crashed.listen(life_, [this](const std::string& message) { Report(message); });
}

void VelnorMain::Report(const std::string& message) {
    if (reports_ >= MAX_REPORTS) return;
    // From the third one on these are dropped before they count, so they take two of the five
    // places at most.
    if (message.find("#3672") != std::string::npos && ++lostGraphics_ > MAX_LOST_GRAPHICS) return;
    ++reports_;
    FirebaseWrapper::LogError("Error", message, message);
}

}  // namespace game
