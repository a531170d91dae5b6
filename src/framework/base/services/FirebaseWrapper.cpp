/*
 * Passes events and error reports on to the engine's analytics. LogError is static and reaches an
 * instance only through the pointer that MakeCurrent sets; without one it sends no event but still
 * writes the debug log and the crash log.
 */
#include "framework/base/services/FirebaseWrapper.h"

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/utils/DebugLog.h"

namespace game {

namespace {

FirebaseWrapper* current = nullptr;

}  // namespace

FirebaseWrapper::FirebaseWrapper(const AppOperatingSystems& operatingSystems)
    : isMobileDevice_(operatingSystems.isMobileDevice()) {}

FirebaseWrapper::~FirebaseWrapper() {
    // An older wrapper that goes must not unset one that was made current after it.
    if (current == this) current = nullptr;
}

void FirebaseWrapper::MakeCurrent() { current = this; }

void FirebaseWrapper::LogEvent(const std::string& name, Parameters parameters) {
    if (!isMobileDevice_) return;
    if (parameters.empty()) parameters = {{"id", "empty"}};
    Loop::current().analytics().event(name, parameters);
}

void FirebaseWrapper::SetCurrentScreen(const std::string& name) {
    if (!name.empty()) screen_ = name;
    LogEvent("screen_view", {{"screen_name", screen_}});
}

void FirebaseWrapper::LogError(std::string_view id, std::string_view message, std::string_view stack) {
    const std::string detail(stack);
    DebugLog("Error " + std::string(id) + ": " + std::string(message) + (stack.empty() ? "" : "\n" + detail));
    if (current) current->LogEvent("AppError", {{"message", detail}});
    Loop::current().analytics().crashLog("AppError: " + (stack.empty() ? "null" : detail));
    // This comes last, so that the throw doesn't keep the reports above from going out.
    if (Loop::current().device().debugger) throw Error(std::string(message));
}

}  // namespace game
