#include "framework/start/VelnorMain.h"

#include "engine/life/Errors.h"
#include "framework/services/FirebaseWrapper.h"

namespace game {

namespace {

constexpr unsigned MAX_REPORTS = 5;
constexpr unsigned MAX_LOST_GRAPHICS = 2;

}  // namespace

VelnorMain::VelnorMain() {
    engine::setUncaughtErrorHandler([this](const std::string& message) { Report(message); });
}

VelnorMain::~VelnorMain() { engine::setUncaughtErrorHandler(nullptr); }

void VelnorMain::Report(const std::string& message) {
    if (reports_ >= MAX_REPORTS) return;
    if (message.find("#3672") != std::string::npos && ++lostGraphics_ > MAX_LOST_GRAPHICS) return;
    ++reports_;
    FirebaseWrapper::LogError("Error", message, message);
}

}  // namespace game
